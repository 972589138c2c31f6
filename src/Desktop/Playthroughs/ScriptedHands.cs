using System.Reflection;

namespace Vyr.Desktop;

/// <summary>A keyboard, a mouse and a controller that code works. They feed the engine exactly as the window's devices do.</summary>
internal sealed class ScriptedHands
{
    private readonly MouseFinger finger = new();
    private readonly HashSet<Key> held = [];
    private bool wasClicked;

    /// <summary>Pixels, y up; null until the mouse is moved.</summary>
    private Vector2? destination;

    /// <summary>A point of the world that the mouse keeps following while the camera moves.</summary>
    public Func<Vector3?>? Follows { get; set; }

    public IReadOnlyCollection<Key> Held => held;

    /// <summary>The engine's key names, a digit, or "Pad" and the name of a controller's button.</summary>
    public static Key ParseKey(string name)
    {
        const BindingFlags Constants = BindingFlags.Public | BindingFlags.Static | BindingFlags.IgnoreCase;
        if (name is [>= '0' and <= '9']) name = "Digit" + name;
        var isOfPad = name.StartsWith("Pad", StringComparison.OrdinalIgnoreCase);
        if (isOfPad && typeof(Pad).GetField(name[3..], Constants)?.GetValue(null) is Key button) return button;
        if (char.IsLetter(name[0]) && Enum.TryParse<Key>(name, ignoreCase: true, out var key)) return key;
        throw new FormatException($"there is no key '{name}'");
    }

    public void Set(Key key, bool isHeld)
    {
        if (isHeld ? !held.Add(key) : !held.Remove(key)) return;
        if (key >= Key.Button0) PlugIn();
        wasClicked |= isHeld && key == Key.MouseLeft;
        if (isHeld) InputFeed.Press(key);
        else InputFeed.Release(key);
    }

    public void MoveMouse(Vector2 pixel)
    {
        Follows = null;
        destination = pixel;
    }

    /// <summary>With y up.</summary>
    public static void Tilt(int stick, Vector2 tilt)
    {
        Pull(stick, tilt.X);
        Pull(stick + 1, -tilt.Y);
    }

    public static void Pull(int axis, float amount)
    {
        PlugIn();
        InputFeed.PadAxis(axis, amount);
    }

    /// <summary>Before each frame.</summary>
    public void Feed()
    {
        if (Follows?.Invoke() is { } point && GameCamera.Instance?.MainCamera.WorldToScreen(point) is { Z: > 0 } pixel)
            destination = pixel.AsVector2();
        var at = destination ?? Input.MousePosition;
        if (at != Input.MousePosition)
        {
            InputFeed.Motion(at - Input.MousePosition);
            if (!Input.PointerLocked) InputFeed.Pointer(at);
        }
        finger.Follow(at, held.Contains(Key.MouseLeft), wasClicked);
        destination = null;
        wasClicked = false;
    }

    private static void PlugIn()
    {
        if (Input.PadNames.Count == 0) InputFeed.Pads(["Scripted controller"]);
    }
}

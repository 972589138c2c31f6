using System.Reflection;
using Vyr.Battle.Flow;
using Vyr.Controls;
using Vyr.Rendering;

namespace Vyr.Desktop;

/// <summary>A keyboard, a mouse and a controller driven by code. They feed the engine exactly as the window's devices do.</summary>
internal sealed class ScriptedHands
{
    private readonly MouseFinger finger = new();
    private readonly HashSet<Key> held = [];
    private bool wasClicked;
    private bool isAimStickTilted;

    /// <summary>Pixels, y up; null until the mouse is moved.</summary>
    private Vector2? destination;

    /// <summary>A point of the world that the mouse keeps following while the camera moves.</summary>
    public Func<Vector3?>? Follows { get; set; }

    /// <summary>Commands, walking and aiming go through the controller, not through keys and mouse.</summary>
    public bool HoldsController { get; set; }

    /// <summary>The engine's key names, a digit, or "Pad" and the name of a controller's button.</summary>
    public static Key ParseKey(string name)
    {
        const BindingFlags Constants = BindingFlags.Public | BindingFlags.Static | BindingFlags.IgnoreCase;
        if (name is [>= '0' and <= '9'])
            name = "Digit" + name;
        var isOfPad = name.StartsWith("Pad", StringComparison.OrdinalIgnoreCase);
        if (isOfPad && typeof(Pad).GetField(name[3..], Constants)?.GetValue(null) is Key button)
            return button;
        if (char.IsLetter(name[0]) && Enum.TryParse<Key>(name, ignoreCase: true, out var key))
            return key;
        throw new FormatException($"there is no key '{name}'");
    }

    /// <summary>The same, or "@" and a battle command: its key, or its button on the controller.</summary>
    public static Func<ScriptedHands, Key> ParseKeyOrCommand(string name)
    {
        if (name[0] != '@')
        {
            var key = ParseKey(name);
            return _ => key;
        }
        if (!Enum.TryParse<BattleCommand>(name[1..], out var command))
            throw new FormatException($"there is no command '{name}'");
        return hands => hands.HoldsController ? KeyBindings.Of(command).Button : KeyBindings.Of(command).Key;
    }

    public void Set(Key key, bool isHeld)
    {
        if (isHeld ? !held.Add(key) : !held.Remove(key))
            return;
        if (key is Pad.LT or Pad.RT)
            Pull(key == Pad.LT ? Pad.LeftTrigger : Pad.RightTrigger, isHeld ? 1 : 0);
        if (key >= Key.Button0)
            PlugIn();
        wasClicked |= isHeld && key == Key.MouseLeft;
        if (isHeld)
            InputFeed.Press(key);
        else
            InputFeed.Release(key);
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
        if (HoldsController)
            AimWithStick();
        else if (Follows?.Invoke() is { } point && GameCamera.Instance?.MainCamera.WorldToScreen(point) is { Z: > 0 } pixel)
            destination = pixel.AsVector2();
        var at = destination ?? Input.MousePosition;
        if (at != Input.MousePosition)
        {
            InputFeed.Motion(at - Input.MousePosition);
            if (!Input.PointerLocked)
                InputFeed.Pointer(at);
        }
        finger.Follow(at, held.Contains(Key.MouseLeft), wasClicked);
        destination = null;
        wasClicked = false;
    }

    /// <summary>The tilt is the fraction of a grenade's range, so that a throw lands on the point.</summary>
    private void AimWithStick()
    {
        var hero = BattleDataMgr.GetBattleHero();
        if (Follows?.Invoke() - hero?.agent.OrNull()?.Position is not { } way)
        {
            if (isAimStickTilted)
                Tilt(Pad.RightStick, Vector2.Zero);
            isAimStickTilted = false;
            return;
        }
        var offset = BattleView.ToStick(way);
        var reach = Math.Min(offset.Length() / (hero?.owner?.CurrentBombInfo?.CurrentSkill?.TargetRange ?? 1), 1);
        Tilt(Pad.RightStick, Mathx.Normalize(offset) * float.Lerp(Commands.StickDeadZone, 1, reach));
        isAimStickTilted = true;
    }

    private static void PlugIn()
    {
        if (Input.PadNames.Count == 0)
            InputFeed.Pads(["Scripted controller"]);
    }
}

using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The state of keys, mouse, touches and controllers. It is updated once per frame; press and release flags last one frame.
/// </summary>
public static class Input
{
    internal static readonly string AmericanLayout = new([.. Enumerable.Range(0, (int)Key.Backquote + 1).Select(static key => (char)key)]);

    private const int KeyCount = 512;

    private static readonly bool[] Held = new bool[KeyCount], Repeated = new bool[KeyCount];
    private static readonly bool[] Down = new bool[KeyCount], Up = new bool[KeyCount];
    private static readonly List<Finger> Touching = [];
    private static readonly float[] PadAxes = new float[16];
    private static readonly List<InputFeed.Event> Deferred = [];
    private static readonly List<char> TypedNow = [];
    private static readonly List<InputAxis> Axes = [];
    private static readonly Dictionary<string, Key[]> Buttons = [];
    private static readonly HashSet<string> Unknown = [];
    private static string clipboard = "";
    private static bool pointerLocked;
    private static int lastVirtualFinger;

    /// <summary>The window; null when headless.</summary>
    public static IInputDevice? Device { get; set; }

    // Keys

    public static bool IsHeld(Key key) => Held[(int)key];
    public static bool WentDown(Key key) => Down[(int)key];
    public static bool WentUp(Key key) => Up[(int)key];

    /// <summary>Consumes a key press, so that later readers in this frame do not see it.</summary>
    public static void Use(Key key) => Down[(int)key] = false;

    /// <summary>True on a press and on the system's auto-repeat.</summary>
    public static bool WentDownOrRepeated(Key key) => Down[(int)key] || Repeated[(int)key];

    public static bool AnyWentDown => FirstDown != Key.None;

    /// <summary>The first key, in the order of the key list, that went down in this frame.</summary>
    public static Key FirstDown => (Key)Math.Max(Array.IndexOf(Down, true), 0);

    /// <summary>
    /// What the keys type in the player's keyboard layout: a character for each number of a <see cref="Key"/>, which is a place on the
    /// keyboard and named by what the American layout has there.
    /// </summary>
    public static string Layout { get; internal set; } = AmericanLayout;

    /// <summary>What stands on a letter's key.</summary>
    public static char CharacterOn(Key key) => Layout[(int)key] is not '\0' and var typed ? typed : (char)key;

    /// <summary>The key of a letter, for short cuts such as Control+C.</summary>
    public static Key KeyOf(char letter) => Layout.IndexOf(letter) is > 0 and var key ? (Key)key : (Key)letter;

    public static bool Shift => IsHeld(Key.LeftShift) || IsHeld(Key.RightShift);
    public static bool Control => IsHeld(Key.LeftControl) || IsHeld(Key.RightControl);

    // Text

    /// <summary>The characters typed in this frame, including those committed by an IME.</summary>
    public static ReadOnlySpan<char> Typed => CollectionsMarshal.AsSpan(TypedNow);

    /// <summary>The IME's uncommitted text.</summary>
    public static string Composition { get; internal set; } = "";

    /// <summary>The text caret's position for the IME, in pixels, y up.</summary>
    public static Vector2 CaretPosition
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Device?.PlaceCaret(value);
        }
    }

    public static string Clipboard
    {
        get => Device?.Clipboard ?? clipboard;
        set
        {
            clipboard = value;
            if (Device != null)
                Device.Clipboard = value;
        }
    }

    // Pointer and fingers

    public static Vector2 MousePosition { get; private set; }
    public static Vector2 MouseDelta { get; private set; }

    /// <summary>Notches scrolled in this frame; positive is away from the user.</summary>
    public static float Wheel { get; private set; }

    /// <summary>A locked pointer is hidden and produces no touches. Its position follows the raw motion, clamped to the screen.</summary>
    public static bool PointerLocked
    {
        get => pointerLocked;
        set
        {
            if (pointerLocked == value)
                return;
            pointerLocked = value;
            Device?.LockPointer(value);
        }
    }

    /// <summary>Moves a locked pointer at once: for a view that moves below it.</summary>
    public static void MovePointer(Vector2 pixels)
    {
        if (PointerLocked)
            MousePosition = Vector2.Clamp(MousePosition + pixels, Vector2.Zero, new(Screen.Width, Screen.Height));
    }

    /// <summary>All current touches, including those that ended in this frame.</summary>
    public static IReadOnlyList<Finger> Fingers => Touching;

    public static Finger? FindFinger(int id)
    {
        foreach (var finger in Touching)
        {
            if (finger.Id == id)
                return finger;
        }
        return null;
    }

    /// <summary>A unique id for a virtual finger that is driven through <see cref="InputFeed"/>.</summary>
    public static int NewFingerId() => Finger.FirstVirtual + lastVirtualFinger++;

    /// <summary>
    /// Raised after the devices are polled and before the UI dispatches. Events that a listener feeds count in this frame.
    /// </summary>
    public static Signal DevicesRead { get; } = new();

    // Controllers, named axes and buttons

    public static IReadOnlyList<string> PadNames { get; internal set; } = [];

    /// <summary>The raw value, without dead zone or inversion.</summary>
    public static float PadAxis(int number) => (uint)number < PadAxes.Length ? PadAxes[number] : 0;

    public static void Define(InputAxis axis) => Axes.Add(axis);
    public static void DefineButton(string name, params Key[] keys) => Buttons[name] = keys;

    /// <summary>−1 to 1, smoothed for keys; exactly 0 when centred.</summary>
    public static float Axis(string name) => Strongest(name, smooth: true);
    public static float RawAxis(string name) => Strongest(name, smooth: false);

    public static bool IsButtonHeld(string name) => Any(name, Held);
    public static bool ButtonWentDown(string name) => Any(name, Down);
    public static bool ButtonWentUp(string name) => Any(name, Up);

    private static float Strongest(string name, bool smooth)
    {
        float value = 0;
        var known = false;
        foreach (var axis in Axes)
        {
            if (axis.Name != name)
                continue;
            known = true;
            var own = smooth ? axis.Smooth : axis.Raw;
            if (Math.Abs(own) > Math.Abs(value))
                value = own;
        }
        if (!known && Unknown.Add(name))
            EngineLog.Warn($"There is no input axis '{name}'");
        return value;
    }

    private static bool Any(string name, bool[] state)
    {
        if (!Buttons.TryGetValue(name, out var keys))
        {
            if (Unknown.Add(name))
                EngineLog.Warn($"There is no input button '{name}'");
            return false;
        }
        foreach (var key in keys)
        {
            if (state[(int)key])
                return true;
        }
        return false;
    }

    // The frame

    internal static void Attach()
    {
        Reset();
        Define(new("Mouse X", AxisSource.MouseX));
        Define(new("Mouse Y", AxisSource.MouseY));
        Define(new("Mouse ScrollWheel", AxisSource.Wheel));
        Host.Attach(FramePhase.Input, Update);
    }

    private static void Reset()
    {
        Array.Clear(Held);
        Array.Clear(PadAxes);
        BeginFrame();
        Touching.Clear();
        DevicesRead.Clear();
        Axes.Clear();
        Buttons.Clear();
        Unknown.Clear();
        InputFeed.Queue.Clear();
        InputFeed.TypedNext.Clear();
        Composition = "";
        Layout = AmericanLayout;
        PadNames = [];
        MousePosition = default;
        PointerLocked = false;
    }

    private static void Update()
    {
        Device?.Read();
        BeginFrame();
        TypedNow.AddRange(InputFeed.TypedNext);
        InputFeed.TypedNext.Clear();
        ApplyQueue();
        foreach (var axis in Axes)
            axis.Update(Clock.RealFrameTime);
        DevicesRead.Raise();
        ApplyQueue();
        InputFeed.Queue.AddRange(Deferred);
        Deferred.Clear();
    }

    private static void ApplyQueue()
    {
        foreach (var e in InputFeed.Queue)
        {
            if (!Apply(e))
                Deferred.Add(e);
        }
        InputFeed.Queue.Clear();
    }

    /// <summary>Whether an earlier change of the key still waits for the next frame.</summary>
    private static bool IsDeferred(Key key) => Deferred.Exists(e => e.Kind == InputFeed.Kind.Key && e.Code == (int)key);

    private static void BeginFrame()
    {
        Array.Clear(Down);
        Array.Clear(Up);
        Array.Clear(Repeated);
        TypedNow.Clear();
        MouseDelta = default;
        Wheel = 0;
        for (var i = Touching.Count - 1; i >= 0; i--)
        {
            var finger = Touching[i];
            if (finger.WentUp)
                Touching.RemoveAt(i);
            finger.WentDown = false;
            finger.Delta = default;
        }
    }

    /// <summary>False if the event must wait a frame, because the same key or finger has already changed state in this one.</summary>
    private static bool Apply(in InputFeed.Event e)
    {
        switch (e.Kind)
        {
            case InputFeed.Kind.Key:
                // A quick Control+V lets go of both at once, but the V was meant with Control.
                var isStillMeant = !e.Down && (Key)e.Code is >= Key.LeftShift and <= Key.RightSuper && AnyWentDown;
                if (Down[e.Code] || Up[e.Code] || isStillMeant || IsDeferred((Key)e.Code))
                    return false;
                if (Held[e.Code] == e.Down)
                    return true;
                Held[e.Code] = e.Down;
                (e.Down ? Down : Up)[e.Code] = true;
                return true;
            case InputFeed.Kind.Repeat:
                Repeated[e.Code] = Held[e.Code];
                return true;
            case InputFeed.Kind.Pointer:
                MousePosition = e.Value;
                return true;
            case InputFeed.Kind.Motion:
                MouseDelta += e.Value;
                MovePointer(e.Value);
                return true;
            case InputFeed.Kind.Wheel:
                Wheel += e.Value.X;
                return true;
            case InputFeed.Kind.Axis:
                if ((uint)e.Code < PadAxes.Length)
                    PadAxes[e.Code] = e.Value.X;
                return true;
            default:
                return ApplyToFinger(e);
        }
    }

    private static bool ApplyToFinger(in InputFeed.Event e)
    {
        var finger = FindFinger(e.Code);
        if (finger != null && (finger.WentDown || finger.WentUp))
            return false;
        switch (e.Kind)
        {
            case InputFeed.Kind.FingerDown when finger == null:
                Touching.Add(new(e.Code, e.Value));
                break;
            case InputFeed.Kind.FingerMove when finger != null:
                finger.Delta += e.Value - finger.Position;
                finger.Position = e.Value;
                break;
            case InputFeed.Kind.FingerUp when finger != null:
                finger.WentUp = true;
                break;
        }
        return true;
    }
}

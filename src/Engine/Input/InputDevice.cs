namespace Engine;

/// <summary>
/// What the player's hands reach. At the start of a frame it tells <see cref="InputFeed"/> what happened since the last one.
/// Without a device only code feeds: tests, and virtual fingers.
/// </summary>
public interface IInputDevice
{
    void Read();

    /// <summary>The system's clipboard, text only.</summary>
    string Clipboard { get; set; }

    /// <summary>Hides the pointer and keeps it in the window, so that only its movement counts.</summary>
    void LockPointer(bool locked);

    /// <summary>Where an input method shows its candidates: the lower left corner of the caret, in pixels, y up.</summary>
    void PlaceCaret(Vector2 position);
}

/// <summary>
/// Takes what devices, tests and virtual fingers report. It counts from the next frame's input phase on, in order;
/// what goes down and up again between two frames is down for one frame first.
/// </summary>
public static class InputFeed
{
    internal enum Kind : byte { Key, Repeat, FingerDown, FingerMove, FingerUp, Pointer, Motion, Wheel, Axis }

    internal readonly record struct Event(Kind Kind, int Code, Vector2 Value, bool Down = false);

    internal static readonly List<Event> Queue = [];
    internal static readonly List<char> TypedNext = [];

    public static void Press(Key key) => Queue.Add(new(Kind.Key, (int)key, default, true));
    public static void Release(Key key) => Queue.Add(new(Kind.Key, (int)key, default));

    /// <summary>A held key types again.</summary>
    public static void Repeat(Key key) => Queue.Add(new(Kind.Repeat, (int)key, default));

    /// <summary>Committed characters.</summary>
    public static void Type(ReadOnlySpan<char> text)
    {
        foreach (var c in text)
            TypedNext.Add(c);
    }

    /// <summary>What an input method is still working on; empty when it has finished.</summary>
    public static void Compose(string text) => Input.Composition = text;

    public static void FingerDown(int id, Vector2 position) => Queue.Add(new(Kind.FingerDown, id, position));
    public static void FingerMove(int id, Vector2 position) => Queue.Add(new(Kind.FingerMove, id, position));
    public static void FingerUp(int id) => Queue.Add(new(Kind.FingerUp, id, default));

    /// <summary>The pointer's place.</summary>
    public static void Pointer(Vector2 position) => Queue.Add(new(Kind.Pointer, 0, position));

    /// <summary>The mouse's movement, also where the pointer can't follow.</summary>
    public static void Motion(Vector2 pixels) => Queue.Add(new(Kind.Motion, 0, pixels));
    public static void Wheel(float notches) => Queue.Add(new(Kind.Wheel, 0, new(notches, 0)));

    /// <summary>The state of a controller's axis, −1 to 1.</summary>
    public static void PadAxis(int axis, float value) => Queue.Add(new(Kind.Axis, axis, new(value, 0)));

    /// <summary>All connected controllers.</summary>
    public static void Pads(IReadOnlyList<string> names) => Input.PadNames = names;
}

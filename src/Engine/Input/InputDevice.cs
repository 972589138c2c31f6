namespace Engine;

/// <summary>
/// A source of hardware input, which reports its events to <see cref="InputFeed"/> at the start of each frame. Without one, only tests and
/// virtual fingers produce input.
/// </summary>
public interface IInputDevice
{
    void Read();

    /// <summary>The system's clipboard, text only.</summary>
    string Clipboard { get; set; }

    /// <summary>Hides and confines the pointer, so that only relative motion is reported.</summary>
    void LockPointer(bool locked);

    /// <summary>Positions the IME's candidate window at the caret's lower left corner, in pixels, y up.</summary>
    void PlaceCaret(Vector2 position);
}

/// <summary>
/// The event queue that devices, tests and virtual fingers write to. Events apply in order in the next input phase; a press and release
/// between two frames is still down for one frame.
/// </summary>
public static class InputFeed
{
    internal enum Kind : byte { Key, Repeat, FingerDown, FingerMove, FingerUp, Pointer, Motion, Wheel, Axis }

    internal readonly record struct Event(Kind Kind, int Code, Vector2 Value, bool Down = false);

    internal static readonly List<Event> Queue = [];
    internal static readonly List<char> TypedNext = [];

    public static void Press(Key key) => Queue.Add(new(Kind.Key, (int)key, default, true));
    public static void Release(Key key) => Queue.Add(new(Kind.Key, (int)key, default));

    /// <summary>The system's auto-repeat of a held key.</summary>
    public static void Repeat(Key key) => Queue.Add(new(Kind.Repeat, (int)key, default));

    /// <summary>Committed characters.</summary>
    public static void Type(ReadOnlySpan<char> text)
    {
        foreach (var c in text)
            TypedNext.Add(c);
    }

    /// <summary>Sets the IME's uncommitted text; empty when composition ends.</summary>
    public static void Compose(string text) => Input.Composition = text;

    public static void FingerDown(int id, Vector2 position) => Queue.Add(new(Kind.FingerDown, id, position));
    public static void FingerMove(int id, Vector2 position) => Queue.Add(new(Kind.FingerMove, id, position));
    public static void FingerUp(int id) => Queue.Add(new(Kind.FingerUp, id, default));

    /// <summary>The pointer's absolute position.</summary>
    public static void Pointer(Vector2 position) => Queue.Add(new(Kind.Pointer, 0, position));

    /// <summary>Relative mouse motion, which continues while the pointer is locked.</summary>
    public static void Motion(Vector2 pixels) => Queue.Add(new(Kind.Motion, 0, pixels));
    public static void Wheel(float notches) => Queue.Add(new(Kind.Wheel, 0, new(notches, 0)));

    /// <summary>The state of a controller's axis, −1 to 1.</summary>
    public static void PadAxis(int axis, float value) => Queue.Add(new(Kind.Axis, axis, new(value, 0)));

    /// <inheritdoc cref="Input.Layout"/>
    public static void Layout(string characters) => Input.Layout = characters;

    /// <summary>All connected controllers.</summary>
    public static void Pads(IReadOnlyList<string> names) => Input.PadNames = names;
}

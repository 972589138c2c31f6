namespace Engine;

/// <summary>
/// A finger on the screen, from the frame in which it comes down to the one in which it leaves.
/// Positions are in pixels, y up from the bottom left.
/// </summary>
public sealed class Finger
{
    /// <summary>The mouse's left button is a finger too.</summary>
    public const int Mouse = -1;

    /// <summary>From here on, the ids of fingers that code moves.</summary>
    internal const int FirstVirtual = 1000;

    internal Finger(int id, Vector2 position)
    {
        Id = id;
        Start = Position = position;
    }

    public int Id { get; }
    public Vector2 Start { get; }
    public Vector2 Position { get; internal set; }

    /// <summary>The way since the last frame.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>In this frame.</summary>
    public bool WentDown { get; internal set; } = true;

    /// <summary>In this frame; the next one no longer knows the finger.</summary>
    public bool WentUp { get; internal set; }
}

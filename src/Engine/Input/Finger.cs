namespace Engine;

/// <summary>A touch, from the frame in which it begins to the one in which it ends. Positions are in pixels from the bottom left.</summary>
public sealed class Finger
{
    /// <summary>The id of the left mouse button, which acts as a finger.</summary>
    public const int Mouse = -1;

    /// <summary>Ids from here on belong to virtual fingers.</summary>
    internal const int FirstVirtual = 1000;

    internal Finger(int id, Vector2 position)
    {
        Id = id;
        Start = Position = position;
    }

    public int Id { get; }
    public Vector2 Start { get; }
    public Vector2 Position { get; internal set; }

    /// <summary>The movement since the last frame.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>True in the finger's first frame.</summary>
    public bool WentDown { get; internal set; } = true;

    /// <summary>True in the finger's last frame.</summary>
    public bool WentUp { get; internal set; }
}

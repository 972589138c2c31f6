namespace Engine;

/// <summary>What a finger does on the interface. Positions are in pixels, y up.</summary>
public sealed class UiTouch
{
    internal UiTouch(int id) => Id = id;

    /// <summary>As in <see cref="Finger.Id"/>.</summary>
    public int Id { get; }
    public bool IsMouse => Id == Finger.Mouse;

    /// <summary>Code moves it, for a key or a controller.</summary>
    public bool IsVirtual => Id >= Finger.FirstVirtual;

    public Vector2 Start { get; internal set; }
    public Vector2 Position { get; internal set; }
    public Vector2 Delta { get; internal set; }

    /// <summary>The camera that found what is touched.</summary>
    public UiCamera? Camera { get; internal set; }

    /// <summary>What took the finger and gets all its events.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>What lies under the finger now.</summary>
    public SceneObject? Current { get; set; }

    public bool IsDragging { get; internal set; }

    /// <summary>No click will follow: a scroll view moved, or a long press has been answered.</summary>
    public bool ClickCancelled { get; set; }

    internal float PressTime;
    internal bool HeldLong;
    internal ScrollView? Scroll;
}

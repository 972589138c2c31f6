namespace Engine;

/// <summary>The UI's state of one touch. Positions are in pixels, y up.</summary>
public sealed class UiTouch
{
    internal UiTouch(int id) => Id = id;

    /// <summary>As in <see cref="Finger.Id"/>.</summary>
    public int Id { get; }
    public bool IsMouse => Id == Finger.Mouse;

    /// <summary>True for a finger that code drives on behalf of a key or controller.</summary>
    public bool IsVirtual => Id >= Finger.FirstVirtual;

    public Vector2 Start { get; internal set; }
    public Vector2 Position { get; internal set; }
    public Vector2 Delta { get; internal set; }

    /// <summary>The camera that found what is touched.</summary>
    public UiCamera? Camera { get; internal set; }

    /// <summary>The object that captured the touch and gets all its events.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>The object under the finger.</summary>
    public SceneObject? Current { get; set; }

    public bool IsDragging { get; internal set; }

    /// <summary>No click will follow, because a scroll view moved or a long press was handled.</summary>
    public bool ClickCancelled { get; set; }

    /// <summary>During a click: the last one was just before, at the same place. What lies there now may have appeared in between.</summary>
    public bool IsSecondClick { get; internal set; }

    internal float PressTime;
    internal bool HeldLong;
    internal ScrollView? Scroll;
}

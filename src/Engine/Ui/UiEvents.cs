namespace Engine;

/// <summary>
/// An object's UI events as signals. The object needs a <see cref="TouchArea"/>. Its components may instead declare methods of these names:
/// OnPress(bool), OnClick, OnDoubleClick, OnLongPress, OnDragStart, OnDrag(Vector2), OnDragEnd, OnDrop(SceneObject), OnHover(bool),
/// OnSelect(bool), OnScroll(float), OnKey(Key).
/// </summary>
public sealed class UiEvents : Component
{
    public Signal<SceneObject> Click { get; } = new();
    public Signal<SceneObject> DoubleClick { get; } = new();

    /// <summary>Raised after half a second without movement. If it has a listener, no click follows.</summary>
    public Signal<SceneObject> LongPress { get; } = new();

    /// <summary>True on press, false on release.</summary>
    public Signal<SceneObject, bool> Press { get; } = new();
    public Signal<SceneObject> DragStart { get; } = new();

    /// <summary>Raised in each frame in which the finger moves, with the delta in pixels.</summary>
    public Signal<SceneObject, Vector2> Drag { get; } = new();
    public Signal<SceneObject> DragEnd { get; } = new();

    /// <summary>Another object was dragged here and released.</summary>
    public Signal<SceneObject, SceneObject> Drop { get; } = new();
    public Signal<SceneObject, bool> Hover { get; } = new();
    public Signal<SceneObject, bool> Select { get; } = new();
    public Signal<SceneObject, float> Scroll { get; } = new();
    public Signal<SceneObject, Key> Key { get; } = new();

    public static UiEvents Of(SceneObject o) => o.GetOrAdd<UiEvents>();

    internal void OnClick() => Click.Raise(Object);
    internal void OnDoubleClick() => DoubleClick.Raise(Object);

    internal void OnLongPress()
    {
        if (LongPress.Count == 0)
            return;
        if (UiCamera.CurrentTouch is { } touch)
            touch.ClickCancelled = true;
        LongPress.Raise(Object);
    }

    internal void OnPress(bool down) => Press.Raise(Object, down);
    internal void OnDragStart() => DragStart.Raise(Object);
    internal void OnDrag(Vector2 delta) => Drag.Raise(Object, delta);
    internal void OnDragEnd() => DragEnd.Raise(Object);
    internal void OnDrop(SceneObject dragged) => Drop.Raise(Object, dragged);
    internal void OnHover(bool over) => Hover.Raise(Object, over);
    internal void OnSelect(bool selected) => Select.Raise(Object, selected);
    internal void OnScroll(float notches) => Scroll.Raise(Object, notches);
    internal void OnKey(Key key) => Key.Raise(Object, key);
}

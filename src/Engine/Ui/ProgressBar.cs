namespace Engine;

/// <summary>Shows a value from 0 to 1 as a sprite's fill amount. Setting the same value rebuilds nothing.</summary>
public class ProgressBar : Component
{
    private float value = 1;
    private int shownVersion = -1;

    /// <summary>The sprite to fill, along its own fill direction.</summary>
    [Authored] public BasicSprite? Fill { get; set; }

    /// <summary>The thumb, which follows the end of the fill.</summary>
    [Authored] public SceneObject? Grip { get; set; }

    /// <summary>The number of discrete values; 0 for continuous.</summary>
    [Authored] public int Steps { get; set; }

    public Signal<float> Changed { get; } = new();

    [Authored]
    public float Value
    {
        get => value;
        set => Set(value, notify: IsCreated);
    }

    public void Set(float value, bool notify = true)
    {
        value = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
        if (Steps > 1)
            value = MathF.Round(value * (Steps - 1)) / (Steps - 1);
        if (this.value == value)
            return;
        this.value = value;
        Show();
        if (notify)
            Changed.Raise(value);
    }

    protected bool IsVertical => Fill.OrNull()?.FillDirection == FillDirection.Vertical;

    private protected virtual void Show()
    {
        if (!IsCreated)
            return;
        if (Fill.IsAlive())
            Fill.FillAmount = value;
        if (!Grip.IsAlive() || Track is not { } track)
            return;
        var edges = track.LocalRect;
        var point = IsVertical
            ? new Vector3(edges.Center.X, edges.Y + edges.Height * value, 0)
            : new Vector3(edges.X + edges.Width * value, edges.Center.Y, 0);
        Grip.Position = track.Object.ToWorld(point);
    }

    private protected Widget? Track => Fill.OrNull() ?? Object.Get<Widget>();

    protected internal override void WhenCreated() => Show();

    // Layout may have moved or resized the track.
    protected internal override void AfterFrame()
    {
        if (Grip == null || shownVersion == UiLayout.Version)
            return;
        Show();
        shownVersion = UiLayout.Version;
    }
}

/// <summary>A progress bar that can be dragged or moved with the arrow keys.</summary>
public class Slider : ProgressBar
{
    public Signal DragFinished { get; } = new();

    protected internal override void WhenCreated()
    {
        Object.GetOrAdd<TouchArea>().KeepsDrags = true;
        base.WhenCreated();
    }

    protected internal virtual void OnPress(bool down)
    {
        if (down)
            Follow();
        else
            DragFinished.Raise();
    }

    protected internal virtual void OnDrag(Vector2 delta) => Follow();

    private void Follow()
    {
        if (Enabled && UiCamera.CurrentTouch is { Camera: { } camera } touch && Track is { } track)
            MoveTo(track, track.Object.ToLocal(camera.ScreenToWorld(touch.Position)));
    }

    private protected virtual void MoveTo(Widget track, Vector3 point)
    {
        var edges = track.LocalRect;
        Value = IsVertical ? (point.Y - edges.Y) / Math.Max(edges.Height, 1) : (point.X - edges.X) / Math.Max(edges.Width, 1);
    }

    protected internal virtual void OnKey(Key key)
    {
        var step = Steps > 1 ? 1f / (Steps - 1) : 0.05f;
        if (key == (IsVertical ? Key.Up : Key.Right))
            Value += step;
        else if (key == (IsVertical ? Key.Down : Key.Left))
            Value -= step;
    }
}

/// <summary>Shows and controls a scroll view's position.</summary>
public sealed class ScrollBar : Slider
{
    private float shown = 1;

    /// <summary>The visible fraction of the content, which sets the thumb's length.</summary>
    [Authored]
    public float Shown
    {
        get => shown;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (shown == value)
                return;
            shown = value;
            Show();
        }
    }

    [Authored] public bool Vertical { get; set; } = true;

    // Unlike a slider's, the value runs from the top down and the thumb stays inside the track.
    private protected override void Show()
    {
        if (!IsCreated || !Grip.IsAlive() || Grip.Get<Widget>() is not { } grip || Track is not { } track)
            return;
        var edges = track.LocalRect;
        var length = Math.Max((Vertical ? edges.Height : edges.Width) * shown, 24);
        var travel = (Vertical ? edges.Height : edges.Width) - length;
        if (Vertical)
            grip.Height = (int)length;
        else
            grip.Width = (int)length;
        var point = Vertical
            ? new Vector3(edges.Center.X, edges.Top - length / 2 - travel * Value, 0)
            : new Vector3(edges.X + length / 2 + travel * Value, edges.Center.Y, 0);
        Grip.Position = track.Object.ToWorld(point);
    }

    private protected override void MoveTo(Widget track, Vector3 point)
    {
        var edges = track.LocalRect;
        var whole = Vertical ? edges.Height : edges.Width;
        var length = Math.Max(whole * shown, 24);
        if (whole > length)
            Value = ((Vertical ? edges.Top - point.Y : point.X - edges.X) - length / 2) / (whole - length);
    }
}

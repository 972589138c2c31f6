namespace Engine;

public enum ScrollMovement { Horizontal, Vertical, Both }

public enum DragEffect
{
    /// <summary>No inertia, and no overscroll.</summary>
    None,
    /// <summary>Inertia after release.</summary>
    Momentum,
    /// <summary>Inertia, and elastic overscroll.</summary>
    MomentumAndSpring,
}

/// <summary>
/// Scrolls the clipping panel on its object by the wheel and by drags, wherever on it they begin, unless a descendant's
/// <see cref="TouchArea"/> keeps its drags.
/// </summary>
public class ScrollView : Component
{
    private Panel? panel;
    private Rect bounds;
    private int boundsVersion = -1, fingers;
    private Vector2 fraction;

    [Authored] public ScrollMovement Movement { get; set; } = ScrollMovement.Vertical;
    [Authored] public DragEffect Effect { get; set; } = DragEffect.MomentumAndSpring;

    /// <summary>False for unbounded content, such as maps.</summary>
    [Authored] public bool StaysInside { get; set; } = true;

    /// <summary>Disables dragging while the content fits.</summary>
    [Authored] public bool StillWhenItFits { get; set; } = true;

    /// <summary>Units per notch of the mouse wheel.</summary>
    [Authored] public float WheelStep { get; set; } = 60;
    [Authored] public ScrollBar? HorizontalBar { get; set; }
    [Authored] public ScrollBar? VerticalBar { get; set; }

    public Signal DragStarted { get; } = new();
    public Signal DragFinished { get; } = new();

    /// <summary>Raised when the inertia has died down.</summary>
    public Signal Stopped { get; } = new();

    /// <summary>Units per second.</summary>
    public Vector2 Momentum { get; set; }
    public bool IsDragging { get; private set; }

    public Panel Panel => panel ??= Object.GetOrAdd<Panel>();

    private bool MovesX => Movement != ScrollMovement.Vertical;
    private bool MovesY => Movement != ScrollMovement.Horizontal;

    /// <summary>The content's bounds, in the panel's space.</summary>
    public Rect Bounds
    {
        get
        {
            if (boundsVersion != UiLayout.Version)
            {
                bounds = UiBounds.Of(Object);
                boundsVersion = UiLayout.Version;
            }
            return bounds;
        }
    }

    /// <summary>Whether the content can be scrolled.</summary>
    public bool CanMove
    {
        get
        {
            if (!StillWhenItFits)
                return true;
            var view = Panel.LocalRect;
            var content = Bounds;
            return MovesX && content.Width > view.Width + 1 || MovesY && content.Height > view.Height + 1;
        }
    }

    /// <summary>By an offset in units; right and up are positive.</summary>
    public void MoveBy(Vector2 offset)
    {
        if (offset == Vector2.Zero)
            return;
        // Move in whole pixels, so that text stays sharp, and carry the remainder over.
        var pixel = UiRoot.PixelSizeAt(Object);
        offset += fraction;
        var whole = new Vector2(MathF.Round(offset.X / pixel), MathF.Round(offset.Y / pixel)) * pixel;
        fraction = offset - whole;
        Object.LocalPosition += new Vector3(whole, 0);
        Panel.ClipOffset -= whole;
        // The cached bounds are in the panel's space, so they are still valid.
        UpdateBars();
    }

    /// <summary>Brings overscrolled content back into view. True if it was out of bounds.</summary>
    /// <param name="instantly">False springs back, if the drag effect allows it.</param>
    public virtual bool RestrictWithinBounds(bool instantly, bool horizontal = true, bool vertical = true)
    {
        var content = Bounds;
        if (content.Width <= 0 && content.Height <= 0)
            return false;
        var offset = Panel.ConstrainOffset(new(content.X, content.Y), new(content.Right, content.Top));
        if (!horizontal || !MovesX)
            offset.X = 0;
        if (!vertical || !MovesY)
            offset.Y = 0;
        if (offset.LengthSquared() <= 0.1f)
            return false;
        if (!instantly && Effect == DragEffect.MomentumAndSpring)
        {
            SpringBack(offset);
            return true;
        }
        MoveBy(offset);
        Momentum = new(Math.Abs(offset.X) > 0.01f ? 0 : Momentum.X, Math.Abs(offset.Y) > 0.01f ? 0 : Momentum.Y);
        return true;
    }

    protected virtual void SpringBack(Vector2 offset) => SpringPanel.Begin(Object, Object.LocalPosition + new Vector3(offset, 0), 13);

    /// <summary>Scrolls to the start.</summary>
    public void ResetPosition() => SetPosition(0, 0);

    /// <summary>0 is left or top, 1 right or bottom.</summary>
    public void SetPosition(float x, float y)
    {
        Object.Get<SpringPanel>()?.Stop();
        Momentum = fraction = Vector2.Zero;
        var view = Panel.LocalRect;
        var content = Bounds;
        Vector2 offset = default;
        if (MovesX)
            offset.X = view.X - content.X - Math.Max(content.Width - view.Width, 0) * Math.Clamp(x, 0, 1);
        if (MovesY)
            offset.Y = view.Top - content.Top + Math.Max(content.Height - view.Height, 0) * Math.Clamp(y, 0, 1);
        MoveBy(offset);
    }

    /// <summary>Scrolls just far enough to show a descendant.</summary>
    public void Reveal(SceneObject item)
    {
        var view = Panel.LocalRect;
        var box = UiBounds.Of(item, Object);
        Vector2 offset = default;
        if (MovesX)
            offset.X = box.X < view.X ? view.X - box.X : Math.Min(view.Right - box.Right, 0);
        if (MovesY)
            offset.Y = box.Top > view.Top ? view.Top - box.Top : Math.Max(view.Y - box.Y, 0);
        MoveBy(offset);
    }

    // Input

    internal void Press(bool down)
    {
        if (!IsActiveAndEnabled && down)
            return;
        fingers = Math.Max(fingers + (down ? 1 : -1), 0);
        if (down)
        {
            Momentum = Vector2.Zero;
            Object.Get<SpringPanel>()?.Stop();
            return;
        }
        if (fingers > 0)
            return;
        if (StaysInside)
            RestrictWithinBounds(Effect == DragEffect.None);
        if (IsDragging)
        {
            IsDragging = false;
            DragFinished.Raise();
        }
    }

    /// <summary>True if the content scrolled, which cancels the click.</summary>
    internal bool Drag(Vector2 pixels)
    {
        if (!IsActiveAndEnabled || !CanMove)
            return false;
        if (!IsDragging)
        {
            IsDragging = true;
            DragStarted.Raise();
        }
        var offset = pixels * UiRoot.PixelSizeAt(Object) * new Vector2(MovesX ? 1 : 0, MovesY ? 1 : 0);
        var seconds = Math.Max(Clock.RealFrameTime, 0.001f);
        Momentum = Vector2.Lerp(Momentum, offset / seconds, 0.6f);
        if (StaysInside)
        {
            var content = Bounds;
            var outside = Panel.ConstrainOffset(new(content.X, content.Y), new(content.Right, content.Top));
            // Overscroll follows at half speed.
            if (outside.X * offset.X < 0)
                offset.X *= 0.5f;
            if (outside.Y * offset.Y < 0)
                offset.Y *= 0.5f;
        }
        MoveBy(offset);
        if (StaysInside && Effect != DragEffect.MomentumAndSpring)
            RestrictWithinBounds(true);
        return true;
    }

    public void Scroll(float notches)
    {
        if (!IsActiveAndEnabled || !CanMove)
            return;
        Object.Get<SpringPanel>()?.Stop();
        MoveBy(MovesY ? new(0, -notches * WheelStep) : new(notches * WheelStep, 0));
        if (StaysInside)
            RestrictWithinBounds(true);
    }

    protected internal override void AfterFrame()
    {
        if (fingers > 0)
        {
            // A finger that rests before it lifts must not fling.
            if (Input.Fingers.All(static finger => finger.Delta == Vector2.Zero))
                Momentum *= 0.6f;
            return;
        }
        if (Momentum == Vector2.Zero)
            return;
        if (Effect == DragEffect.None || Momentum.LengthSquared() < 100)
        {
            Momentum = Vector2.Zero;
            if (StaysInside)
                RestrictWithinBounds(false);
            Stopped.Raise();
            return;
        }
        var seconds = Clock.RealFrameTime;
        MoveBy(Momentum * seconds);
        Momentum *= MathF.Exp(-3.5f * seconds);
        if (StaysInside && RestrictWithinBounds(Effect != DragEffect.MomentumAndSpring))
            Momentum = Vector2.Zero;
    }

    protected internal override void WhenCreated()
    {
        Panel.Clips = true;
        Object.GetOrAdd<TouchArea>();
    }

    protected internal override void WhenStarted()
    {
        HorizontalBar.OrNull()?.Changed.Add(_ => FollowBars());
        VerticalBar.OrNull()?.Changed.Add(_ => FollowBars());
        UpdateBars();
    }

    protected internal override void WhenDisabled()
    {
        fingers = 0;
        IsDragging = false;
        Momentum = Vector2.Zero;
    }

    /// <summary>Call this after the content has changed.</summary>
    public void UpdateBars()
    {
        if (!VerticalBar.IsAlive() && !HorizontalBar.IsAlive())
            return;
        var view = Panel.LocalRect;
        var content = Bounds;
        if (VerticalBar.IsAlive())
        {
            VerticalBar.Shown = content.Height > 0 ? view.Height / content.Height : 1;
            VerticalBar.Set(content.Height > view.Height ? (content.Top - view.Top) / (content.Height - view.Height) : 0, notify: false);
        }
        if (HorizontalBar.IsAlive())
        {
            HorizontalBar.Shown = content.Width > 0 ? view.Width / content.Width : 1;
            HorizontalBar.Set(content.Width > view.Width ? (view.X - content.X) / (content.Width - view.Width) : 0, notify: false);
        }
    }

    private void FollowBars() => SetPosition(HorizontalBar.OrNull()?.Value ?? 0, VerticalBar.OrNull()?.Value ?? 0);
}

/// <summary>Lets an object outside of a scroll view drag it.</summary>
public sealed class DragScrollView : Component
{
    [Authored] public ScrollView? View { get; set; }
}

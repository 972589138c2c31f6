namespace Engine;

/// <summary>
/// Base of widgets and panels: a rectangle with alpha. Each edge may be anchored to another object; with one edge of an axis anchored, the
/// size is kept.
/// </summary>
public abstract class UiRect : Component
{
    private Anchor left, right, bottom, top;
    private SceneObject? target;
    private float alpha = 1;
    private Action<SceneObject>? moved;

    /// <summary>The nearest ancestor rectangle, whose alpha it inherits.</summary>
    public UiRect? Above { get; private set; }

    [Authored] public Anchor AnchorLeft { get => left; set => Change(ref left, value); }
    [Authored] public Anchor AnchorRight { get => right; set => Change(ref right, value); }
    [Authored] public Anchor AnchorBottom { get => bottom; set => Change(ref bottom, value); }
    [Authored] public Anchor AnchorTop { get => top; set => Change(ref top, value); }

    /// <summary>The object that the anchors refer to; null for the nearest ancestor rectangle.</summary>
    [Authored]
    public SceneObject? AnchorTarget
    {
        get => target;
        set
        {
            target = value;
            UiLayout.Invalidate();
        }
    }

    internal int TreeDepth;

    internal bool FollowsPlainObject => target != null && IsAnchored && target.Get<UiRect>() == null;

    /// <summary>0 to 1; descendants inherit it.</summary>
    [Authored]
    public float Alpha
    {
        get => alpha;
        set
        {
            if (alpha == value)
                return;
            alpha = value;
            WhenAlphaChanged();
        }
    }

    public float FinalAlpha => Above.IsAlive() ? Above.FinalAlpha * alpha : alpha;

    public bool IsAnchored => left.IsSet || right.IsSet || bottom.IsSet || top.IsSet;

    /// <summary>In the space of its own object, y up.</summary>
    public abstract Rect LocalRect { get; }

    internal abstract void SetEdges(Vector2 min, Vector2 max, bool stretchX, bool stretchY);

    private protected abstract void WhenAlphaChanged();

    /// <summary>Lower left, upper left, upper right, lower right, in the world.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var r = LocalRect;
        var m = Object.LocalToWorld;
        corners[0] = Vector3.Transform(new Vector3(r.X, r.Y, 0), m);
        corners[1] = Vector3.Transform(new Vector3(r.X, r.Top, 0), m);
        corners[2] = Vector3.Transform(new Vector3(r.Right, r.Top, 0), m);
        corners[3] = Vector3.Transform(new Vector3(r.Right, r.Y, 0), m);
    }

    /// <summary>Anchors all four edges to the target's, with offsets.</summary>
    public void AnchorTo(SceneObject? target, float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        this.target = target;
        this.left = new(0, left);
        this.bottom = new(0, bottom);
        this.right = new(1, right);
        this.top = new(1, top);
        UpdateAnchors();
        UiLayout.Invalidate();
    }

    public void ClearAnchors()
    {
        left = right = bottom = top = default;
        target = null;
    }

    /// <summary>Applies the anchors immediately. They are also applied on enabling and before rendering.</summary>
    public void UpdateAnchors()
    {
        if (!IsAnchored || Object.Parent is not { } parent || !TryMeasureTarget(parent, out var min, out var max))
            return;
        var own = LocalRect;
        var at = Object.LocalPosition;
        Vector2 low = new(at.X + own.X, at.Y + own.Y), high = new(at.X + own.Right, at.Y + own.Top);
        Place(left, right, min.X, max.X, ref low.X, ref high.X);
        Place(bottom, top, min.Y, max.Y, ref low.Y, ref high.Y);
        SetEdges(low, high, left.IsSet && right.IsSet, bottom.IsSet && top.IsSet);

        static void Place(Anchor first, Anchor second, float min, float max, ref float low, ref float high)
        {
            var size = high - low;
            if (first.IsSet)
                low = At(first, min, max);
            if (second.IsSet)
                high = At(second, min, max);
            if (first.IsSet && !second.IsSet)
                high = low + size;
            else if (second.IsSet && !first.IsSet)
                low = high - size;
            high = Math.Max(high, low);
        }

        // Quantized to 1/32 unit, so that rounding errors cannot invalidate the layout forever.
        static float At(Anchor anchor, float min, float max) =>
            MathF.Round((min + (max - min) * anchor.Relative + anchor.Offset) * 32) / 32;
    }

    private bool TryMeasureTarget(SceneObject space, out Vector2 min, out Vector2 max)
    {
        min = max = default;
        if (target != null && !target.IsAlive())
            return false;
        // Skip a panel on the same object: it moves with the widget and cannot anchor it.
        var rect = target != null ? target.Get<UiRect>() : Above.OrNull()?.Object == Object ? Above!.Above.OrNull() : Above.OrNull();
        SceneObject where;
        Rect edges;
        if (rect == null && target != null)
        {
            where = target;
            edges = default; // A plain object counts as a point.
        }
        else if (rect is null or Panel { Clips: false })
        {
            // An unclipped panel is as large as the screen.
            if (Object.GetInParents<UiRoot>() is not { } root)
                return false;
            where = root.Object;
            edges = root.ScreenRect;
        }
        else
        {
            where = rect.Object;
            edges = rect.LocalRect;
        }
        if (where == space)
        {
            min = new(edges.X, edges.Y);
            max = new(edges.Right, edges.Top);
            return true;
        }
        var m = UiSpace.Convert(where, space);
        var a = Vector3.Transform(new Vector3(edges.X, edges.Y, 0), m);
        var b = Vector3.Transform(new Vector3(edges.Right, edges.Top, 0), m);
        min = new(Math.Min(a.X, b.X), Math.Min(a.Y, b.Y));
        max = new(Math.Max(a.X, b.X), Math.Max(a.Y, b.Y));
        return true;
    }

    private void Change(ref Anchor anchor, Anchor value)
    {
        if (anchor == value)
            return;
        anchor = value;
        UiLayout.Invalidate();
    }

    protected internal override void WhenEnabled()
    {
        FindAbove();
        // Cached, because every method group conversion allocates a delegate.
        Object.Moved += moved ??= WhenMoved;
        UiLayout.Add(this);
        UpdateAnchors();
    }

    protected internal override void WhenDisabled()
    {
        Object.Moved -= moved;
        UiLayout.Remove(this);
    }

    private protected virtual void WhenMoved(SceneObject o) => UiLayout.Invalidate();

    /// <summary>Called after the object or one of its ancestors was re-parented.</summary>
    internal virtual void FindAbove() =>
        Above = (this is Widget ? Object.Get<Panel>() : null) ?? Object.Parent?.GetInParents<UiRect>();
}

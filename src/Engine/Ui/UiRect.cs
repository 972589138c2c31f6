namespace Engine;

/// <summary>
/// Something with edges and alpha: a widget or a panel. Each edge may be anchored to another object's;
/// an edge without an anchor keeps the size.
/// </summary>
public abstract class UiRect : Component
{
    private Anchor _left, _right, _bottom, _top;
    private SceneObject? _target;
    private float _alpha = 1;
    private Action<SceneObject>? _moved;

    /// <summary>The nearest one above, whose alpha it inherits.</summary>
    public UiRect? Above { get; private set; }

    [Authored] public Anchor AnchorLeft { get => _left; set => Change(ref _left, value); }
    [Authored] public Anchor AnchorRight { get => _right; set => Change(ref _right, value); }
    [Authored] public Anchor AnchorBottom { get => _bottom; set => Change(ref _bottom, value); }
    [Authored] public Anchor AnchorTop { get => _top; set => Change(ref _top, value); }

    /// <summary>What the anchors refer to, anywhere in the scene; null is the nearest rectangle above.</summary>
    [Authored]
    public SceneObject? AnchorTarget
    {
        get => _target;
        set
        {
            _target = value;
            UiLayout.Touch();
        }
    }

    internal int TreeDepth;

    internal bool FollowsPlainObject => _target != null && IsAnchored && _target.Get<UiRect>() == null;

    /// <summary>0 to 1; what lies below fades with it.</summary>
    [Authored]
    public float Alpha
    {
        get => _alpha;
        set
        {
            if (_alpha == value)
                return;
            _alpha = value;
            WhenAlphaChanged();
        }
    }

    public float FinalAlpha => Above.IsAlive() ? Above.FinalAlpha * _alpha : _alpha;

    public bool IsAnchored => _left.IsSet || _right.IsSet || _bottom.IsSet || _top.IsSet;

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

    /// <summary>Covers the target, less the offsets.</summary>
    public void AnchorTo(SceneObject? target, float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        _target = target;
        (_left, _bottom, _right, _top) = (new(0, left), new(0, bottom), new(1, right), new(1, top));
        UpdateAnchors();
        UiLayout.Touch();
    }

    public void ClearAnchors()
    {
        _left = _right = _bottom = _top = default;
        _target = null;
    }

    /// <summary>Places the edges now. It also happens each frame before drawing, and when the object is switched on.</summary>
    public void UpdateAnchors()
    {
        if (!IsAnchored || Object.Parent is not { } parent || !TryMeasureTarget(parent, out var min, out var max))
            return;
        var own = LocalRect;
        var at = Object.LocalPosition;
        Vector2 low = new(at.X + own.X, at.Y + own.Y), high = new(at.X + own.Right, at.Y + own.Top);
        Place(_left, _right, min.X, max.X, ref low.X, ref high.X);
        Place(_bottom, _top, min.Y, max.Y, ref low.Y, ref high.Y);
        SetEdges(low, high, _left.IsSet && _right.IsSet, _bottom.IsSet && _top.IsSet);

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

        // Fine steps swallow what conversions between spaces add.
        static float At(Anchor anchor, float min, float max) =>
            MathF.Round((min + (max - min) * anchor.Part + anchor.Offset) * 32) / 32;
    }

    private bool TryMeasureTarget(SceneObject space, out Vector2 min, out Vector2 max)
    {
        min = max = default;
        if (_target != null && !_target.IsAlive())
            return false;
        // A panel on the same object moves along and can't hold the widget.
        var rect = _target != null ? _target.Get<UiRect>() : Above.OrNull()?.Object == Object ? Above!.Above.OrNull() : Above.OrNull();
        SceneObject where;
        Rect edges;
        if (rect == null && _target != null)
        {
            (where, edges) = (_target, default); // something in the world is a point
        }
        else if (rect is null or Panel { Clips: false })
        {
            // A panel without edges of its own is as large as the screen.
            if (Object.GetInParents<UiRoot>() is not { } root)
                return false;
            (where, edges) = (root.Object, root.ScreenRect);
        }
        else
        {
            (where, edges) = (rect.Object, rect.LocalRect);
        }
        if (where == space)
        {
            (min, max) = (new(edges.X, edges.Y), new(edges.Right, edges.Top));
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
        UiLayout.Touch();
    }

    protected internal override void WhenEnabled()
    {
        FindAbove();
        // Kept, because each conversion of a method to a delegate is a new one.
        Object.Moved += _moved ??= WhenMoved;
        UiLayout.Add(this);
        UpdateAnchors();
    }

    protected internal override void WhenDisabled()
    {
        Object.Moved -= _moved;
        UiLayout.Remove(this);
    }

    private protected virtual void WhenMoved(SceneObject o) => UiLayout.Touch();

    /// <summary>The object was hung elsewhere, or something above it was.</summary>
    internal virtual void FindAbove() =>
        Above = (this is Widget ? Object.Get<Panel>() : null) ?? Object.Parent?.GetInParents<UiRect>();
}

namespace Engine;

/// <summary>
/// Draws the widgets below it, up to the next panel, as one mesh with few draw calls. It may clip them, and scrolls by moving:
/// then nothing is built anew.
/// </summary>
public sealed class Panel : UiRect
{
    /// <summary>What stands in the order of drawing: a widget, or somebody else's renderer below one.</summary>
    private readonly record struct Item(int Depth, Widget? Widget, Renderer? Renderer);

    private readonly List<Item> _items = [];
    private readonly List<Widget> _changed = [];
    private PanelMesh? _mesh;
    private int _depth;
    private bool _orderChanged = true, _meshIsOld = true, _clips;
    private Vector2 _clipCenter, _clipSize = new(300, 200), _clipOffset;

    /// <summary>Larger ones are drawn over smaller ones and get a finger first; equal ones in the order in which they were made.</summary>
    [Authored]
    public int Depth
    {
        get => _depth;
        set
        {
            if (_depth == value)
                return;
            _depth = value;
            UiLayout.PanelDepthChanged();
            UiLayout.Touch();
        }
    }

    /// <summary>Whether widgets and fingers count only inside of its edges. Without, a panel is as large as the screen.</summary>
    [Authored]
    public bool Clips
    {
        get => _clips;
        set
        {
            _clips = value;
            UiLayout.Touch();
        }
    }

    [Authored]
    public Vector2 ClipCenter
    {
        get => _clipCenter;
        set => Change(ref _clipCenter, value);
    }

    [Authored]
    public Vector2 ClipSize
    {
        get => _clipSize;
        set => Change(ref _clipSize, value);
    }

    /// <summary>How far the edges have been moved against the panel: what scrolling adds to them, so that they stay on the screen.</summary>
    public Vector2 ClipOffset
    {
        get => _clipOffset;
        set => Change(ref _clipOffset, value);
    }

    private void Change(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        UiLayout.Touch();
    }

    public override Rect LocalRect
    {
        get
        {
            if (_clips)
                return new(_clipCenter.X + _clipOffset.X - _clipSize.X / 2, _clipCenter.Y + _clipOffset.Y - _clipSize.Y / 2, _clipSize.X, _clipSize.Y);
            return Object.GetInParents<UiRoot>()?.ScreenRect ?? default;
        }
    }

    /// <summary>The edges in the world, with those of the panels above; null when nothing clips.</summary>
    public Rect? WorldClip
    {
        get
        {
            var outer = AbovePanel()?.WorldClip;
            if (!_clips)
                return outer;
            Span<Vector3> corners = stackalloc Vector3[4];
            GetWorldCorners(corners);
            var own = new Rect(corners[0].X, corners[0].Y, corners[2].X - corners[0].X, corners[2].Y - corners[0].Y);
            if (outer is not { } o)
                return own;
            float x = Math.Max(own.X, o.X), y = Math.Max(own.Y, o.Y);
            return new(x, y, Math.Max(Math.Min(own.Right, o.Right) - x, 0), Math.Max(Math.Min(own.Top, o.Top) - y, 0));
        }
    }

    private Panel? AbovePanel()
    {
        var above = Above.OrNull();
        while (above is not (null or Panel))
            above = above.Above.OrNull();
        return (Panel?)above;
    }

    /// <summary>How far a box in the panel's space has to move to lie inside the edges, or to cover them if it is larger.</summary>
    public Vector2 ConstrainOffset(Vector2 min, Vector2 max)
    {
        var edges = LocalRect;
        return new(Along(min.X, max.X, edges.X, edges.Right, false), Along(min.Y, max.Y, edges.Y, edges.Top, true));

        // Content that is smaller than the view starts at the left, or at the top.
        static float Along(float min, float max, float low, float high, bool startsHigh)
        {
            if (max - min <= high - low)
                return startsHigh ? high - max : low - min;
            return min > low ? low - min : max < high ? high - max : 0;
        }
    }

    internal override void SetEdges(Vector2 min, Vector2 max, bool stretchX, bool stretchY)
    {
        var at = Object.LocalPosition;
        ClipSize = max - min;
        ClipCenter = (min + max) / 2 - new Vector2(at.X, at.Y) - _clipOffset;
    }

    // Widgets above the panel's own alpha know nothing of it: one number fades them all.
    private protected override void WhenAlphaChanged() { }

    /// <summary>All widgets in the order of drawing, as of the last picture.</summary>
    internal IEnumerable<Widget> Widgets => _items.Select(item => item.Widget).OfType<Widget>();

    internal void MarkOrder()
    {
        _orderChanged = true;
        UiLayout.Touch();
    }

    /// <summary>Fingers come before the frame is drawn, and ask what lies above what.</summary>
    internal void SettleOrder()
    {
        if (_orderChanged)
            Collect();
    }

    internal void MarkChanged(Widget widget) => _changed.Add(widget);

    internal int QueueOf(Widget widget) => _mesh?.QueueOf(widget) ?? RenderQueues.Transparent;

    protected internal override void WhenEnabled()
    {
        base.WhenEnabled();
        _mesh = Object.GetOrAdd<PanelMesh>();
        _mesh.Enabled = true;
        TellBelow();
    }

    protected internal override void WhenDisabled()
    {
        base.WhenDisabled();
        if (_mesh.IsAlive())
            _mesh.Enabled = false;
        TellBelow();
    }

    protected internal override void WhenDestroyed()
    {
        base.WhenDestroyed();
        _items.Clear();
    }

    // A panel that comes or goes takes or leaves the widgets that stand below it.
    private void TellBelow()
    {
        if (!Object.ActiveInTree)
            return;
        foreach (var rect in Object.GetAllInChildren<UiRect>())
        {
            if (rect != this && rect.IsRunning)
                rect.FindAbove();
        }
    }

    /// <summary>Takes render queues from the given one on and returns the next free one.</summary>
    internal int Update(int queue)
    {
        _ = Object.LocalToWorld;
        SettleOrder();
        var mesh = _mesh!;
        var fits = !_meshIsOld;
        if (!fits || _changed.Count > 0)
            mesh.Align();
        if (_changed.Count > 0)
        {
            if (_changed.Count > 1)
                _changed.Sort(static (a, b) => a.Order.CompareTo(b.Order));
            // By index: what listens to a build may change further widgets, which build next time.
            var count = _changed.Count;
            var isNew = false;
            for (var i = 0; i < count; i++)
                isNew |= BuildWidget(_changed[i]);
            for (var i = 0; i < count && isNew && fits; i++)
                fits = !_changed[i].IsNew || mesh.Replace(_changed[i]);
            _changed.RemoveRange(0, count);
            if (fits && isNew)
                mesh.Send();
        }
        if (!fits)
        {
            _meshIsOld = false;
            mesh.Begin();
            foreach (var item in _items)
            {
                if (item.Widget != null)
                    mesh.Append(item.Widget);
                else
                    mesh.Append(item.Renderer!);
            }
            mesh.End();
        }
        mesh.SetAlpha(FinalAlpha);
        return mesh.TakeQueues(queue, WorldClip);
    }

    /// <summary>False when it looks as before: a page that moves as a whole does not change.</summary>
    private bool BuildWidget(Widget widget)
    {
        var pending = widget.Pending;
        // A widget may be listed twice; its second turn must not forget what the first has built.
        if (pending == Widget.Change.None)
            return false;
        widget.Pending = Widget.Change.None;
        widget.IsNew = false;
        if (widget.Panel != this || !widget.IsRunning)
            return false;
        if ((pending & Widget.Change.Place) != 0)
        {
            // A place that nobody reads reports no further move.
            _ = widget.Object.LocalToWorld;
            var place = UiSpace.Convert(widget.Object, Object);
            widget.IsNew = place != widget.InPanel;
            widget.InPanel = place;
        }
        if ((pending & Widget.Change.Shape) != 0)
        {
            widget.BuildShape();
            widget.IsNew = true;
        }
        return widget.IsNew;
    }

    private void Collect()
    {
        _orderChanged = false;
        _meshIsOld = true;
        _items.Clear();
        Collect(Object, 0);
        // Insertion keeps the order of the tree among equals, and most pages are nearly in order.
        for (var i = 1; i < _items.Count; i++)
        {
            var item = _items[i];
            var at = i;
            for (; at > 0 && _items[at - 1].Depth > item.Depth; at--)
                _items[at] = _items[at - 1];
            _items[at] = item;
        }
        for (var i = 0; i < _items.Count; i++)
        {
            if (_items[i].Widget is { } widget)
                widget.Order = i;
        }
    }

    private void Collect(SceneObject o, int depth)
    {
        foreach (var c in o.Components)
        {
            if (!c.IsRunning)
                continue;
            if (c is Widget widget)
                _items.Add(new(depth = widget.Depth, widget, null));
            else if (c is Renderer renderer and not PanelMesh)
                _items.Add(new(depth, null, renderer));
        }
        foreach (var child in o.Children)
        {
            if (child.ActiveInTree && child.Get<Panel>() is not { Enabled: true })
                Collect(child, depth);
        }
    }
}

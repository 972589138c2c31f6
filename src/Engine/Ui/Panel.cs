namespace Engine;

/// <summary>
/// Batches the widgets below it, down to the next panel, into one mesh with few draw calls. It can clip them, and moving it rebuilds
/// nothing, which makes scrolling cheap.
/// </summary>
public sealed class Panel : UiRect
{
    /// <summary>An entry in the draw order: a widget, or a renderer below one.</summary>
    private readonly record struct Item(int Depth, Widget? Widget, Renderer? Renderer);

    private readonly List<Item> items = [];
    private readonly List<Widget> changed = [];
    private PanelMesh? mesh;
    private int depth;
    private bool orderChanged = true, isMeshDirty = true, clips;
    private Vector2 clipCenter, clipSize = new(300, 200), clipOffset;

    /// <summary>Panels of higher depth draw on top and receive touches first. Ties keep the order of creation.</summary>
    [Authored]
    public int Depth
    {
        get => depth;
        set
        {
            if (depth == value)
                return;
            depth = value;
            UiLayout.PanelDepthChanged();
            UiLayout.Invalidate();
        }
    }

    /// <summary>Whether drawing and touches are clipped to its rectangle. An unclipped panel is as large as the screen.</summary>
    [Authored]
    public bool Clips
    {
        get => clips;
        set
        {
            clips = value;
            UiLayout.Invalidate();
        }
    }

    [Authored]
    public Vector2 ClipCenter
    {
        get => clipCenter;
        set => Change(ref clipCenter, value);
    }

    [Authored]
    public Vector2 ClipSize
    {
        get => clipSize;
        set => Change(ref clipSize, value);
    }

    /// <summary>The clip rectangle's offset. Scrolling moves it opposite to the panel, so that it stays put on the screen.</summary>
    public Vector2 ClipOffset
    {
        get => clipOffset;
        set => Change(ref clipOffset, value);
    }

    private void Change(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        UiLayout.Invalidate();
    }

    public override Rect LocalRect
    {
        get
        {
            if (clips)
                return new(
                    clipCenter.X + clipOffset.X - clipSize.X / 2, clipCenter.Y + clipOffset.Y - clipSize.Y / 2, clipSize.X, clipSize.Y);
            return Object.GetInParents<UiRoot>()?.ScreenRect ?? default;
        }
    }

    /// <summary>The world-space clip rectangle, intersected with those of its ancestors; null if nothing clips.</summary>
    public Rect? WorldClip
    {
        get
        {
            var outer = AbovePanel()?.WorldClip;
            if (!clips)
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

    /// <summary>How far a local box must move to lie inside the clip rectangle, or to cover it if it is larger.</summary>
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
        ClipCenter = (min + max) / 2 - new Vector2(at.X, at.Y) - clipOffset;
    }

    // A panel's alpha is a shader uniform, so fading it rebuilds no widget.
    private protected override void WhenAlphaChanged() { }

    internal void MarkOrder()
    {
        orderChanged = true;
        UiLayout.Invalidate();
    }

    /// <summary>Hit testing runs before the frame's layout and needs the current draw order.</summary>
    internal void UpdateOrder()
    {
        if (orderChanged)
            Collect();
    }

    internal void MarkChanged(Widget widget) => changed.Add(widget);

    internal int QueueOf(Widget widget) => mesh?.QueueOf(widget) ?? RenderQueues.Transparent;

    protected internal override void WhenEnabled()
    {
        base.WhenEnabled();
        mesh = Object.GetOrAdd<PanelMesh>();
        mesh.Enabled = true;
        RebindDescendants();
    }

    protected internal override void WhenDisabled()
    {
        base.WhenDisabled();
        if (mesh.IsAlive())
            mesh.Enabled = false;
        RebindDescendants();
    }

    protected internal override void WhenDestroyed()
    {
        base.WhenDestroyed();
        items.Clear();
    }

    // Enabling or disabling a panel changes which panel its descendants belong to.
    private void RebindDescendants()
    {
        if (!Object.ActiveInTree)
            return;
        foreach (var rect in Object.GetAllInChildren<UiRect>())
        {
            if (rect != this && rect.IsRunning)
                rect.FindAbove();
        }
    }

    /// <summary>Rebuilds what changed, assigns render queues from the given one on, and returns the next free queue.</summary>
    internal int Update(int queue)
    {
        _ = Object.LocalToWorld;
        UpdateOrder();
        var mesh = this.mesh!;
        if (isMeshDirty || changed.Count > 0)
            mesh.Align();
        if (changed.Count > 0 && !TryReplaceChanged(mesh))
            isMeshDirty = true;
        if (isMeshDirty)
            BuildMesh(mesh);
        mesh.SetAlpha(FinalAlpha);
        return mesh.TakeQueues(queue, WorldClip);
    }

    /// <summary>Builds the widgets that have changed. False if the mesh has to be put together anew, as when one has outgrown its place.</summary>
    private bool TryReplaceChanged(PanelMesh mesh)
    {
        var fits = !isMeshDirty;
        if (changed.Count > 1)
            changed.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        // A fixed count: build listeners may dirty further widgets, which are rebuilt next frame.
        var count = changed.Count;
        var isNew = false;
        for (var i = 0; i < count; i++)
            isNew |= BuildWidget(changed[i]);
        for (var i = 0; i < count && isNew && fits; i++)
            fits = !changed[i].IsNew || mesh.Replace(changed[i]);
        changed.RemoveRange(0, count);
        if (fits && isNew)
            mesh.Upload();
        return fits;
    }

    private void BuildMesh(PanelMesh mesh)
    {
        isMeshDirty = false;
        mesh.Begin();
        foreach (var item in items)
        {
            if (item.Widget != null)
                mesh.Append(item.Widget);
            else
                mesh.Append(item.Renderer!);
        }
        mesh.End();
    }

    /// <summary>False if its vertices are unchanged, as when the whole panel moves.</summary>
    private bool BuildWidget(Widget widget)
    {
        var pending = widget.Pending;
        // A widget may be listed twice, and the second entry must not clear the first one's result.
        if (pending == Widget.Change.None)
            return false;
        widget.Pending = Widget.Change.None;
        widget.IsNew = false;
        if (widget.Panel != this || !widget.IsRunning)
            return false;
        if ((pending & Widget.Change.Place) != 0)
        {
            // Reading the transform clears its dirty flag, without which it would raise no further moves.
            _ = widget.Object.LocalToWorld;
            var transform = UiSpace.Convert(widget.Object, Object);
            widget.IsNew = transform != widget.InPanel;
            widget.InPanel = transform;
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
        orderChanged = false;
        isMeshDirty = true;
        items.Clear();
        Collect(Object, 0);
        // Insertion sort: stable, so ties keep their tree order, and fast on nearly sorted pages.
        for (var i = 1; i < items.Count; i++)
        {
            var item = items[i];
            var at = i;
            for (; at > 0 && items[at - 1].Depth > item.Depth; at--)
                items[at] = items[at - 1];
            items[at] = item;
        }
        for (var i = 0; i < items.Count; i++)
        {
            if (items[i].Widget is { } widget)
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
                items.Add(new(depth = widget.Depth, widget, null));
            else if (c is Renderer renderer and not PanelMesh)
                items.Add(new(depth, null, renderer));
        }
        foreach (var child in o.Children)
        {
            if (child.ActiveInTree && child.Get<Panel>() is not { Enabled: true })
                Collect(child, depth);
        }
    }
}

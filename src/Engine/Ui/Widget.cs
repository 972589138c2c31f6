namespace Engine;

/// <summary>
/// A rectangle on a panel. The base class draws nothing and serves as a container. Renderers below a widget, such as models or particles,
/// are drawn right after it.
/// </summary>
public class Widget : UiRect
{
    [Flags]
    internal enum Change : byte { None = 0, Shape = 1, Place = 2 }

    private int width = 100, height = 100, depth;
    private Pivot pivot = Pivot.Center;
    private Color color = Color.White;
    private Signal<Widget, UiGeometry>? built;

    internal Change Pending;
    internal readonly UiGeometry Geometry = new();
    internal Matrix4x4 InPanel = Matrix4x4.Identity;

    /// <summary>Its index in its panel's draw order.</summary>
    internal int Order;
    internal int FirstVertex, VertexCapacity;
    internal bool IsNew;

    public Panel? Panel { get; private set; }

    /// <summary>Raised after each rebuild; listeners may modify the vertices. Widgets build in order of depth.</summary>
    public Signal<Widget, UiGeometry> Built => built ??= new();

    [Authored]
    public int Width
    {
        get
        {
            Measure();
            return width;
        }
        set => SetSize(value, height);
    }

    [Authored]
    public int Height
    {
        get
        {
            Measure();
            return height;
        }
        set => SetSize(width, value);
    }

    /// <summary>Width and height, rounded to whole units.</summary>
    [Authored]
    public Vector2 Size
    {
        get => new(Width, Height);
        set => SetSize((int)MathF.Round(value.X), (int)MathF.Round(value.Y));
    }

    [Authored]
    public Pivot Pivot
    {
        get => pivot;
        set
        {
            if (pivot == value)
                return;
            pivot = value;
            Rebuild();
            UiLayout.Invalidate();
        }
    }

    /// <summary>Widgets of higher depth draw on top within their panel. Ties keep their tree order.</summary>
    [Authored]
    public int Depth
    {
        get => depth;
        set
        {
            if (depth == value)
                return;
            depth = value;
            Panel?.MarkOrder();
        }
    }

    /// <summary>The tint. One with no red but some green or blue draws the image in greyscale, as for a disabled control.</summary>
    [Authored]
    public Color Color
    {
        get => color;
        set
        {
            if (color == value)
                return;
            color = value;
            Rebuild();
        }
    }

    public override Rect LocalRect
    {
        get
        {
            Measure();
            var pivot = this.pivot.Normalized();
            return new(-pivot.X * width, -pivot.Y * height, width, height);
        }
    }

    /// <summary>The render queue of its draw call. Add one to draw an effect right above it.</summary>
    public int DrawQueue => Panel?.QueueOf(this) ?? RenderQueues.Transparent;

    /// <summary>Updates the size of a widget that fits its content.</summary>
    private protected virtual void Measure() { }

    private protected virtual void SetSize(int width, int height)
    {
        width = Math.Max(width, 0);
        height = Math.Max(height, 0);
        if (this.width == width && this.height == height)
            return;
        this.width = width;
        this.height = height;
        Rebuild();
        UiLayout.Invalidate();
    }

    internal override void SetEdges(Vector2 min, Vector2 max, bool stretchX, bool stretchY)
    {
        SetSize(stretchX ? (int)MathF.Round(max.X - min.X) : width, stretchY ? (int)MathF.Round(max.Y - min.Y) : height);
        var pivot = this.pivot.Normalized();
        Object.LocalPosition = new(min.X + (max.X - min.X) * pivot.X, min.Y + (max.Y - min.Y) * pivot.Y, Object.LocalPosition.Z);
    }

    /// <summary>Schedules a rebuild of its geometry before the next frame is drawn.</summary>
    public void Rebuild() => Mark(Change.Shape);

    // The texture that its geometry samples.

    internal virtual Texture? Texture => null;
    internal virtual Texture? SecondTexture => null;

    /// <summary>A custom material, which costs a draw call of its own.</summary>
    internal virtual Material? DrawMaterial => null;

    /// <summary>Whether the texture has premultiplied alpha.</summary>
    internal virtual bool IsPremultiplied => false;

    /// <summary>True for labels, whose glyphs are already snapped to pixels.</summary>
    internal virtual bool SnapsToPixels => false;

    private protected virtual void Build(UiGeometry geometry, uint color) { }

    internal void BuildShape()
    {
        Geometry.Clear();
        var color = this.color.WithAlpha(this.color.A * AlphaOnPanel);
        if (color.A > 0.001f)
            Build(Geometry, color.ToRgba8());
        built?.Raise(this, Geometry);
    }

    private float AlphaOnPanel
    {
        get
        {
            var alpha = Alpha;
            for (var above = Above.OrNull(); above is not (null or Engine.Panel); above = above.Above.OrNull())
                alpha *= above.Alpha;
            return alpha;
        }
    }

    private protected override void WhenAlphaChanged() => Fade(Object);

    private static void Fade(SceneObject o)
    {
        if (o.Get<Widget>() is { } widget)
            widget.Rebuild();
        foreach (var child in o.Children)
        {
            if (child.Get<Panel>() == null)
                Fade(child);
        }
    }

    internal void Mark(Change change)
    {
        if (Pending == Change.None)
            Panel?.MarkChanged(this);
        Pending |= change;
    }

    private protected override void WhenMoved(SceneObject o)
    {
        Mark(Change.Place);
        base.WhenMoved(o);
    }

    protected internal override void WhenEnabled()
    {
        base.WhenEnabled();
        Rebuild();
    }

    protected internal override void WhenDisabled()
    {
        base.WhenDisabled();
        Panel?.MarkOrder();
        Panel = null;
    }

    internal override void FindAbove()
    {
        base.FindAbove();
        var panel = Object.GetInParents<Panel>();
        if (panel != Panel)
            Panel?.MarkOrder();
        Panel = panel;
        panel?.MarkOrder();
        Pending = Change.None;
        Mark(Change.Shape | Change.Place);
    }
}

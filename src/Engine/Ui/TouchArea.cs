namespace Engine;

/// <summary>
/// An object's hit rectangle: that of its widget or scroll view, unless it has its own size. The topmost area captures a touch until it
/// ends. A disabled one lets touches through.
/// </summary>
public sealed class TouchArea : Component
{
    internal static readonly List<TouchArea> Active = [];

    /// <summary>In the object's units; zero follows the widget.</summary>
    [Authored] public Vector2 Size { get; set; }
    [Authored] public Vector2 Center { get; set; }

    /// <summary>Keeps drags from scrolling an enclosing scroll view.</summary>
    [Authored] public bool KeepsDrags { get; set; }

    public Rect Edges
    {
        get
        {
            if (Size == Vector2.Zero && Object.Get<Widget>() is { } widget)
                return widget.LocalRect;
            if (Size == Vector2.Zero && Object.Get<ScrollView>() is { } list)
                return list.Panel.LocalRect;
            return new(Center.X - Size.X / 2, Center.Y - Size.Y / 2, Size.X, Size.Y);
        }
    }

    /// <summary>Intersects a ray with the rectangle.</summary>
    internal bool Raycast(Vector3 origin, Vector3 direction, out Vector3 point)
    {
        point = default;
        if (!Matrix4x4.Invert(Object.LocalToWorld, out var toLocal))
            return false;
        var from = Vector3.Transform(origin, toLocal);
        var localDirection = Vector3.TransformNormal(direction, toLocal);
        if (Math.Abs(localDirection.Z) < 1e-9f)
            return false;
        var local = from - localDirection * (from.Z / localDirection.Z);
        if (!Edges.Contains(new(local.X, local.Y)))
            return false;
        point = Vector3.Transform(local, Object.LocalToWorld);
        return true;
    }

    /// <summary>
    /// Its position in the draw order: that of its widget, else of its topmost descendant widget, else of its nearest ancestor. A list lies
    /// below its rows.
    /// </summary>
    internal (Panel? Panel, int Order) Layer
    {
        get
        {
            var panel = Object.GetInParents<Panel>();
            if (panel == null)
                return default;
            panel.UpdateOrder();
            if (Object.Get<Widget>() is { } own)
                return (panel, own.Order);
            if (Object.Get<ScrollView>() != null)
                return (panel, -1);
            var top = -1;
            FindTop(Object, panel, ref top);
            return (panel, top >= 0 ? top : Object.GetInParents<Widget>()?.Order ?? 0);
        }
    }

    private static void FindTop(SceneObject o, Panel panel, ref int top)
    {
        foreach (var child in o.Children)
        {
            if (child.Get<Widget>() is { } widget && widget.Panel == panel)
                top = Math.Max(top, widget.Order);
            FindTop(child, panel, ref top);
        }
    }

    protected internal override void WhenEnabled()
    {
        Active.Add(this);
        UiLayout.Invalidate();
    }

    protected internal override void WhenDisabled()
    {
        Active.Remove(this);
        UiLayout.Invalidate();
    }
}

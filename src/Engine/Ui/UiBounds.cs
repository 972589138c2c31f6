namespace Engine;

/// <summary>The bounding rectangle of an object's widgets, in its own space or another's.</summary>
public static class UiBounds
{
    public static Rect Of(SceneObject o, SceneObject? space = null, bool includeInactive = false)
    {
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        Collect(o, (space ?? o).WorldToLocal, includeInactive, ref min, ref max);
        return max.X < min.X ? default : new(min.X, min.Y, max.X - min.X, max.Y - min.Y);
    }

    private static void Collect(SceneObject o, in Matrix4x4 toSpace, bool includeInactive, ref Vector2 min, ref Vector2 max)
    {
        if (!includeInactive && !o.ActiveInTree || o.IsDying)
            return;
        if (o.Get<Widget>() is { } widget && (widget.Enabled || includeInactive))
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            widget.GetWorldCorners(corners);
            foreach (var corner in corners)
            {
                var p = Vector3.Transform(corner, toSpace);
                min = Vector2.Min(min, new(p.X, p.Y));
                max = Vector2.Max(max, new(p.X, p.Y));
            }
        }
        foreach (var child in o.Children)
            Collect(child, toSpace, includeInactive, ref min, ref max);
    }
}

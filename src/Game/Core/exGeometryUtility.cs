// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr;

public static class exGeometryUtility
{
    /// <summary>Whether either one contains the other; edges may touch.</summary>
    public static bool RectRect_Contains(Rect a, Rect b) => Contains(a, b) || Contains(b, a);

    private static bool Contains(Rect a, Rect b) => a.X <= b.X && a.Right >= b.Right && a.Y <= b.Y && a.Top >= b.Top;

    public static bool RectRect_Intersect(Rect a, Rect b) => a.X <= b.Right && b.X <= a.Right && a.Y <= b.Top && b.Y <= a.Top;

    public static Rect Rect_FloorToInt(Rect rect) =>
        new(MathF.Floor(rect.X), MathF.Floor(rect.Y), MathF.Floor(rect.Width), MathF.Floor(rect.Height));

    /// <summary>The XY bounding rectangle of the points.</summary>
    public static Rect GetAABoundingRect(Vector3[] points)
    {
        var box = Bounds.Of(points);
        return new(box.Min.X, box.Min.Y, box.Size.X, box.Size.Y);
    }

    /// <summary>The offset that moves a rectangle inside the bounds; one that is larger than the bounds has to cover them.</summary>
    public static Vector2 GetConstrainOffset(Rect rect, Rect bound) =>
        new(Offset(rect.X, rect.Right, bound.X, bound.Right), Offset(rect.Y, rect.Top, bound.Y, bound.Top));

    private static float Offset(float low, float high, float boundLow, float boundHigh)
    {
        var excess = Math.Max(boundHigh - boundLow - (high - low), 0);
        return Math.Max(low - excess - boundLow, 0) - Math.Max(boundHigh - high - excess, 0);
    }
}

namespace Packer.Maps;

/// <summary>Low-poly facade pieces without back faces. They face +z.</summary>
internal static class Panels
{
    /// <summary>A box without its back, and without top and bottom where something covers them.</summary>
    public static void Panel(this Sculpt shape, Vector3 center, Vector3 size, Paint paint, bool hasEnds = true)
    {
        shape.NewGroup();
        Vector3 low = center - size / 2, high = center + size / 2;
        shape.Quad(new(high.X, low.Y, high.Z), new(high.X, high.Y, high.Z), new(low.X, high.Y, high.Z), new(low.X, low.Y, high.Z), paint);
        shape.Quad(new(low.X, low.Y, high.Z), new(low.X, high.Y, high.Z), new(low.X, high.Y, low.Z), new(low.X, low.Y, low.Z), paint);
        shape.Quad(new(high.X, low.Y, low.Z), new(high.X, high.Y, low.Z), new(high.X, high.Y, high.Z), new(high.X, low.Y, high.Z), paint);
        if (!hasEnds)
            return;
        shape.Quad(new(low.X, high.Y, low.Z), new(low.X, high.Y, high.Z), new(high.X, high.Y, high.Z), new(high.X, high.Y, low.Z), paint);
        shape.Quad(new(high.X, low.Y, low.Z), new(high.X, low.Y, high.Z), new(low.X, low.Y, high.Z), new(low.X, low.Y, low.Z), paint);
    }

    /// <summary>One flat face.</summary>
    public static void Face(this Sculpt shape, Vector3 center, float width, float height, Paint paint)
    {
        shape.NewGroup();
        float x = width / 2, y = height / 2;
        shape.Quad(center + new Vector3(x, -y, 0), center + new Vector3(x, y, 0),
            center + new Vector3(-x, y, 0), center + new Vector3(-x, -y, 0), paint);
    }
}

using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A vertex of a widget, in the widget's local space.</summary>
public struct UiVertex
{
    public Vector3 Position;
    public Vector2 Uv;

    /// <summary>See <see cref="Color.ToRgba8"/>.</summary>
    public uint Color;

    /// <summary>0 for the widget's texture, 1 for its second one.</summary>
    public byte Sheet;
}

/// <summary>A widget's quads, each ordered lower left, upper left, upper right, lower right.</summary>
public sealed class UiGeometry
{
    private readonly List<UiVertex> under = [], vertices = [];

    /// <summary>Text shadows and outlines, drawn before the other vertices.</summary>
    public Span<UiVertex> Under => CollectionsMarshal.AsSpan(under);
    public Span<UiVertex> Vertices => CollectionsMarshal.AsSpan(vertices);

    public int Count => under.Count + vertices.Count;

    public void Clear()
    {
        under.Clear();
        vertices.Clear();
    }

    public void Add(Rect rect, Rect uv, uint color, byte sheet = 0, bool under = false) =>
        Add(new(rect.X, rect.Y), new(rect.X, rect.Top), new(rect.Right, rect.Top), new(rect.Right, rect.Y),
            new(uv.X, uv.Y), new(uv.X, uv.Top), new(uv.Right, uv.Top), new(uv.Right, uv.Y), color, sheet, under);

    public void Add(
        Vector2 a, Vector2 b, Vector2 c, Vector2 d, Vector2 uvA, Vector2 uvB, Vector2 uvC, Vector2 uvD, uint color,
        byte sheet = 0, bool under = false)
    {
        var to = under ? this.under : vertices;
        to.Add(new() { Position = new(a, 0), Uv = uvA, Color = color, Sheet = sheet });
        to.Add(new() { Position = new(b, 0), Uv = uvB, Color = color, Sheet = sheet });
        to.Add(new() { Position = new(c, 0), Uv = uvC, Color = color, Sheet = sheet });
        to.Add(new() { Position = new(d, 0), Uv = uvD, Color = color, Sheet = sheet });
    }
}

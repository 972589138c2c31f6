using SkiaSharp;

namespace Engine;

/// <summary>
/// The glyph cache: one alpha texture, filled on demand at screen resolution. When it is full it is cleared, and all labels rebuild.
/// </summary>
internal static class GlyphAtlas
{
    public const int Width = 2048, Height = 2048;
    private const int Gap = 1;

    /// <summary>A glyph's rectangle from the top of the texture, and its bearing from the pen, in pixels.</summary>
    public readonly record struct Entry(ushort X, ushort Y, ushort Width, ushort Height, short Left, short Bottom);

    private readonly record struct Shape(bool Bold, short Face, ushort Glyph, ushort QuarterSize, byte Phase, byte QuarterOutline);

    private static readonly Dictionary<Shape, Entry> Entries = [];
    private static int x = Gap, y = Gap, rowHeight;
    private static Texture? texture;

    /// <summary>Changes when the atlas is cleared and all entries become invalid.</summary>
    public static int Version { get; private set; }

    public static Texture Texture => texture.OrNull() ?? Reset();

    private static Texture Reset()
    {
        texture?.Release();
        texture = new(Width, Height, TextureFormat.Alpha) { Name = "Glyphs", Filter = TextureFilter.Bilinear, Wrap = TextureWrap.Clamp };
        if (Entries.Count > 0)
            Version++;
        Entries.Clear();
        x = y = Gap;
        rowHeight = 0;
        return texture;
    }

    /// <param name="phase">The pen's subpixel offset, in quarter pixels.</param>
    /// <param name="outline">The outline's thickness, in pixels.</param>
    public static Entry Get(bool bold, short face, ushort glyph, float size, int phase, float outline)
    {
        var shape = new Shape(bold, face, glyph, (ushort)(size * 4 + 0.5f), (byte)phase, (byte)(outline * 4 + 0.5f));
        if (!Entries.TryGetValue(shape, out var entry))
            Entries[shape] = entry = Draw(shape);
        return entry;
    }

    private static Entry Draw(in Shape shape)
    {
        var face = Font.Face(shape.Face, shape.Bold);
        var size = shape.QuarterSize / 4f;
        using var path = face.Outline(shape.Glyph, size);
        if (path == null || path.IsEmpty)
            return default;
        var stroke = shape.QuarterOutline / 2f + (face.IsThickened ? size / 22 : 0);
        var bounds = path.Bounds;
        bounds.Inflate(stroke / 2, stroke / 2);
        int left = (int)MathF.Floor(bounds.Left + shape.Phase / 4f) - 1, top = (int)MathF.Floor(bounds.Top) - 1;
        int width = (int)MathF.Ceiling(bounds.Right + shape.Phase / 4f) + 1 - left, height = (int)MathF.Ceiling(bounds.Bottom) + 1 - top;
        _ = Texture;
        if (width >= Width / 2 || height >= Height / 2)
            return default;
        var (x, y) = Reserve(width, height);

        var info = new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info);
        surface.Canvas.Clear(SKColors.Transparent);
        surface.Canvas.Translate(-left + shape.Phase / 4f, -top);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White, StrokeWidth = stroke, StrokeJoin = SKStrokeJoin.Round };
        paint.Style = stroke > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        surface.Canvas.DrawPath(path, paint);
        using var pixmap = surface.PeekPixels();
        var rows = new byte[width * height];
        var from = pixmap.GetPixelSpan<byte>();
        for (var row = 0; row < height; row++)
            from.Slice(row * pixmap.RowBytes, width).CopyTo(rows.AsSpan(row * width));
        Texture.SetBytes(x, y, width, height, rows);
        return new((ushort)x, (ushort)y, (ushort)width, (ushort)height, (short)left, (short)-(top + height));
    }

    private static (int X, int Y) Reserve(int width, int height)
    {
        if (x + width + Gap > Width)
        {
            x = Gap;
            y += rowHeight + Gap;
            rowHeight = 0;
        }
        if (y + height + Gap > Height)
            Reset();
        var position = (x, y);
        x += width + Gap;
        rowHeight = Math.Max(rowHeight, height);
        return position;
    }
}

using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Engine;

/// <summary>Draws an atlas procedurally at any pixel density, so that it is sharp on every screen.</summary>
public sealed class AtlasPainter
{
    /// <summary>Draws in UI units, y down, from the widget's upper left corner. The canvas extends further by the outset.</summary>
    public delegate void Draw(SKCanvas canvas);

    private sealed record Image(string Name, int Width, int Height, Vector4 Border, int Outset, Draw Draw);

    private readonly List<Image> images = [];

    public IEnumerable<string> Names => images.SelectMany(image => image.Name.Split(' '));

    /// <param name="name">Several names separated by spaces are aliases of one image.</param>
    /// <param name="border">The nine-slice border: left, bottom, right, top.</param>
    public void Add(string name, int width, int height, Draw draw, Vector4 border = default, int outset = 0)
    {
        images.RemoveAll(image => image.Name == name);
        images.Add(new(name, width, height, border, outset, draw));
        Version++;
    }

    /// <summary>Changes whenever an image is added.</summary>
    internal int Version { get; private set; }

    /// <summary>The bytes of an atlas asset.</summary>
    public byte[] ToAsset(float scale = 2)
    {
        using var image = Paint(scale, out var description);
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return Atlas.Pack(description, png.AsSpan());
    }

    internal SKBitmap Paint(float scale, out string description)
    {
        // Shelf packing, tallest first.
        var images = this.images.OrderByDescending(p => p.Height + p.Outset * 2).ThenBy(p => p.Name, StringComparer.Ordinal).ToList();
        const int gap = 4; // pixels between two images
        var slots = new (int X, int Y, int Width, int Height)[images.Count];
        var side = 256;
        while (!Arrange(side))
            side *= 2;

        var bitmap = new SKBitmap(new SKImageInfo(side, slots.Max(p => p.Y + p.Height) + gap, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        var text = new StringBuilder();
        text.Append(CultureInfo.InvariantCulture, $"scale {scale}\n");
        for (var i = 0; i < images.Count; i++)
        {
            var p = images[i];
            var at = slots[i];
            canvas.Save();
            // Let the image bleed into the gap, so that bilinear filtering does not fade its edges.
            canvas.ClipRect(SKRect.Create(at.X - gap / 2, at.Y - gap / 2, at.Width + gap, at.Height + gap));
            // Snap edges and borders to whole pixels at any scale.
            var outset = Pixels(p.Outset);
            canvas.Translate(at.X + outset, at.Y + outset);
            canvas.Scale(Pixels(p.Width) / p.Width, Pixels(p.Height) / p.Height);
            p.Draw(canvas);
            canvas.Restore();
            foreach (var name in p.Name.Split(' '))
            {
                text.Append(CultureInfo.InvariantCulture, $"{name} {at.X} {at.Y} {at.Width} {at.Height}");
                if (p.Border != default || p.Outset > 0)
                {
                    var b = p.Border;
                    var border = new Vector4(Pixels(b.X), Pixels(b.Y), Pixels(b.Z), Pixels(b.W)) + new Vector4(outset);
                    text.Append(CultureInfo.InvariantCulture, $" {border.X} {border.Y} {border.Z} {border.W} {outset}");
                }
                text.Append('\n');
            }
        }
        description = text.ToString();
        return bitmap;

        float Pixels(float units) => MathF.Round(units * scale);

        bool Arrange(int side)
        {
            int x = gap, y = gap, row = 0;
            for (var i = 0; i < images.Count; i++)
            {
                var p = images[i];
                int width = (int)(Pixels(p.Width) + Pixels(p.Outset) * 2), height = (int)(Pixels(p.Height) + Pixels(p.Outset) * 2);
                if (x + width + gap > side)
                {
                    x = gap;
                    y = y + row + gap;
                    row = 0;
                }
                if (x + width + gap > side || y + height + gap > side)
                    return false;
                slots[i] = (x, y, width, height);
                x += width + gap;
                row = Math.Max(row, height);
            }
            return true;
        }
    }
}

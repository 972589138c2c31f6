using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Engine;

/// <summary>Draws an atlas procedurally at any pixel density, so that it is sharp on every screen.</summary>
public sealed class AtlasPainter
{
    /// <summary>Draws in UI units, y down, from the widget's upper left corner. The canvas extends further by the outset.</summary>
    public delegate void Draw(SKCanvas canvas);

    /// <summary>Pixels between two images.</summary>
    private const int Gap = 4;

    private sealed record Image(string Name, int Width, int Height, Vector4 Border, int Outset, Draw Draw);

    private readonly record struct Slot(int X, int Y, int Width, int Height);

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
        // Tallest first, which leaves the least space between two rows.
        var images = this.images.OrderByDescending(image => image.Height + image.Outset * 2)
            .ThenBy(image => image.Name, StringComparer.Ordinal).ToList();
        var side = 256;
        Slot[]? slots;
        while ((slots = Arrange(images, scale, side)) == null)
            side *= 2;

        var height = slots.Max(slot => slot.Y + slot.Height) + Gap;
        var bitmap = new SKBitmap(new SKImageInfo(side, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        var text = new StringBuilder();
        text.Append(CultureInfo.InvariantCulture, $"scale {scale}\n");
        foreach (var (image, slot) in images.Zip(slots))
        {
            Paint(canvas, image, slot, scale);
            Describe(text, image, slot, scale);
        }
        description = text.ToString();
        return bitmap;
    }

    /// <summary>In rows, from the top. Null if a square of that side is too small.</summary>
    private static Slot[]? Arrange(List<Image> images, float scale, int side)
    {
        var slots = new Slot[images.Count];
        int x = Gap, y = Gap, row = 0;
        for (var i = 0; i < slots.Length; i++)
        {
            var margins = Pixels(images[i].Outset, scale) * 2;
            int width = (int)(Pixels(images[i].Width, scale) + margins), height = (int)(Pixels(images[i].Height, scale) + margins);
            if (x + width + Gap > side)
            {
                x = Gap;
                y += row + Gap;
                row = 0;
            }
            if (x + width + Gap > side || y + height + Gap > side)
                return null;
            slots[i] = new(x, y, width, height);
            x += width + Gap;
            row = Math.Max(row, height);
        }
        return slots;
    }

    private static void Paint(SKCanvas canvas, Image image, Slot slot, float scale)
    {
        canvas.Save();
        // Let the image bleed into the gap, so that bilinear filtering does not fade its edges.
        canvas.ClipRect(SKRect.Create(slot.X - Gap / 2, slot.Y - Gap / 2, slot.Width + Gap, slot.Height + Gap));
        var outset = Pixels(image.Outset, scale);
        canvas.Translate(slot.X + outset, slot.Y + outset);
        canvas.Scale(Pixels(image.Width, scale) / image.Width, Pixels(image.Height, scale) / image.Height);
        image.Draw(canvas);
        canvas.Restore();
    }

    private static void Describe(StringBuilder text, Image image, Slot slot, float scale)
    {
        foreach (var name in image.Name.Split(' '))
        {
            text.Append(CultureInfo.InvariantCulture, $"{name} {slot.X} {slot.Y} {slot.Width} {slot.Height}");
            if (image.Border != default || image.Outset > 0)
            {
                var outset = Pixels(image.Outset, scale);
                foreach (var side in (ReadOnlySpan<float>)[image.Border.X, image.Border.Y, image.Border.Z, image.Border.W])
                    text.Append(CultureInfo.InvariantCulture, $" {Pixels(side, scale) + outset}");
                text.Append(CultureInfo.InvariantCulture, $" {outset}");
            }
            text.Append('\n');
        }
    }

    /// <summary>Edges and borders lie on whole pixels at any scale.</summary>
    private static float Pixels(float units, float scale) => MathF.Round(units * scale);
}

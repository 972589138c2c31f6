using System.Runtime.InteropServices;
using SkiaSharp;

namespace Packer.Effects;

/// <summary>A texture's brightness and alpha at a position from −1 to 1, y up.</summary>
internal delegate (float Light, float Alpha) Formula(Vector2 at);

/// <summary>Renders formulas into greyscale textures, which particles tint.</summary>
internal static class FormulaPicture
{
    /// <summary>Returns a PNG with 1, 2 or 4 frames, two per row.</summary>
    public static byte[] Paint(int size, params Formula[] formulas)
    {
        int columns = Math.Min(formulas.Length, 2), rows = (formulas.Length + 1) / 2;
        using var bitmap = new SKBitmap(new SKImageInfo(size * columns, size * rows, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        var pixels = new uint[size * columns * size * rows];
        Parallel.For(0, size * rows, y =>
        {
            for (var x = 0; x < size * columns; x++)
                pixels[y * size * columns + x] = Pixel(
                    formulas[y / size * columns + x / size], x % size, y % size, size, formulas.Length == 1);
        });
        // Copy the bytes directly: Skia would premultiply, which turns clear pixels black and edges grey.
        MemoryMarshal.AsBytes(pixels.AsSpan()).CopyTo(bitmap.GetPixelSpan());
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    // 2×2 supersampling. A clear border keeps a sheet's frames from bleeding; a single frame may tile horizontally.
    private static uint Pixel(Formula formula, int x, int y, int size, bool isAlone)
    {
        if (y == 0 || y == size - 1 || !isAlone && (x == 0 || x == size - 1))
            return 0x00FFFFFF;
        float light = 0, alpha = 0;
        for (var i = 0; i < 4; i++)
        {
            var at = new Vector2(x + 0.25f + i % 2 * 0.5f, y + 0.25f + i / 2 * 0.5f) / size * 2 - Vector2.One;
            var (l, a) = formula(new(at.X, -at.Y));
            a = Math.Clamp(a, 0, 1);
            light = light + l * a;
            alpha = alpha + a;
        }
        var grey = (uint)(alpha > 0 ? Math.Clamp(light / alpha, 0, 1) * 255 : 255);
        return grey * 0x010101 | (uint)(alpha / 4 * 255) << 24;
    }
}

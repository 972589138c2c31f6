using System.Runtime.InteropServices;
using SkiaSharp;
using Vyr;

namespace Packer;

/// <summary>How bright and how solid a picture is at a place between −1 and 1, y up.</summary>
internal delegate (float Light, float Alpha) Formula(Vector2 at);

/// <summary>Paints small white pictures point by point; particles give them their colour.</summary>
internal static class FormulaPicture
{
    /// <summary>One picture, or as many side by side as there are formulas: 1, 2 or 4 (two in each row).</summary>
    public static byte[] Paint(int size, params Formula[] formulas)
    {
        int columns = Math.Min(formulas.Length, 2), rows = (formulas.Length + 1) / 2;
        using var bitmap = new SKBitmap(new SKImageInfo(size * columns, size * rows, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        var pixels = new uint[size * columns * size * rows];
        Parallel.For(0, size * rows, y =>
        {
            for (var x = 0; x < size * columns; x++)
                pixels[y * size * columns + x] = Pixel(formulas[y / size * columns + x / size], x % size, y % size, size, formulas.Length == 1);
        });
        // Straight into the memory: Skia's own way in would turn what is clear black, and edges grey with it.
        MemoryMarshal.AsBytes(pixels.AsSpan()).CopyTo(bitmap.GetPixelSpan());
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    // Four looks at each pixel. Clear rims keep neighbours on a sheet apart; single pictures may repeat sideways.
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

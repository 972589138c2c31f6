using SkiaSharp;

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
        var pixels = new SKColor[size * columns * size * rows];
        Parallel.For(0, size * rows, y =>
        {
            for (var x = 0; x < size * columns; x++)
                pixels[y * size * columns + x] = Pixel(formulas[y / size * columns + x / size], x % size, y % size, size, formulas.Length == 1);
        });
        using var bitmap = new SKBitmap(new SKImageInfo(size * columns, size * rows, SKColorType.Rgba8888, SKAlphaType.Unpremul)) { Pixels = pixels };
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    // Four looks at each pixel. Clear rims keep neighbours on a sheet apart; single pictures may repeat sideways.
    private static SKColor Pixel(Formula formula, int x, int y, int size, bool isAlone)
    {
        if (y == 0 || y == size - 1 || !isAlone && (x == 0 || x == size - 1))
            return new(255, 255, 255, 0);
        float light = 0, alpha = 0;
        for (var i = 0; i < 4; i++)
        {
            var at = new Vector2(x + 0.25f + i % 2 * 0.5f, y + 0.25f + i / 2 * 0.5f) / size * 2 - Vector2.One;
            var (l, a) = formula(new(at.X, -at.Y));
            a = Math.Clamp(a, 0, 1);
            (light, alpha) = (light + l * a, alpha + a);
        }
        var grey = (byte)(alpha > 0 ? Math.Clamp(light / alpha, 0, 1) * 255 : 255);
        return new(grey, grey, grey, (byte)(alpha / 4 * 255));
    }
}

/*
 * Runs painting callbacks on bitmaps and helps them draw. Opaque and Clear return encoded bytes at
 * once, whereas AddShots registers atlas sprites whose bitmaps are rendered together on first use.
 * The remaining extensions put gradients, glows, SVG paths and finished renders on a canvas, and
 * Ink and Mix turn hex colours into Skia's.
 */
using SkiaSharp;

namespace Packer.Art;

/// <summary>Canvas helpers shared by the painted textures: colours, glows and encoding.</summary>
internal static class Paper
{
    /// <param name="size">The width in pixels.</param>
    public delegate void Painter(SKCanvas canvas, int size);

    /// <summary>Expensive sprites, rendered in parallel at the atlas's resolution.</summary>
    public static void AddShots(this AtlasPainter atlas, int width, int height, IEnumerable<(string Names, Painter Paint)> shots)
    {
        // A sprite 72 wide is painted on a 144 pixel bitmap, its painter gets 144 as size, and the
        // atlas callback draws it at half scale.
        const int scale = 2;
        // The array fixes the order, and AsOrdered keeps it, so that a bitmap's index matches its
        // names. Painters run on several threads at once and must not change shared state.
        var all = shots.ToArray();
        // All of them start when the atlas asks for the first.
        var taken = new Lazy<SKBitmap[]>(() => [.. all.AsParallel().AsOrdered().Select(shot => Take(shot.Paint))]);
        for (var i = 0; i < all.Length; i++)
        {
            // The callback runs later, when the loop variable i has moved on, so it needs its own
            // copy.
            var place = i;
            // Show disposes the bitmap, so this callback can draw it just once.
            atlas.Add(all[i].Names, width, height, canvas =>
            {
                canvas.Scale(1f / scale);
                canvas.Show(taken.Value[place]);
            });
        }

        // The caller owns the returned bitmap, hence no using here.
        SKBitmap Take(Painter paint)
        {
            var bitmap = new SKBitmap(new SKImageInfo(width * scale, height * scale, SKColorType.Rgba8888, SKAlphaType.Premul));
            using var canvas = new SKCanvas(bitmap);
            canvas.Clear(SKColors.Transparent);
            paint(canvas, width * scale);
            return bitmap;
        }
    }

    public static SKColor Ink(string hex, float alpha = 1) => UiTheme.ToSkia(Color.Hex(hex), alpha);

    /// <summary>
    /// The part is the share of b: 0 gives a, 1 gives b.
    /// </summary>
    public static SKColor Mix(string a, string b, float part, float alpha = 1) =>
        UiTheme.ToSkia(Color.Lerp(Color.Hex(a), Color.Hex(b), part), alpha);

    /// <summary>Opaque images are much smaller as JPEG.</summary>
    public static byte[] Opaque(int width, int height, Action<SKCanvas> paint, int quality = 88)
    {
        // JPEG has no transparency and nothing is cleared beforehand, so paint has to cover the
        // whole area.
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        paint(canvas);
        canvas.Flush();
        using var data = bitmap.Encode(SKEncodedImageFormat.Jpeg, quality);
        return data.ToArray();
    }

    public static byte[] Clear(int width, int height, Action<SKCanvas> paint)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        paint(canvas);
        canvas.Flush();
        // PNG keeps the transparent ground that JPEG would lose.
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    /// <summary>
    /// Stops run from 0 at the area's top to 1 at its bottom and should be given in ascending
    /// order.
    /// </summary>
    public static void Fill(this SKCanvas canvas, SKRect area, params (float At, SKColor Color)[] downwards)
    {
        using var paint = new SKPaint { IsDither = true };
        paint.Shader = SKShader.CreateLinearGradient(new(0, area.Top), new(0, area.Bottom),
            [.. downwards.Select(stop => stop.Color)], [.. downwards.Select(stop => stop.At)], SKShaderTileMode.Clamp);
        canvas.DrawRect(area, paint);
    }

    /// <summary>An additive radial glow.</summary>
    public static void Glow(this SKCanvas canvas, float x, float y, float radius, SKColor color, float flat = 1)
    {
        canvas.Save();
        canvas.Translate(x, y);
        // Squashes about the glow's own centre, since the translation came first: a flat of 0.5
        // gives an ellipse half as high as wide.
        canvas.Scale(1, flat);
        using var paint = new SKPaint { BlendMode = SKBlendMode.Plus, IsDither = true };
        // Alpha drops to 30 % at 0.45 of the radius and to 0 at the rim, so the circle shows no
        // edge.
        paint.Shader = SKShader.CreateRadialGradient(new(0, 0), radius,
            [color, color.WithAlpha((byte)(color.Alpha * 0.3f)), color.WithAlpha(0)], [0, 0.45f, 1], SKShaderTileMode.Clamp);
        canvas.DrawCircle(0, 0, radius, paint);
        canvas.Restore();
    }

    public static void Path(this SKCanvas canvas, string path, SKColor color, float blur = 0)
    {
        using var shape = SKPath.ParseSvgPathData(path) ?? throw new FormatException($"'{path}' is no path");
        using var paint = new SKPaint { IsAntialias = true, Color = color };
        if (blur > 0)
            paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        canvas.DrawPath(shape, paint);
    }

    /// <summary>Draws a model render 1:1.</summary>
    public static void Show(this SKCanvas canvas, SKBitmap picture, float x = 0, float y = 0, SKPaint? paint = null)
    {
        // Takes ownership of the picture and disposes it after drawing, so callers can pass a
        // fresh render straight in but must not use it again.
        using (picture)
        {
            using var image = SKImage.FromBitmap(picture);
            canvas.DrawImage(image, x, y, SKSamplingOptions.Default, paint);
        }
    }
}

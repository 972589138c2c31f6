using SkiaSharp;

namespace Packer.Art;

/// <summary>Paints a wide scene back to front, from the sky to the characters. Distant layers fade into the haze.</summary>
internal sealed partial class Backdrop(SKCanvas canvas, int seed)
{
    public const int Width = 1334, Height = 750;

    private readonly Random chance = new(seed);

    public string Haze { get; init; } = "C9D6E8";

    public SKCanvas Canvas => canvas;

    public static byte[] Paint(int seed, string haze, Action<Backdrop> paint) => Paper.Opaque(Width, Height, canvas =>
    {
        var backdrop = new Backdrop(canvas, seed) { Haze = haze };
        paint(backdrop);
        backdrop.Finish();
    }, 84);

    /// <summary>Atmospheric perspective: 0 is near, 1 is lost in the haze.</summary>
    public SKColor Far(string tone, float far, float alpha = 1) => Paper.Mix(tone, Haze, far, alpha);

    public float Chance(float from, float to) => from + (to - from) * chance.NextSingle();

    public void Sky(params (float At, string Tone)[] downwards) =>
        canvas.Fill(new(0, 0, Width, Height), [.. downwards.Select(stop => (stop.At, Paper.Ink(stop.Tone)))]);

    public void Sun(float x, float y, float radius, string tone, float glow = 6)
    {
        canvas.Glow(x, y, radius * glow, Paper.Ink(tone, 0.5f));
        canvas.Glow(x, y, radius * glow * 0.4f, Paper.Ink(tone, 0.6f));
        using var disc = new SKPaint { IsAntialias = true, Color = Paper.Mix(tone, "FFFFFF", 0.75f) };
        canvas.DrawCircle(x, y, radius, disc);
    }

    /// <summary>Heaped clouds with a flat foot, smaller towards the horizon.</summary>
    public void Clouds(int count, float top, float bottom, string light, string shade, float size = 1, float alpha = 0.5f)
    {
        foreach (var y in Enumerable.Range(0, count).Select(_ => Chance(top, bottom)).Order().ToArray())
        {
            var width = Chance(70, 190) * size * (1.25f - 0.7f * (y - top) / (bottom - top));
            var x = Chance(-60, Width + 60);
            using var heap = new SKPathBuilder();
            for (var i = 0; i < 11; i++)
            {
                var along = i / 5f - 1;
                var radius = width * (0.08f + 0.24f * (1 - along * along)) * Chance(0.7f, 1.15f);
                heap.AddOval(
                    new(x + along * width - radius * 1.25f, y - radius * 1.5f, x + along * width + radius * 1.25f, y + radius * 0.5f));
            }
            using var shape = heap.Detach();
            canvas.Save();
            canvas.ClipRect(new(-200, -200, Width + 200, y));
            using var paint = new SKPaint { IsAntialias = true };
            paint.Shader = SKShader.CreateLinearGradient(new(0, shape.Bounds.Top), new(0, y), [Paper.Ink(light, alpha * 1.5f),
                Paper.Mix(light, shade, 0.6f, alpha), Paper.Ink(shade, 0)], [0, 0.5f, 1], SKShaderTileMode.Clamp);
            canvas.DrawPath(shape, paint);
            // A second heap in front of it, lower and brighter.
            canvas.Translate(width * 0.22f, width * 0.10f);
            canvas.Scale(0.72f, 0.72f, x, y);
            canvas.DrawPath(shape, paint);
            canvas.Restore();
        }
    }

    public void Blob(float x, float y, float rx, float ry, SKColor color)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(rx, ry);
        using var paint = new SKPaint();
        paint.Shader = SKShader.CreateRadialGradient(
            new(0, 0), 1, [color, color.WithAlpha((byte)(color.Alpha * 0.75f)), color.WithAlpha(0)], [0, 0.5f, 1], SKShaderTileMode.Clamp);
        canvas.DrawCircle(0, 0, 1, paint);
        canvas.Restore();
    }

    public void Fog(float y, float height, string tone, float alpha)
    {
        canvas.Fill(new(0, y - height, Width, y), (0, Paper.Ink(tone, 0)), (1, Paper.Ink(tone, alpha)));
        canvas.Fill(new(0, y, Width, y + height), (0, Paper.Ink(tone, alpha)), (1, Paper.Ink(tone, 0)));
    }

    public void Hills(float y, float rise, SKColor color)
    {
        using var shape = new SKPathBuilder();
        shape.MoveTo(0, Height);
        float a = Chance(0, 6), b = Chance(0, 6);
        for (var x = 0; x <= Width; x += 12)
            shape.LineTo(x, y - rise * (0.5f + 0.3f * MathF.Sin(x * 0.006f + a) + 0.2f * MathF.Sin(x * 0.017f + b)));
        shape.LineTo(Width, Height);
        shape.Close();
        using var path = shape.Detach();
        using var paint = new SKPaint { IsAntialias = true, Color = color };
        canvas.DrawPath(path, paint);
    }

    /// <summary>Still water, with a reflection of what is above it, broken by glints.</summary>
    public void Water(
        float y, float height, string top, string bottom, Action above, float mirror = 0.35f, float glintX = -1, string glint = "FFFFFF")
    {
        canvas.Save();
        canvas.ClipRect(new(0, y, Width, y + height));
        canvas.Save();
        canvas.Translate(0, y * 2);
        canvas.Scale(1, -1);
        above();
        canvas.Restore();
        canvas.Fill(new(0, y, Width, y + height), (0, Paper.Ink(top, 1 - mirror)), (1, Paper.Ink(bottom, 1 - mirror * 0.4f)));
        using var paint = new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Round };
        for (var i = 0; i < 260; i++)
        {
            var depth = Chance(0, 1);
            depth *= depth;
            var near = glintX >= 0 && i % 2 == 0;
            var x = near ? glintX + Chance(-1, 1) * Chance(0, 1) * (50 + depth * 260) : Chance(0, Width);
            var length = (6 + depth * 70) * Chance(0.4f, 1);
            paint.StrokeWidth = 0.8f + depth * 3.4f;
            paint.Color = Paper.Ink(glint, near ? Chance(0.35f, 0.9f) : Chance(0.05f, 0.18f));
            canvas.DrawLine(x - length, y + 2 + depth * height, x + length, y + 2 + depth * height, paint);
        }
        canvas.Restore();
    }

    /// <summary>Slanting light that fades on its way.</summary>
    public void Beam(float x, float y, float toX, float toY, float width, float toWidth, string tone, float alpha)
    {
        var way = Vector2.Normalize(new(toX - x, toY - y));
        var side = new Vector2(-way.Y, way.X);
        using var shape = new SKPathBuilder();
        shape.MoveTo(x - side.X * width, y - side.Y * width);
        shape.LineTo(toX - side.X * toWidth, toY - side.Y * toWidth);
        shape.LineTo(toX + side.X * toWidth, toY + side.Y * toWidth);
        shape.LineTo(x + side.X * width, y + side.Y * width);
        shape.Close();
        using var path = shape.Detach();
        using var paint =
            new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Plus, MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 6) };
        paint.Shader =
            SKShader.CreateLinearGradient(new(x, y), new(toX, toY), [Paper.Ink(tone, alpha), Paper.Ink(tone, 0)], SKShaderTileMode.Clamp);
        canvas.DrawPath(path, paint);
    }

    /// <summary>Small bright things in the air: sparks, snow, bubbles.</summary>
    public void Motes(int count, string tone, float small, float large, float alpha, SKRect? area = null, bool glow = false)
    {
        var room = area ?? new(0, 0, Width, Height);
        using var paint = new SKPaint { IsAntialias = true };
        for (var i = 0; i < count; i++)
        {
            float x = Chance(room.Left, room.Right), y = Chance(room.Top, room.Bottom),
                radius = small + (large - small) * MathF.Pow(Chance(0, 1), 3);
            if (glow)
                canvas.Glow(x, y, radius * 5, Paper.Ink(tone, alpha * 0.5f));
            paint.Color = Paper.Ink(tone, alpha * Chance(0.4f, 1));
            canvas.DrawCircle(x, y, radius, paint);
        }
    }

    /// <summary>A character, rendered with the scene's lighting.</summary>
    /// <param name="height">The height in pixels of a 1.85 m figure.</param>
    public void Fighter(
        string name, string pose, float time, float x, float feet, float height, float yaw,
        StudioLights? lamps = null, bool armed = true, float pitch = 3)
    {
        var (studio, _) = Sitter.Find(name).Sit(lamps ?? new(), pose, time, armed);
        Blob(x, feet, height * 0.34f, height * 0.05f, SKColors.Black.WithAlpha(150));
        Place(studio, x, feet, height / 1.85f, yaw, pitch);
    }

    /// <summary>Renders a studio with its ground at a given height in the image.</summary>
    public void Place(Studio studio, float x, float ground, float pixelsPerMetre, float yaw, float pitch = 3)
    {
        var room = studio.Bounds;
        float high = Math.Max(room.Max.Y, 0.5f) * 1.12f + 0.1f, wide = (new Vector2(room.Size.X, room.Size.Z).Length() + 0.2f) * 1.08f;
        int width = (int)(wide * pixelsPerMetre), height = (int)(high * pixelsPerMetre);
        var middle = new Vector3(room.Center.X, high / 2 - 0.1f, room.Center.Z);
        var offset = new View(middle, high, yaw, pitch).At(width, height).Project(new(0, middle.Y, 0)).X - width / 2f;
        canvas.Show(studio.RenderLit(width, height, new(middle, high, yaw, pitch, high * 6)),
            x - width / 2f - offset, ground - height + 0.1f * pixelsPerMetre);
    }

    /// <summary>Dark, blurred foreground shapes that add depth.</summary>
    public void Close(string path, string tone = "0A0E18", float blur = 7) => canvas.Path(path, Paper.Ink(tone, 0.92f), blur);

    /// <summary>Tints everything with the sun's colour, characters included.</summary>
    public void Wash(float x, float y, string tone, float alpha) => canvas.Glow(x, y, 900, Paper.Ink(tone, alpha));

    /// <summary>A vignette, and slight grain so that large areas do not look like plastic.</summary>
    private void Finish()
    {
        using var paint = new SKPaint();
        paint.Shader = SKShader.CreateRadialGradient(new(Width / 2f, Height * 0.46f), Width * 0.66f,
            [SKColors.Black.WithAlpha(0), SKColors.Black.WithAlpha(0), Paper.Ink("0A0E16", 0.5f)], [0, 0.55f, 1], SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, Width, Height, paint);
        using var noise = SKShader.CreatePerlinNoiseTurbulence(0.7f, 0.7f, 2, seed);
        using var grain = new SKPaint { Shader = noise, BlendMode = SKBlendMode.Overlay, Color = SKColors.White.WithAlpha(22) };
        canvas.DrawRect(0, 0, Width, Height, grain);
    }
}

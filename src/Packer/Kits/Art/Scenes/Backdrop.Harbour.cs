using SkiaSharp;

namespace Packer.Art;

// Harbour scenery.
internal sealed partial class Backdrop
{
    /// <summary>A row of gabled houses, shoulder to shoulder.</summary>
    public void Houses(
        float ground, float low, float high, string[] walls, string roof, float far,
        float lit = 0, string window = "FFD98A", float from = -20, float to = Width + 20, bool snow = false)
    {
        using var paint = new SKPaint { IsAntialias = true };
        for (var x = from; x < to;)
        {
            float width = Chance(0.5f, 0.9f) * (low + high) / 2, height = Chance(low, high),
                top = ground - height, gable = width * Chance(0.32f, 0.6f);
            var wall = walls[chance.Next(walls.Length)];
            paint.Color = Far(wall, far);
            canvas.DrawRect(x, top, width + 1, height + 2, paint);
            // The side away from the light.
            paint.Color = Far("1A2030", far, 0.22f);
            canvas.DrawRect(x + width * 0.72f, top, width * 0.28f + 1, height, paint);
            var edge = width * 0.06f;
            canvas.Path($"M{x - edge} {top + 1} L{x + width / 2} {top - gable} L{x + width + edge} {top + 1} Z", Far(roof, far));
            canvas.Path(
                $"M{x + width / 2} {top - gable} L{x + width + edge} {top + 1} H{x + width * 0.62f} Z", Far("1A2030", far, 0.22f));
            if (snow)
                canvas.Path(
                    $"M{x - edge - 2} {top} L{x + width / 2} {top - gable - 5} L{x + width + edge + 2} {top} "
                    + $"L{x + width * 0.9f} {top - 3} L{x + width / 2} {top - gable * 0.72f} L{x + width * 0.1f} {top - 3} Z",
                    Far("F4F9FF", far * 0.5f));
            if (chance.Next(3) > 0)
            {
                paint.Color = Far(roof, far);
                canvas.DrawRect(x + width * 0.2f, top - gable * 0.95f, width * 0.10f, gable * 0.7f, paint);
            }
            int columns = Math.Max((int)(width / 34), 2), rows = Math.Max((int)(height / 46), 1);
            for (var i = 0; i < columns * rows; i++)
            {
                float wx = x + width * (i % columns + 0.5f) / columns,
                    wy = top + height * (i / columns + 0.38f) / rows, w = width / columns * 0.19f, h = height / rows * 0.24f;
                var shines = chance.NextSingle() < lit;
                if (shines)
                    canvas.Glow(wx, wy, h * 3.4f, Paper.Ink(window, 0.22f));
                paint.Color = shines ? Paper.Mix(window, "FFFFFF", 0.25f) : Far("26324A", far, 0.75f);
                canvas.DrawRect(wx - w, wy - h, w * 2, h * 2, paint);
                paint.Color = Far(wall, far);
                canvas.DrawRect(wx - 0.7f, wy - h, 1.4f, h * 2, paint);
                canvas.DrawRect(wx - w, wy - 0.7f, w * 2, 1.4f, paint);
            }
            x += width;
        }
    }

    /// <summary>A sailing ship seen from the side, its sails furled.</summary>
    public void Ship(float x, float y, float size, SKColor color, bool sails = false)
    {
        At(x, y, size, () =>
        {
            canvas.Path("M-100 -18 L-88 2 C-60 10 50 10 78 2 L104 -26 L70 -20 H-76 L-80 -30 H-104 Z", color);
            Lines("M-52 -14 V-150 M4 -14 V-178 M52 -14 V-140 M104 -26 L150 -52", 4.4f, color);
            Lines("M-80 -112 H-24 M-74 -80 H-30 M-34 -138 H42 M-28 -98 H36 M28 -106 H78 M32 -74 H74", 3, color);
            Lines(
                "M-100 -28 L-52 -150 L4 -178 L52 -140 L150 -52 M-52 -150 L-20 -16 M4 -178 L36 -18 M4 -178 L-30 -18 M52 -140 L84 -20 "
                + "M-52 -150 L-84 -20", 0.9f, color);
            if (sails)
                canvas.Path(
                    "M-78 -110 H-26 C-22 -96 -24 -86 -30 -80 H-74 C-80 -90 -82 -100 -78 -110 Z "
                    + "M-32 -136 H40 C46 -122 44 -108 36 -99 H-28 C-36 -110 -38 -124 -32 -136 Z "
                    + "M-28 -94 H36 C42 -72 40 -50 34 -34 H-26 C-34 -52 -36 -74 -28 -94 Z "
                    + "M30 -104 H76 C80 -94 78 -84 74 -76 H32 C28 -86 26 -96 30 -104 Z", color.WithAlpha((byte)(color.Alpha * 0.8f)));
        });
    }

    /// <summary>A dock crane with a lattice jib.</summary>
    public void Crane(float x, float ground, float size, SKColor color, bool flip = false)
    {
        At(x, ground, size, () =>
        {
            if (flip)
                canvas.Scale(-1, 1);
            Lines("M-34 0 L-24 -120 M34 0 L24 -120 M-30 -48 H30 M-27 -86 H27 M-30 -48 L27 -86 M30 -48 L-27 -86", 6, color);
            canvas.Path("M-32 -118 H34 V-128 H-32 Z M-28 -170 H16 L24 -150 V-126 H-28 Z M-50 -160 H-26 V-136 H-50 Z", color);
            Lines("M14 -136 L190 -262 M6 -166 L190 -270", 4.2f, color);
            Lines("M28 -146 L34 -184 L60 -168 L66 -206 L92 -190 L98 -226 L124 -213 L130 -246 L156 -236 L162 -262", 2.4f, color);
            Lines("M-8 -170 L-14 -226 L186 -266 M-14 -226 L-46 -160 M188 -264 V-150", 2, color);
            canvas.Path("M180 -152 H196 V-140 L188 -130 L180 -140 Z", color);
        });
    }

    public void Lighthouse(float x, float ground, float size, string wall, string band, float far)
    {
        At(x, ground, size, () =>
        {
            canvas.Path("M-30 0 L-19 -190 H19 L30 0 Z", Far(wall, far));
            canvas.Path("M-27 -52 H27 L25 -88 H-25 Z M-22.5 -130 H22.5 L21 -160 H-21 Z", Far(band, far));
            canvas.Path("M8 0 L5 -190 H19 L30 0 Z", Far("101626", far, 0.28f));
            canvas.Path("M-27 -190 H27 V-198 H-27 Z M-20 -228 L0 -252 L20 -228 Z", Far("2A3346", far));
            canvas.Path("M-14 -198 H14 V-228 H-14 Z", Paper.Ink("FFE9A8"));
            canvas.Glow(0, -213, 90, Paper.Ink("FFE29A", 0.8f));
        });
    }

    /// <summary>A string of lanterns between two points.</summary>
    public void Lanterns(float x, float y, float toX, float toY, int count, string tone, float size)
    {
        var sag = Math.Abs(toX - x) * 0.16f;
        Lines($"M{x} {y} Q{(x + toX) / 2} {(y + toY) / 2 + sag * 2} {toX} {toY}", size * 0.08f, Paper.Ink("141A28"));
        for (var i = 0; i < count; i++)
        {
            var t = (i + 0.5f) / count;
            float lx = x + (toX - x) * t, ly = y + (toY - y) * t + sag * 4 * t * (1 - t) + size * 0.7f;
            canvas.Glow(lx, ly, size * 4.2f, Paper.Ink(tone, 0.5f));
            At(lx, ly, size / 20, () =>
            {
                canvas.Path("M-14 -12 C-20 -6 -20 6 -14 12 H14 C20 6 20 -6 14 -12 Z", Paper.Mix(tone, "FFFFFF", 0.25f));
                canvas.Path("M-7 -12 C-10 -6 -10 6 -7 12 H7 C10 6 10 -6 7 -12 Z", Paper.Mix(tone, "FFFFFF", 0.6f));
                canvas.Path("M-9 -16 H9 V-12 H-9 Z M-9 12 H9 V16 H-9 Z", Paper.Ink("5A2418"));
            });
        }
    }

    /// <summary>A bollard, lit from the right.</summary>
    public void Bollard(float x, float ground, float size)
    {
        Blob(x - 14 * size, ground, 40 * size, 5 * size, SKColors.Black.WithAlpha(130));
        At(x, ground, size, () =>
        {
            canvas.Path(
                "M-14 0 C-9 -10 -10 -22 -12 -30 C-24 -32 -24 -46 -12 -48 H12 C24 -46 24 -32 12 -30 C10 -22 9 -10 14 0 C8 4 -8 4 -14 0 Z",
                Paper.Ink("201E38"));
            Lines("M13 -47.5 C22 -45 22 -33 12 -30.5 C10 -22 9.5 -10 14 -1", 1.8f, Paper.Ink("FFC08A", 0.9f));
            Lines("M-12 -48 H12", 1.2f, Paper.Ink("FFC08A", 0.5f));
        });
    }

    public void Gulls(int count, float top, float bottom, SKColor color)
    {
        for (var i = 0; i < count; i++)
            At(Chance(60, Width - 60), Chance(top, bottom), Chance(0.5f, 1.3f), () => Lines("M-14 -5 Q-7 -10 0 0 Q7 -10 14 -5", 2, color));
    }

    /// <summary>The quay in the foreground.</summary>
    public void Quay(float y, string stone, string light)
    {
        canvas.Fill(new(0, y, Width, Height), (0, Paper.Mix(stone, light, 0.35f)),
            (0.12f, Paper.Ink(stone)), (1, Paper.Mix(stone, "05070C", 0.6f)));
        using var paint = new SKPaint { IsAntialias = true, Color = Paper.Ink(light, 0.55f) };
        canvas.DrawRect(0, y - 1, Width, 3, paint);
        // The joints converge towards the centre of the image.
        for (var row = 0; row < 5; row++)
        {
            float top = y + (Height - y) * row * row / 25f, bottom = y + (Height - y) * (row + 1) * (row + 1) / 25f;
            paint.Color = Paper.Ink("05070C", 0.35f);
            canvas.DrawRect(0, bottom, Width, 1.6f + row * 0.5f, paint);
            paint.StrokeWidth = 1 + row * 0.5f;
            for (var i = -12; i <= 12; i++)
            {
                var at = i + (row % 2) * 0.5f;
                canvas.DrawLine(
                    Width / 2f + at * (90 + row * row * 9), top, Width / 2f + at * (90 + (row + 1) * (row + 1) * 9), bottom, paint);
            }
        }
    }

    private void At(float x, float y, float size, Action draw)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(size);
        draw();
        canvas.Restore();
    }

    public void Lines(string path, float width, SKColor color)
    {
        using var shape = SKPath.ParseSvgPathData(path) ?? throw new FormatException($"'{path}' is no path");
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = width,
            StrokeJoin = SKStrokeJoin.Round,
            StrokeCap = SKStrokeCap.Round,
            Color = color,
        };
        canvas.DrawPath(shape, paint);
    }
}

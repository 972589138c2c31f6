/*
 * Builds the sprite atlas of the default skin from drawing callbacks instead of image files. Paint
 * registers the callbacks with an AtlasPainter under the sprites' names, and Fit has that painter
 * draw them at the current screen scale and turns the result into a texture. The static fields
 * remember the atlas and the scale and sprite version it was drawn with, which is how Fit knows
 * when to draw again. Coordinates in the callbacks are in unscaled units with y pointing down, as
 * in Skia.
 */
using SkiaSharp;

namespace Engine;

/// <summary>
/// The UI's default skin: dark panels with a cut corner, one accent colour, blue for allies and red for enemies. Its sprites are drawn
/// procedurally at screen resolution.
/// </summary>
public static class UiTheme
{
    public static readonly Color
        Text = Color.Hex("F0F5FC"), QuietText = Color.Hex("96A4BC"), DarkText = Color.Hex("0D121E"),
        Accent = Color.Hex("FFB826"), Ours = Color.Hex("57BEFF"), Theirs = Color.Hex("FF5A5A"),
        Good = Color.Hex("6EE28C"), Surface = Color.Hex("121A2A"), Deep = Color.Hex("0A0E16");

    private static readonly SKColor Line = SKColors.White.WithAlpha(32);

    private static AtlasPainter? painter;
    private static Atlas? atlas;
    /// <summary>
    /// With version, describes the atlas as last drawn; Fit compares both with the current values.
    /// </summary>
    private static float scale;
    private static int version;

    public static Atlas Atlas
    {
        get
        {
            // Draws only if there is no live atlas. A changed resolution or sprite is not noticed
            // here but by calling Fit.
            if (!atlas.IsAlive())
                Fit();
            return atlas!;
        }
    }

    /// <summary>A game adds or replaces sprites here.</summary>
    public static AtlasPainter Painter => painter ??= Paint();

    /// <summary>
    /// Pixels per UI unit: a usual pixel size of 0.5 units gives a scale of 2.
    /// </summary>
    private static float ScreenScale => 1 / UiRoot.UsualPixelSize;

    /// <summary>Redraws the atlas if the resolution or the sprites have changed. True if it did.</summary>
    internal static bool Fit()
    {
        if (atlas.IsAlive() && ScreenScale == scale && Painter.Version == version)
            return false;
        scale = ScreenScale;
        version = Painter.Version;
        using var image = Painter.Paint(scale, out var description);
        var texture = Atlas.ToTexture("Theme", image, hasMipmaps: false);
        // A live atlas is refilled in place, so references to it stay valid after a change of
        // resolution.
        if (atlas.IsAlive())
            atlas.Replace(texture, description);
        else
            atlas = new("Theme", texture, description);
        return true;
    }

    private static AtlasPainter Paint()
    {
        var p = new AtlasPainter();
        p.Add("White", 8, 8, c => c.Clear(SKColors.White), new(2));

        // Panels by size: the larger, the deeper the cut.
        Panel(p, "PanelSmall", 8, Surface, 0.8f);
        Panel(p, "Panel", 14, Surface, 0.8f);
        Panel(p, "PanelLarge", 18, Surface, 0.9f);
        // A tenth of the way to black and nearly opaque, for content that must not show what is
        // behind it.
        Panel(p, "PanelSolid", 18, Color.Lerp(Surface, Color.Black, 0.1f), 0.98f);
        Panel(p, "Field", 8, Deep, 0.75f);
        // Shares its cut with Field, so swapping the two sprites changes the colours but not the
        // outline.
        Panel(p, "FieldActive", 8, Deep, 0.85f, ToSkia(Accent));

        Button(p, "Button", Color.Hex("FFCA54"), Color.Hex("F69E14"), Accent);
        Button(p, "ButtonBlue", Color.Hex("7ACFFF"), Color.Hex("3B9CE0"), Ours);
        Button(p, "ButtonRed", Color.Hex("FF8080"), Color.Hex("E04242"), Theirs);
        // Made by Panel rather than Button, so it has neither glow nor outset.
        Panel(p, "ButtonQuiet", 12, Color.Hex("2A364D"), 0.9f, SKColors.White.WithAlpha(46));

        p.Add("Focus", 40, 40, c =>
        {
            // Inset by 1 because the stroke is 2 wide and centred on the path: its outer edge then
            // lies exactly on the sprite's border.
            using var shape = CutRect(1, 1, 38, 38, 16);
            using var stroke = Stroke(ToSkia(Text), 2);
            c.DrawPath(shape, stroke);
        }, new(4, 20, 20, 4));

        // Here and below, a radius half a unit short of the sprite's edge leaves room for the
        // antialiased rim.
        Shape(p, "Disc", 64, (c, paint) => c.DrawCircle(32, 32, 31.5f, paint));
        Shape(p, "Dot", 16, (c, paint) => c.DrawCircle(8, 8, 7.5f, paint));
        Ring(p, "Ring", 96, 1.5f);
        Ring(p, "RingBold", 96, 3);
        Ring(p, "RingLarge", 150, 2.6f);
        // The circle covers 8 of the 13 units in width; the 5 left empty are the gap between
        // repeats.
        p.Add("Pip", 13, 8, c => // Tiled, one pip per repeat.
        {
            using var paint = Fill(SKColors.White);
            c.DrawCircle(4, 4, 4, paint);
        });

        // Battle controls: a translucent dark background, and a rim to tint.
        p.Add("SkillGround", 96, 96, c =>
        {
            using var paint = Fill(ToSkia(Surface, 0.88f));
            // The shader replaces the paint's colour, but the paint's alpha still multiplies it:
            // 0.88 * 0.9 leaves about 0.79. The gradient's centre is 10 units above the middle, so
            // the light seems to come from above.
            paint.Shader = SKShader.CreateRadialGradient(
                new(48, 38), 56, [ToSkia(Color.Hex("27344B"), 0.9f), ToSkia(Surface, 0.9f)], SKShaderTileMode.Clamp);
            c.DrawCircle(48, 48, 47.5f, paint);
        });
        p.Add("StickGround", 184, 184, c =>
        {
            using var paint = Fill(SKColors.Black.WithAlpha(82));
            c.DrawCircle(92, 92, 91.5f, paint);
            using var rim = Stroke(SKColors.White.WithAlpha(76), 2);
            c.DrawCircle(92, 92, 91, rim);
        });
        p.Add("StickKnob", 76, 76, c =>
        {
            using var paint = Fill(SKColors.White.WithAlpha(150));
            // The paint's alpha of 150 multiplies the gradient's too, so the knob is about 44%
            // opaque at the top and 35% at the bottom.
            paint.Shader = SKShader.CreateLinearGradient(
                new(0, 0), new(0, 76), [SKColors.White.WithAlpha(190), SKColors.White.WithAlpha(150)], SKShaderTileMode.Clamp);
            c.DrawCircle(38, 38, 37.5f, paint);
        });

        p.Add("KeyCap", 20, 20, c =>
        {
            using var paint = Fill(ToSkia(Text));
            c.DrawRoundRect(0, 0, 20, 20, 4, 4, paint);
        }, new(6));
        // White with a dark outline, so that it shows on any background.
        p.Add("Crosshair", 36, 36, c =>
        {
            // The order matters: the wide dark stroke goes first and the white one covers its
            // middle, leaving (5 - 2.2) / 2 = 1.4 units of dark on either side.
            foreach (var (color, width) in (ReadOnlySpan<(SKColor, float)>)[(ToSkia(Deep, 0.8f), 5), (SKColors.White, 2.2f)])
            {
                using var stroke = Stroke(color, width);
                c.DrawCircle(18, 18, 11, stroke);
                c.DrawCircle(18, 18, 0.6f, stroke);
            }
        });

        p.Add("BarGround", 16, 12, c => c.Clear(ToSkia(Deep, 0.85f)), new(2));
        p.Add("Bar", 16, 12, c =>
        {
            using var paint = new SKPaint();
            paint.Shader =
                SKShader.CreateLinearGradient(new(0, 0), new(0, 12), [SKColors.White, new(225, 225, 225)], SKShaderTileMode.Clamp);
            // Reaches 4 units past the sprite on every side so that its edges are filled
            // completely; Clamp continues the end colours there.
            c.DrawRect(-4, -4, 24, 20, paint);
        }, new(2, 0, 2, 0));
        p.Add("Grip", 28, 28, c =>
        {
            using var shadow = Fill(SKColors.Black.WithAlpha(90));
            shadow.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 2);
            // Drawn before the knob and 1.5 units lower, so that only its lower rim shows.
            c.DrawCircle(14, 15.5f, 11.5f, shadow);
            using var paint = Fill(SKColors.White);
            c.DrawCircle(14, 14, 11.5f, paint);
        });

        Panel(p, "Box", 6, Deep, 0.75f, SKColors.White.WithAlpha(70));
        Strokes(p, "Check", 24, 3.2f, "M5 12.5 L10 17.5 L19.5 7");
        Strokes(p, "Close", 24, 2.6f, "M6 6 L18 18 M18 6 L6 18");
        Strokes(p, "ArrowDown", 24, 2.6f, "M6 9.5 L12 15.5 L18 9.5");
        Strokes(p, "ArrowLeft", 24, 2.6f, "M14.5 6 L8.5 12 L14.5 18");
        Strokes(p, "ArrowRight", 24, 2.6f, "M9.5 6 L15.5 12 L9.5 18");
        Strokes(p, "Plus", 24, 2.6f, "M12 5 V19 M5 12 H19");

        p.Add("Glow", 96, 96, c =>
        {
            using var paint = new SKPaint();
            paint.Shader = SKShader.CreateRadialGradient(new(48, 48), 48,
                [SKColors.White, SKColors.White.WithAlpha(90), SKColors.White.WithAlpha(0)], [0, 0.4f, 1], SKShaderTileMode.Clamp);
            c.DrawRect(0, 0, 96, 96, paint);
        });
        // The platform under a hero on display.
        p.Add("Podium", 500, 96, c =>
        {
            using var ground = Fill(ToSkia(Color.Hex("0F1520")));
            c.DrawOval(250, 48, 250, 47.5f, ground);
            // Smaller than the ground and 4 units higher, which leaves 13.5 units of ground in
            // front but 5.5 behind and so suggests thickness.
            using var rim = Stroke(ToSkia(Ours, 0.7f), 2);
            c.DrawOval(250, 44, 231, 38, rim);
        });
        p.Add("Shade", 8, 64, c => Gradient(c, 8, 64, SKColors.Black.WithAlpha(0), SKColors.Black));
        p.Add("Shadow", 32, 32, c =>
        {
            using var paint = Fill(SKColors.Black.WithAlpha(150));
            paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 7);
            // The blur spreads to roughly three times its sigma of 7, hence the outset of 20
            // around the sprite.
            c.DrawRect(0, 0, 32, 32, paint);
        }, new(10), outset: 20);
        return p;
    }

    // Rectangle with the lower right corner cut off, and a hairline inside its edge.
    private static void Panel(AtlasPainter p, string name, int cut, Color ground, float alpha, SKColor? line = null)
    {
        // The margins below take 4 units on the plain sides and cut + 2 on the cut ones, so 14
        // units remain between them whatever the cut.
        var size = cut + 20;
        p.Add(name, size, size, c =>
        {
            using var shape = CutRect(0, 0, size, size, cut);
            using var paint = Fill(ToSkia(ground, alpha));
            c.DrawPath(shape, paint);
            // Half a unit inside, so that the line of width 1 ends at the panel's edge. Insetting
            // the sides alone would move the diagonal too far in; the slightly smaller cut keeps
            // it about 0.57 units inside.
            using var edge = CutRect(0.5f, 0.5f, size - 1, size - 1, cut - 0.2f);
            using var stroke = Stroke(line ?? Line, 1);
            c.DrawPath(edge, stroke);
        }, new(4, cut + 2, cut + 2, 4));
    }

    private static void Button(AtlasPainter p, string name, Color top, Color bottom, Color glow)
    {
        const int size = 64, cut = 18;
        p.Add(name, size, size, c =>
        {
            using var shape = CutRect(0, 0, size, size, cut);
            using (var light = Fill(ToSkia(glow, 0.42f)))
            {
                light.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 7);
                // Save and Restore confine the shift to the glow; without them the button's body
                // would also be drawn 3 units lower.
                c.Save();
                c.Translate(0, 3);
                c.DrawPath(shape, light);
                c.Restore();
            }
            using var paint = new SKPaint { IsAntialias = true };
            paint.Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, size), [ToSkia(top), ToSkia(bottom)], SKShaderTileMode.Clamp);
            c.DrawPath(shape, paint);
            using var edge = Fill(SKColors.White.WithAlpha(90));
            c.DrawRect(0, 0, size, 1, edge);
        }, new(2, cut + 1, cut + 1, 2), outset: 22);
    }

    /// <summary>
    /// Runs clockwise from the upper left. With a size of 34 and a cut of 14, the right side ends
    /// at (34, 20) and the lower side starts at (20, 34). The caller owns the returned path and
    /// must dispose it.
    /// </summary>
    private static SKPath CutRect(float x, float y, float width, float height, float cut)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(x, y);
        path.LineTo(x + width, y);
        path.LineTo(x + width, y + height - cut);
        path.LineTo(x + width - cut, y + height);
        path.LineTo(x, y + height);
        path.Close();
        return path.Detach();
    }

    /// <summary>
    /// Drawn in white so that a widget's tint gives the colour. The paint is disposed after the
    /// call, so draw must not keep it.
    /// </summary>
    private static void Shape(AtlasPainter p, string name, int size, Action<SKCanvas, SKPaint> draw) => p.Add(name, size, size, c =>
    {
        using var paint = Fill(SKColors.White);
        draw(c, paint);
    });

    /// <summary>
    /// The stroke is centred on its radius, so half its thickness is subtracted: size 96 and
    /// thickness 1.5 give 46.75, with the outer edge at 47.5.
    /// </summary>
    private static void Ring(AtlasPainter p, string name, int size, float thickness) => p.Add(name, size, size, c =>
    {
        using var paint = Stroke(SKColors.White, thickness);
        c.DrawCircle(size / 2f, size / 2f, size / 2f - thickness / 2 - 0.5f, paint);
    });

    /// <summary>A white icon from an SVG path.</summary>
    private static void Strokes(AtlasPainter p, string name, int size, float thickness, string path) => p.Add(name, size, size, c =>
    {
        using var shape = SKPath.ParseSvgPathData(path);
        using var paint = Stroke(SKColors.White, thickness);
        // Square caps lengthen open ends by half the thickness: the bars of Plus run from 3.7 to
        // 20.3, not from 5 to 19.
        paint.StrokeCap = SKStrokeCap.Square;
        c.DrawPath(shape, paint);
    });

    private static void Gradient(SKCanvas c, float width, float height, SKColor top, SKColor bottom)
    {
        using var paint = new SKPaint();
        paint.Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, height), [top, bottom], SKShaderTileMode.Clamp);
        c.DrawRect(0, 0, width, height, paint);
    }

    private static SKPaint Fill(SKColor color) => new() { IsAntialias = true, Color = color };
    private static SKPaint Stroke(SKColor color, float width) =>
        new() { IsAntialias = true, Color = color, Style = SKPaintStyle.Stroke, StrokeWidth = width };

    /// <summary>
    /// The cast truncates, so adding 0.5 rounds to the nearest step: an alpha of 0.5 gives 128.
    /// Channels must lie between 0 and 1, as nothing is clamped here. The given alpha multiplies
    /// the colour's own.
    /// </summary>
    public static SKColor ToSkia(Color color, float alpha = 1) =>
        new((byte)(color.R * 255 + 0.5f), (byte)(color.G * 255 + 0.5f), (byte)(color.B * 255 + 0.5f), (byte)(color.A * alpha * 255 + 0.5f));
}

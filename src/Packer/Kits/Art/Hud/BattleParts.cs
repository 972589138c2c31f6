using SkiaSharp;

namespace Packer.Art;

/// <summary>Coloured HUD sprites and those of the pages around a battle. White icons are in the icon atlas.</summary>
internal static class BattleParts
{
    private const string Ours = "57BEFF", Theirs = "FF5A5A", Good = "6EE28C", Accent = "FFB826", Surface = "121A2A", Deep = "0A0E16";

    public static void AddTo(AtlasPainter p)
    {
        HealthBars(p);
        MapMarks(p);
        Rows(p);
        Signal(p);
        Levels(p);
        Results(p);
        Cards(p);
        Hands(p);
        Mouse(p);
    }

    private static void HealthBars(AtlasPainter p)
    {
        // On HP bars, one tile is 100 health and ends in a notch.
        foreach (var (name, tone) in (ReadOnlySpan<(string, string)>)[("red", Theirs), ("green", Good), ("blue", Ours)])
        {
            p.Add($"Main_bg_blood{name}", 20, 8, c =>
            {
                Bar(c, tone, 20, 8);
                c.DrawRect(18.5f, -2, 1.5f, 12, Ink(Deep, 0.55f));
            });
            p.Add($"Main_bg_blood{name}bottom", 16, 12, c =>
            {
                c.DrawRect(-2, -2, 20, 16, Ink(Deep, 0.8f));
                c.DrawRect(1, 1, 14, 10, new SKPaint { Color = Paper.Mix(tone, Deep, 0.78f) });
            }, new(2));
        }
        foreach (var (name, tone) in (ReadOnlySpan<(string, string)>)[("red", Theirs), ("yellow", Accent), ("green", Good)])
            p.Add($"Main_bg_{name}bloodprocess", 16, 14, c => Bar(c, tone, 16, 14), new(2, 0, 2, 0));
    }

    private static void Bar(SKCanvas c, string tone, int width, int height) =>
        c.Fill(new(-2, -2, width + 2, height + 2), (0, Paper.Mix(tone, "FFFFFF", 0.35f)),
            (0.35f, Paper.Ink(tone)), (1, Paper.Mix(tone, "000000", 0.18f)));

    private static void MapMarks(AtlasPainter p)
    {
        Mark("Main_icon_friendspot", 16, Ours, Pen.Circle(24, 24, 17));
        Mark("Main_icon_enemyspot", 16, Theirs, Pen.Circle(24, 24, 17));
        // Mini map markers point up before they are rotated; the local player's has a notch.
        const string arrow = "M24 5 L40 33 H8 Z";
        Mark("Main_icon_mapfriendarrow", 20, Ours, arrow);
        Mark("Main_icon_mapenemyarrow", 20, Theirs, arrow);
        Mark("Main_icon_mapfastcommandarrow", 20, Accent, arrow);
        Mark("PlayerArrow", 24, "FFFFFF", "M24 4 L40 42 L24 33 L8 42 Z");
        Mark("DeadMark", 18, "FFFFFF", "M13 6 L24 17 L35 6 L42 13 L31 24 L42 35 L35 42 L24 31 L13 42 L6 35 L17 24 L6 13 Z");
        Mark("BombMark", 22, "FFFFFF", "M24 5 L43 24 L24 43 L5 24 Z");
        foreach (var letter in "ABC")
        {
            p.Add($"Point{letter}", 26, 26, c =>
            {
                c.DrawCircle(13, 13, 12.5f, Ink(Surface, 0.85f));
                c.DrawCircle(13, 13, 11.5f, new SKPaint
                {
                    IsAntialias = true,
                    Style = SKPaintStyle.Stroke,
                    StrokeWidth = 1.6f,
                    Color = SKColors.White,
                });
                using var shape = Lettering.Shape(letter.ToString(), 12);
                c.Translate(13 - shape.Bounds.MidX, 7);
                c.DrawPath(shape, Ink("FFFFFF"));
            });
        }

        // A dark outline keeps markers readable on any background.
        void Mark(string name, int size, string tone, string path) => p.Add(name, size, size, c =>
        {
            c.Scale(size / Pen.Size);
            new Pen(c) { Color = Color.Hex(Deep) }.Line(path, 9, 0.75f);
            new Pen(c) { Color = Color.Hex(tone) }.Fill(path);
        });
    }

    private static void Rows(AtlasPainter p)
    {
        p.Add("Main_bg_rankitemodd", 16, 16, c => c.Clear(Paper.Ink(Surface, 0.62f)), new(2));
        p.Add("Main_bg_rankitemeven", 16, 16, c => c.Clear(Paper.Ink("22304A", 0.62f)), new(2));
        Medal(p, "Main_bg_rankone", '1', "FFE08A", "F0A21E", "7A4A08");
        Medal(p, "Main_bg_ranktwo", '2', "F2F6FB", "A9B7CA", "3D4A5E");
        Medal(p, "Main_bg_rankthree", '3', "F2B58A", "B86A3C", "552A12");

        // Voice chat switches: on, then off.
        Plate(p, "Main_bg_operates_1", 12, Paper.Ink("2F74B0", 0.92f), Paper.Ink(Ours));
        Plate(p, "Main_bg_operates_2", 12, Paper.Ink("2A364D", 0.85f), SKColors.White.WithAlpha(46));

        // The bomb's banner fades to both sides.
        foreach (var (name, tone) in (ReadOnlySpan<(string, string)>)[("put", Accent), ("dig", Ours), ("exploded", Theirs)])
        {
            p.Add($"Main_bg_c4{name}", 240, 48, c =>
            {
                using var paint = new SKPaint();
                paint.Shader = SKShader.CreateLinearGradient(new(0, 0), new(240, 0), [Paper.Ink(Surface, 0), Paper.Ink(Surface, 0.88f),
                    Paper.Ink(Surface, 0.88f), Paper.Ink(Surface, 0)], [0, 0.2f, 0.8f, 1], SKShaderTileMode.Clamp);
                c.DrawRect(0, 0, 240, 48, paint);
                paint.Shader = SKShader.CreateLinearGradient(
                    new(0, 0), new(240, 0), [Paper.Ink(tone, 0), Paper.Ink(tone), Paper.Ink(tone, 0)], SKShaderTileMode.Clamp);
                c.DrawRect(0, 0, 240, 2, paint);
                c.DrawRect(0, 46, 240, 2, paint);
            }, new(100, 4, 100, 4));
        }
        p.Add("Badge", 22, 22, c =>
        {
            c.DrawCircle(11, 11, 10.5f, Ink(Deep, 0.7f));
            c.DrawCircle(11, 11, 9, Ink(Theirs));
        });
        p.Add("Tab", 24, 48, c =>
        {
            c.Fill(new(-2, -2, 26, 50), (0, Paper.Ink(Accent, 0)), (1, Paper.Ink(Accent, 0.22f)));
            c.DrawRect(-2, 45, 28, 5, Ink(Accent));
        }, new(2, 6, 2, 2));
        p.Add("Slot", 72, 72, c =>
        {
            using var shape = SKPath.ParseSvgPathData("M0 0 H72 V60 L60 72 H0 Z")!;
            using var paint = new SKPaint { IsAntialias = true };
            paint.Shader = SKShader.CreateRadialGradient(
                new(36, 30), 52, [Paper.Ink("2E3E5C", 0.92f), Paper.Ink(Surface, 0.92f)], SKShaderTileMode.Clamp);
            c.DrawPath(shape, paint);
        }, new(14));
        // A slot's border shows its item's rarity: white, green, blue, violet, gold.
        p.Add("SlotEdge", 72, 72, c =>
        {
            using var shape = SKPath.ParseSvgPathData("M1 1 H71 V59.5 L59.5 71 H1 Z")!;
            c.DrawPath(shape, new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 2, Color = SKColors.White });
            c.DrawRect(0, 0, 5, 20, Ink("FFFFFF"));
        }, new(14, 14, 14, 24));
    }

    private static void Plate(AtlasPainter p, string name, int cut, SKColor ground, SKColor edge) => p.Add(name, 64, 64, c =>
    {
        using var shape = SKPath.ParseSvgPathData($"M0.5 0.5 H63.5 V{63.5 - cut} L{63.5 - cut} 63.5 H0.5 Z")!;
        c.DrawPath(shape, new SKPaint { IsAntialias = true, Color = ground });
        c.DrawPath(shape, new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 1.4f, Color = edge });
    }, new(4, cut + 3, cut + 3, 4));

    private static void Medal(AtlasPainter p, string name, char place, string light, string tone, string dark) => p.Add(name, 36, 40, c =>
    {
        using var shape = SKPath.ParseSvgPathData("M18 1 L34 8 V25 L18 39 L2 25 V8 Z")!;
        using var paint = new SKPaint { IsAntialias = true };
        paint.Shader = SKShader.CreateLinearGradient(new(4, 0), new(30, 40), [Paper.Ink(light), Paper.Ink(tone)], SKShaderTileMode.Clamp);
        c.DrawPath(shape, paint);
        c.DrawPath(shape, new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 1.6f, Color = Paper.Ink(light) });
        using var figure = Lettering.Shape(place.ToString(), 17);
        c.Translate(18 - figure.Bounds.MidX, 9.5f);
        c.DrawPath(figure, Ink(dark));
    });

    private static void Signal(AtlasPainter p)
    {
        for (var bars = 1; bars <= 3; bars++)
        {
            var lit = 4 - bars;
            var tone = bars switch { 1 => Good, 2 => Accent, _ => Theirs };
            p.Add($"UI_Main_WiFi_0{bars}", 24, 24, c =>
            {
                for (var i = 0; i < 3; i++)
                    c.DrawRoundRect(
                        3 + i * 6.5f, 15 - i * 5.5f, 5, 6 + i * 5.5f, 1, 1, Ink(i < lit ? tone : "FFFFFF", i < lit ? 1 : 0.28f));
            });
        }
    }

    /// <summary>Free-for-all levels: more and warmer chevrons.</summary>
    private static void Levels(AtlasPainter p)
    {
        for (var level = 0; level < 16; level++)
        {
            var (step, tone) =
                (level % 3, (level / 3) switch { 0 => "C9D6E6", 1 => Good, 2 => Ours, 3 => "B98CFF", 4 => Accent, _ => Theirs });
            p.Add($"BattleLevel_{level}", 28, 28, c =>
            {
                c.Scale(28 / Pen.Size);
                new Pen(c) { Color = Color.Hex(Deep) }.Fill("M24 2 L44 11 V31 L24 46 L4 31 V11 Z", 0.85f);
                var pen = new Pen(c) { Color = Color.Hex(tone) };
                pen.Line("M24 2 L44 11 V31 L24 46 L4 31 V11 Z", 3.4f);
                for (var i = 0; i <= step; i++)
                {
                    var y = 24 + step * 4 - i * 8;
                    pen.Line($"M14 {y + 3} L24 {y - 4} L34 {y + 3}", 4.4f);
                }
            });
        }
    }

    private static void Results(AtlasPainter p)
    {
        Emblem("Result_icon_win", "FFE9A6", Accent, "C4680E", Pen.Star(5, 24, 24.5f, 12, 5.4f));
        Emblem("Result_icon_lose", "DCE5F0", "8FA1BA", "4C5B73", "M26 9 L18 21 L26 24 L17 39 L35 22 L26 19 L32 9 Z");
        Band("Result_bg_wintop", Accent, 0.75f);
        Band("Result_bg_wintop1", Accent, 0.35f);
        Band("Result_bg_losetop", "7C8DA8", 0.7f);
        Band("Result_bg_losetop1", "7C8DA8", 0.32f);

        void Emblem(string name, string light, string tone, string dark, string sign) => p.Add(name, 200, 112, c =>
        {
            // Wings of five feathers on each side of a shield.
            for (var side = -1; side <= 1; side += 2)
            {
                for (var i = 0; i < 5; i++)
                {
                    c.Save();
                    c.Translate(100, 62);
                    c.Scale(side, 1);
                    c.RotateDegrees(8 - i * 15);
                    using var feather = SKPath.ParseSvgPathData($"M26 -5 L{92 - i * 9} -10 L{80 - i * 9} 6 L26 7 Z")!;
                    using var paint = new SKPaint { IsAntialias = true };
                    paint.Shader = SKShader.CreateLinearGradient(
                        new(20, 0), new(95, 0), [Paper.Ink(dark), Paper.Mix(light, tone, i * 0.2f)], SKShaderTileMode.Clamp);
                    c.DrawPath(feather, paint);
                    c.DrawPath(feather, new SKPaint
                    {
                        IsAntialias = true,
                        Style = SKPaintStyle.Stroke,
                        StrokeWidth = 1.6f,
                        Color = Paper.Ink(Deep, 0.6f),
                    });
                    c.Restore();
                }
            }
            c.Translate(52, 6);
            c.Scale(2);
            new Pen(c) { Color = Color.Hex(Deep) }.Line(Pen.Shield, 4, 0.8f);
            using var shield = SKPath.ParseSvgPathData(Pen.Shield)!;
            using var fill = new SKPaint { IsAntialias = true };
            fill.Shader = SKShader.CreateLinearGradient(
                new(8, 4), new(36, 44), [Paper.Ink(light), Paper.Ink(tone), Paper.Ink(dark)], [0, 0.45f, 1], SKShaderTileMode.Clamp);
            c.DrawPath(shield, fill);
            new Pen(c) { Color = Color.Hex(Deep) }.Fill(sign, 0.85f);
        });

        void Band(string name, string tone, float alpha) => p.Add(name, 320, 64, c =>
        {
            using var paint = new SKPaint { IsDither = true };
            paint.Shader = SKShader.CreateLinearGradient(
                new(0, 0), new(320, 0), [Paper.Ink(tone, 0), Paper.Ink(tone, alpha), Paper.Ink(tone, 0)], SKShaderTileMode.Clamp);
            c.DrawRect(0, 0, 320, 64, paint);
        });
    }

    /// <summary>Frames of the cards on the loading screen.</summary>
    private static void Cards(AtlasPainter p)
    {
        foreach (var (name, tone) in (ReadOnlySpan<(string, string)>)[("blue", Ours), ("red", Theirs)])
        {
            p.Add($"Main_load_{name}", 96, 96, c =>
            {
                using var outline = SKPath.ParseSvgPathData("M1.5 1.5 H94.5 V76 L76 94.5 H1.5 Z")!;
                c.DrawPath(
                    outline, new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 3, Color = Paper.Ink(tone) });
                c.DrawPath(outline, new SKPaint
                {
                    IsAntialias = true,
                    Style = SKPaintStyle.Stroke,
                    StrokeWidth = 9,
                    Color = Paper.Ink(tone, 0.22f),
                });
                c.DrawRect(0, 0, 26, 6, Ink(tone));
                c.DrawRect(0, 0, 6, 26, Ink(tone));
            }, new(30));
        }
    }

    /// <summary>The tutorial's pointing hand: lifted, and touching the screen.</summary>
    private static void Hands(AtlasPainter p)
    {
        foreach (var (name, down) in (ReadOnlySpan<(string, bool)>)[("UI_Guide_HandbookHandUp", false),
            ("UI_Guide_HandbookHandDown", true)])
        {
            p.Add(name, 96, 96, c =>
            {
                c.Scale(2);
                if (down)
                {
                    new Pen(c) { Color = Color.Hex(Accent) }.Ring(17, 10, 7.5f, 2.6f);
                    new Pen(c) { Color = Color.Hex(Accent) }.Ring(17, 10, 3, 3);
                }
                c.Translate(0, down ? 2 : 6);
                c.Scale(1, down ? 0.97f : 1);
                const string hand = "M14 9.5 C14 5.5 20 5.5 20 9.5 V22 L33 24.5 C37 25.3 38.5 27 38 31 L36 41 H18 L8.5 29.5 "
                    + "C6.5 26.5 10 24 12.5 26 L14 27.5 Z";
                new Pen(c) { Color = Color.Hex(Deep) }.Line(hand, 4, 0.75f);
                var pen = new Pen(c) { Color = Color.Hex("F4F8FF") };
                pen.Fill(hand);
                new Pen(c) { Color = Color.Hex("8496B2") }.Line("M26 24.5 V29 M31.5 25.5 V30", 1.6f);
            });
        }
    }

    private static void Mouse(AtlasPainter p) => p.Add("UI_Guide_Mouse", 96, 144, c =>
    {
        const string Body = "M48 4 C76 4 90 22 90 52 V94 C90 124 72 140 48 140 C24 140 6 124 6 94 V52 C6 22 20 4 48 4 Z";
        new Pen(c) { Color = Color.Hex("3A4A68") }.Fill(Body);
        var outline = new Pen(c) { Color = Color.Hex("C9D6EA") };
        outline.Line(Body + " M48 4 V62 M6 62 H90", 3);
        outline.Line("M48 26 V42", 11);
    });

    private static SKPaint Ink(string hex, float alpha = 1) => new() { IsAntialias = true, Color = Paper.Ink(hex, alpha) };
}

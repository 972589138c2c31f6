using SkiaSharp;

namespace Packer.Art;

/// <summary>The chat's emoji. content/Fonts/Emoji.font lists the sequences that type them.</summary>
internal static class Emoji
{
    private const string Round = "M17 19 a2.9 3.6 0 1 0 0.01 0 Z M31 19 a2.9 3.6 0 1 0 0.01 0 Z";
    private const string Happy = "M12 23 C13 17.5 19 17.5 20 23 M28 23 C29 17.5 35 17.5 36 23";

    public static void AddTo(AtlasPainter p)
    {
        Face(p, "smile", Round, "M14 29 C17 37 31 37 34 29");
        Face(p, "laugh", Happy, "", "M12.5 27 H35.5 C35 42 13 42 12.5 27 Z");
        Face(p, "wink", "M17 19 a2.9 3.6 0 1 0 0.01 0 Z", "M28 22.5 H36 M14 30 C18 37 29 37 33 29");
        Face(p, "wow", Round, "", "M24 28.5 a4.6 5.6 0 1 0 0.01 0 Z");
        Face(p, "sad", Round, "M15 36 C18 29 30 29 33 36");
        Face(p, "angry", "M17 21 a2.7 3 0 1 0 0.01 0 Z M31 21 a2.7 3 0 1 0 0.01 0 Z",
            "M11 15.5 L20.5 19.5 M37 15.5 L27.5 19.5 M16 36 C19 31 29 31 32 36", ground: "FF8A5C");
        Face(p, "sleep", "", "M12 22 C14 25.5 18.5 25.5 20.5 22 M27.5 22 C29.5 25.5 34 25.5 36 22 M19 34 C22 31.5 26 31.5 29 34",
            ground: "BFD8FF");
        Face(p, "cool", "M9 16 H39 V19 C39 27 27 27 25.5 19.5 H22.5 C21 27 9 27 9 19 Z", "M17 33 C21 36.5 29 35.5 32 31");
        Face(p, "cry", "", "M12 21 L20 23.5 M36 21 L28 23.5 M16 36.5 C19 31 29 31 32 36.5", tears: true);
        foreach (var (name, sign, color) in ((string, string, string)[])[("anchor", "Anchor", "57BEFF"),
            ("star", "Star", "FFB826"), ("bolt", "Bolt", "FFE066"), ("heart", "Heart", "FF5A78"), ("skull", "Skull", "F0F5FC")])
            p.Add(name, 48, 48, c => Sign.Find(sign).Stamp(c, 24, 24, 40, Color.Hex(color)));
    }

    /// <summary>Dark shapes for eyes, lines for brows and mouth, and an open mouth if there is one.</summary>
    private static void Face(
        AtlasPainter p, string name, string eyes, string lines,
        string mouth = "", string ground = "FFD34F", bool tears = false) => p.Add(name, 48, 48, c =>
    {
        var skin = UiTheme.ToSkia(Color.Hex(ground));
        using var head = new SKPaint { IsAntialias = true };
        head.Shader = SKShader.CreateRadialGradient(new(19, 15), 34,
            [Mix(skin, SKColors.White, 0.45f), skin, Mix(skin, new(150, 70, 0), 0.45f)], [0, 0.55f, 1], SKShaderTileMode.Clamp);
        c.DrawCircle(24, 24, 21.5f, head);
        using var dark = new SKPaint { IsAntialias = true, Color = new(58, 34, 20) };
        Draw(eyes, dark);
        Draw(mouth, dark);
        using var line = new SKPaint
        {
            IsAntialias = true,
            Color = dark.Color,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 2.9f,
            StrokeCap = SKStrokeCap.Round,
        };
        Draw(lines, line);
        if (!tears)
            return;
        using var water = new SKPaint { IsAntialias = true, Color = new(64, 156, 255) };
        Draw("M14 27 C10 33 11 38 14.5 38 C18 38 19 33 14 27 Z M34 27 C29 33 30 38 33.5 38 C37 38 38 33 34 27 Z", water);

        void Draw(string path, SKPaint paint)
        {
            if (path == "")
                return;
            using var shape = SKPath.ParseSvgPathData(path);
            c.DrawPath(shape, paint);
        }
    });

    private static SKColor Mix(SKColor a, SKColor b, float part) =>
        new((byte)(a.Red + (b.Red - a.Red) * part), (byte)(a.Green + (b.Green - a.Green) * part),
            (byte)(a.Blue + (b.Blue - a.Blue) * part));
}

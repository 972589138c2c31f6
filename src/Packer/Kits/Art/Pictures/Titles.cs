using SkiaSharp;

namespace Packer.Art;

/// <summary>The game's logo, and the announcer's titles.</summary>
internal static class Titles
{
    private const int Width = 315, Height = 48;

    private static readonly (int Id, string Words)[] Calls =
    [
        (1, "FIRST BLOOD"), (2, "DOUBLE KILL"), (3, "TRIPLE KILL"), (4, "QUADRA KILL"), (5, "PENTA KILL"),
        (30, "KILLING SPREE"), (40, "RAMPAGE"), (50, "UNSTOPPABLE"), (60, "DOMINATING"),
        (70, "GODLIKE"), (80, "LEGENDARY"), (90, "SHUT DOWN"), (100, "DEFEATED"),
    ];

    public static void AddTo(AtlasPainter painter)
    {
        foreach (var (id, words) in Calls)
        {
            var (top, bottom) = id switch { 100 => ("D5DEEA", "8494AC"), >= 30 => ("FFD9A0", "FF5A3C"), _ => ("FFF0B8", "FFA51E") };
            painter.Add($"title_word_{id}", Width, Height, canvas =>
            {
                const float height = 27;
                canvas.Translate((Width - Lettering.WidthOf(words, height) - height * 0.16f) / 2, (Height - height) / 2);
                Draw(canvas, words, height, top, bottom, 0.2f);
            });
        }
        for (var kills = 1; kills <= 5; kills++)
            AddSkulls(painter, kills);
        painter.Add("title_go", 200, 96, canvas =>
        {
            const float height = 64;
            canvas.Translate((200 - Lettering.WidthOf("GO!", height) - height * 0.16f) / 2, 16);
            Draw(canvas, "GO!", height, "FFF0B8", "FFA51E", 0.2f);
        });
    }

    /// <summary>The local player's own multi-kill: a skull for each kill.</summary>
    private static void AddSkulls(AtlasPainter painter, int kills) => painter.Add($"title_word_{100 + kills}", kills * 44 + 8, 52, canvas =>
    {
        for (var i = 0; i < kills; i++)
        {
            Sign.Find("Skull").Stamp(canvas, 26 + i * 44, 28, 44, Color.Hex("0A0E16C0"));
            Sign.Find("Skull").Stamp(canvas, 26 + i * 44, 26, 40, Color.Hex("FFCA54"));
        }
    });

    /// <summary>The logo on the login page.</summary>
    public static byte[] Logo() => Paper.Clear(640, 256, canvas =>
    {
        const float height = 150;
        canvas.Translate((640 - Lettering.WidthOf("VYR", height) - height * 0.12f) / 2, 42);
        Draw(canvas, "VYR", height, "FFFFFF", "B9CCE6", 0.14f);
        // A blade of light runs through it.
        using var shape = Lettering.Shape("VYR", height, 0.14f);
        canvas.ClipPath(shape, SKClipOperation.Intersect, antialias: true);
        canvas.Path("M-60 112 L520 60 V84 L-60 136 Z", Paper.Ink("FFB826"));
        canvas.Path("M-60 142 L520 90 V94 L-60 146 Z", Paper.Ink("FFB826", 0.7f));
    });

    /// <summary>The window icon.</summary>
    public static byte[] WindowIcon() => Paper.Clear(256, 256, canvas =>
    {
        using var plate = SKPath.ParseSvgPathData("M14 14 H242 V186 L186 242 H14 Z")!;
        canvas.Save();
        canvas.ClipPath(plate, SKClipOperation.Intersect, antialias: true);
        canvas.Fill(new(0, 0, 256, 256), (0, Paper.Ink("2C4A78")), (1, Paper.Ink("0E1626")));
        canvas.Glow(128, 90, 170, Paper.Ink("57BEFF", 0.45f));
        canvas.Path("M46 56 H96 L128 150 L160 56 H210 L150 206 H106 Z", Paper.Ink("F4F8FF"));
        canvas.Path("M20 176 L236 120 V138 L20 194 Z", Paper.Ink("FFB826"));
        canvas.Restore();
    });

    private static void Draw(SKCanvas canvas, string words, float height, string top, string bottom, float slant)
    {
        using var shape = Lettering.Shape(words, height, slant);
        using (var behind = Lettering.Shape(words, height, slant, solid: true))
        using (var shadow = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.StrokeAndFill,
            StrokeWidth = height * 0.22f,
            StrokeJoin = SKStrokeJoin.Miter,
            Color = Paper.Ink("0A0E16", 0.85f),
        })
        {
            canvas.DrawPath(behind, shadow);
        }
        using var paint = new SKPaint { IsAntialias = true };
        paint.Shader =
            SKShader.CreateLinearGradient(new(0, 0), new(0, height), [Paper.Ink(top), Paper.Ink(bottom)], SKShaderTileMode.Clamp);
        canvas.DrawPath(shape, paint);
    }
}

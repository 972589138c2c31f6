using SkiaSharp;

namespace Packer.Art;

/// <summary>From deckhand to legend: an emblem for each rank, and the frame that a player's card has on the loading screen.</summary>
internal static class Ranks
{
    private sealed record Rank(string Sign, string Light, string Tone, string Dark);

    private static readonly Rank[] All =
    [
        new("Up", "D9B68A", "9A6B40", "4A2F1A"), // deckhand
        new("Anchor", "BFD3EA", "5F7FA8", "24344E"), // sailor
        new("RelationStatus_1", "F2B58A", "B5683A", "4E2814"), // boatswain
        new("Compass", "E8F2FA", "93ABC4", "34465C"), // navigator
        new("Star", "FFE59A", "E39A1E", "6A3C08"), // captain
        new("Crown", "D9C2FF", "7F55E0", "2E1A6A"), // admiral
        new("Trident", "FFD08A", "F0452E", "6A1210"), // legend
    ];

    public static int Count => All.Length;

    public static void AddTo(AtlasPainter painter)
    {
        for (var i = 1; i <= Count; i++)
        {
            var rank = i;
            painter.Add($"Rank_{rank}", 72, 72, canvas =>
            {
                canvas.Scale(0.75f);
                Emblem(canvas, rank, 48, 48);
            });
        }
    }

    /// <summary>Lies over a card of the same size, so its middle is empty.</summary>
    public static byte[] Frame(int rank) => Paper.Clear(256, 512, canvas =>
    {
        var (_, light, tone, dark) = All[rank - 1];
        Border("M7 7 H249 V465 L209 505 H7 Z", 14, dark, dark);
        Border("M7 7 H249 V465 L209 505 H7 Z", 9, light, tone);
        Border("M16 16 H240 V461 L205 496 H16 Z", 2, tone, light);
        // Higher ranks wear more metal at the corners.
        for (var i = 0; i < (rank + 1) / 2; i++)
        {
            var far = 46 + i * 24;
            Border($"M{14 + i * 9} {far} V{14 + i * 9} H{far}", 4, light, tone);
            Border($"M{256 - far} {14 + i * 9} H{242 - i * 9} V{far}", 4, light, tone);
            Border($"M{14 + i * 9} {512 - far} V{498 - i * 9} H{far}", 4, light, tone);
        }
        Emblem(canvas, rank, 56, 60);

        void Border(string path, float width, string from, string to)
        {
            using var shape = SKPath.ParseSvgPathData(path)!;
            using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width };
            paint.Shader = SKShader.CreateLinearGradient(
                new(0, 0), new(256, 512), [Paper.Ink(from), Paper.Ink(to), Paper.Ink(from)], SKShaderTileMode.Clamp);
            canvas.DrawPath(shape, paint);
        }
    });

    /// <summary>96 units wide, centred on a point.</summary>
    private static void Emblem(SKCanvas canvas, int rank, float x, float y)
    {
        var (sign, light, tone, dark) = All[rank - 1];
        canvas.Save();
        canvas.Translate(x, y);
        // Wings grow with the rank.
        for (var i = 0; i < rank / 2 + 1; i++)
        {
            for (var side = -1; side <= 1; side += 2)
            {
                canvas.Save();
                canvas.Scale(side, 1);
                canvas.RotateDegrees(20 - i * 17);
                Metal($"M20 -5 L{46 - i * 1.5f:0.#} -9 L{41 - i * 1.5f:0.#} 5 L20 6 Z", tone, dark, 1.6f);
                canvas.Restore();
            }
        }
        Metal("M0 -41 L30 -25 V12 L0 42 L-30 12 V-25 Z", light, tone, 2.4f);
        Metal("M0 -33 L23 -21 V9 L0 32 L-23 9 V-21 Z", dark, tone, 0);
        Sign.Find(sign).Stamp(canvas, 0, -2, 34, Color.Lerp(Color.Hex(light), Color.White, 0.45f));
        canvas.Restore();

        void Metal(string path, string from, string to, float rim)
        {
            using var shape = SKPath.ParseSvgPathData(path)!;
            if (rim > 0)
                canvas.DrawPath(shape, new SKPaint
                {
                    IsAntialias = true,
                    Style = SKPaintStyle.Stroke,
                    StrokeWidth = rim * 2,
                    StrokeJoin = SKStrokeJoin.Round,
                    Color = Paper.Ink("0A0E16", 0.7f),
                });
            using var paint = new SKPaint { IsAntialias = true };
            paint.Shader = SKShader.CreateLinearGradient(
                new(0, shape.Bounds.Top), new(0, shape.Bounds.Bottom), [Paper.Ink(from), Paper.Ink(to)], SKShaderTileMode.Clamp);
            canvas.DrawPath(shape, paint);
        }
    }
}

/*
 * Paints eight round frames on canvases of 96 by 96 and adds them to the atlas. Add first moves
 * the origin to the middle, and the helpers count on that: Hoop draws its ring about (0, 0), and
 * Around turns the canvas so that a piece designed once at the top repeats along the ring. Later
 * calls cover earlier ones, so the hoop comes first and the ornaments follow.
 */
using SkiaSharp;

namespace Packer.Art;

/// <summary>Round avatar frames, from plain to splendid. The avatar fills the inner two thirds.</summary>
internal static class HeadFrames
{
    private const int Size = 96;
    private const float Middle = Size / 2f, Radius = 35.5f;

    public static void AddTo(AtlasPainter p)
    {
        Add("Frame_1", c => Hoop(c, 5, "DDE6F2", "8C9BB2")); // plain
        Add("Frame_2", c => // rope
        {
            Hoop(c, 8, "8A5C34", "6A4326");
            // A thirtieth of the ring is about 7.4 long and a strand is 8.8 wide, so each strand
            // overlaps the one before it.
            Around(c, 30, () => Shape(c, "M-4.4 -39.5 C-1 -40.5 3.5 -35 4.4 -31.5 C1 -31 -3 -34.5 -4.4 -39.5 Z", "EBCB94", "B98A4E"));
        });
        Add("Frame_3", c => // brass
        {
            Hoop(c, 8.5f, "F7D98A", "A8742A");
            // The dark rim of this thin hoop is 4.4 wide and falls inside the 8.5 of the first, so
            // it reads as a groove.
            Hoop(c, 2, "7A4E18", "F3CE78");
            Around(c, 12, () => Dot(c, 0, -Radius, 2.2f, "FFF0C2"));
        });
        Add("Frame_4", c => // wave
        {
            Hoop(c, 6, "9BE0FF", "2F7FC4");
            // A twelfth of the ring is about 18.6 long and the wave is 19 wide, so neighbours join
            // into an unbroken crest.
            Around(c, 12, () =>
                Shape(c, "M-9.5 -37 C-6 -46 2 -47 5 -41.5 C1.5 -42.5 0 -40 2 -37.5 C4.5 -35.5 7.5 -36 9.5 -37 V-34 H-9.5 Z",
                    "DDF5FF", "3F97D8"));
        });
        Add("Frame_5", c => // anchor
        {
            Hoop(c, 7, "C9D8EA", "4C6488");
            Around(c, 4, () => Dot(c, 0, -Radius, 4, "E8F0FA"));
            // Painted after the four studs, because the badge has to hide the lowest one. With its
            // border it reaches 47.9, just inside the edge at 48.
            Dot(c, 0, 33, 14, "C9D8EA");
            Dot(c, 0, 33, 12, "1D2C46");
            Sign.Find("Anchor").Stamp(c, 0, 33, 19, Color.White);
        });
        Add("Frame_6", c => // lantern
        {
            Hoop(c, 6.5f, "FF9A6A", "B02E22");
            Around(c, 8, () =>
            {
                Shape(c, "M-3 -44 H3 V-42 C6.5 -41 6.5 -33 3 -32 V-30 H-3 V-32 C-6.5 -33 -6.5 -41 -3 -42 Z", "FFE7A0", "FF7A2A");
            });
        });
        Add("Frame_7", c => // storm
        {
            Hoop(c, 7, "C3A6FF", "4A34A0");
            Around(c, 10, () => Shape(c, "M2 -47 L-5 -37 H-0.5 L-3 -29 L5.5 -39 H1 L4 -47 Z", "FFFFFF", "A9C8FF"));
        });
        Add("Frame_8", c => // sea crown
        {
            Hoop(c, 8.5f, "FFE9A0", "D08A1E");
            Around(c, 16, () => Dot(c, 0, -Radius, 2.6f, "FFFFFF"));
            Shape(c, "M-19 -33 L-23 -46 L-11.5 -40 L0 -48 L11.5 -40 L23 -46 L19 -33 C8 -38 -8 -38 -19 -33 Z", "FFF3C4", "F0A21E");
            Dot(c, 0, -40, 3, "57BEFF");
            Dot(c, -11, -38, 2.2f, "FF5A5A");
            Dot(c, 11, -38, 2.2f, "FF5A5A");
        });

        void Add(string name, Action<SKCanvas> draw) => p.Add(name, Size, Size, c =>
        {
            c.Translate(Middle, Middle);
            draw(c);
        });
    }

    private static void Hoop(SKCanvas c, float width, string light, string dark)
    {
        // The stroke is centred on Radius, so 2.4 more width shows as a dark border of 1.2 on both
        // sides of the coloured ring.
        using var rim =
            new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width + 2.4f, Color = Paper.Ink("0A0E16", 0.6f) };
        c.DrawCircle(0, 0, Radius, rim);
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width };
        paint.Shader =
            SKShader.CreateLinearGradient(new(-20, -40), new(20, 40), [Paper.Ink(light), Paper.Ink(dark)], SKShaderTileMode.Clamp);
        c.DrawCircle(0, 0, Radius, paint);
    }

    private static void Around(SKCanvas c, int count, Action draw)
    {
        for (var i = 0; i < count; i++)
        {
            c.Save();
            // Every turn starts from the saved, unturned canvas, so angles don't add up. With a
            // count of 12, step 3 turns by 90 degrees and the piece from the top lands on the
            // right.
            c.RotateDegrees(i * 360f / count);
            draw();
            c.Restore();
        }
    }

    private static void Shape(SKCanvas c, string path, string top, string bottom)
    {
        using var shape = SKPath.ParseSvgPathData(path)!;
        // The stroke goes first: the fill then covers its inner half and leaves a dark edge of 1
        // outside the shape.
        c.DrawPath(shape, new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 2,
            StrokeJoin = SKStrokeJoin.Round,
            Color = Paper.Ink("0A0E16", 0.55f),
        });
        using var paint = new SKPaint { IsAntialias = true };
        // Tying the gradient to the bounds gives a shape of any height the full range from top to
        // bottom tone.
        paint.Shader = SKShader.CreateLinearGradient(
            new(0, shape.Bounds.Top), new(0, shape.Bounds.Bottom), [Paper.Ink(top), Paper.Ink(bottom)], SKShaderTileMode.Clamp);
        c.DrawPath(shape, paint);
    }

    private static void Dot(SKCanvas c, float x, float y, float radius, string tone)
    {
        c.DrawCircle(x, y, radius + 0.9f, new SKPaint { IsAntialias = true, Color = Paper.Ink("0A0E16", 0.5f) });
        c.DrawCircle(x, y, radius, new SKPaint { IsAntialias = true, Color = Paper.Ink(tone) });
    }
}

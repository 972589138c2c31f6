using SkiaSharp;

namespace Packer.Art;

/// <summary>Fighter portraits, rendered from their models.</summary>
internal static class Portraits
{
    /// <summary>Taller models hold their arms far out.</summary>
    private const float Giant = 2.6f;

    /// <summary>A card for the loading screen: from the knees up, the name goes below.</summary>
    public static byte[] Card(Sitter sitter) => Paper.Opaque(256, 512, canvas =>
    {
        Ground(canvas, sitter, 256, 512);
        var (studio, model) = sitter.Sit(new());
        canvas.Show(studio.RenderLit(256, 512, FromTheKneesUp(sitter, studio, model)));
        canvas.Fill(new(0, 380, 256, 512), (0, SKColors.Transparent), (1, Paper.Ink("0A0E16", 0.75f)));
    }, 90);

    /// <summary>Head and shoulders in a disc that fills the image.</summary>
    /// <param name="room">The image's height in heads.</param>
    public static void Round(SKCanvas canvas, Sitter sitter, int size, float room)
    {
        canvas.Save();
        using var disc = SKPath.ParseSvgPathData(Pen.Circle(size / 2f, size / 2f, size / 2f - 0.5f))!;
        canvas.ClipPath(disc, SKClipOperation.Intersect, antialias: true);
        Ground(canvas, sitter, size, size);
        var (studio, model) = sitter.Sit(new(), armed: false);
        canvas.Show(studio.RenderLit(size, size, HeadAndShoulders(sitter, studio, model, room)));
        canvas.Restore();
    }

    /// <summary>The background: the fighter's colour, a glow and slanted beams.</summary>
    private static void Ground(SKCanvas canvas, Sitter sitter, int width, int height)
    {
        canvas.Fill(new(0, 0, width, height), (0, Paper.Mix(sitter.Tone, "0E1626", 0.45f)),
            (0.55f, Paper.Mix(sitter.Tone, "0E1626", 0.25f)), (1, Paper.Mix(sitter.Tone, "0A0E16", 0.75f)));
        canvas.Glow(width * 0.5f, height * 0.36f, height * 0.5f, Paper.Ink(sitter.Tone, 0.55f));
        canvas.Path(
            FormattableString.Invariant($"M{width * 0.62f} 0 H{width} V{height * 0.2f} L{width * 0.18f} {height} H{-width * 0.2f} Z"),
            SKColors.White.WithAlpha(13));
        canvas.Path(
            FormattableString.Invariant($"M{width * 0.30f} 0 H{width * 0.42f} L{-width * 0.1f} {height * 0.72f} V{height * 0.52f} Z"),
            SKColors.White.WithAlpha(15));
    }

    private static View FromTheKneesUp(Sitter sitter, Studio studio, PosedModel model)
    {
        var room = studio.Bounds;
        if (sitter.Hero == 0)
            return Machine(room, 2.0f);
        var top = TopOf(studio, model);
        // Broad shoulders need more room.
        var height = Math.Max(top * 0.78f, ShouldersOf(model) * (top > Giant ? 3.8f : 3.1f));
        return new(new(0, top * 1.06f - height / 2, 0), height, 24, 4, top * 3);
    }

    private static View HeadAndShoulders(Sitter sitter, Studio studio, PosedModel model, float heads)
    {
        var room = studio.Bounds;
        if (sitter.Hero == 0)
            return Machine(room, 1.1f);
        var top = TopOf(studio, model);
        var height = Math.Max((top - model["head"].Translation.Y) * heads, ShouldersOf(model) * (top > Giant ? 1.3f : 0.72f));
        return new(model["head"].Translation with { Y = top + height * 0.08f - height / 2 }, height, 20, 3, height * 5);
    }

    /// <summary>The whole model; flat ones are seen from above.</summary>
    private static View Machine(Bounds room, float space)
    {
        var wide = Math.Max(room.Size.X, room.Size.Z);
        var isFlat = room.Size.Y < wide * 0.4f;
        return new(room.Center, Math.Max(room.Size.Y * 1.1f, wide * space), 32, isFlat ? 52 : 9, room.Size.Length() * 3);
    }

    /// <summary>The head and headgear, without what sticks out behind the back.</summary>
    private static float TopOf(Studio studio, PosedModel model) => Math.Min(model["Dummy_Head"].Translation.Y + 0.08f, studio.Bounds.Max.Y);

    private static float ShouldersOf(PosedModel model) =>
        (model["Dummy_R_Clavice"].Translation - model["Dummy_L_Clavice"].Translation).Length();
}

/*
 * Paints fourteen flags of 36 by 24 and registers each in the atlas as Country_ followed by its
 * number. AddTo hands every flag to its local Add, which wraps the flag's own drawing in a shared
 * outline and shading. Down and Across lay stripes and Star adds yellow stars, all straight onto
 * the canvas, so whatever is drawn later covers what came before.
 */
using SkiaSharp;

namespace Packer.Art;

/// <summary>The flags that players can choose for their profile.</summary>
internal static class Flags
{
    private const int Width = 36, Height = 24;

    public static void AddTo(AtlasPainter p)
    {
        Add(1, c => // the whole world
        {
            c.Clear(Paper.Ink("2F6FB0"));
            Sign.Find("Globe").Stamp(c, 18, 12, 24, Color.White);
        });
        Add(2, c =>
        {
            c.Clear(Paper.Ink("DE2910"));
            Star(c, 7, 7.5f, 4.4f, 0);
            Star(c, 13.5f, 3, 1.6f, 25);
            Star(c, 16, 5.7f, 1.6f, 45);
            Star(c, 16, 9.2f, 1.6f, 0);
            Star(c, 13.5f, 12, 1.6f, 20);
        });
        Add(3, c => Down(c, ("A51931", 1), ("F4F5F8", 1), ("2D2A4A", 2), ("F4F5F8", 1), ("A51931", 1)));
        Add(4, c =>
        {
            c.Clear(Paper.Ink("DA251D"));
            Star(c, 18, 12.4f, 7.2f, 0);
        });
        Add(5, c => Down(c, ("E0202A", 1), ("FFFFFF", 1)));
        Add(6, c =>
        {
            c.Clear(SKColors.White);
            c.DrawCircle(18, 12, 6.6f, new SKPaint { IsAntialias = true, Color = Paper.Ink("BC002D") });
        });
        Add(7, c => Down(c, ("1A1A1A", 1), ("DD0000", 1), ("FFCE00", 1)));
        Add(8, c => Across(c, "1F3D8C", "FFFFFF", "E1000F"));
        Add(9, c => Across(c, "009246", "FFFFFF", "CE2B37"));
        Add(10, c => Down(c, ("AE1C28", 1), ("FFFFFF", 1), ("21468B", 1)));
        Add(11, c =>
        {
            c.Clear(Paper.Ink("006AA7"));
            c.DrawRect(0, 9.6f, Width, 4.8f, new SKPaint { Color = Paper.Ink("FECC02") });
            c.DrawRect(11, 0, 4.8f, Height, new SKPaint { Color = Paper.Ink("FECC02") });
        });
        Add(12, c => Down(c, ("FFFFFF", 1), ("DC143C", 1)));
        Add(13, c => Across(c, "169B62", "FFFFFF", "FF883E"));
        Add(14, c => Down(c, ("ED2939", 1), ("FFFFFF", 1), ("ED2939", 1)));

        void Add(int id, Action<SKCanvas> draw) => p.Add($"Country_{id}", Width, Height, c =>
        {
            // The lower right corner is cut off by 5 each way. Clear obeys the clip too, so flags
            // that begin with it leave that corner untouched.
            using var edge = SKPath.ParseSvgPathData("M0 0 H36 V19 L31 24 H0 Z")!;
            c.Save();
            c.ClipPath(edge, SKClipOperation.Intersect, antialias: true);
            // The inner Save keeps any transform or clip set by draw away from the shading, which
            // relies on plain 36 by 24 coordinates.
            c.Save();
            draw(c);
            c.Restore();
            // Light falls on it from above.
            c.Fill(new(0, 0, Width, Height), (0, SKColors.White.WithAlpha(46)),
                (0.5f, SKColors.White.WithAlpha(0)), (1, SKColors.Black.WithAlpha(50)));
            c.Restore();
        });
    }

    private static void Down(SKCanvas c, params (string Tone, int Share)[] stripes)
    {
        // Shares are relative: 1, 1, 2, 1, 1 add up to 6, so a unit is 4 and the stripes are 4, 4,
        // 8, 4 and 4 high.
        float y = 0, unit = (float)Height / stripes.Sum(stripe => stripe.Share);
        foreach (var (tone, share) in stripes)
        {
            // The extra 0.5 runs under the next stripe, so that no seam shows between them.
            c.DrawRect(0, y, Width, share * unit + 0.5f, new SKPaint { Color = Paper.Ink(tone) });
            y += share * unit;
        }
    }

    /// <summary>
    /// Columns are 12 wide whatever the count, so it takes three tones to fill the width of 36.
    /// </summary>
    private static void Across(SKCanvas c, params string[] stripes)
    {
        for (var i = 0; i < stripes.Length; i++)
            c.DrawRect(i * 12, 0, 12.5f, Height, new SKPaint { Color = Paper.Ink(stripes[i]) });
    }

    private static void Star(SKCanvas c, float x, float y, float radius, float turn)
    {
        // In a regular five-pointed star the inner radius is 0.382 of the outer one.
        using var shape = SKPath.ParseSvgPathData(Pen.Star(5, x, y, radius, radius * 0.382f, turn))!;
        c.DrawPath(shape, new SKPaint { IsAntialias = true, Color = Paper.Ink("FFDE00") });
    }
}

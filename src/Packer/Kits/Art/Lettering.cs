/*
 * Turns text into a filled outline from a table of stroke paths, one for each character. Shape
 * thickens a letter's strokes, trims them to a common top and bottom, then scales, slants and sets
 * them to the right of the letter before. WidthOf adds up the same advances without building
 * outlines, so the two must change together. Both index the table directly, so lower case or
 * another character that is not a key throws KeyNotFoundException.
 */
using SkiaSharp;

namespace Packer.Art;

/// <summary>Vyr's display capitals: strokes of one weight with cut corners, for the logo, titles and damage numbers.</summary>
internal static class Lettering
{
    /// <summary>
    /// In glyph units. Height runs between stroke centres, so the inked height is Height + Weight =
    /// 7.35.
    /// </summary>
    private const float Height = 6, Weight = 1.35f, Space = 1.25f;

    /// <summary>Each glyph is 6 units high.</summary>
    private static readonly Dictionary<char, (float Width, string Path)> Letters = new()
    {
        ['A'] = (4, "M0 6 V1.2 L1.2 0 H2.8 L4 1.2 V6 M0 3.9 H4"),
        ['B'] = (4, "M0 6 V0 H3 L4 1 V2 L3 3 L4 4 V5 L3 6 H0 Z M0 3 H3"),
        ['C'] = (4, "M4 1.4 V1.2 L2.8 0 H1.2 L0 1.2 V4.8 L1.2 6 H2.8 L4 4.8 V4.6"),
        ['D'] = (4, "M0 0 H2.8 L4 1.2 V4.8 L2.8 6 H0 Z"),
        ['E'] = (3.6f, "M3.6 0 H0 V6 H3.6 M0 3 H3.1"),
        ['F'] = (3.6f, "M3.6 0 H0 V6 M0 3 H3.1"),
        ['G'] = (4, "M4 1.4 V1.2 L2.8 0 H1.2 L0 1.2 V4.8 L1.2 6 H2.8 L4 4.8 V3.2 H2.3"),
        ['H'] = (4, "M0 0 V6 M4 0 V6 M0 3 H4"),
        ['I'] = (0, "M0 0 V6"),
        ['J'] = (3.6f, "M3.6 0 V4.8 L2.4 6 H1.2 L0 4.8 V4.4"),
        ['K'] = (4, "M0 0 V6 M4.5 -0.6 L1.2 3 L4.5 6.6 M0 3 H1.2"),
        ['L'] = (3.4f, "M0 0 V6 H3.4"),
        ['M'] = (5, "M0 6 V0 L2.5 3.2 L5 0 V6"),
        ['N'] = (4.2f, "M0 6 V0 L4.2 6 V0"),
        ['O'] = (4, "M1.2 0 H2.8 L4 1.2 V4.8 L2.8 6 H1.2 L0 4.8 V1.2 Z"),
        ['P'] = (4, "M0 6 V0 H2.8 L4 1.2 V2.5 L2.8 3.7 H0"),
        ['Q'] = (4, "M1.2 0 H2.8 L4 1.2 V4.8 L2.8 6 H1.2 L0 4.8 V1.2 Z M2.5 4.3 L4.3 6.4"),
        ['R'] = (4, "M0 6 V0 H2.8 L4 1.2 V2.5 L2.8 3.7 H0 M2.7 4.4 L4.5 6.7"),
        ['S'] = (4, "M4 1.2 V1 L3 0 H1 L0 1 V2 L1 3 H3 L4 4 V5 L3 6 H1 L0 5 V4.8"),
        ['T'] = (4.2f, "M0 0 H4.2 M2.1 0 V6"),
        ['U'] = (4, "M0 0 V4.8 L1.2 6 H2.8 L4 4.8 V0"),
        ['V'] = (4.4f, "M-0.25 -0.7 L2.2 6 L4.65 -0.7"),
        ['W'] = (6, "M-0.15 -0.7 L1.4 6 L3 1.6 L4.6 6 L6.15 -0.7"),
        ['X'] = (4.2f, "M-0.4 -0.6 L4.6 6.6 M4.6 -0.6 L-0.4 6.6"),
        ['Y'] = (4.4f, "M-0.4 -0.6 L2.2 3.1 L4.8 -0.6 M2.2 3.1 V6"),
        ['Z'] = (4, "M0 0 H4 L0 6 H4"),
        ['0'] = (4, "M1.2 0 H2.8 L4 1.2 V4.8 L2.8 6 H1.2 L0 4.8 V1.2 Z"),
        ['1'] = (1.8f, "M0 1.3 L1.8 0 V6"),
        ['2'] = (4, "M0 1.4 V1.2 L1.2 0 H2.8 L4 1.2 V2.3 L0 6 H4"),
        ['3'] = (4, "M0 1.1 L1.1 0 H3 L4 1 V2 L3 3 H1.6 M3 3 L4 4 V5 L3 6 H1.1 L0 4.9"),
        ['4'] = (4.2f, "M3.1 6 V0 L0 4.3 H4.2"),
        ['5'] = (4, "M4 0 H0.2 V2.6 H2.8 L4 3.8 V4.8 L2.8 6 H1.2 L0 4.8"),
        ['6'] = (4, "M3.6 0 H1.2 L0 1.2 V4.8 L1.2 6 H2.8 L4 4.8 V3.8 L2.8 2.6 H0"),
        ['7'] = (4, "M0 0 H4 L1.5 6"),
        ['8'] = (4, "M1 0 H3 L4 1 V2 L3 3 H1 L0 2 V1 Z M1 3 L0 4 V5 L1 6 H3 L4 5 V4 L3 3"),
        ['9'] = (4, "M0.4 6 H2.8 L4 4.8 V1.2 L2.8 0 H1.2 L0 1.2 V2.2 L1.2 3.4 H4"),
        ['+'] = (4, "M0 3 H4 M2 1 V5"),
        ['!'] = (0, "M0 0 V3.9 M0 5.6 V6"),
        [' '] = (1.4f, ""),
    };

    /// <summary>
    /// At height 7.35 the factor is 1, and "HI" gives (4 + 2.6) + (0 + 2.6) - 1.25 = 7.95: the gap
    /// after the last letter is taken off. Slant is not counted.
    /// </summary>
    public static float WidthOf(string text, float height) =>
        (text.Sum(letter => Letters[letter].Width + Space + Weight) - Space) * height / (Height + Weight);

    /// <summary>The outline of a text whose upper left corner is the origin.</summary>
    /// <param name="solid">Fills the letters' counters, for a backing shape.</param>
    public static SKPath Shape(string text, float height, float slant = 0, bool solid = false)
    {
        // Square caps lengthen open ends by half a weight, level with the outer edges of corners.
        // The miter limit of 3 bevels corners sharper than about 39 degrees, such as the 35 degree
        // ones of N.
        using var paint = new SKPaint
        {
            Style = SKPaintStyle.Stroke,
            StrokeWidth = Weight,
            StrokeCap = SKStrokeCap.Square,
            StrokeJoin = SKStrokeJoin.Miter,
            StrokeMiter = 3,
        };
        // The band that letters are trimmed to, from -0.675 to 6.675. Diagonals such as those of V
        // and X run past it and so get flat ends. Invariant formatting keeps the decimal point
        // that SVG paths need.
        using var line = SKPath.ParseSvgPathData(FormattableString.Invariant($"M-9 {-Weight / 2} H99 V{Height + Weight / 2} H-9 Z"))!;
        // Even-odd relies on the Op below to merge overlapping strokes; unmerged, the crossing in
        // X would become a hole.
        using var shape = new SKPathBuilder { FillType = solid ? SKPathFillType.Winding : SKPathFillType.EvenOdd };
        var scale = height / (Height + Weight);
        var x = Weight / 2;
        foreach (var letter in text)
        {
            var (width, path) = Letters[letter];
            using var strokes = SKPath.ParseSvgPathData(path);
            using var outline = paint.GetFillPath(strokes)!;
            // All letters end at the same lines, slanted strokes too.
            using var flat = outline.Op(line, SKPathOp.Intersect)!;
            using var placed = new SKPath();
            // Shears about the baseline: a point at y = 6 keeps its place, while one at y = 0
            // moves right by 6 * slant units. Adding half a weight puts the ink's top edge at 0.
            flat.Transform(
                new SKMatrix(scale, -slant * scale, (x + slant * Height) * scale, 0, scale, Weight / 2 * scale, 0, 0, 1), placed);
            shape.AddPath(placed);
            x += width + Weight + Space;
        }
        return shape.Detach();
    }
}

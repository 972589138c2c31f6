using System.Collections.Concurrent;
using HarfBuzzSharp;
using SkiaSharp;

namespace Engine;

/// <summary>One font file, shaped by HarfBuzz and rasterized by SkiaSharp. Lengths are in em.</summary>
internal sealed class FontFace
{
    private static readonly HarfBuzzSharp.Buffer Work = new();
    private static readonly ConcurrentDictionary<string, bool> Missed = new();

    private readonly SKTypeface typeface;
    private readonly HarfBuzzSharp.Font shaper;
    private readonly float unit;

    private FontFace(SKTypeface typeface, Blob blob, bool isThickened)
    {
        this.typeface = typeface;
        shaper = new(new Face(blob, 0));
        shaper.SetFunctionsOpenType();
        unit = 1f / Math.Max(typeface.UnitsPerEm, 1);
        shaper.SetScale(typeface.UnitsPerEm, typeface.UnitsPerEm);
        IsThickened = isThickened;
    }

    /// <summary>Synthetic bold, for a font without a bold file.</summary>
    public bool IsThickened { get; }

    public static FontFace? Load(string fileName, bool thicken = false)
    {
        if (FontFinder.Find(fileName) is not { } path || SKTypeface.FromFile(path) is not { } typeface)
        {
            if (Missed.TryAdd(fileName, true))
                EngineLog.Warn($"Font '{fileName}' is missing: install it (on Debian, fonts-noto-core and fonts-droid-fallback)");
            return null;
        }
        return new(typeface, Blob.FromFile(path), thicken);
    }

    public bool Has(int codepoint) => shaper.TryGetNominalGlyph(codepoint, out _);

    /// <summary>Shapes one run of a text. <see cref="Glyph.Start"/> is an index into the whole text.</summary>
    public void Shape(string text, int start, int length, short face, List<Glyph> into)
    {
        Work.ClearContents();
        Work.AddUtf16(text.AsSpan(), start, length);
        Work.GuessSegmentProperties();
        Work.Direction = Direction.LeftToRight;
        shaper.Shape(Work);
        var infos = Work.GetGlyphInfoSpan();
        var positions = Work.GetGlyphPositionSpan();
        for (var i = 0; i < infos.Length; i++)
        {
            into.Add(new()
            {
                Face = face,
                Id = (ushort)infos[i].Codepoint,
                Start = (int)infos[i].Cluster,
                Advance = positions[i].XAdvance * unit,
                Offset = new(positions[i].XOffset * unit, positions[i].YOffset * unit),
            });
        }
    }

    /// <summary>The outline at a size in pixels, y down. The caller disposes it.</summary>
    public SKPath? Outline(ushort glyph, float size)
    {
        using var font = new SKFont(typeface, size) { Hinting = SKFontHinting.None, Subpixel = true };
        return font.GetGlyphPath(glyph);
    }
}

/// <summary>A shaped glyph. Lengths are in em.</summary>
internal struct Glyph
{
    /// <summary>The index in the font's fallback chain; negative for symbols and line ends.</summary>
    public short Face;
    public ushort Id;

    /// <summary>The index of its cluster's first character.</summary>
    public int Start;
    public float Advance;
    public Vector2 Offset;

    public const short Symbol = -1, LineEnd = -2;
}

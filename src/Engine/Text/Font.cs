using System.Globalization;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A fallback chain of font files, and inline symbols: sprites that replace character sequences.
/// The file of kind "font" lists the symbols:
/// <code>
/// atlas Emoji
/// size 1.25            # of the letters' size; 1 without this line
/// |smile| Smile        # characters, then the sprite
/// </code>
/// </summary>
public sealed class Font : EngineObject
{
    /// <summary>The line height and the descent, in em.</summary>
    public const float LineHeight = 1.3f, Descent = 0.293f;

    private static readonly Lazy<FontFace[]> Regular = new(() => Load(
        ("NotoSans-Regular.ttf", false), ("NotoSansThai-Regular.ttf", false), ("DroidSansFallbackFull.ttf", false)));

    private static readonly Lazy<FontFace[]> Bold = new(() => Load(
        ("NotoSans-Bold.ttf", false), ("NotoSansThai-Bold.ttf", false), ("DroidSansFallbackFull.ttf", true)));

    private readonly List<Symbol> symbols = [];

    public readonly record struct Symbol(string Sequence, string Sprite);

    private Font() { }

    public Font(string name, string text)
    {
        Name = name;
        foreach (var raw in text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            var comment = $" {raw} ".IndexOf(" # ", StringComparison.Ordinal);
            var line = (comment < 0 ? raw : raw[..Math.Max(comment - 1, 0)]).TrimEnd();
            if (line == "")
                continue;
            var space = line.LastIndexOf(' ');
            if (space <= 0)
                throw new FormatException($"{name}: '{line}' should be characters and a sprite");
            if (line.StartsWith("atlas "))
                AtlasName = line[(space + 1)..];
            else if (line.StartsWith("size "))
                SymbolSize = float.Parse(line[(space + 1)..], CultureInfo.InvariantCulture);
            else
                symbols.Add(new(line[..space].TrimEnd(), line[(space + 1)..]));
        }
    }

    /// <summary>
    /// Merges the symbols of two fonts; the first wins where they collide. A label draws from one atlas, so the second font's symbols are
    /// dropped if they use another.
    /// </summary>
    public static Font? Join(Font? first, Font? second)
    {
        if (first == null || second == null || first == second)
            return first ?? second;
        var joined = new Font { Name = $"{first.Name}+{second.Name}", AtlasName = first.AtlasName, SymbolSize = first.SymbolSize };
        joined.symbols.AddRange(first.AtlasName == second.AtlasName
            ? first.symbols.UnionBy(second.symbols, symbol => symbol.Sequence)
            : first.symbols);
        return joined;
    }

    /// <summary>The UI font, without symbols.</summary>
    public static Font Default { get; } = new() { Name = "Default" };

    public string AtlasName { get; private init; } = "";

    /// <summary>The symbols' height, in em.</summary>
    public float SymbolSize { get; private init; } = 1;

    /// <summary>In the order of the file.</summary>
    public IReadOnlyList<Symbol> Symbols => symbols;

    internal Atlas? Atlas => AtlasName == "" ? null : Assets.Find<Atlas>(AtlasName);

    internal static FontFace Face(int number, bool bold) => (bold ? Bold : Regular).Value[number];

    /// <summary>Shapes a whole text without wrapping. Line feeds become glyphs of their own.</summary>
    internal void Shape(string text, bool bold, List<Glyph> into)
    {
        var faces = (bold ? Bold : Regular).Value;
        text = text.Replace('\u2212', '\u2013'); // Noto Sans lacks the minus sign, and the dash looks like it
        into.Clear();
        var atlas = symbols.Count > 0 ? Atlas : null;
        int runStart = 0, runFace = -1;
        for (var i = 0; i < text.Length;)
        {
            if (text[i] == '\n')
            {
                Flush(i);
                into.Add(new() { Face = Glyph.LineEnd, Start = i });
                runStart = ++i;
                continue;
            }
            if (atlas != null && SymbolAt(text, i) is var symbol and >= 0 && atlas.Find(symbols[symbol].Sprite) is { Height: > 0 } shape)
            {
                Flush(i);
                into.Add(new() { Face = Glyph.Symbol, Id = (ushort)symbol, Start = i, Advance = SymbolSize * shape.Width / shape.Height });
                runStart = i += symbols[symbol].Sequence.Length;
                continue;
            }
            var length = char.IsSurrogatePair(text, i) ? 2 : 1;
            var codepoint = length == 2 ? char.ConvertToUtf32(text[i], text[i + 1]) : text[i];
            var face = FaceFor(faces, codepoint, runFace);
            if (face != runFace)
            {
                Flush(i);
                runFace = face;
            }
            i += length;
        }
        Flush(text.Length);

        void Flush(int end)
        {
            if (end > runStart && faces.Length > 0)
            {
                var first = into.Count;
                faces[Math.Max(runFace, 0)].Shape(text, runStart, end - runStart, (short)Math.Max(runFace, 0), into);
                foreach (ref var glyph in CollectionsMarshal.AsSpan(into)[first..])
                    glyph.Offset.X += MarkShift(text[glyph.Start]);
            }
            runStart = end;
        }
    }

    /// <summary>
    /// In em. Droid Sans Fallback sets these marks in the middle of their cells, as in Taiwan; on the mainland they stand close to the
    /// character before.
    /// </summary>
    private static float MarkShift(char mark) => mark switch
    {
        '，' => -0.36f,
        '：' or '；' => -0.3f,
        '！' => -0.25f,
        '？' => -0.2f,
        _ => 0,
    };

    // Combining marks and joiners stay in the preceding character's face if it has them, so that clusters are not split.
    private static int FaceFor(FontFace[] faces, int codepoint, int current)
    {
        if (current >= 0 && (codepoint == ' ' || CharUnicodeInfo.GetUnicodeCategory(codepoint) is
            UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.Format)
            && faces[current].Has(codepoint))
            return current;
        for (var i = 0; i < faces.Length; i++)
        {
            if (faces[i].Has(codepoint))
                return i;
        }
        return 0;
    }

    /// <summary>The length of the symbol sequence that starts at an index; 0 if none does.</summary>
    public int SymbolLengthAt(string text, int at) => SymbolAt(text, at) is >= 0 and var symbol ? symbols[symbol].Sequence.Length : 0;

    private int SymbolAt(string text, int at)
    {
        int best = -1, length = 0;
        for (var i = 0; i < symbols.Count; i++)
        {
            var sequence = symbols[i].Sequence;
            if (sequence.Length > length && string.CompareOrdinal(text, at, sequence, 0, sequence.Length) == 0)
            {
                best = i;
                length = sequence.Length;
            }
        }
        return best;
    }

    private static FontFace[] Load(params (string File, bool Thicken)[] files) =>
        [.. files.Select(file => FontFace.Load(file.File, file.Thicken)).OfType<FontFace>()];
}

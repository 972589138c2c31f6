using System.Runtime.InteropServices;

namespace Engine;

public enum TextOverflow
{
    /// <summary>Reduces the font size until the text fits.</summary>
    Shrink,
    /// <summary>Truncates the text, optionally with an ellipsis.</summary>
    Clamp,
    /// <summary>The box takes the size of the text.</summary>
    Free,
    /// <summary>Wraps at the box's width, and adjusts its height.</summary>
    ResizeHeight,
}

/// <summary>Layout settings. Lengths are in UI units.</summary>
internal readonly record struct TextSettings(
    float Size, float Width, float Height, TextOverflow Overflow,
    float SpacingX = 0, float SpacingY = 0, int MaxLines = 0, bool Ellipsis = false, float Align = 0)
{
    public float LineHeight(float size) => size * Font.LineHeight + SpacingY;
}

/// <summary>A shaped and wrapped text. It needs no GPU. Positions are relative to the text's upper left corner, y up.</summary>
internal sealed class TextLayout
{
    public readonly record struct Line(int FirstGlyph, int EndGlyph, int Start, int End, float X, float Width);

    private readonly List<Glyph> glyphs = [];
    private readonly List<Line> lines = [];
    private readonly List<RichText.Span> spans = [];
    private readonly Font font;
    private readonly bool bold;
    private TextSettings settings;
    private string shaped = "";

    public TextLayout(Font font, bool bold)
    {
        this.font = font;
        this.bold = bold;
    }

    /// <summary>The plain text, to which all character indices refer.</summary>
    public string Text { get; private set; } = "";

    public ReadOnlySpan<Glyph> Glyphs => CollectionsMarshal.AsSpan(glyphs);
    public IReadOnlyList<Line> Lines => lines;
    public IReadOnlyList<RichText.Span> Spans => spans;

    /// <summary>The size after shrinking.</summary>
    public float Size { get; private set; }
    public float Width { get; private set; }
    public float Height { get; private set; }

    /// <summary>Whether the text was truncated.</summary>
    public bool IsCut { get; private set; }

    public float LineHeight => settings.LineHeight(Size);

    public void Set(string text, bool hasTags, in TextSettings settings)
    {
        text = text.Contains('\r') ? text.Replace("\r\n", "\n") : text;
        spans.Clear();
        Text = hasTags ? RichText.Parse(text, spans) : text;
        Shape(Text);
        this.settings = settings;
        Arrange();
    }

    private void Shape(string text)
    {
        shaped = text;
        font.Shape(text, bold, glyphs);
    }

    private void Arrange()
    {
        var s = settings;
        IsCut = false;
        Size = s.Size;
        var fits = Break(Size);
        if (!fits && s.Overflow == TextOverflow.Shrink)
        {
            // Binary search for the largest integer size that fits, down to the smallest readable one.
            int low = 6, high = Math.Max((int)MathF.Ceiling(s.Size) - 1, 6);
            while (low < high)
            {
                var middle = (low + high + 1) / 2;
                if (Break(middle))
                    low = middle;
                else
                    high = middle - 1;
            }
            Size = Math.Min(low, s.Size);
            Break(Size);
        }
        else if (!fits && s.Overflow == TextOverflow.Clamp || s.MaxLines > 0 && lines.Count > s.MaxLines)
        {
            Truncate();
        }
        Width = 0;
        foreach (var line in lines)
            Width = Math.Max(Width, line.Width);
        Height = lines.Count * LineHeight;
        Align();
    }

    private void Align()
    {
        var box = settings.Overflow == TextOverflow.Free ? Width : settings.Width;
        foreach (ref var line in CollectionsMarshal.AsSpan(lines))
            line = line with { X = (box - line.Width) * settings.Align };
    }

    /// <summary>How many lines the box holds. The last line needs no leading.</summary>
    private int LinesThatFit(float size)
    {
        var s = settings;
        var maxLines = s.MaxLines > 0 ? s.MaxLines : int.MaxValue;
        if (s.Overflow is TextOverflow.Free or TextOverflow.ResizeHeight)
            return maxLines;
        return Math.Min(maxLines, Math.Max((int)((s.Height - size + 0.01f) / s.LineHeight(size)) + 1, 1));
    }

    /// <summary>Breaks into lines. False when the text does not fit at this size without breaking a word.</summary>
    private bool Break(float size)
    {
        var maxLines = LinesThatFit(size);
        // A single line in a fixed box never wraps: it shrinks or is truncated.
        if (maxLines == 1 && settings.Overflow <= TextOverflow.Clamp)
            return BreakInto(size, float.PositiveInfinity, 1) && lines[0].Width <= Limit;
        return BreakInto(size, Limit, maxLines);
    }

    private float Limit => settings.Overflow == TextOverflow.Free || settings.Width <= 0 ? float.PositiveInfinity : settings.Width + 0.5f;

    private bool BreakInto(float size, float limit, int maxLines)
    {
        lines.Clear();
        var glyphs = Glyphs;
        var keepsWords = true;
        var first = 0;
        float x = 0;
        for (var i = 0; i < glyphs.Length; i++)
        {
            ref readonly var glyph = ref glyphs[i];
            if (glyph.Face == Glyph.LineEnd)
            {
                End(i, glyph.Start, x);
                Begin(i + 1);
                continue;
            }
            var startsCluster = i > first && glyph.Start != glyphs[i - 1].Start;
            var advance = Advance(glyph, size);
            if (x + advance - settings.SpacingX > limit && i > first && !IsSpace(glyph) && startsCluster)
            {
                var next = BestBreak(first, i, size, limit / 2);
                if (next == first)
                {
                    keepsWords = false;
                    next = i;
                }
                for (var moved = next; moved < i; moved++)
                    x -= Advance(glyphs[moved], size);
                End(next, glyphs[next].Start, x);
                Begin(next);
                i = next - 1;
                continue;
            }
            x += advance;
        }
        End(glyphs.Length, shaped.Length, x);
        return keepsWords && lines.Count <= maxLines;

        void Begin(int at)
        {
            first = at;
            x = 0;
        }

        void End(int end, int endChar, float width)
        {
            // Trailing spaces do not count towards the width.
            var shown = Glyphs;
            var last = end - 1;
            for (; last >= first && IsSpace(shown[last]); last--)
                width -= Advance(shown[last], size);
            if (last >= first)
                width -= settings.SpacingX;
            var start = first < shown.Length ? shown[first].Start : shaped.Length;
            lines.Add(new(first, end, start, endChar, 0, Math.Max(width, 0)));
        }
    }

    /// <summary>
    /// Where to break a line whose last glyph no longer fits, or its first glyph if there is no such place. A better break than the latest one
    /// wins unless it would leave much more of the line empty.
    /// </summary>
    private int BestBreak(int first, int last, float size, float mostEmpty)
    {
        var glyphs = Glyphs;
        var best = first;
        var quality = LineBreaks.Quality.None;
        for (var i = last; i > first && quality < LineBreaks.Quality.Good && mostEmpty >= 0; i--)
        {
            var found = glyphs[i].Start != glyphs[i - 1].Start ? LineBreaks.Before(shaped, glyphs[i].Start) : LineBreaks.Quality.None;
            if (found > quality)
                (best, quality) = (i, found);
            if (best != first)
                mostEmpty -= Advance(glyphs[i - 1], size);
        }
        return best;
    }

    private void Truncate()
    {
        IsCut = true;
        var maxLines = LinesThatFit(Size);
        if (lines.Count > maxLines)
            lines.RemoveRange(maxLines, lines.Count - maxLines);
        var last = lines[^1];
        var end = last.End;
        var width = last.Width;
        var available = Limit - (settings.Ellipsis ? Size * 0.9f : 0);
        for (var i = last.EndGlyph - 1; i >= last.FirstGlyph && (width > available || settings.Ellipsis && IsSpace(glyphs[i])); i--)
        {
            width -= Advance(glyphs[i], Size);
            end = glyphs[i].Start;
        }
        if (!settings.Ellipsis && end == last.End)
            return;
        Shape(Text[..end] + (settings.Ellipsis ? "…" : ""));
        BreakInto(Size, maxLines == 1 ? float.PositiveInfinity : Limit, maxLines);
    }

    private float Advance(in Glyph glyph, float size) => glyph.Face == Glyph.LineEnd ? 0 : glyph.Advance * size + settings.SpacingX;

    private bool IsSpace(in Glyph glyph) =>
        glyph.Face == Glyph.LineEnd || glyph.Face >= 0 && glyph.Start < shaped.Length && char.IsWhiteSpace(shaped[glyph.Start]);

    /// <summary>Calls back for each visible glyph, with its pen position on the baseline.</summary>
    public void Place<T>(T state, Action<T, Glyph, Vector2> visit)
    {
        for (var number = 0; number < lines.Count; number++)
        {
            var line = lines[number];
            var pen = new Vector2(line.X, -(number + 1) * LineHeight + Font.Descent * Size + settings.SpacingY);
            for (var i = line.FirstGlyph; i < line.EndGlyph; i++)
            {
                var glyph = glyphs[i];
                if (!IsSpace(glyph))
                    visit(state, glyph, pen + glyph.Offset * Size);
                pen.X += Advance(glyph, Size);
            }
        }
    }

    /// <summary>How many glyphs are drawn before a character.</summary>
    public int DrawnBefore(int index)
    {
        var count = 0;
        foreach (ref readonly var glyph in Glyphs)
        {
            if (glyph.Start < index && !IsSpace(glyph))
                count++;
        }
        return count;
    }

    /// <summary>The upper left corner of a character, or of the end of the text.</summary>
    public Vector2 PositionOf(int index) => new(XOf(index, out var line), -line * LineHeight);

    public int LineOf(int index)
    {
        var line = 0;
        while (line + 1 < lines.Count && index >= lines[line + 1].Start)
            line++;
        return line;
    }

    private float XOf(int index, out int number)
    {
        number = LineOf(index);
        if (lines.Count == 0)
            return 0;
        var line = lines[number];
        var x = line.X;
        for (var i = line.FirstGlyph; i < line.EndGlyph; i++)
        {
            var glyph = glyphs[i];
            var next = i + 1 < glyphs.Count ? glyphs[i + 1].Start : shaped.Length;
            if (index <= glyph.Start)
                break;
            var advance = Advance(glyph, Size);
            // Inside a ligature or cluster, the caret position is interpolated.
            x += index >= next ? advance : advance * (index - glyph.Start) / (next - glyph.Start);
        }
        return x;
    }

    /// <summary>The character boundary that is nearest to a point.</summary>
    public int IndexAt(Vector2 point)
    {
        if (lines.Count == 0)
            return 0;
        var number = Math.Clamp((int)(-point.Y / LineHeight), 0, lines.Count - 1);
        var line = lines[number];
        var x = line.X;
        for (var i = line.FirstGlyph; i < line.EndGlyph; i++)
        {
            var advance = Advance(glyphs[i], Size);
            if (glyphs[i].Face == Glyph.LineEnd || point.X < x + advance / 2)
                return glyphs[i].Start;
            x += advance;
        }
        return number + 1 < lines.Count && line.End > line.Start && lines[number + 1].Start == line.End ? line.End - 1 : line.End;
    }

    /// <summary>The first character from which the rest of a one-line text fits a width.</summary>
    public int FirstThatFits(float width)
    {
        float x = 0;
        for (var i = glyphs.Count - 1; i >= 0; i--)
        {
            x += Advance(glyphs[i], Size);
            if (x > width)
                return i + 1 < glyphs.Count ? glyphs[i + 1].Start : shaped.Length;
        }
        return 0;
    }
}

using System.Runtime.InteropServices;

namespace Engine;

public enum TextOverflow
{
    /// <summary>Smaller letters until the text fits the box.</summary>
    Shrink,
    /// <summary>What does not fit is left out, with an ellipsis if asked for.</summary>
    Clamp,
    /// <summary>The box takes the size of the text.</summary>
    Free,
    /// <summary>Lines as wide as the box, which grows downwards.</summary>
    ResizeHeight,
}

/// <summary>How a text is to be set. Lengths are in interface units.</summary>
internal readonly record struct TextSettings(
    float Size, float Width, float Height, TextOverflow Overflow, float SpacingX = 0, float SpacingY = 0, int MaxLines = 0, bool Ellipsis = false, float Align = 0)
{
    public float LineHeight(float size) => size * Font.LineHeight + SpacingY;
}

/// <summary>
/// A text broken into lines. Shaping happens once per text, breaking once per size; neither needs the graphics card.
/// Places count from the upper left corner of the text, y up.
/// </summary>
internal sealed class TextLayout
{
    public readonly record struct Line(int FirstGlyph, int EndGlyph, int Start, int End, float X, float Width);

    private readonly List<Glyph> _glyphs = [];
    private readonly List<Line> _lines = [];
    private readonly List<RichText.Span> _spans = [];
    private readonly Font _font;
    private readonly bool _bold;
    private TextSettings _settings;
    private string _shaped = "";

    public TextLayout(Font font, bool bold)
    {
        _font = font;
        _bold = bold;
    }

    /// <summary>Without tags; character indices count in it.</summary>
    public string Text { get; private set; } = "";

    public ReadOnlySpan<Glyph> Glyphs => CollectionsMarshal.AsSpan(_glyphs);
    public IReadOnlyList<Line> Lines => _lines;
    public IReadOnlyList<RichText.Span> Spans => _spans;

    /// <summary>The size after shrinking.</summary>
    public float Size { get; private set; }
    public float Width { get; private set; }
    public float Height { get; private set; }

    /// <summary>Whether something was left out.</summary>
    public bool IsCut { get; private set; }

    public float LineHeight => _settings.LineHeight(Size);

    public void Set(string text, bool hasTags, in TextSettings settings)
    {
        text = text.Contains('\r') ? text.Replace("\r\n", "\n") : text;
        _spans.Clear();
        Text = hasTags ? RichText.Parse(text, _spans) : text;
        Shape(Text);
        _settings = settings;
        Arrange();
    }

    private void Shape(string text)
    {
        _shaped = text;
        _font.Shape(text, _bold, _glyphs);
    }

    private void Arrange()
    {
        var s = _settings;
        IsCut = false;
        Size = s.Size;
        var fits = Break(Size);
        if (!fits && s.Overflow == TextOverflow.Shrink)
        {
            // The largest whole size that fits; a text that never does stays at the smallest readable one.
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
        else if (!fits && s.Overflow == TextOverflow.Clamp || s.MaxLines > 0 && _lines.Count > s.MaxLines)
        {
            Cut();
        }
        Width = 0;
        foreach (var line in _lines)
            Width = Math.Max(Width, line.Width);
        Height = _lines.Count * LineHeight;
        Align();
    }

    private void Align()
    {
        var box = _settings.Overflow == TextOverflow.Free ? Width : _settings.Width;
        foreach (ref var line in CollectionsMarshal.AsSpan(_lines))
            line = line with { X = (box - line.Width) * _settings.Align };
    }

    /// <summary>How many lines the box holds. The space between lines is not needed below the last one.</summary>
    private int LinesThatFit(float size)
    {
        var s = _settings;
        var most = s.MaxLines > 0 ? s.MaxLines : int.MaxValue;
        if (s.Overflow is TextOverflow.Free or TextOverflow.ResizeHeight)
            return most;
        return Math.Min(most, Math.Max((int)((s.Height - size + 0.01f) / s.LineHeight(size)) + 1, 1));
    }

    /// <summary>Breaks into lines. False when the text does not fit at this size without breaking a word.</summary>
    private bool Break(float size)
    {
        var most = LinesThatFit(size);
        // One line in a fixed box is not broken: it shrinks, or its end is cut.
        if (most == 1 && _settings.Overflow <= TextOverflow.Clamp)
            return BreakInto(size, float.PositiveInfinity, 1) && _lines[0].Width <= Limit;
        return BreakInto(size, Limit, most);
    }

    private float Limit => _settings.Overflow == TextOverflow.Free || _settings.Width <= 0 ? float.PositiveInfinity : _settings.Width + 0.5f;

    private bool BreakInto(float size, float limit, int most)
    {
        _lines.Clear();
        var glyphs = Glyphs;
        var whole = true;
        int first = 0, breakAt = -1;
        var breakQuality = LineBreaks.Quality.None;
        float x = 0, breakX = 0;
        for (var i = 0; i < glyphs.Length; i++)
        {
            ref readonly var glyph = ref glyphs[i];
            if (glyph.Face == Glyph.LineEnd)
            {
                End(i, glyph.Start, x);
                Begin(i + 1);
                continue;
            }
            var isCluster = i > first && glyph.Start != glyphs[i - 1].Start;
            var quality = isCluster ? LineBreaks.Before(_shaped, glyph.Start) : LineBreaks.Quality.None;
            // A fair place serves only when the good one would leave the line half empty.
            if (quality != LineBreaks.Quality.None && (quality >= breakQuality || x > breakX + limit * 0.4f))
                (breakAt, breakX, breakQuality) = (i, x, quality);
            var advance = Advance(glyph, size);
            if (x + advance - _settings.SpacingX > limit && i > first && !IsSpace(glyph) && isCluster)
            {
                if (breakAt < 0)
                {
                    whole = false;
                    (breakAt, breakX) = (i, x);
                }
                var next = breakAt;
                End(next, glyphs[next].Start, breakX);
                Begin(next);
                i = next - 1;
                continue;
            }
            x += advance;
        }
        End(glyphs.Length, _shaped.Length, x);
        return whole && _lines.Count <= most;

        void Begin(int at)
        {
            first = at;
            breakAt = -1;
            breakQuality = LineBreaks.Quality.None;
            x = breakX = 0;
        }

        void End(int end, int endChar, float width)
        {
            // Spaces at the end hang over the edge.
            var shown = Glyphs;
            var last = end - 1;
            for (; last >= first && IsSpace(shown[last]); last--)
                width -= Advance(shown[last], size);
            if (last >= first)
                width -= _settings.SpacingX;
            var start = first < shown.Length ? shown[first].Start : _shaped.Length;
            _lines.Add(new(first, end, start, endChar, 0, Math.Max(width, 0)));
        }
    }

    private void Cut()
    {
        IsCut = true;
        var most = LinesThatFit(Size);
        if (_lines.Count > most)
            _lines.RemoveRange(most, _lines.Count - most);
        var last = _lines[^1];
        var (end, width) = (last.End, last.Width);
        var room = Limit - (_settings.Ellipsis ? Size * 0.9f : 0);
        for (var i = last.EndGlyph - 1; i >= last.FirstGlyph && (width > room || _settings.Ellipsis && IsSpace(_glyphs[i])); i--)
        {
            width -= Advance(_glyphs[i], Size);
            end = _glyphs[i].Start;
        }
        if (!_settings.Ellipsis && end == last.End)
            return;
        Shape(Text[..end] + (_settings.Ellipsis ? "…" : ""));
        BreakInto(Size, most == 1 ? float.PositiveInfinity : Limit, most);
    }

    private float Advance(in Glyph glyph, float size) => glyph.Face == Glyph.LineEnd ? 0 : glyph.Advance * size + _settings.SpacingX;

    private bool IsSpace(in Glyph glyph) => glyph.Face == Glyph.LineEnd || glyph.Face >= 0 && glyph.Start < _shaped.Length && char.IsWhiteSpace(_shaped[glyph.Start]);

    /// <summary>Calls for each visible glyph with its pen position, baseline included.</summary>
    public void Place<T>(T state, Action<T, Glyph, Vector2> place)
    {
        for (var number = 0; number < _lines.Count; number++)
        {
            var line = _lines[number];
            var pen = new Vector2(line.X, -(number + 1) * LineHeight + Font.Descent * Size + _settings.SpacingY);
            for (var i = line.FirstGlyph; i < line.EndGlyph; i++)
            {
                var glyph = _glyphs[i];
                if (!IsSpace(glyph))
                    place(state, glyph, pen + glyph.Offset * Size);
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
        while (line + 1 < _lines.Count && index >= _lines[line + 1].Start)
            line++;
        return line;
    }

    private float XOf(int index, out int number)
    {
        number = LineOf(index);
        if (_lines.Count == 0)
            return 0;
        var line = _lines[number];
        var x = line.X;
        for (var i = line.FirstGlyph; i < line.EndGlyph; i++)
        {
            var glyph = _glyphs[i];
            var next = i + 1 < _glyphs.Count ? _glyphs[i + 1].Start : _shaped.Length;
            if (index <= glyph.Start)
                break;
            var advance = Advance(glyph, Size);
            // Inside a ligature or a syllable the caret stands at its part.
            x += index >= next ? advance : advance * (index - glyph.Start) / (next - glyph.Start);
        }
        return x;
    }

    /// <summary>The character boundary that is nearest to a point.</summary>
    public int IndexAt(Vector2 point)
    {
        if (_lines.Count == 0)
            return 0;
        var number = Math.Clamp((int)(-point.Y / LineHeight), 0, _lines.Count - 1);
        var line = _lines[number];
        var x = line.X;
        for (var i = line.FirstGlyph; i < line.EndGlyph; i++)
        {
            var advance = Advance(_glyphs[i], Size);
            if (_glyphs[i].Face == Glyph.LineEnd || point.X < x + advance / 2)
                return _glyphs[i].Start;
            x += advance;
        }
        return number + 1 < _lines.Count && line.End > line.Start && _lines[number + 1].Start == line.End ? line.End - 1 : line.End;
    }

    /// <summary>The first character from which the rest of a one-line text fits a width.</summary>
    public int FirstThatFits(float width)
    {
        float x = 0;
        for (var i = _glyphs.Count - 1; i >= 0; i--)
        {
            x += Advance(_glyphs[i], Size);
            if (x > width)
                return i + 1 < _glyphs.Count ? _glyphs[i + 1].Start : _shaped.Length;
        }
        return 0;
    }
}

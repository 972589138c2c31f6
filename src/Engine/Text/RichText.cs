using System.Text;

namespace Engine;

/// <summary>
/// Colour markup: "[FFB826]" or "[FFB82680]" pushes a colour, "[-]" pops it, and a doubled bracket is a literal one. Anything else is plain
/// text, so parsing never fails.
/// </summary>
public static class RichText
{
    // Scratch space of the main thread: a label is parsed again whenever its text changes.
    private static readonly StringBuilder Plain = new();
    private static readonly Stack<Color> OpenColors = [];

    /// <summary>A colour that applies from <see cref="Start"/> on, as an index into the plain text.</summary>
    internal readonly record struct Span(int Start, Color? Color);

    /// <summary>Escapes player input for use in marked-up text.</summary>
    public static string Escape(string text) => text.Replace("[", "[[");

    public static string Strip(string text) => text.Contains('[') ? Scan(text).ToString() : text;

    /// <summary>The number of characters that are printed.</summary>
    public static int PrintedLength(ReadOnlySpan<char> text) => Scan(text).Length;

    /// <summary>Maps each index of the plain text, and its end, to the index in the marked-up text.</summary>
    public static List<int> Origins(string text)
    {
        List<int> origins = [];
        Scan(text, origins: origins);
        origins.Add(text.Length);
        return origins;
    }

    internal static string Parse(string text, List<Span> spans)
    {
        spans.Clear();
        return text.Contains('[') ? Scan(text, spans).ToString() : text;
    }

    /// <summary>The text without its tags, valid until the next call.</summary>
    private static StringBuilder Scan(ReadOnlySpan<char> text, List<Span>? spans = null, List<int>? origins = null)
    {
        var plain = Plain.Clear();
        OpenColors.Clear();
        for (var i = 0; i < text.Length; i++)
        {
            origins?.Add(i);
            if (text[i] != '[')
            {
                plain.Append(text[i]);
                continue;
            }
            if (i + 1 < text.Length && text[i + 1] == '[')
            {
                plain.Append('[');
                i++;
                continue;
            }
            var length = text[i..].IndexOf(']');
            var tag = length < 0 ? [] : text.Slice(i + 1, length - 1);
            if (tag is "-")
                OpenColors.TryPop(out _);
            else if (!tag.StartsWith("#") && Color.TryParse(tag, out var color))
                OpenColors.Push(color);
            else
            {
                plain.Append('[');
                continue;
            }
            origins?.RemoveAt(origins.Count - 1);
            spans?.Add(new(plain.Length, OpenColors.TryPeek(out var now) ? now : null));
            i += length;
        }
        return plain;
    }
}

using System.Text;

namespace Engine;

/// <summary>
/// Colour tags in texts: "[FFB826]" or "[FFB82680]" begins a colour, "[-]" goes back to the one before, "[[" is a bracket.
/// Whatever is no tag stays as it stands; nothing here fails.
/// </summary>
public static class RichText
{
    // Scratch space of the main thread: a label is parsed again whenever its text changes.
    private static readonly StringBuilder Plain = new();
    private static readonly Stack<Color> OpenColors = [];

    /// <summary>From <see cref="Start"/> on, in the text without tags.</summary>
    internal readonly record struct Span(int Start, Color? Color);

    /// <summary>Makes a player's own words safe to stand in a tagged text.</summary>
    public static string Escape(string text) => text.Replace("[", "[[");

    public static string Strip(string text) => text.Contains('[') ? Scan(text).ToString() : text;

    /// <summary>The number of characters that are printed.</summary>
    public static int PrintedLength(ReadOnlySpan<char> text) => Scan(text).Length;

    public static string Tag(Color color) => $"[{color.ToHex().AsSpan(0, 6)}]";

    /// <summary>For each character that is printed, and for the end of the text, its index in the text with tags.</summary>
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

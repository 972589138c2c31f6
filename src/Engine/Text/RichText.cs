using System.Text;

namespace Engine;

/// <summary>
/// Colour tags in texts: "[FFB826]" or "[FFB82680]" begins a colour, "[-]" goes back to the one before, "[[" is a bracket.
/// Whatever is no tag stays as it stands; nothing here fails.
/// </summary>
public static class RichText
{
    /// <summary>From <see cref="Start"/> on, in the text without tags.</summary>
    internal readonly record struct Span(int Start, Color? Color);

    /// <summary>Makes a player's own words safe to stand in a tagged text.</summary>
    public static string Escape(string text) => text.Replace("[", "[[");

    public static string Strip(string text) => text.Contains('[') ? Parse(text, []) : text;

    public static string Tag(Color color) => $"[{color.ToHex().AsSpan(0, 6)}]";

    /// <summary>For each character that is printed, and for the end of the text, its index in the text with tags.</summary>
    public static List<int> Origins(string text)
    {
        List<int> origins = [];
        Parse(text, [], origins);
        origins.Add(text.Length);
        return origins;
    }

    internal static string Parse(string text, List<Span> spans, List<int>? origins = null)
    {
        spans.Clear();
        if (origins == null && !text.Contains('['))
            return text;
        var plain = new StringBuilder(text.Length);
        Stack<Color> open = [];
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
            var end = text.IndexOf(']', i);
            var tag = end < 0 ? [] : text.AsSpan(i + 1, end - i - 1);
            if (tag is "-")
                open.TryPop(out _);
            else if (!tag.StartsWith("#") && Color.TryParse(tag, out var color))
                open.Push(color);
            else
            {
                plain.Append('[');
                continue;
            }
            origins?.RemoveAt(origins.Count - 1);
            spans.Add(new(plain.Length, open.TryPeek(out var now) ? now : null));
            i = end;
        }
        return plain.ToString();
    }
}

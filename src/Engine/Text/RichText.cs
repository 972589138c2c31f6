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

    internal static string Parse(string text, List<Span> spans)
    {
        spans.Clear();
        if (!text.Contains('['))
            return text;
        var plain = new StringBuilder(text.Length);
        Stack<Color> open = [];
        for (var i = 0; i < text.Length; i++)
        {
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
            spans.Add(new(plain.Length, open.TryPeek(out var now) ? now : null));
            i = end;
        }
        return plain.ToString();
    }
}

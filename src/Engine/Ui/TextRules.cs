namespace Engine;

public enum TextRule { None, Integer, Float, Alphanumeric, Username, Name }

/// <summary>Input validation for text fields.</summary>
public static class TextRules
{
    /// <summary>Returns the character to insert at a position, possibly with another case, or 0 to reject it.</summary>
    public static char Check(this TextRule rule, string text, int position, char c)
    {
        switch (rule)
        {
            case TextRule.None:
                return c;
            case TextRule.Integer:
                return char.IsAsciiDigit(c) || c == '-' && position == 0 && !text.Contains('-') ? c : '\0';
            case TextRule.Float:
                return c == '.' && !text.Contains('.') ? c : TextRule.Integer.Check(text, position, c);
            case TextRule.Alphanumeric:
                return char.IsAsciiLetterOrDigit(c) ? c : '\0';
            case TextRule.Username:
                return char.IsAsciiLetterOrDigit(c) ? char.ToLowerInvariant(c) : '\0';
            default:
                return CheckName(text, position, c);
        }
    }

    // Each word begins with a capital; one space between two, one apostrophe at most.
    private static char CheckName(string text, int position, char c)
    {
        var last = text.Length > 0 ? text[Math.Clamp(position, 0, text.Length - 1)] : ' ';
        var next = text.Length > 0 ? text[Math.Clamp(position + 1, 0, text.Length - 1)] : '\n';
        if (char.IsAsciiLetterLower(c))
            return last == ' ' ? char.ToUpperInvariant(c) : c;
        if (char.IsAsciiLetterUpper(c))
            return last is ' ' or '\'' ? c : char.ToLowerInvariant(c);
        var stands = last is not (' ' or '\'') && next is not '\'';
        return c == '\'' && stands && !text.Contains('\'') || c == ' ' && stands && next != ' ' ? c : '\0';
    }
}

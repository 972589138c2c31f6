namespace Engine;

/// <summary>Line break opportunities, for the languages that the game supports.</summary>
internal static class LineBreaks
{
    public enum Quality : byte
    {
        /// <summary>Inside a word; a last resort.</summary>
        None,
        /// <summary>Between two syllables of a script without spaces: often inside a word.</summary>
        Poor,
        /// <summary>Most often between two words of such a script, or between a number and its unit.</summary>
        Fair,
        Good,
    }

    private const string NeverFirst = "!%),.:;?]}¢°·’”†‡›℃…、。〃々〉》」』】〕〗〞ー！％），．：；？］｝～";
    private const string NeverLast = "$([{£¥‘“‹《〈「『【〔〖〝＄（［｛￥";

    /// <summary>The quality of a break before a character.</summary>
    public static Quality Before(string text, int index)
    {
        if (index <= 0 || index >= text.Length)
            return Quality.None;
        char before = text[index - 1], after = text[index];
        if (after == ' ')
            return Quality.None; // the space belongs to the line that it ends
        if (before == ' ') // a figure stays with its unit, if it can
            return index > 1 && char.IsAsciiDigit(text[index - 2]) && (char.IsLower(after) || IsThai(after)) ? Quality.Fair : Quality.Good;
        if (NeverFirst.Contains(after) || NeverLast.Contains(before) || char.IsLowSurrogate(after))
            return Quality.None;
        if (IsThai(before) && IsThai(after))
            return BetweenThai(text, index);
        if (IsIdeographic(before) || IsIdeographic(after) || IsThai(before) != IsThai(after))
            return Quality.Good;
        return before is '-' or '/' or '\u200B' && char.IsLetter(after) ? Quality.Good : Quality.None;
    }

    // Without a dictionary, syllables are found by their vowels: some only begin one, others only end one.
    private static Quality BetweenThai(string text, int index)
    {
        char before = text[index - 1], after = text[index];
        if (IsLeadingVowel(before) || IsFollowing(after))
            return Quality.None;
        if (index > 1 && IsInnerSyllable(text[index - 2], before))
            return Quality.None;
        if (IsLeadingVowel(after) || before is 'ะ' or 'ๆ' or 'ฯ' or 'ำ')
            return Quality.Fair;
        // A consonant before a leading vowel or at the end most often closes the syllable.
        var next = index + 1 < text.Length ? text[index + 1] : ' ';
        return IsFollowing(next) ? Quality.Poor : Quality.None;
    }

    /// <summary>Short syllables that begin longer words, as in ระเบิด, คะแนน and สำเร็จ.</summary>
    private static bool IsInnerSyllable(char consonant, char vowel) => vowel switch
    {
        'ะ' => "กขคตทบปพมรส".Contains(consonant),
        'ำ' => "กชส".Contains(consonant),
        _ => false,
    };

    private static bool IsThai(char c) => c is >= '\u0E00' and <= '\u0E7F';
    private static bool IsLeadingVowel(char c) => c is >= 'เ' and <= 'ไ';
    private static bool IsFollowing(char c) => c is >= 'ะ' and <= '\u0E3A' or 'ๅ' or 'ๆ' or 'ฯ' or >= '\u0E47' and <= '\u0E4E';

    private static bool IsIdeographic(char c) =>
        c is >= '\u2E80' and <= '\u9FFF' or >= '\uAC00' and <= '\uD7A3' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFFEF'
            || char.IsHighSurrogate(c);
}

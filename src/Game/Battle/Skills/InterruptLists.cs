namespace Vyr.Battle.Skills;

/// <summary>Reads lists of kinds, such as 4:7, from tables. Every cast asks for the same few, so each text is read once.</summary>
internal static class InterruptLists
{
    private static readonly Dictionary<string, int[]> Read = [];

    /// <summary>Null for an empty text. The array is shared.</summary>
    public static int[]? Parse(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return null;
        if (!Read.TryGetValue(text, out var kinds))
            Read[text] = kinds = EngineUtil.ParseStringToInt(text, ':');
        return kinds;
    }
}

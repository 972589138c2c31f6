using System.Globalization;

namespace Engine;

/// <summary>
/// Holds an edge at a part of the target's width or height, 0 to 1, plus units. In templates "1 -24".
/// </summary>
public readonly record struct Anchor(float Relative, float Offset = 0)
{
    public bool IsSet { get; } = true;

    internal static Anchor Parse(string text)
    {
        if (text is "" or "none")
            return default;
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return new(float.Parse(words[0], CultureInfo.InvariantCulture), words.Length > 1 ? float.Parse(words[1], CultureInfo.InvariantCulture) : 0);
    }

    public override string ToString() => IsSet ? FormattableString.Invariant($"{Relative} {Offset}") : "none";
}

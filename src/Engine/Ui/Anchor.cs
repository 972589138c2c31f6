using System.Globalization;

namespace Engine;

/// <summary>Pins an edge to a fraction of the target's width or height, plus an offset in units. In templates: "1 -24".</summary>
public readonly record struct Anchor(float Relative, float Offset = 0)
{
    public bool IsSet { get; } = true;

    internal static Anchor Parse(string text)
    {
        if (text is "" or "none")
            return default;
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var offset = words.Length > 1 ? float.Parse(words[1], CultureInfo.InvariantCulture) : 0;
        return new(float.Parse(words[0], CultureInfo.InvariantCulture), offset);
    }

    public override string ToString() => IsSet ? FormattableString.Invariant($"{Relative} {Offset}") : "none";
}

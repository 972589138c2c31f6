namespace Packer.Characters;

/// <summary>A hero's idle stance, and its gesture in the lobby.</summary>
public sealed record Temper
{
    /// <summary>Metres by which the knees give.</summary>
    public float Low { get; init; } = 0.035f;

    /// <summary>How far the feet stand apart, 1 as usual.</summary>
    public float Wide { get; init; } = 1;

    /// <summary>Degrees by which the back bends forward.</summary>
    public float Hunch { get; init; }
    public ShowOff ShowOff { get; init; }
}

public enum ShowOff { Salute, Flex, Bow, Wave, Point, Prowl }

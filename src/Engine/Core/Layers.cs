namespace Engine;

/// <summary>The 32 layers of scene objects, by number and name.</summary>
public static class Layers
{
    private static readonly string?[] Names = new string?[32];

    static Layers() => Names[0] = "Default";

    /// <summary>Layer 31 cannot be named: an unknown name yields −1, whose mask is bit 31.</summary>
    public static void Define(int number, string name)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(number);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(number, 30);
        Names[number] = name;
    }

    /// <summary>−1 for an unknown name.</summary>
    public static int Number(string name) => Array.IndexOf(Names, name);
}

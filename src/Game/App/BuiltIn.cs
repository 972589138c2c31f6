namespace Vyr;

/// <summary>What is part of the program itself and therefore there before any content.</summary>
public static class BuiltIn
{
    public static Func<string, TextAsset?> Source { get; set; } = _ => null;

    public static string? Text(string name) => Source(name)?.Text;
}

namespace Vyr.Tables;

/// <summary>How a row's translated columns read: in the player's language as soon as there is a client, and as their keys before.</summary>
public static class Translation
{
    internal static Func<string?, string> Source { get; set; } = static key => key ?? "";

    public static string Of(string? key) => Source(key);
}

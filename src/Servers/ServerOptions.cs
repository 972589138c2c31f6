namespace Vyr.Servers;

/// <summary>Where the servers listen and what they serve. The client's built-in settings name the same ports.</summary>
public sealed record ServerOptions
{
    /// <summary>Accounts and lobby; 0 takes any free one.</summary>
    public int LobbyPort { get; init; } = 9110;

    /// <summary>Updates of the content; 0 takes any free one.</summary>
    public int ContentPort { get; init; } = 9120;

    /// <summary>What the packer has written.</summary>
    public string PackFolder { get; init; } = "out/pack";

    /// <summary>Clients of a lower build are sent away to get a new one.</summary>
    public int Build { get; init; } = 1;

    /// <summary>Takes the log, one line at a time, on any thread.</summary>
    public Action<string> Log { get; init; } = Console.WriteLine;
}

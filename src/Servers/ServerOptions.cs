using System.Diagnostics;

namespace Vyr.Servers;

/// <summary>What the servers serve, and what they leave to their caller.</summary>
public sealed record ServerOptions
{
    /// <summary>False leaves the rooms without a port and a thread: the caller steps them and connects links in memory.</summary>
    public bool RunsRooms { get; init; } = true;

    /// <summary>False opens no HTTP port either: the caller hands requests and connections to the servers itself.</summary>
    public bool OpensPorts { get; init; } = true;

    /// <summary>How long a connection may stand without a login.</summary>
    public TimeSpan SignInTimeout { get; init; } = TimeSpan.FromSeconds(20);

    /// <summary>Makes matches and battles repeatable; null takes a new one for each.</summary>
    public int? Seed { get; init; }

    /// <summary>False when the rooms have their port but follow the caller's clock, through <see cref="LocalServers.TickRooms"/>.</summary>
    public bool RoomsKeepTime { get; init; } = true;

    /// <summary>What the packer has written.</summary>
    public string PackFolder { get; init; } = "out/pack";

    /// <summary>Accounts and all that players own; null forgets them when the servers stop.</summary>
    public string? AccountFile { get; init; }

    /// <summary>Gives a table's text by its name; null reads what the packer has written.</summary>
    public Func<string, string>? ReadTable { get; init; }

    /// <summary>New accounts get a player at once. Otherwise the client asks for a hero and a name first.</summary>
    public bool MakesRoles { get; init; } = true;

    /// <summary>New players begin with the first tutorial and the lobby's guides. Otherwise all guides count as done.</summary>
    public bool TeachesNewPlayers { get; init; }

    /// <summary>Lets players grant themselves things, for trying them out.</summary>
    public bool HasDeveloperCommands { get; init; }

    /// <summary>Asks a social platform whether it has just let the caller in under a number. This machine can reach none.</summary>
    public Func<string, string, bool> VerifyPlatformLogin { get; init; } = static (_, _) => false;

    /// <summary>The calendar. The user may set it back at any moment, so spans are measured by <see cref="Uptime"/>.</summary>
    public Func<DateTimeOffset> Now { get; init; } = static () => DateTimeOffset.Now;

    /// <summary>Only goes forward.</summary>
    public Func<TimeSpan> Uptime { get; init; } = static () => Stopwatch.GetElapsedTime(0);

    /// <summary>Takes the log, one line at a time, on any thread.</summary>
    public Action<string> Log { get; init; } = Console.WriteLine;
}

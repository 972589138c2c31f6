using Vyr.Servers;

namespace Vyr.Desktop;

/// <summary>
/// The servers of this machine, which get ready while the window opens. When the game runs twice, the first one's servers do for both; the
/// second takes over as soon as the first ends.
/// </summary>
internal sealed class HomeServers : IDisposable
{
    private static readonly TimeSpan RetryInterval = TimeSpan.FromSeconds(2);

    private readonly CancellationTokenSource ending = new();
    private readonly TaskCompletionSource<LocalServers?> first = new();
    private readonly Task<LocalServers?> running;

    public HomeServers(Options options) => running = Task.Run(() => Run(options));

    /// <summary>Waits for the first attempt to start them; null when it failed, as when another game holds the ports.</summary>
    public LocalServers? Ready() => first.Task.Result;

    private LocalServers? Run(Options options)
    {
        while (true)
        {
            try
            {
                var servers = options.Without.Contains(Lack.Network) ? null : Start(options);
                first.TrySetResult(servers);
                return servers;
            }
            catch (IOException error)
            {
                if (first.TrySetResult(null)) EngineLog.Warn($"No servers of our own: {error.Message}");
            }
            catch (Exception error)
            {
                // The client tells the player that the server can't be reached.
                EngineLog.Exception(error, "The servers don't start");
                first.TrySetResult(null);
                return null;
            }
            if (ending.Token.WaitHandle.WaitOne(RetryInterval)) return null;
        }
    }

    private static LocalServers Start(Options options)
    {
        Directory.CreateDirectory(options.Accounts);
        var common = new ServerOptions
        {
            PackFolder = options.Pack,
            AccountFile = Path.Combine(options.Accounts, "accounts.db"),
            MakesRoles = false,
            TeachesNewPlayers = true,
            HasDeveloperCommands = options.IsDevelopment,
            RoomsKeepTime = !options.StepsRooms,
            Seed = options.Seed,
            Log = EngineLog.Info,
        };
        return LocalServers.Start(options.HasOwnServers ? common with { LobbyPort = 0, ContentPort = 0 } : common);
    }

    public void Dispose()
    {
        ending.Cancel();
        running.Result?.Dispose();
    }
}

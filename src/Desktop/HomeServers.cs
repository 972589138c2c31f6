using System.Diagnostics;
using System.Runtime.ExceptionServices;
using Vyr.Servers;

namespace Vyr.Desktop;

/// <summary>
/// The servers of this machine, which get ready while the window opens. When the game runs twice, the first one's servers do for both; the
/// second takes over as soon as the first ends.
/// </summary>
internal sealed class HomeServers : IDisposable
{
    private static readonly TimeSpan RetryInterval = TimeSpan.FromSeconds(0.5), LongestWait = TimeSpan.FromSeconds(30);
    private static readonly TimeSpan LongestAnswer = TimeSpan.FromSeconds(3), RefusedInterval = TimeSpan.FromSeconds(0.1);

    private readonly Options options;
    private readonly ServerFile? file;
    private readonly CancellationTokenSource ending = new();
    private readonly TaskCompletionSource ready = new();
    private readonly Task running;
    private volatile LocalServers? own;
    private volatile Exception? failure;

    public HomeServers(Options options)
    {
        this.options = options;
        var hasNetwork = !options.Without.Contains(Lack.Network);
        if (hasNetwork && !options.HasOwnServers)
            file = new(options.Accounts);
        AddressBook.Find = Find;
        running = Task.Run(() =>
        {
            if (file != null)
                Share(file);
            else if (hasNetwork)
                own = Start();
        });
        running.ContinueWith(_ => ready.TrySetResult());
    }

    /// <summary>Null while another game's servers do for this one.</summary>
    public LocalServers? Own => own;

    /// <summary>
    /// Waits for servers that answer. False when another game has them and is silent, so that it is worth asking again. When nobody could play
    /// with them it throws the reason: mostly the accounts can't be opened, or the content is damaged.
    /// </summary>
    public bool WaitForAnswer()
    {
        ready.Task.Wait(LongestWait);
        if (running.IsFaulted)
            running.GetAwaiter().GetResult();
        // A game that is closing refuses calls, and then this one needs a moment to take over.
        var waited = Stopwatch.StartNew();
        while (own == null && file != null)
        {
            var others = file.Read();
            if (others != null && Answers(others))
                return true;
            if (others == null && failure != null)
                break;
            if (waited.Elapsed >= LongestAnswer)
                return false;
            Thread.Sleep(RefusedInterval);
        }
        if (failure is { } reason)
            ExceptionDispatchInfo.Throw(reason);
        return true;
    }

    /// <summary>
    /// The port of a game that hangs still takes calls. This game can't take over: the other may wake, and both would write to the same
    /// accounts.
    /// </summary>
    private static bool Answers(ServerAddress others)
    {
        using var client = new HttpClient(WebTransfer.Handler, disposeHandler: false) { Timeout = LongestAnswer };
        try
        {
            client.Send(new(HttpMethod.Get, others.Locate(new(ServerAddress.Url)))).Dispose();
            return true;
        }
        catch (Exception silence) when (silence is HttpRequestException or TaskCanceledException)
        {
            return false;
        }
    }

    /// <summary>An address that the settings name for themselves stays as it is.</summary>
    private Uri Find(Uri called)
    {
        if (called.Host != ServerAddress.Host)
            return called;
        var servers = own?.Address ?? file?.Read() ?? throw new IOException("No servers run on this machine");
        return servers.Locate(called);
    }

    private void Share(ServerFile file)
    {
        while (!ending.IsCancellationRequested)
        {
            try
            {
                if (own == null && file.TryTake())
                    own = Start();
                // Again and again: the disk may be full for a while, or somebody deletes the file.
                if (own != null)
                    file.Write(own.Address);
                if (own != null || file.Read() != null)
                    ready.TrySetResult();
            }
            catch (Exception error)
            {
                // Another game may have more luck, or this one later. At the start the player is told; in the middle of a game only once.
                if (ready.Task.IsCompleted && failure?.Message != error.Message)
                    EngineLog.Error($"The servers don't start: {error.Message}");
                failure = error;
                file.Dispose();
                ready.TrySetResult();
            }
            ending.Token.WaitHandle.WaitOne(RetryInterval);
        }
    }

    private LocalServers Start()
    {
        DataFolder.Make(options.Accounts);
        var servers = LocalServers.Start(new()
        {
            PackFolder = options.Pack,
            AccountFile = Path.Combine(options.Accounts, "accounts.db"),
            MakesRoles = false,
            TeachesNewPlayers = true,
            HasDeveloperCommands = options.IsDevelopment,
            RoomsKeepTime = !options.StepsRooms,
            Seed = options.Seed,
            Log = EngineLog.Info,
        });
        failure = FindDamage(servers);
        return servers;
    }

    private static Exception? FindDamage(LocalServers servers)
    {
        try
        {
            servers.Lobby.ReadTables();
            return null;
        }
        catch (Exception damage)
        {
            return damage;
        }
    }

    public void Dispose()
    {
        ending.Cancel();
        running.ContinueWith(_ => { }).Wait();
        own?.Dispose();
        file?.Dispose();
        AddressBook.Find = static address => address;
    }
}

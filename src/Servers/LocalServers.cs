using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Vyr.Servers.Battle;

namespace Vyr.Servers;

/// <summary>
/// All servers that the client knows, inside this program and for this machine alone:
/// <code>using var servers = LocalServers.Start(new());</code>
/// </summary>
public sealed class LocalServers : IDisposable
{
    /// <summary>Begins the name of a guest account that a client chooses itself. Registered names can't hold a hyphen.</summary>
    public const string GuestPrefix = "guest-";

    private static readonly TimeSpan LobbyTick = TimeSpan.FromMilliseconds(50);

    private readonly Timer? lobbyTimer;
    private readonly List<WebApplication> sites = [];
    private readonly ServerOptions options;
    private readonly RoomServer? roomServer;

    private LocalServers(ServerOptions options)
    {
        this.options = options;
        Rooms = new(options);
        roomServer = options.RunsRooms ? new(Rooms, options.BattlePort, options.RoomsKeepTime) : null;
        Accounts = new(options);
        ContentUrl = Open("Content", options.ContentPort, site => ContentServer.Serve(site, options));
        Accounts.On("GetVersions", new VersionAnswers(options, () => ContentUrl).Answer);
        Lobby = new(options);
        Lobby.UseRooms(Rooms, $"127.0.0.1:{BattlePort}");
        if (options.RunsRooms) lobbyTimer = new(_ => Lobby.Step(), null, LobbyTick, LobbyTick);
        new AccountCommands(Lobby, () => new Uri(AccountUrl!).Port).Add(Accounts);
        AccountUrl = Open("Accounts and lobby", options.LobbyPort, site =>
        {
            new LobbySocket(Lobby, options).Serve(site);
            Accounts.Serve(site);
        });
    }

    /// <summary>Answers the requests that come over HTTP; more are registered with <see cref="AccountServer.On"/>.</summary>
    public AccountServer Accounts { get; }

    public LobbyServer Lobby { get; }

    public RoomHost Rooms { get; }

    /// <summary>On loopback; 0 when the caller steps the rooms.</summary>
    public int BattlePort => roomServer?.Port ?? 0;

    /// <summary>One tick of the rooms and their port, for servers whose rooms don't keep time themselves.</summary>
    public void TickRooms() => roomServer?.Tick();

    /// <summary>Ends in a slash, like all addresses here.</summary>
    public string AccountUrl { get; }
    public string ContentUrl { get; }

    /// <summary>Returns when all of them answer. Throws when a port is taken.</summary>
    public static LocalServers Start(ServerOptions options) => new(options);

    /// <summary>One tick, for a caller that has turned <see cref="ServerOptions.RunsRooms"/> off.</summary>
    public void Step()
    {
        Rooms.Step();
        Lobby.Step();
    }

    private string Open(string name, int port, Action<WebApplication> serve)
    {
        if (!options.OpensPorts) return $"http://127.0.0.1:{port}/";
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(IPAddress.Loopback, port);
            kestrel.Limits.MaxRequestBodySize = LobbyServer.LongestMessage;
        });
        builder.Services.AddRoutingCore();
        builder.Services.AddSingleton<IHostLifetime, ProgramsOwnLifetime>();
        var site = builder.Build();
        sites.Add(site);
        site.Use(RejectCrossOrigin);
        try
        {
            serve(site);
            site.StartAsync().GetAwaiter().GetResult();
        }
        catch
        {
            Stop();
            throw;
        }
        var address = site.Urls.First() + "/";
        options.Log($"{name}: {address}");
        return address;
    }

    /// <summary>Browsers send an Origin header and the game doesn't. Without this check any web page could sign the player out.</summary>
    private static Task RejectCrossOrigin(HttpContext context, RequestDelegate next)
    {
        if (context.Request.Headers.Origin.Count == 0) return next(context);
        context.Response.StatusCode = StatusCodes.Status403Forbidden;
        return Task.CompletedTask;
    }

    public void Stop()
    {
        foreach (var site in sites)
        {
            // There is no request to drain: the only client ends with its servers.
            using var atOnce = new CancellationTokenSource(0);
            site.StopAsync(atOnce.Token).ContinueWith(_ => { }).Wait();
            site.DisposeAsync().AsTask().Wait();
        }
        sites.Clear();
        lobbyTimer?.Dispose();
        roomServer?.Dispose();
        Lobby?.Dispose();
    }

    public void Dispose() => Stop();

    /// <summary>The default host lifetime swallows SIGINT and SIGTERM, which would then no longer end the game.</summary>
    private sealed class ProgramsOwnLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken stop) => Task.CompletedTask;
        public Task StopAsync(CancellationToken stop) => Task.CompletedTask;
    }
}

using System.Net;
using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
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

    private const int TokenLength = 32;

    private static readonly TimeSpan LobbyTick = TimeSpan.FromMilliseconds(50), TimeForGoodbyes = TimeSpan.FromSeconds(1);

    private readonly Timer? lobbyTimer;
    private WebApplication? site;
    private readonly ServerOptions options;
    private readonly RoomServer? roomServer;

    private LocalServers(ServerOptions options)
    {
        this.options = options;
        var token = RandomNumberGenerator.GetHexString(TokenLength, lowercase: true);
        Rooms = new(options);
        Accounts = new(options);
        Lobby = new(options);
        new AccountCommands(Lobby).Add(Accounts);
        Accounts.On("GetVersions", new VersionAnswers(options, ServerAddress.Url).Answer);
        try
        {
            if (options.RunsRooms)
                roomServer = new(Rooms, port: 0, options.RoomsKeepTime, token);
            Address = new(options.OpensPorts ? OpenSite(token) : 0, roomServer?.Port ?? 0, token);
            Lobby.UseRooms(Rooms, $"{ServerAddress.Host}:{Address.RoomPort}");
            if (options.RunsRooms)
                lobbyTimer = new(_ => Lobby.Step(), null, LobbyTick, LobbyTick);
        }
        catch
        {
            Stop();
            throw;
        }
    }

    /// <summary>Answers the requests that come over HTTP; more are registered with <see cref="AccountServer.On"/>.</summary>
    public AccountServer Accounts { get; }

    public LobbyServer Lobby { get; }

    public RoomHost Rooms { get; }

    /// <summary>On free ports of loopback. A port that the options leave closed is 0.</summary>
    public ServerAddress Address { get; }

    /// <summary>One tick of the rooms and their port, for servers whose rooms don't keep time themselves.</summary>
    public void TickRooms() => roomServer?.Tick();

    /// <summary>Returns when all of them answer.</summary>
    public static LocalServers Start(ServerOptions options) => new(options);

    /// <summary>One tick, for a caller that has turned <see cref="ServerOptions.RunsRooms"/> off.</summary>
    public void Step()
    {
        Rooms.Step();
        Lobby.Step();
    }

    /// <summary>Returns the port.</summary>
    private int OpenSite(string token)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(IPAddress.Loopback, port: 0);
            kestrel.Limits.MaxRequestBodySize = LobbyServer.LongestMessage;
        });
        builder.Services.AddRoutingCore();
        builder.Services.AddSingleton<IHostLifetime, ProgramsOwnLifetime>();
        site = builder.Build();
        site.Use((context, next) => Admit(context, next, Encoding.UTF8.GetBytes(token)));
        site.Use(RejectCrossOrigin);
        // Otherwise routes would be chosen first, by a path that still holds the token.
        site.UseRouting();
        ContentServer.Serve(site, options);
        new LobbySocket(Lobby, options).Serve(site);
        Accounts.Serve(site);
        site.StartAsync().GetAwaiter().GetResult();
        var port = new Uri(site.Urls.First()).Port;
        options.Log($"Servers: port {port} for accounts, lobby and content, {roomServer?.Port} for battles");
        return port;
    }

    /// <summary>Every program and user of this machine can reach the port, but only those who can read the address know the token.</summary>
    private static Task Admit(HttpContext context, RequestDelegate next, byte[] token)
    {
        if (context.Request.Path.Value!.Split('/', 3) is ["", var said, var rest]
            && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(said), token))
        {
            context.Request.Path = "/" + rest;
            return next(context);
        }
        context.Response.StatusCode = StatusCodes.Status404NotFound;
        return Task.CompletedTask;
    }

    /// <summary>Browsers send an Origin header and the game doesn't. Without this check any web page could sign the player out.</summary>
    private static Task RejectCrossOrigin(HttpContext context, RequestDelegate next)
    {
        if (context.Request.Headers.Origin.Count == 0)
            return next(context);
        context.Response.StatusCode = StatusCodes.Status403Forbidden;
        return Task.CompletedTask;
    }

    /// <summary>Other games on this machine may be in the middle of a battle: their players are paid for what was played, and told.</summary>
    public void Stop()
    {
        lobbyTimer?.Dispose();
        if (roomServer != null)
            roomServer.Dispose();
        else
            Rooms.EndBattles();
        Lobby.CloseLines();
        if (site != null)
        {
            using var patience = new CancellationTokenSource(TimeForGoodbyes);
            site.StopAsync(patience.Token).ContinueWith(_ => { }).Wait();
            site.DisposeAsync().AsTask().Wait();
            site = null;
        }
        Lobby.Dispose();
    }

    public void Dispose() => Stop();

    /// <summary>The default host lifetime swallows SIGINT and SIGTERM, which would then no longer end the game.</summary>
    private sealed class ProgramsOwnLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken stop) => Task.CompletedTask;
        public Task StopAsync(CancellationToken stop) => Task.CompletedTask;
    }
}

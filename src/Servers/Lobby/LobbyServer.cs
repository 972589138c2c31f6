using Microsoft.Data.Sqlite;
using Newtonsoft.Json.Linq;
using Vyr.Lobby;
using Vyr.Servers.Battle;

namespace Vyr.Servers;

/// <summary>
/// The lobby: sessions, commands and pushes. It knows no sockets; a transport hands it messages from any thread, and it executes them
/// one at a time.
/// </summary>
public sealed class LobbyServer : IDisposable
{
    /// <summary>In bytes; longer than any valid request.</summary>
    public const int LongestMessage = 64 * 1024;

    /// <summary>The first half of every player's fight id.</summary>
    public const int ServerId = 1;

    private readonly Lock gate = new();
    private readonly ServerOptions options;
    private readonly AccountStore store;
    private readonly Dictionary<uint, Presence> present = [];
    private readonly Lazy<GameTables> tables;
    private readonly Lazy<MatchTables> matchTables;
    private readonly Lazy<Belongings> belongings;
    private bool isDisposed;

    public LobbyServer(ServerOptions options)
    {
        this.options = options;
        store = new(options.AccountFile) { Prepare = player => belongings!.Value.Fit(player) };
        tables = new(() => options.ReadTable is { } read ? new(read) : GameTables.FromPack(options.PackFolder));
        matchTables = new(() => new(Tables));
        belongings = new(() => new(Tables, MatchTables));
        Matches = new(this, store, options);
        Commands.Reads(Opcode.Login, request => Enter(request, isBack: false));
        Commands.Reads(Opcode.Reconnection, request => Enter(request, isBack: true));
        Commands.Reads(Opcode.Time, Time);
        PlayerCommands.Add(Commands, options);
        HeroCommands.Add(Commands);
        GunCommands.Add(Commands);
        PartCommands.Add(Commands);
        ShopCommands.Add(Commands);
        FriendCommands.Add(Commands);
        RelationCommands.Add(Commands);
        MatchCommands.Add(Commands);
        if (options.HasDeveloperCommands)
            DeveloperCommands.Add(Commands);
    }

    /// <summary>Commands are registered before the first client connects.</summary>
    public CommandList Commands { get; } = new();

    internal ServerOptions Options => options;

    internal GameTables Tables => tables.Value;

    internal MatchTables MatchTables => matchTables.Value;

    internal Matchmaker Matches { get; }

    /// <summary>The accounts that are connected.</summary>
    internal IEnumerable<uint> Online => present.Keys.Where(IsHere);

    internal uint Now => (uint)options.Now().ToUnixTimeSeconds();

    /// <summary>The number of the day, which begins at midnight where the server stands.</summary>
    internal int Today => (options.Now().DateTime - DateTime.UnixEpoch).Days;

    /// <summary>Gives the HTTP requests, which come before a lobby login, the store under the lobby's lock.</summary>
    internal T WithAccounts<T>(Func<AccountStore, T> act)
    {
        lock (gate)
            return act(store);
    }

    /// <summary>Lets the lobby start battles; <paramref name="host"/> is the room server's "address:port".</summary>
    public void UseRooms(RoomHost rooms, string host)
    {
        lock (gate)
        {
            Matches.Rooms = rooms;
            Matches.Host = host;
        }
    }

    /// <summary>The first sign-in would do it, too late for a word about damaged ones.</summary>
    public void ReadTables() => _ = MatchTables;

    /// <summary>Starts the matches whose wait is over and pays the battles that have ended. Call it several times a second.</summary>
    public void Step()
    {
        lock (gate)
        {
            if (isDisposed)
                return;
            try
            {
                Matches.Step();
                store.KeepCopy(options.Uptime());
                if (store.TakeReturn())
                    SendToSignIn();
            }
            catch (Exception error)
            {
                options.Log($"The lobby's step: {error}");
            }
        }
    }

    /// <summary>
    /// Clients show what the accounts held before they returned to a copy. The next sign-in reads them anew, and says why. A fight goes on.
    /// </summary>
    private void SendToSignIn()
    {
        foreach (var presence in present.Values.ToArray())
        {
            if (presence.Client is { } client && Matches.Find(client.Account) is not { Match.IsFighting: true })
                KickOut(client, E_KickOutErrorCode.KickOutReLogin);
        }
    }

    /// <summary>For tests and benchmarks: any map row at once, with these accounts on the first seats and bots on the others.</summary>
    /// <param name="amend">May change the room's order, or drop seats from its end.</param>
    public void StartBattle(IEnumerable<uint> accounts, int mapId, int brawlId = 0, Func<RoomOrder, RoomOrder>? amend = null)
    {
        var players = accounts.Select(account => store.PlayerOf(account)!);
        lock (gate)
            Matches.StartNow(players, MatchTables.Maps[mapId], brawlId, announces: true, amend);
    }

    public LobbyClient Connect(ILobbyLink link) => new(link);

    public void Disconnect(LobbyClient client)
    {
        lock (gate)
            Leave(client);
    }

    /// <summary>Sends an account a message, now or after its reconnection.</summary>
    public void Push(uint account, string command, JObject data)
    {
        lock (gate)
            Tell(account, command, data);
    }

    public void Receive(LobbyClient client, byte[] message)
    {
        lock (gate)
        {
            if (client.IsClosed)
                return;
            if (client.Read(message) is not { } body || body["func_name"] is not { Type: JTokenType.String } name)
            {
                KickOut(client, E_KickOutErrorCode.KickOutMsgError);
                return;
            }
            Execute(client, (string)name!, body["params"]);
        }
    }

    internal bool IsHere(uint account) => present.GetValueOrDefault(account)?.Client != null;

    private void Execute(LobbyClient client, string name, JToken? parameters)
    {
        try
        {
            if (Commands.Find(name) is not var (run, isChange))
                throw new Refusal(ErrorCode.NotPossible);
            if (client.Account == 0 && name is not (Opcode.Login or Opcode.Reconnection))
                throw new Refusal(ErrorCode.SignInExpired);
            var request = new LobbyRequest(this, store, client, new(parameters as JArray ?? throw new Refusal(ErrorCode.NotPossible)));
            var data = run(request);
            if (isChange)
                store.Save(request.Touched);
            foreach (var (account, command, told) in request.Pushes)
                Tell(account, command, told);
            if (isChange)
                Tell(client.Account, name, data);
            else
                client.Send(LobbyClient.Write(name, data));
        }
        catch (Refusal refusal)
        {
            client.Send(LobbyClient.Write(name, null, refusal.Code));
        }
        catch (SqliteException error)
        {
            options.Log($"{name}: {error.Message}");
            client.Send(LobbyClient.Write(name, null, SqliteExtensions.ReasonOf(error)));
        }
        catch (Exception error)
        {
            options.Log($"{name}: {error}");
            client.Send(LobbyClient.Write(name, null, ErrorCode.Busy));
        }
    }

    // Sessions

    private JObject? Enter(LobbyRequest request, bool isBack)
    {
        var account = request.Arguments.Id(0);
        var key = request.Arguments.Text(1);
        if (!store.IsSession(account, key))
            throw new Refusal(ErrorCode.SignInExpired);
        var isKnown = present.TryGetValue(account, out var presence);
        presence ??= present[account] = new();
        if (presence.Client is { } other && other != request.Client)
        {
            // A reconnection replaces a stale connection silently; a new login kicks the other client out.
            if (isBack)
                other.Close();
            else
                KickOut(other, E_KickOutErrorCode.KickOutAlreadyLogin);
        }
        Leave(request.Client);
        request.Client.Account = account;
        presence.Client = request.Client;
        Matches.Disconnected(account);
        if (isBack)
            presence.RepeatAfter(request.Arguments.Count > 4 ? request.Arguments.Id(4) : 0);
        else
            presence.Forget();
        var player = store.PlayerOf(account);
        FriendCommands.TellFriends(this, player, isHere: true);
        if (isBack && !isKnown)
            FriendCommands.TellAboutFriends(this, player);
        return isBack ? new() { ["session_key"] = key } : null;
    }

    private void Leave(LobbyClient client)
    {
        if (client.Account == 0 || present.GetValueOrDefault(client.Account) is not { } presence || presence.Client != client)
            return;
        presence.Client = null;
        Matches.Disconnected(client.Account);
        try
        {
            if (store.PlayerOf(client.Account) is not { } player)
                return;
            player.LastSeen = Now;
            FriendCommands.TellFriends(this, player, isHere: false);
            store.Save([player]);
        }
        catch (SqliteException error)
        {
            options.Log($"Account {client.Account} has left, and nobody can note when: {error.Message}");
        }
    }

    private void KickOut(LobbyClient client, E_KickOutErrorCode reason)
    {
        client.Send(LobbyClient.Write(Opcode.KickOut, new() { ["kick_out"] = (int)reason }));
        client.Close();
        Leave(client);
    }

    private JObject? Time(LobbyRequest request)
    {
        var presence = present[request.Client.Account];
        var now = options.Now();
        if (presence.Day != Today && presence.Day != 0)
            Tell(request.Client.Account, Opcode.OnDayDawn, []);
        presence.Day = Today;
        return new() { ["time"] = now.ToUnixTimeSeconds(), ["offset"] = (int)now.Offset.TotalSeconds };
    }

    /// <summary>Arrives exactly once, even across a reconnection.</summary>
    internal void Tell(uint account, string command, JObject? data) => present.GetValueOrDefault(account)?.SendReliably(command, data);

    /// <summary>For news that is stale by the time the client has reconnected.</summary>
    internal void Notify(uint account, string command, JObject data) =>
        present.GetValueOrDefault(account)?.Client?.Send(LobbyClient.Write(command, data));

    /// <summary>Pays the battles that have ended, and closes every client's connection behind that news.</summary>
    public void CloseLines()
    {
        lock (gate)
            Matches.PayAtNextStep();
        Step();
        lock (gate)
        {
            foreach (var presence in present.Values)
                presence.Client?.Close();
        }
    }

    public void Dispose()
    {
        CloseLines();
        lock (gate)
        {
            store.Dispose();
            isDisposed = true;
        }
    }
}

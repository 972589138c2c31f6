using Newtonsoft.Json.Linq;
using Vyr.Lobby;

namespace Vyr.Servers;

/// <summary>
/// One command while it is carried out. Players that it looked up are saved together when it succeeds, and only then are pushes sent;
/// a refusal leaves everything as it was.
/// </summary>
public sealed class LobbyRequest
{
    private readonly Dictionary<uint, PlayerRecord> touched = [];
    private readonly AccountStore store;
    private PlayerRecord? own;

    internal LobbyRequest(LobbyServer server, AccountStore store, LobbyClient client, Arguments arguments)
    {
        Server = server;
        this.store = store;
        Client = client;
        Arguments = arguments;
        if (client.Account != 0 && store.PlayerOf(client.Account) is { } player)
            touched[player.Id] = player;
        own = touched.Values.FirstOrDefault();
    }

    public LobbyServer Server { get; }
    public LobbyClient Client { get; }
    public Arguments Arguments { get; }

    public bool HasPlayer => own != null;

    /// <summary>The requesting player.</summary>
    public PlayerRecord Player => own ?? throw new Refusal(ErrorCode.NoSuchPlayer);

    internal GameTables Tables => Server.Tables;

    internal IEnumerable<PlayerRecord> Touched => touched.Values;

    internal List<(uint Account, string Command, JObject Data)> Pushes { get; } = [];

    public PlayerRecord Find(uint id) => FindIfKnown(id) ?? throw new Refusal(ErrorCode.NoSuchPlayer);

    public PlayerRecord? FindIfKnown(uint id)
    {
        if (touched.TryGetValue(id, out var known))
            return known;
        if (store.FindPlayer(id) is { } found)
            return touched[id] = found;
        return null;
    }

    /// <summary>Gives the asking account its player. False when the name is taken.</summary>
    public bool Create(PlayerRecord player)
    {
        player.Account = Client.Account;
        if (!store.Add(player))
            return false;
        own = touched[player.Id] = player;
        return true;
    }

    /// <summary>The same request as if another player had made it: what that changes and pushes is saved and told with this one.</summary>
    internal LobbyRequest For(PlayerRecord other)
    {
        var request = (LobbyRequest)MemberwiseClone();
        request.own = other;
        return request;
    }

    public Account Account => store.FindAccount(Client.Account)!;

    public PlayerRecord? FindByName(string name) => store.FindPlayer(name);

    /// <summary>Tells a player, after the command and before its answer. An offline player reads the change at the next login.</summary>
    public void Push(PlayerRecord to, string command, JObject data) => Pushes.Add((to.Account, command, data));
}

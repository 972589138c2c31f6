using Vyr.Servers.Battle;

namespace Vyr.Tests;

/// <summary>Into battles, and the link to the room.</summary>
public sealed partial class WholeGame
{
    public const int TeamBattle = 801011;

    private readonly Subscriptions recorders = new();
    private readonly FrameCodec codec = new();

    /// <summary>The order of the last battle that <see cref="OpenRoom"/> opened; the local player has its first seat.</summary>
    public RoomOrder Order { get; private set; } = null!;

    /// <summary>The client's latest link to a room: delay it, tamper with it or cut it.</summary>
    public MemoryLink Link { get; private set; } = null!;

    /// <summary>Sees each new link before the client uses it.</summary>
    public Action<MemoryLink>? OnLink { get; set; }

    /// <summary>False makes every attempt to connect fail.</summary>
    public bool RoomsAreReachable { get; set; } = true;

    /// <summary>The other human players, in the order of their seats.</summary>
    public List<ProtocolPlayer> Others { get; } = [];

    /// <summary>The server's side of that battle; null once it is over.</summary>
    internal Room? Room => Servers.Rooms.FindRoom(Order?.RoomId ?? 0);

    public static BattleDataMgr Battle => BattleDataMgr.instance ?? throw new InvalidOperationException("No battle is running.");

    public static BattleHero Hero => Battle.BattleHero ?? throw new InvalidOperationException("There is no local fighter yet.");

    /// <summary>Logs in, starts a row of the map table, and plays until its count-down is over.</summary>
    /// <inheritdoc cref="OpenRoom"/>
    public static WholeGame InBattle(
        int mapRow = TeamBattle, int hero = 0, int skin = 0, int people = 1, int brawl = 0,
        Func<RoomOrder, RoomOrder>? amend = null, int seed = 1) =>
        LoggedIn(seed, game => game.StartBattle(mapRow, hero, skin, people, brawl, amend));

    public static WholeGame InLobby() => LoggedIn(seed: 1, game => game.Until(() => IsInLobby));

    private static WholeGame LoggedIn(int seed, Action<WholeGame> goOn)
    {
        var game = new WholeGame(seed);
        try
        {
            game.LogIn();
            goOn(game);
            return game;
        }
        catch
        {
            game.Dispose();
            throw;
        }
    }

    /// <summary>From the lobby until the count-down is over.</summary>
    /// <inheritdoc cref="OpenRoom"/>
    public void StartBattle(
        int mapRow = TeamBattle, int hero = 0, int skin = 0, int people = 1, int brawl = 0, Func<RoomOrder, RoomOrder>? amend = null)
    {
        OpenRoom(mapRow, hero, skin, people, brawl, amend);
        UntilRoundStarts();
    }

    /// <summary>Has the lobby start any row at once, whatever the account may play.</summary>
    /// <param name="hero">Any hero row, owned or not; 0 is the account's choice.</param>
    /// <param name="skin">The outfit, and with it the gun; 0 is the hero's default.</param>
    /// <param name="people">Seats take turns among the camps. Those after the first are <see cref="Others"/>; bots take the rest.</param>
    /// <param name="amend">May change seats, or drop them from the end: <see cref="WithoutBots"/>.</param>
    public void OpenRoom(
        int mapRow = TeamBattle, int hero = 0, int skin = 0, int people = 1, int brawl = 0, Func<RoomOrder, RoomOrder>? amend = null)
    {
        uint[] accounts = [Model.instance().userId, .. Enumerable.Range(2, people - 1).Select(CreatePlayer)];
        Servers.Lobby.StartBattle(accounts, mapRow, brawl, order =>
        {
            if (hero != 0)
                order = order with { Seats = [order.Seats[0] with { HeroId = hero, SkinId = skin }, .. order.Seats.Skip(1)] };
            return Order = amend?.Invoke(order) ?? order;
        });
        var fightType = MapCfgMgr.instance.GetConfig(mapRow)!.FightType;
        Others.Clear();
        Frame();
        foreach (var seat in Order.Seats.Skip(1).Take(people - 1))
            Others.Add(new(Servers.Rooms, Order.RoomId, seat.FightId, seat.Token, fightType));
    }

    public static RoomOrder WithoutBots(RoomOrder order) => order with { Seats = [.. order.Seats.Where(seat => !seat.IsBot)] };

    /// <summary>Until the next round's fight begins.</summary>
    public void UntilRoundStarts(double seconds = 60)
    {
        var hasBegun = false;
        void Listen(OutRoundStart start) => hasBegun |= start.timeStamp <= 0;
        BaseMessage.OutRoundStartSignal.Add(Listen);
        try
        {
            Until(() => hasBegun && !NScene.IsHanding(), seconds, "the round starts");
        }
        finally
        {
            BaseMessage.OutRoundStartSignal.Remove(Listen);
        }
    }

    /// <summary>From the login screen back into the running battle.</summary>
    public void Rejoin()
    {
        LogIn();
        Until(() => BattleDataMgr.instance is { IsLocalInitSucceeded: true } && !NScene.IsHanding());
    }

    /// <summary>
    /// Records a value from each dispatch of a signal from now on. Messages are pooled, so they can't be kept themselves.
    /// </summary>
    public List<TValue> Record<TMessage, TValue>(Signal<TMessage> signal, Func<TMessage, TValue> pick)
    {
        var values = new List<TValue>();
        recorders.Add<Action<TMessage>>(signal, message => values.Add(pick(message)));
        return values;
    }

    /// <summary>Collects the client's requests from now on.</summary>
    public List<BaseMessage> RecordRequests()
    {
        var requests = new List<BaseMessage>();
        Link.TamperToRoom = packet =>
        {
            requests.AddRange(ProtocolPlayer.Decode(packet));
            return packet;
        };
        return requests;
    }

    /// <summary>Has the client execute messages as if the room had sent them.</summary>
    public void Receive(params ReadOnlySpan<BaseMessage> messages)
    {
        foreach (var message in messages)
            BaseMessage.DecodePacket(codec, codec.Packet(message));
        Frame();
    }

    private MemoryLink? ConnectToRooms()
    {
        if (!RoomsAreReachable)
            return null;
        Link = new(Servers.Rooms);
        OnLink?.Invoke(Link);
        return Link;
    }

    /// <summary>Somebody else who is in the lobby. Returns the account.</summary>
    public uint CreatePlayer(int number)
    {
        var (id, session) = SignIn($"player{number}");
        var client = new OtherClient(Servers.Lobby);
        client.Ask(Opcode.Login, id, session);
        client.Ask(Opcode.PlayerInfo);
        return id;
    }
}

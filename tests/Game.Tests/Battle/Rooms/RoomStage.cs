using Vyr.Servers.Battle;

namespace Vyr.Tests;

/// <summary>
/// A room host with one room, and players who speak the protocol to it. There is no engine host and there are no client tables, which
/// proves that the rooms need neither.
/// </summary>
internal sealed class RoomStage
{
    public const int TeamBattle = 801011, LastTeam = 801013, Bomb = 801041, Areas = 801051;
    public const int FreeForAll = 801101, ThreeCrews = 801131, BossHunt = 801201;
    public const int Nova = 300000, Rook = 300001, Vesper = 300002, Lumen = 300003;
    public const int Cog = 300004, Juno = 300005, Shade = 300007;

    private static readonly Lazy<BattleTables> Packed = new(() => BattleTables.FromPack(Path.Combine(SourceTree.Root, "out", "pack")));

    /// <summary>Ends when the fight has begun and the entry protection is over.</summary>
    /// <param name="heroes">The camps take turns, from camp 1.</param>
    public RoomStage(int mapId, int[] heroes, Func<RoomOrder, RoomOrder>? amend = null, BattleTables? tables = null)
    {
        Host = new(() => tables ?? Rows, Log.Add);
        var seats = heroes.Select((hero, i) => new Seat { FightId = $"1_{i}", Token = $"secret{i}", Camp = 1 + i % 2, HeroId = hero });
        var order = new RoomOrder(RoomId: 7, mapId, [.. seats]);
        order = amend?.Invoke(order) ?? order;
        Host.Open(order);
        Host.Step();
        Room = Host.FindRoom(order.RoomId) ?? throw new InvalidOperationException(string.Join('\n', Log));
        foreach (var seat in order.Seats.Where(seat => seat.AdmitsClient))
            Connect(seat.FightId, seat.Token);
        UntilFight();
    }

    public static BattleTables Rows => Packed.Value;

    /// <summary>The maps' tables on 60 by 40 metres of bare ground, with one tall wall along x = 0 from z = 10 to 20.</summary>
    public static BattleTables Yard { get; } = new(path => path.EndsWith("/Solids", StringComparison.Ordinal)
        ? "ground 0 0 1 0 60 40 0\ntall 0 15 1 0 1 10 5"
        : Vyr.Servers.PackFiles.ReadText(Path.Combine(SourceTree.Root, "out", "pack"), path));

    public RoomHost Host { get; }
    public Room Room { get; }
    public List<ProtocolPlayer> Players { get; } = [];
    public List<string> Log { get; } = [];
    public List<RoomEvent> Events { get; } = [];

    /// <summary>
    /// A duel in the yard, without supplies: the first hero at (−3, 0), the second at (3, 0), further ones out of the way.
    /// </summary>
    public static RoomStage Duel(int[] heroes, int mapId = TeamBattle, Func<RoomOrder, RoomOrder>? amend = null)
    {
        var stage = new RoomStage(mapId, heroes, amend, Yard);
        stage.Room.Triggers.Clear();
        stage.Place(0, -3, 0);
        stage.Place(1, 3, 0);
        stage.Run(1);
        foreach (var player in stage.Players)
            player.Heard.Clear();
        return stage;
    }

    public Fighter this[int seat] => Room.Fighters[seat];

    public ProtocolPlayer Connect(string fightId, string token)
    {
        Players.Add(new(Host, Room.Id, fightId, token, Room.Map.FightType));
        return Players[^1];
    }

    public void Place(int seat, float x, float z) => Room.Movement.Place(this[seat], new(x, z));

    /// <summary>Sends a request, and runs the tick that serves it.</summary>
    public void Send(int player, BaseMessage request)
    {
        Players[player].Send(request);
        Tick();
    }

    public void Cast(int player, int skillId, Vector2 point)
    {
        var request = new InCastSkillAction { skillId = (uint)skillId, targets = [] };
        var from = this[player].Position;
        var isAimedAtPoint = Room.Tables.Skill(skillId, 1).IsAimedAtPoint;
        request.args.AddRange(CastRules.Arguments(from.DirectionTo(point), isAimedAtPoint ? point : from));
        Send(player, request);
    }

    public void Kill(int seat) => Room.Combat.Kill(this[seat], null, SERVER_OBJECT_TYPE.Skill, 0);

    public List<T> Heard<T>(int player) => [.. Players[player].Heard.OfType<T>()];

    public void Tick()
    {
        if (Host.NowMs % 10_000 == 0)
            foreach (var player in Players)
                player.Send(new InPing());
        Host.Step();
        foreach (var player in Players)
            player.Poll();
        while (Host.Events.TryRead(out var happened))
            Events.Add(happened);
    }

    public void Run(double seconds)
    {
        for (var tick = 0; tick < seconds * 1000 / RoomHost.TickMs; tick++)
            Tick();
    }

    public void Until(Func<bool> isSo, double seconds = 60)
    {
        for (var endMs = Host.NowMs + seconds * 1000; !isSo(); Tick())
            Assert.True(Host.NowMs < endMs, $"Timed out. {string.Join('\n', Log)}");
    }

    public void UntilFight() => Until(() => Room.IsFighting && !Room.Fighters.Exists(fighter => fighter.Is(Condition.Invincible)));
}

using Vyr.Battle;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>
/// One battle: its state, and the rules that change it tick by tick. It has its own random numbers and never reads a clock, so the same
/// order and the same requests give the same battle.
/// </summary>
internal sealed partial class Room
{
    public const float TickSeconds = RoomHost.TickMs / 1000f;

    /// <summary>Above every skill id: clients file a warning under its skill's id, among the cast ids.</summary>
    private const uint FirstId = 1_000_000;

    private const int UsualDifficulty = 2;

    private readonly Action<RoomEvent> report;
    private readonly List<RoomConnection> clients = [];
    private readonly List<PlayerResult> results = [];
    private readonly bool hasSeatsForPeople;
    private uint nextId = FirstId;

    public Room(RoomOrder order, BattleTables tables, Action<RoomEvent> report)
    {
        this.report = report;
        Order = order;
        hasSeatsForPeople = order.Seats.Any(seat => seat.AdmitsClient);
        StandInDifficulty = order.Seats.Where(seat => seat.IsBot).Select(seat => seat.Difficulty).DefaultIfEmpty(UsualDifficulty).Max();
        Tables = tables;
        Map = tables.Maps[order.MapId];
        Brawl = tables.Brawls.GetValueOrDefault(order.BrawlId);
        Spots = [.. tables.MapSpots[Map.MapEntitiesGroupId]];
        Random = new(order.Seed);
        Field = new(tables.ArenaOf(Map));
        Paths = new(Field);
        Bodies = new(this);
        Movement = new(this);
        Guns = new(this);
        Shots = new(this);
        Casts = new(this);
        Impacts = new(this);
        Effects = new(this);
        Talents = new(this);
        Combat = new(this);
        Respawns = new(this);
        Supplies = new(this);
        Triggers = new(this);
        Turrets = new(this);
        Mechas = new(this);
        RoundsWon = new int[Math.Max(order.Seats.Max(seat => seat.Camp), 2)];
        RoundKills = new int[RoundsWon.Length];
        Mode = RoomMode.For(this);

        foreach (var seat in order.Seats)
            AddPlayer(seat);
        foreach (var player in Fighters)
            Respawns.ResetForRound(player);
        Triggers.PlaceMapObjects();
    }

    public RoomOrder Order { get; }
    public int Id => Order.RoomId;
    public BattleTables Tables { get; }
    public MapVo Map { get; }
    public BrawlMapVo? Brawl { get; }

    /// <summary>How well a bot stands in for a person who was cut off or has left: like the battle's other bots.</summary>
    public int StandInDifficulty { get; }

    public bool IsRanked => (FightMode)Map.FightType == FightMode.Rank;

    /// <summary>The map's rows of things and places.</summary>
    public MapEntitiesVo[] Spots { get; }

    public Random Random { get; }
    public int NowMs { get; private set; }
    public List<Fighter> Fighters { get; } = [];
    public IEnumerable<Fighter> Players => Fighters.Where(fighter => fighter.IsPlayer && fighter.Life != LifeState.Gone);

    /// <summary>One for each player, those who have left included.</summary>
    public IReadOnlyList<PlayerResult> Results => results;

    public Battlefield Field { get; }
    public PathFinder Paths { get; }
    public BodyFactory Bodies { get; }
    public RoomMode Mode { get; }

    public MovementRules Movement { get; }
    public GunRules Guns { get; }
    public ShotRules Shots { get; }
    public CastRules Casts { get; }
    public ImpactRules Impacts { get; }
    public EffectRules Effects { get; }
    public TalentRules Talents { get; }
    public CombatRules Combat { get; }
    public RespawnRules Respawns { get; }
    public SupplyRules Supplies { get; }
    public TriggerRules Triggers { get; }
    public TurretRules Turrets { get; }
    public MechaRules Mechas { get; }

    /// <summary>The clients that hear of the battle. Without any, frequent notices aren't even built.</summary>
    public List<RoomConnection> Audience { get; } = [];

    /// <summary>A brawl's percentage as a factor.</summary>
    public static float Share(int? percent) => (percent ?? 100) / 100f;

    /// <summary>Units, guns, casts, actions, buffs and map objects all draw from one counter, and no id is used twice.</summary>
    public uint NewId() => nextId++;

    public void Step()
    {
        if (IsOver)
            return;
        NowMs += RoomHost.TickMs;
        for (var i = clients.Count - 1; i >= 0; i--)
            Serve(clients[i]);
        if (IsFighting)
            StepFight();
        StepPhase();
        Movement.SendPositions();
        Fighters.RemoveAll(static fighter => fighter.Life == LifeState.Gone);
    }

    public void Send(BaseMessage message)
    {
        foreach (var client in Audience)
            client.Send(message);
    }

    /// <summary>For what the fighter's own client has shown already.</summary>
    public void SendToOthers(Fighter fighter, BaseMessage message)
    {
        foreach (var client in Audience)
            if (client.Fighter != fighter)
                client.Send(message);
    }

    public void SendTo(Fighter fighter, BaseMessage message)
    {
        if (fighter.Client is { Stage: >= ClientStage.Informed } client)
            client.Send(message);
    }

    /// <summary>Tells of a fighter who enters a running battle.</summary>
    /// <param name="entrance">Makes a client build the model; one that is still setting up builds all models anyway.</param>
    public void Introduce(Fighter fighter, BaseMessage entrance)
    {
        foreach (var client in Audience)
        {
            client.Send(FighterRecords.Describe(fighter, client, NowMs));
            if (client.Stage == ClientStage.Playing)
                client.Send(entrance);
        }
    }

    /// <summary>Adds a turret or a boss.</summary>
    public Fighter AddNpc(Seat seat, FighterRole role, Vector2 position, Vector2 facing, Fighter? summoner = null)
    {
        var npc = new Fighter(NewId(), seat, role, Bodies.For(seat, summoner?.Seat)) { Summoner = summoner, Facing = facing, BodySinceMs = NowMs };
        Fighters.Add(npc);
        Movement.Place(npc, position);
        return npc;
    }

    private Fighter AddPlayer(Seat seat)
    {
        var player = new Fighter(NewId(), seat, FighterRole.Player, Bodies.For(seat));
        player.Brain = new Bot(this, player);
        Fighters.Add(player);
        results.Add(player.Result);
        return player;
    }

    private void StepFight()
    {
        foreach (var fighter in Fighters)
            if (fighter.IsAlive && fighter.Client?.Stage != ClientStage.Playing)
                fighter.Brain?.Step();
        foreach (var fighter in Fighters)
        {
            if (!fighter.IsAlive)
                continue;
            Movement.Step(fighter);
            Casts.Step(fighter);
            Guns.Step(fighter);
        }
        Shots.Step();
        Impacts.Step();
        foreach (var fighter in Fighters)
        {
            Effects.Step(fighter);
            Talents.Step(fighter);
            Mechas.Step(fighter);
            Respawns.Step(fighter);
        }
        Triggers.Step();
        Mode.Step();
    }
}

using Vyr.Battle;

namespace Vyr.Servers.Battle;

/// <summary>One unit of a room: a player, a bot, a turret or a boss. Plain state; the classes in Rules change it.</summary>
internal sealed class Fighter(uint id, Seat seat, FighterRole role, Body body)
{
    /// <summary>The furthest that a shot looks back for lag compensation.</summary>
    public const int MaxRewindTicks = 20;

    public const int LongAgoMs = -1_000_000;

    private readonly Vector2[] trail = new Vector2[MaxRewindTicks + 1];
    private int trailHead;

    public uint Id => id;
    public Seat Seat => seat;
    public int Camp => seat.Camp;
    public PlayerResult Result { get; } = new(seat);
    public Fighter? Summoner { get; init; }

    public Body Body
    {
        get => body;
        set
        {
            FormerBody = body;
            body = value;
        }
    }

    /// <summary>Its client may still cast this one's skills, until it hears of the change.</summary>
    public Body? FormerBody { get; private set; }

    /// <summary>Its own body while it rides a mecha.</summary>
    public Body? Driver { get; set; }

    /// <summary>The hero that it will return as.</summary>
    public Body? NextBody { get; set; }

    /// <summary>When its mecha was boarded, or when the turret was built.</summary>
    public int BodySinceMs { get; set; }

    public RoomConnection? Client { get; set; }

    /// <summary>When its client last asked for anything that takes a hand at the keys.</summary>
    public int LastActMs { get; set; } = LongAgoMs;

    /// <summary>Steers it while no client does.</summary>
    public IBrain? Brain { get; set; }

    // Movement
    public Vector2 Position { get; set; }
    public Vector2 Velocity { get; set; }
    public Vector2 Facing { get; set; } = Vector2.UnitX;

    /// <summary>The protocol angle that it walks in; 0 while it stands.</summary>
    public ushort MoveDegrees { get; set; }
    public Vector2 MoveDirection { get; set; }

    /// <summary>The client's count of its movement changes, which notices echo.</summary>
    public ushort MoveIndex { get; set; }

    /// <summary>Metres by which its client's reports may still get ahead of the server.</summary>
    public float MoveBudget { get; set; }
    public float WalkedSinceReport { get; set; }
    public int NextMoveNoticeMs { get; set; }

    // Gun
    public bool IsAiming { get; set; }
    public int AimSinceMs { get; set; }
    public bool IsFiring { get; set; }
    public int LastShotMs { get; set; } = LongAgoMs;
    public int? ReloadDoneAtMs { get; set; }

    // Skills and buffs
    public Cast? Cast { get; set; }
    public List<SkillSlot> Grenades { get; } = [];

    /// <summary>The kind that clients count down at the next throw.</summary>
    public SkillSlot? GrenadeInHand { get; set; }

    public List<Buff> Buffs { get; } = [];
    public Condition Condition { get; set; }
    public int ForbiddenActions { get; set; }
    public int Shield { get; set; }
    public List<(int Level, int Index)> TalentChoices { get; } = [];

    // Life
    public LifeState Life { get; set; }
    public int? RespawnsAtMs { get; set; }

    /// <summary>The share of its health that a feigned death gives back.</summary>
    public float RebirthShare { get; set; }

    public LifeRecord ThisLife { get; set; } = new(0);
    public int LastHurtMs { get; set; } = LongAgoMs;
    public int NextRegenMs { get; set; }

    /// <summary>Hitting an enemy gives a hidden fighter away.</summary>
    public int LastAttackMs { get; set; } = LongAgoMs;

    public int MultiKills { get; set; }
    public int LastKillMs { get; set; } = LongAgoMs;

    public bool IsAlive => Life == LifeState.Alive;

    /// <summary>Not out of the round: alive, or about to rise again.</summary>
    public bool IsStanding => Life is LifeState.Alive or LifeState.FeigningDeath;

    public bool IsPlayer => role == FighterRole.Player;
    public float Radius => Body.Radius;

    /// <summary>The fighter credited with its damage and kills: a turret's owner, or itself.</summary>
    public Fighter Principal => Summoner ?? this;

    public bool Is(Condition condition) => (Condition & condition) != 0;

    public bool May(E_InterruptActionType action) => IsAlive && (ForbiddenActions & 1 << (int)action) == 0;

    public Vector2 PositionAgo(int ticks) => ticks == 0 ? Position : trail[(trailHead - ticks + trail.Length) % trail.Length];

    public void RememberPosition()
    {
        trailHead = (trailHead + 1) % trail.Length;
        trail[trailHead] = Position;
    }

    public void ForgetPositions() => Array.Fill(trail, Position);
}

internal enum FighterRole
{
    /// <summary>Has a seat: a person or a bot.</summary>
    Player,
    Turret,
    Boss,
}

internal enum LifeState
{
    Alive,
    FeigningDeath,
    Dead,

    /// <summary>Leaves the room's list at the end of the tick.</summary>
    Gone,
}

/// <summary>States that buffs give.</summary>
[Flags]
internal enum Condition
{
    None = 0,
    Invincible = 1,
    Invisible = 2,
    Blind = 4,

    /// <summary>Its map shows every enemy.</summary>
    Scouting = 8,
}

/// <summary>A fighter's statistics since its last spawn.</summary>
internal sealed class LifeRecord(int sinceMs)
{
    public int SinceMs => sinceMs;
    public int Kills { get; set; }
    public int Damage { get; set; }
    public int DamageTaken { get; set; }

    /// <summary>A rebirth works once a life.</summary>
    public bool WasReborn { get; set; }

    /// <summary>When each enemy last hit it.</summary>
    public Dictionary<Fighter, int> Attackers { get; } = [];
}

/// <summary>Makes the requests of a fighter without a client.</summary>
internal interface IBrain
{
    void Step();

    void NoticeHit(Fighter attacker)
    {
    }
}

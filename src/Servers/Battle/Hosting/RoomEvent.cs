namespace Vyr.Servers.Battle;

/// <summary>What a room reports to the lobby.</summary>
public abstract record RoomEvent(int RoomId);

/// <summary>A player left for good and cannot rejoin. A bot has taken the place.</summary>
public sealed record PlayerLeft(int RoomId, string FightId, Seat Replacement) : RoomEvent(RoomId);

/// <summary>A room's last event. Every order gets exactly one, even if its room fails to open.</summary>
/// <param name="WinCamp">0 for a draw.</param>
/// <param name="Scores">By camp, from camp 1: take-downs, rounds won, area points or experience, as the mode counts.</param>
/// <param name="Players">Every seat, those who left and their replacements included. A boss is not among them.</param>
public sealed record BattleEnded(int RoomId, int WinCamp, int DurationMs, IReadOnlyList<int> Scores, IReadOnlyList<PlayerResult> Players)
    : RoomEvent(RoomId)
{
    public BattleEnding Ending { get; init; }

    /// <summary>How much of the battle was played, from 0 to 1.</summary>
    public float Progress { get; init; } = 1;
}

public enum BattleEnding
{
    Played,

    /// <summary>No person was connected for a minute.</summary>
    Abandoned,

    /// <summary>The room threw an exception.</summary>
    Failed,

    /// <summary>The servers were closed.</summary>
    Interrupted,
}

/// <summary>One participant's statistics over all rounds.</summary>
public sealed record PlayerResult(Seat Seat)
{
    /// <summary>The hero played last; differs from the seat's after a change of hero.</summary>
    public int HeroId { get; set; } = Seat.HeroId;

    public int Kills { get; set; }
    public int Deaths { get; set; }
    public int Assists { get; set; }

    /// <summary>The most kills in one life.</summary>
    public int BestStreak { get; set; }

    public bool DrewFirstBlood { get; set; }

    /// <summary>By gun id.</summary>
    public Dictionary<int, int> GunDamage { get; } = [];

    public int GrenadeDamage { get; set; }

    /// <summary>Includes turrets and traps.</summary>
    public int SkillDamage { get; set; }

    public int Damage => GunDamage.Values.Sum() + GrenadeDamage + SkillDamage;
    public int DamageTaken { get; set; }
    public int Healing { get; set; }
    public int SkillsUsed { get; set; }
    public int SuppliesTaken { get; set; }

    /// <summary>Bombs planted or defused, and areas taken.</summary>
    public int Objectives { get; set; }

    /// <summary>Battle experience and level; they grow in free-for-alls only.</summary>
    public int Exp { get; set; }
    public int BattleLevel { get; set; } = 1;

    /// <summary>One figure for the whole performance; in free-for-alls the experience.</summary>
    public int Score { get; set; }

    /// <summary>From 1. In free-for-alls the place of the camp, otherwise the place by score.</summary>
    public int Rank { get; set; }

    /// <summary>Left before the end.</summary>
    public bool Escaped { get; set; }
}

namespace Vyr.Servers.Battle;

/// <summary>The lobby's order for one battle. The same order and the same requests give the same battle.</summary>
/// <param name="MapId">A row of the map table.</param>
public sealed record RoomOrder(int RoomId, int MapId, IReadOnlyList<Seat> Seats)
{
    /// <summary>A row of the brawl table; 0 for the usual rules.</summary>
    public int BrawlId { get; init; }

    public int Seed { get; init; }

    /// <summary>A row of the NPC table; 0 takes the boss that the map displays. Its fight id is "0_" and that row.</summary>
    public int BossId { get; init; }

    public int BossDifficulty { get; init; } = 1;

    /// <summary>Lets players place things from the developer console.</summary>
    public bool HasDeveloperCommands { get; init; }
}

/// <summary>
/// One participant of a battle. The lobby passes on all that the account has gained; the room leaves out what the rules of the battle
/// don't allow.
/// </summary>
public sealed record Seat
{
    /// <summary>Server id, "_", player id. A bot's begins with "0_".</summary>
    public required string FightId { get; init; }

    /// <summary>From 1. In a free-for-all each seat has its own.</summary>
    public required int Camp { get; init; }

    /// <summary>A row of the hero table; for a bot, of the NPC table.</summary>
    public required int HeroId { get; init; }

    public string Name { get; init; } = "";
    public int Icon { get; init; }

    /// <summary>1 to 3 for a bot, 0 for a person.</summary>
    public int Difficulty { get; init; }

    /// <summary>
    /// How much of everything that strengthens a fighter the account has gained, from 0 to 1. A bot has the average of its opponents.
    /// </summary>
    public float Gains { get; init; }

    /// <summary>The secret of the room login, without commas. A bot plays a seat without one, even a hero's.</summary>
    public string Token { get; init; } = "";

    /// <summary>The outfit, which also decides the gun; 0 is the hero's default.</summary>
    public int SkinId { get; init; }

    /// <summary>Every outfit that the player owns, for a change of hero in mid-battle.</summary>
    public IReadOnlyCollection<int> OwnedSkins { get; init; } = [];

    public int Level { get; init; } = 1;
    public int GunLevel { get; init; } = 1;

    /// <summary>A row of the gun table, carried besides the outfit's gun; 0 for none.</summary>
    public int SpareGunId { get; init; }

    /// <summary>The mounted gun parts, as rows of the item table.</summary>
    public IReadOnlyCollection<int> Parts { get; init; } = [];

    /// <summary>The level of each learned talent, by its id.</summary>
    public IReadOnlyDictionary<int, int> Talents { get; init; } = new Dictionary<int, int>();

    public bool IsBot => Difficulty > 0;
    public bool AdmitsClient => Token != "";
}

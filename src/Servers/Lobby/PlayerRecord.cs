using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.Battle;

namespace Vyr.Servers;

/// <summary>
/// Everything that a player owns and chose. It is kept as one JSON text, so a member that is new starts with its default.
/// </summary>
public sealed class PlayerRecord
{
    [JsonIgnore] public uint Id { get; set; }
    [JsonIgnore] public uint Account { get; set; }
    [JsonIgnore] public string Name { get; set; } = "";

    public uint Created { get; set; }
    public uint LastSeen { get; set; }
    public int Level { get; set; } = 1;
    public int Exp { get; set; }
    public int VipLevel { get; set; }
    public int Icon { get; set; }
    public int HeadFrame { get; set; }
    public int Country { get; set; } = 1;

    /// <summary>Battles played to their end.</summary>
    public int Battles { get; set; }

    public int Wins { get; set; }

    /// <summary>The ranked seasons that saw a battle of this player.</summary>
    public HashSet<int> Seasons { get; set; } = [];

    /// <summary>The data of "RoomBattleEnd" for the last battle, until the player has seen it.</summary>
    public JObject? UnseenResult { get; set; }

    public Standing Rank { get; set; } = new(Index: 1, Stars: 0, WinStreak: 0);

    /// <summary>The highest row of the rank table that the player ever reached.</summary>
    public int BestRank { get; set; }

    /// <summary>By the number of its <see cref="GoodsType"/>.</summary>
    public Dictionary<int, int> Money { get; set; } = [];

    /// <summary>Plays until another one is chosen. One that is free today plays until the next login.</summary>
    public int ChosenHero { get; set; }

    /// <summary>The owned hero who plays again after one that was free for a day.</summary>
    public int ReturningHero { get; set; }

    public Dictionary<int, OwnedHero> Heroes { get; set; } = [];

    /// <summary>By the gun's own id: its row.</summary>
    public Dictionary<int, int> Guns { get; set; } = [];

    /// <summary>By the gun's own id, its experience.</summary>
    public Dictionary<int, int> GunExp { get; set; } = [];

    public Dictionary<int, int> Items { get; set; } = [];
    public Dictionary<int, PartPage> Pages { get; set; } = [];

    /// <summary>Places for gun parts that were bought; others are free.</summary>
    public HashSet<int> Places { get; set; } = [];

    public Dictionary<int, int> Guides { get; set; } = [];
    public HashSet<uint> Friends { get; set; } = [];

    /// <summary>What some friends are besides.</summary>
    public Dictionary<uint, Relation> Relations { get; set; } = [];

    public HashSet<uint> Blocked { get; set; } = [];
    public HashSet<uint> Applicants { get; set; } = [];

    /// <summary>Owned, though the tables lack it at present. Only <see cref="Belongings"/> looks at it.</summary>
    public Possessions PutAway { get; set; } = new();

    public int MoneyOf(GoodsType kind) => Money.GetValueOrDefault((int)kind);

    public sealed class OwnedHero
    {
        public int Skin { get; set; }
        public int Page { get; set; } = 1;
        public HashSet<int> Skins { get; set; } = [];

        /// <summary>By talent, its level.</summary>
        public Dictionary<int, int> Talents { get; set; } = [];

        /// <summary>How often the talents were reset.</summary>
        public int Resets { get; set; }

        [JsonIgnore] public int TalentPoints => Talents.Values.Sum();
    }

    /// <summary>A place on the ranked ladder: a row of the rank table, and the stars towards the next one.</summary>
    public sealed record Standing(int Index, int Stars, int WinStreak);

    /// <summary>
    /// Type 0 is none. The state is 1 for the player who asked, −1 for the one who must answer, 0 once it is settled.
    /// </summary>
    public sealed record Relation(int Type, int State, int Points);

    public sealed class Possessions
    {
        public int Level { get; set; }
        public Dictionary<int, OwnedHero> Heroes { get; set; } = [];
        public HashSet<int> Skins { get; set; } = [];
        public Dictionary<int, int> Guns { get; set; } = [];
        public Dictionary<int, int> GunExp { get; set; } = [];
        public Dictionary<int, int> Items { get; set; } = [];
        public Dictionary<uint, Relation> Relations { get; set; } = [];
    }

    public sealed class PartPage
    {
        public string Name { get; set; } = "";

        /// <summary>By place, the mounted item.</summary>
        public Dictionary<int, int> Parts { get; set; } = [];
    }
}

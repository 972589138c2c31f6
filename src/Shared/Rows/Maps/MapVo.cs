using Vyr.Battle;

namespace Vyr.Tables;

/// <summary>One battle that can be played: a map in one mode, fight type and room size, with its rules.</summary>
[Table("map")]
public partial class MapVo
{
    /// <summary>The first battle of a new player.</summary>
    public const int GuideBattle = 800002;

    /// <summary>A brawl is fought on it too.</summary>
    public const int TeamBattle = 801011;

    [Key] public int Id { get; set; }

    /// <summary>The scene; several rows may share it.</summary>
    [RefersTo<MiniMapVo>]
    [AssetPath("Scene/Level_{0}/Level_{0}")]
    public int MapId { get; set; }

    /// <summary>What stands on the map.</summary>
    [RefersTo<MapEntitiesVo>(Column = nameof(MapEntitiesVo.MapEntitiesGroupId))]
    public int MapEntitiesGroupId { get; set; }

    [LanguageKey] public partial string MapName { get; set; }
    [LanguageKey] public partial string Info { get; set; }

    /// <summary>A FightMode.</summary>
    public int FightType { get; set; }

    public int OpenLv { get; set; }

    /// <summary>A BattleMode.</summary>
    public int ModeType { get; set; }

    [LanguageKey] public partial string ModeName { get; set; }

    [RefersTo<TriggersVo>]
    public int IoItem { get; set; }

    public int BombCamp { get; set; }

    /// <summary>Where the room bomb starts, as x,y,z.</summary>
    [Numbers(3)]
    public string BombArea { get; set; }

    public int MinRound { get; set; }
    public int MaxRound { get; set; }
    public int MatchRound { get; set; }
    public int MinKNum { get; set; }
    public int MaxKNum { get; set; }

    /// <summary>Kills that end the match.</summary>
    public int MatchKNum { get; set; }

    /// <summary>Players in the room.</summary>
    public int LimitUsers { get; set; }

    /// <summary>Length of a round in seconds.</summary>
    [Numbers(1)]
    public string ExistSec { get; set; }

    public int ReliveTime { get; set; }
    public int AddTime { get; set; }
    public int LimitRelTime { get; set; }

    /// <summary>Music, by sounds separated by commas.</summary>
    [RefersTo<PrefabSoundVo>(List = true, Asset = "Audios/BGM/{0}")]
    public string Bgm { get; set; }

    /// <summary>Where the bomb can be planted: polygons separated by colons, their points as (x,y,z).</summary>
    [Numbers(9, OrMore = true)]
    public string BombLinkPos { get; set; }

    /// <summary>Teams of a fight with more than two.</summary>
    public int CampAmount { get; set; }

    /// <summary>Anybody may look for it. The other kinds need fleets, or are chosen by the lobby.</summary>
    public bool IsOffered => (FightMode)FightType
        is FightMode.Battle or FightMode.Rank or FightMode.TangledFight or FightMode.TangledTeamFight or FightMode.BossFight;
}

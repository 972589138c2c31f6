namespace Vyr.Battle;

/// <summary>The state of the running battle.</summary>
public sealed partial class BattleDataMgr
{
    /// <summary>Null outside a battle.</summary>
    public static BattleDataMgr? instance { get; internal set; }

    public static BattleRoomData? battleRoomData { get; internal set; }

    /// <summary>By fight id.</summary>
    public static Dictionary<string, StatsCharacterBase> mapStatsCharacters { get; internal set; } = [];

    /// <summary>The local player's side.</summary>
    public uint HeroCampId { get; set; }

    /// <summary>By match id: pairs of battle level and choice.</summary>
    public Dictionary<uint, List<byte>>? IOChoiceTalentDic { get; set; }
}

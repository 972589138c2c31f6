namespace Vyr.Battle;

/// <summary>The room as the lobby describes it.</summary>
public partial class BattleRoomData
{
    /// <summary>Row of a map with odd rules; below 1 for none.</summary>
    public int BrawlId { get; set; }

    /// <summary>Row of the map; below 1 for none.</summary>
    public int MapId { get; set; }

    public BattleMode MapMode => (BattleMode)(MapCfgMgr.instance.GetConfig(MapId)?.ModeType ?? 0);
}

using Vyr.Battle.Flow;

namespace Vyr.Ui;

public enum ShowInfoType { normalKill = 1, multiKill, continueKill, shutDown, death }

/// <summary>One kill title on its way to an announcer. Killer and victim are unit ids, 0 for none.</summary>
public sealed class TitleShowInfo
{
    public TitleWordEnum titleWordEnum { get; set; }
    public ShowInfoType showInfoType { get; set; }
    public uint killerId
    {
        get;
        set => Killer = BattleDataMgr.GetCharacterStats(field = value);
    }
    public bool killerIsEnemy { get; set; }
    public uint victimId
    {
        get;
        set => Victim = BattleDataMgr.GetCharacterStats(field = value);
    }
    public bool victimIsEnemy { get; set; }

    /// <summary>Looked up at once: who leaves before the title's turn is still named.</summary>
    internal StatsCharacterBase? Killer { get; private set; }

    internal StatsCharacterBase? Victim { get; private set; }

    /// <summary>It has been handed to an announcer.</summary>
    public bool isShow { get; set; }
}

namespace Vyr.Battle.Flow;

/// <summary>How the player sees the camps. All that colours, names or places one asks here.</summary>
public sealed partial class BattleDataMgr
{
    /// <summary>The seen number of the player's own camp.</summary>
    public const uint OwnSide = 1;

    private uint heroCampId;

    /// <summary>The local player's camp. Offline battles have no seats and set it themselves.</summary>
    public uint HeroCampId
    {
        get => battleRoomData is { Seats.Length: > 0 } room ? room.HeroCamp : heroCampId;
        set => heroCampId = value;
    }

    public static bool IsEnemyCamp(uint camp) => instance is { } battle && battle.HeroCampId != camp;

    /// <summary>
    /// Every player fights for camp 1, which is blue and stands on the left: the own camp and the real camp 1 change places. So this also
    /// gives the real camp of a seen one.
    /// </summary>
    public static uint SeenCamp(uint camp)
    {
        if (instance is not { HeroCampId: > 0 and var own })
            return camp;
        return camp == own ? OwnSide : camp == OwnSide ? own : camp;
    }
}

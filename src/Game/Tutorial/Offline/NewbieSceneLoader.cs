using Vyr.Battle;
using Vyr.Battle.Flow;

namespace Vyr.Tutorial;

/// <summary>Loads the room and the map of the tutorial that was launched.</summary>
public abstract class NewbieSceneLoader : OfflineScene
{
    protected override CAMP_ENUM HeroCamp => CAMP_ENUM.CAMP_ATTACK;

    protected override void OpenRoom()
    {
        var setUp = NewbieUnitTest.launch ?? throw new InvalidOperationException("No tutorial has been launched.");
        var (map, heroes, owners) = NewbieUnitTest.IsFirstTutorial
            ? (setUp.mapID, setUp.heroIdList, setUp.ownerIndex)
            : (setUp.mapID2, setUp.heroIdList2, setUp.ownerIndex2);
        NewbieBattleDataMgr.Instance.InitBattleRoomData(map, heroes);
        NewbieBattleDataMgr.Instance.DistinguishPlayer(owners, owners);
    }

    protected override BaseBattleSceneCache CreateCache()
    {
        var cache = new BattleSceneCache();
        cache.LoadConfig(LevelId);
        return cache;
    }
}

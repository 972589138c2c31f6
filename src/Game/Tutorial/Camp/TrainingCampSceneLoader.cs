using Vyr.Battle;
using Vyr.Battle.Flow;
using Vyr.Battle.Weapons;
using Vyr.Tables;

namespace Vyr.Tutorial;

/// <summary>Loads the room and the map of the camp that was launched.</summary>
public abstract class TrainingCampSceneLoader : OfflineScene
{
    protected override CAMP_ENUM HeroCamp => CAMP_ENUM.CAMP_DEFENSE;

    protected override void OpenRoom() => BattleDataMgr.battleRoomData =
        TrainingCampUnit.Launcher?.CreateRoom() ?? throw new InvalidOperationException("No camp was launched.");

    protected override BaseBattleSceneCache CreateCache()
    {
        var cache = new TrainingCampCache();
        cache.LoadConfig(LevelId);
        return cache;
    }
}

/// <summary>Every player trains with the same hero and gun, so that scores can be compared.</summary>
public sealed class TrainingCampCache : BaseBattleSceneCache
{
    public const int HERO_ID = 300000;
    public const int WEAPON_ID = 113011;

    public override bool LoadConfig(int mapId)
    {
        base.LoadConfig(mapId);
        if (HeroCfgMgr.instance.GetConfig(HERO_ID) is { } hero)
            addCharacterRelatedPrefab(new(HERO_ID, default, hero));
        cacheWeaponPrefab(GunData.Create(WEAPON_ID, WEAPON_ID, level: 1)?.GunEffectId ?? 0);
        return false;
    }
}

using Vyr.Battle.Actors;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Battle.Flow;

/// <summary>The preload cache of a room battle: the map, the seated heroes, and the heroes that they may change to.</summary>
public class BattleSceneCache : BaseBattleSceneCache
{
    private const int BossDifficulty = 1;

    public override bool LoadConfig(int mapId)
    {
        base.LoadConfig(mapId);
        var control = BattleRoomDataCtrl.instance();
        var room = control.Data;
        if (room.MapConfigData == null)
        {
            Log.Write(LogLevel.ERROR, "Can not find scene id of null!");
            return false;
        }
        BattleDataMgr.battleRoomData = room;

        foreach (var seat in room.Seats ?? [])
            if (seat?.Player is { HeroId: >= 1 } player)
                addCharacterRelatedPrefab(Preview(player));
        if (CheckCacheAllHeroRes(out _))
            AddDefaultLooks();
        if (room.IsChaotic)
            addPerformanceRelatedRes((int)GlobalVarCfgMgr.BATTLE_LEVELUP_EFFECTID);
        if (!room.HasBosses)
            return true;
        foreach (var boss in control.bossIdList ?? [])
            if (NpcHeroCfgMgr.instance.GetConfig(boss, BossDifficulty) is { } row)
                addEntityModelPrefab(row.ShapeId, PrefabEnum.NpcModel);
        return true;
    }

    /// <summary>Whether heroes may appear that no seat names.</summary>
    /// <param name="isChangeHero">True when the reason is a brawl in which fighters respawn as other heroes.</param>
    public bool CheckCacheAllHeroRes(out bool isChangeHero)
    {
        var room = BattleDataMgr.battleRoomData;
        isChangeHero = false;
        if (room is { IsChaotic: true } or { MapMode: BattleMode.TestMode })
            return true;
        isChangeHero = room?.BrawlMapConfig?.HeroOnRespawn is E_BrawlHeroRebornType.AutoRandom or E_BrawlHeroRebornType.ManualSelect;
        return isChangeHero;
    }

    /// <summary>A throwaway fighter, built only to look up its model, guns and skills.</summary>
    private static BattleCharacterBase? Preview(BattleRoomData.PlayerData player)
    {
        var fighter = player.IsRobot
            ? NpcHeroCfgMgr.instance.GetConfig(player.HeroId, player.NpcDifficulty) is { } npc ? new Npc(1, default, npc) : null
            : HeroCfgMgr.instance.GetConfig(player.HeroId) is { } hero ? new BattleCharacterBase(1, default, hero) : null;
        if (player.Skin > 0)
            fighter?.usedSkinId = (uint)player.Skin;
        fighter?.level = player.Lv;
        return fighter;
    }

    private void AddDefaultLooks()
    {
        foreach (var hero in HeroCfgMgr.instance.ItemTable.Values)
        {
            if (hero.HeroType != (int)E_HeroType.Normal || SkinCfgMgr.instance.GetConfig(hero.DefaultSkin) is not { } skin)
                continue;
            if (PrefabHelper.GetPrefabNameByPrefabShapeId(skin.ShapeId) is not { Length: > 0 } model)
                continue;
            addToLoadCacheList(PrefabEnum.RoleModel, model);
            cacheWeaponPrefab(skin.GunEffectId);
        }
    }
}

/*
 * Gathers the names that Cache loads later, so LoadConfig has to run first. It goes from the
 * level's scene effect table and the fixed UI effects to the music, mode and entities of the
 * current room, and ends with two protection effects. Without a room or its map row, the room's
 * part is left out and the rest is still collected. Triggers and skills go through the shared
 * collectors, which bring in what they link to.
 */
using System.Globalization;
using Vyr.Content;
using Vyr.Tables;

namespace Vyr.Battle.Flow;

/// <summary>Collects the assets of the map and its mode, which don't depend on the fighters.</summary>
public partial class BaseBattleSceneCache
{
    private const string SceneEffectTable = "Config/scene_effect";

    private static readonly string[] sceneUIEffectList =
    [
        "UI_effect_TitleWord", "UI_effect_winner_new", "UI_effect_loser_new",
        "UI_effect_thrown", "UI_effect_Grenade", "UI_effect_SkillLoading",
    ];

    private static readonly string[] sceneUIEffectBombModeList =
        ["UI_effect_bureau", "UI_effect_C4", "UI_effect_C4danger", "UI_effect_C4time", "UI_effect_cleanup", "UI_effect_C4text"];

    /// <summary>Fills the preload lists and loads nothing. False when there is nothing to cache.</summary>
    /// <param name="mapId">The level's number, not the map row's.</param>
    public virtual bool LoadConfig(int mapId)
    {
        AddSceneEffects(mapId);
        foreach (var effect in sceneUIEffectList)
            addToLoadCacheList(PrefabEnum.UIEffect, effect);
        if (BattleDataMgr.battleRoomData is { MapConfigData: { } map } room)
        {
            AddMusic(map);
            AddMode(room, map);
            // A group without entries counts as empty. The map's own triggers have no creator
            // whose skin could change their look.
            foreach (var entity in MapEntitiesCfgMgr.instance.MapIdTriggersList.GetValueOrDefault(map.MapEntitiesGroupId) ?? [])
                addTriggerRelatedPrefab(entity.EntityId, PrefabEnum.Model, null);
        }
        AddEffectRow(GlobalVarCfgMgr.IN_PROTECT_EFFECT, null);
        AddEffectRow(GlobalVarCfgMgr.REBORN_PROTECT_EFFECT, null);
        return true;
    }

    private void AddSceneEffects(int mapId)
    {
        if (Asset.Load<TextAsset>(SceneEffectTable) is not { } file)
            return;
        for (var table = new TabFile(SceneEffectTable, file.Text); table.Next();)
        {
            if (table.GetUInt32("map_id") != mapId)
                continue;
            var kind = (PrefabEnum)table.GetUInt32("type");
            var name = table.GetString("prefab_name");
            // Trigger sounds go to the clip list, because Cache loads that list as audio clips and
            // the other kinds as pooled templates.
            if (kind == PrefabEnum.TriggerSound)
                AddOnce(sceneSounds, name);
            else
                addToLoadCacheList(kind, name);
        }
    }

    private void AddMusic(MapVo map)
    {
        foreach (var part in map.Bgm.Split(','))
        {
            // From "12,,x,0" just 12 is left: empty, non-numeric and non-positive parts are
            // skipped.
            if (!int.TryParse(part, CultureInfo.InvariantCulture, out var id) || id <= 0)
                continue;
            // commonSounds holds full paths, so the folder is added here. A repeated track does no
            // harm, as LoadSounds skips paths it already knows.
            if (PrefabSoundCfgMgr.instance.GetConfig(id) is { } sound)
                commonSounds.Add("Audios/BGM/" + sound.PrefabName);
        }
    }

    private void AddMode(BattleRoomData room, MapVo map)
    {
        if (room.MapMode is BattleMode.RoomBombMode or BattleMode.NewbieGuide2)
            foreach (var effect in sceneUIEffectBombModeList)
                addToLoadCacheList(PrefabEnum.UIEffect, effect);
        // The kind decides the pool size: as IOMapEntity the item's models get 50 copies, as Model
        // they would get 3.
        if (room.FightTypeMode is FightMode.TangledFight or FightMode.TangledTeamFight)
            addTriggerRelatedPrefab(map.IoItem, PrefabEnum.IOMapEntity, null);
        foreach (var row in MapModeSkillCfgMgr.instance.ItemTable.Values)
            if (row.ModeType == map.ModeType)
                AddSkillRow(row.Skill);
    }
}

/*
 * Turns table ids into the preload names held in templates and sceneSounds, and loads no asset
 * itself. A fighter leads to its model, gun, skills and talents; skills and talents lead to
 * effects, and an effect can lead to a trigger, a summon, an item's skill or another effect, whose
 * collectors run in turn. That recursion is stopped by openEffects, which holds the effects being
 * walked at the moment. The names end up in addToLoadCacheList or AddOnce, which drop empty and
 * repeated ones, so reaching the same row twice costs time but adds nothing.
 */
using Vyr.Battle.Actors;
using Vyr.Battle.Map;
using Vyr.Battle.Skills;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Battle.Flow;

/// <summary>Follows the links between table rows, so that one fighter or trigger brings in everything it can show.</summary>
public partial class BaseBattleSceneCache
{
    private const int SummonDifficulty = 2;

    /// <summary>The effects on the current path, to break cycles such as a trap whose skill sets the same trap.</summary>
    private readonly HashSet<int> openEffects = [];

    /// <summary>
    /// Holds performance ids, not prefab names, and can contain 0 from an empty column or a missing
    /// projectile.
    /// </summary>
    private readonly HashSet<int> gunfire = [];

    /// <summary>Muzzle flashes, shell cases and impacts of the collected guns. <see cref="BattleFXMgr"/> pools these itself.</summary>
    public IReadOnlySet<int> GunfirePerformances => gunfire;

    public void addToLoadCacheList(PrefabEnum prefabType, string? prefabName)
    {
        if (prefabType == PrefabEnum.None || string.IsNullOrEmpty(prefabName))
            return;
        // Kinds keep the order in which they first turn up here, and Cache walks them in that
        // order.
        templates.TryAdd(prefabType, []);
        AddOnce(templates[prefabType], prefabName);
    }

    public void addEntityModelPrefab(int modelId, PrefabEnum prefabEnum) =>
        addToLoadCacheList(prefabEnum, PrefabHelper.GetPrefabNameByPrefabShapeId(modelId));

    public void addPerformanceRelatedRes(int performanceId)
    {
        // Callers pass table columns unchecked, so the 0 of an unused column has to end here.
        if (performanceId < 1)
            return;
        addToLoadCacheList(PrefabEnum.Effect, PrefabHelper.GetPrefabNameByPerformanceId(performanceId));
        // The sound is kept as a bare name, because Cache puts the folder in front when it loads
        // the clip.
        if (PerformanceCfgMgr.instance.GetConfig(performanceId) is { SoundId: >= 1 } row)
            AddOnce(sceneSounds, PrefabSoundCfgMgr.instance.GetConfig(row.SoundId)?.PrefabName);
    }

    public void addProjectileRelatedRes(int projectileId)
    {
        if (ProjectileCfgMgr.instance.GetConfig(projectileId) is { } row)
            AddPerformances(row.Performance, row.HitPerformance, row.ThroughPerformance, row.HitRolePerformance, row.EndPerformance);
    }

    public void cacheWeaponPrefab(int gunEffectId)
    {
        if (GunEffectCfgMgr.instance.GetConfig(gunEffectId) is not { } row)
            return;
        // A gun without a model name is dropped whole: its flashes, shell cases and projectile
        // aren't collected either.
        if (PrefabHelper.GetPrefabNameByPrefabShapeId(row.PrefabId) is not { Length: > 0 } model)
            return;
        addToLoadCacheList(PrefabEnum.WeaponModel, model);
        AddPerformances(row.Muzzle, row.Shellcase, row.ReloadPerformance);
        addProjectileRelatedRes(row.Projectile);
        gunfire.UnionWith([row.Muzzle, row.Shellcase, ProjectileCfgMgr.instance.GetConfig(row.Projectile)?.HitPerformance ?? 0]);
    }

    public void addSkillRelatedPrefab(SkillData? skill)
    {
        // A skill without a performance row adds nothing, not even what its effects would bring
        // in.
        if (skill?.SkillPerformance is not { } row)
            return;
        AddPerformances(row.Performance1, row.Performance2, row.Performance3, row.Performance4);
        AddPerformances(row.CastPerformance, row.DelayPerformance, row.WeaponPerformance, row.WarningPerformace);
        foreach (var effect in skill.SkillEffectList)
            addSkillEffectPrefab(effect);
        addProjectileRelatedRes(row.Projectile);
    }

    public void addTalentRelatedPrefab(TalentData talentData)
    {
        foreach (var effect in talentData.SkillEffectList)
            addSkillEffectPrefab(effect);
    }

    public void addSkillEffectPrefab(SkillEffectData effect)
    {
        AddPerformances(effect.EffectActPerformance, effect.EffectSinglePerformance);
        // Add is false when this effect is already being walked further up. If effect 7 sets a
        // trap whose skill contains effect 7, the second visit adds the performances and stops
        // here, leaving the id for the first visit to remove.
        if (effect.ConfigData is not { } row || !openEffects.Add(row.EffectId))
            return;
        // The same column holds a trigger id, a trigger list id, an item id, an NPC id or an
        // effect id, depending on EffectType.
        var linked = (int)row.EffectBase;
        // An effect owned by anything but a skill has no caster, so what it sets up or summons
        // gets no creator.
        var caster = (effect.Owner as SkillData)?.Owner;
        switch (effect.EffectType)
        {
            case SkillEffectType.SetupTrap:
                addTriggerRelatedPrefab(linked, PrefabEnum.Model, caster as BattleCharacterBase);
                break;
            case SkillEffectType.GenerateTrigger:
                foreach (var trigger in SkillTriggersCfgMgr.instance.GetConfigList(linked) ?? [])
                    addTriggerRelatedPrefab(trigger.NewTriggersId, PrefabEnum.Model, caster as BattleCharacterBase);
                break;
            case SkillEffectType.PickupItem:
                AddSkillRow(ItemCfgMgr.instance.GetConfig(linked)?.SkillRelated ?? 0);
                break;
            case SkillEffectType.SummonNpc:
                addNpcRelatedPrefab(linked, caster);
                break;
            case SkillEffectType.TriggerOtherSkillEffect:
                AddEffectRow(linked, effect.Owner);
                break;
        }
        // Taking the id out again lets another path walk this effect, where another caster's skin
        // can give its triggers a different look.
        openEffects.Remove(row.EffectId);
    }

    /// <param name="creator">Its skin decides the trigger's look.</param>
    public void addTriggerRelatedPrefab(int triggerId, PrefabEnum prefabEnum, BattleCharacterBase? creator)
    {
        if (triggerId <= 0 || TriggersCfgMgr.instance.GetConfig(triggerId) is not { } row)
            return;
        // This entity serves to work out the skill and the look from the row, and is dropped
        // afterwards. The creator has to be set before TriggerPerformance is read, since it
        // decides the look.
        var entity = new MapEntity(1, row, default) { Creator = creator };
        addSkillRelatedPrefab(entity.SkillData);
        if (entity.TriggerPerformance is { } look)
        {
            AddPerformances(look.EffectId, look.ContactPerformance, look.SpawnPerformance, look.NextPerformance, look.DestroyPerformance);
            addEntityModelPrefab(look.ModelId, prefabEnum);
            addEntityModelPrefab(look.ModelId2, prefabEnum);
            addEntityModelPrefab(look.ModelNext, prefabEnum);
        }
        // For a mecha, ParaId is a hero's id, and that hero is collected like a fighter, with
        // model, gun, skills and talents.
        if (entity.TriggerType == TRIGGER_TYPE.Mecha && HeroCfgMgr.instance.GetConfig(row.ParaId) is { } mecha)
            addCharacterRelatedPrefab(new(1, default, mecha));
    }

    public void addNpcRelatedPrefab(int npcConfigId, BaseObject? caster)
    {
        if (NpcHeroCfgMgr.instance.GetConfig(npcConfigId, SummonDifficulty) is not { } row)
            return;
        var npc = new Npc(1, default, row) { Summoner = caster };
        addCharacterRelatedPrefab(npc);
        // These two are added even when addCharacterRelatedPrefab gave up because the NPC has no
        // model.
        if (npc.CurrentNpcSkinConfig is { } skin)
            AddPerformances(skin.BrushPerformance, skin.DiePerformance);
    }

    public void addCharacterRelatedPrefab(BattleCharacterBase? character)
    {
        if (character == null)
            return;
        // An NPC is also a BattleCharacterBase, so it is tested first and takes its look from the
        // NPC skin. Without a skin both values are null and count as 0 below.
        var (shape, gun) = character is Npc npc
            ? (npc.CurrentNpcSkinConfig?.ShapeId, npc.CurrentNpcSkinConfig?.GunEffectId)
            : (character.CurrentSkinConfig?.ShapeId, character.CurrentSkinConfig?.GunEffectId);
        // Without a model name the fighter's gun, skills and talents are skipped as well.
        if (PrefabHelper.GetPrefabNameByPrefabShapeId(shape ?? 0) is not { Length: > 0 } model)
            return;
        // Robots are NPCs that load as role models, so they come from the players' folder and at
        // the slower pace that Cache keeps for that kind.
        addToLoadCacheList(character is Npc { NpcType: not EAgentType.Robot } ? PrefabEnum.NpcModel : PrefabEnum.RoleModel, model);
        cacheWeaponPrefab(gun ?? 0);
        foreach (var skill in character.SkillList.Values)
            addSkillRelatedPrefab(skill);
        if (character.TalentList == null)
            return;
        foreach (var talent in character.TalentList.Values)
            addTalentRelatedPrefab(talent);
    }

    private void AddSkillRow(int skillId)
    {
        // The table is asked first, so that no SkillData is built for an id without a row.
        if (skillId > 0 && SkillCfgMgr.instance.Has(skillId))
            addSkillRelatedPrefab(new((uint)skillId, skillId, 1));
    }

    private void AddEffectRow(int effectId, BaseObject? owner)
    {
        if (effectId > 0 && SkillEffectCfgMgr.instance.Has(effectId))
            addSkillEffectPrefab(new((uint)effectId, effectId, 1) { Owner = owner });
    }

    private void AddPerformances(params ReadOnlySpan<int> performanceIds)
    {
        foreach (var id in performanceIds)
            addPerformanceRelatedRes(id);
    }

    private static void AddOnce(List<string> names, string? name)
    {
        if (!string.IsNullOrEmpty(name) && !names.Contains(name))
            names.Add(name);
    }
}

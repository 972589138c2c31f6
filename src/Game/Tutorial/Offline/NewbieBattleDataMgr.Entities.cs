using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Vyr.Battle.Map;
using Vyr.Tables;

namespace Vyr.Tutorial;

// What stands on the map, by fixed id, and whether the hero has got there. Unknown ids are ignored throughout.
public sealed partial class NewbieBattleDataMgr
{
    /// <summary>Metres within which the hero has reached an entity.</summary>
    private const float distance = 1.3f;

    /// <summary>The goal ring counts from its rim; other triggers already from 2.5 times their radius.</summary>
    private const int GoalTriggerId = 850020;

    private const double NearnessFactor = 0.4;

    /// <summary>The entities that one hit destroys, and that aim assist locks on to.</summary>
    public readonly List<uint> targetList = [];

    /// <summary>Pick-ups that the script places, by trigger id. The battle doesn't know them.</summary>
    private readonly Dictionary<int, MapEntity> mapTriggerDic = [];

    /// <summary>Destroyed entities stay here, so that they can come back.</summary>
    private Dictionary<uint, MapEntity> mapEntityDic = [];

    public void InitMapEntity() => Battle.mapEntities = mapEntityDic = MapEntityFactory.CreateLocalEntities(Room.MapConfigData);

    public void InitMapTrigger(IReadOnlyList<int>? triggerId)
    {
        mapTriggerDic.Clear();
        foreach (var id in triggerId ?? [])
            if (TriggersCfgMgr.instance.GetConfig(id) is { } row)
                mapTriggerDic[id] = new((uint)id, row, default) { isNetObject = false };
    }

    public bool TryGetTrigger(int id, [NotNullWhen(true)] out MapEntity? entity) => mapTriggerDic.TryGetValue(id, out entity);

    /// <summary>A trigger that stands elsewhere moves, and a used one is new again.</summary>
    public void SpawnTrigger(int triggerId, Vector3 pos)
    {
        if (!TryGetTrigger(triggerId, out var trigger))
            return;
        trigger.position = pos;
        trigger.commitData();
        trigger.Reset();
    }

    public void DestroyTrigger(int triggerId) => mapTriggerDic.GetValueOrDefault(triggerId)?.Destroy();

    /// <summary>Once per physics step. A trigger without a survival time stands until the script destroys it.</summary>
    public void CountDownTriggers()
    {
        foreach (var trigger in mapTriggerDic.Values)
        {
            if (trigger.survivalTime <= 0)
                continue;
            trigger.survivalTime -= Clock.FrameTime;
            if (trigger.survivalTime <= 0)
                trigger.Destroy();
        }
    }

    public bool TryGetEntity(uint id, [NotNullWhen(true)] out MapEntity? entity) => mapEntityDic.TryGetValue(id, out entity);

    public MapEntity? FindEntity(uint fixedId) => mapEntityDic.GetValueOrDefault(fixedId);

    public bool IsShown(uint fixedId) => FindEntity(fixedId)?.renderCtrl != null;

    public void SpawnEntity(IReadOnlyList<int>? fixedIds)
    {
        foreach (var id in fixedIds ?? [])
            SpawnEntity((uint)id);
    }

    public void SpawnEntity(uint fixedId)
    {
        if (FindEntity(fixedId) is { } entity)
            ResetEntity(entity);
    }

    public void ResetEntity(MapEntity entity)
    {
        entity.Reset();
        entity.HP = MapEntityFactory.LocalHitPoints;
        if (NewbieScene.Instance is { } scene)
            entity.renderCtrl?.onProjectileHitTrigger += scene.OnProjectileHitTriggerHandler;
    }

    public void DestroyEntity(IReadOnlyList<int>? fixedIds)
    {
        foreach (var id in fixedIds ?? [])
            DestroyEntity((uint)id);
    }

    public void DestroyEntity(uint fixedId) => FindEntity(fixedId)?.Destroy();

    /// <summary>False for an empty list.</summary>
    public bool CheckEntityDead(IReadOnlyList<int>? fixedIds)
    {
        if (fixedIds is not { Count: > 0 })
            return false;
        for (var i = 0; i < fixedIds.Count; i++)
            if (!CheckEntityDead((uint)fixedIds[i]))
                return false;
        return true;
    }

    public bool CheckEntityDead(uint fixedId) => FindEntity(fixedId) is not { HP: > 0 };

    public bool CheckDestination(uint fixedId) => DistanceTo(fixedId) <= distance;

    public bool CheckTriggerDestination(uint fixedId, int triggerId) =>
        DistanceTo(fixedId) * (triggerId == GoalTriggerId ? 1 : NearnessFactor) <= Number(TriggerSize(triggerId));

    public bool CheckSkillDestination(uint fixedId, int skillId) =>
        DistanceTo(fixedId) <= SkillCfgMgr.instance.GetConfig(skillId, 1)!.TargetArea;

    /// <summary>For triggers whose size is a width and a depth.</summary>
    public bool CheckSquareTriggerDestination(uint fixedId, int triggerId)
    {
        if (FindEntity(fixedId) is not { } entity)
            return false;
        var size = TriggerSize(triggerId);
        var comma = size.IndexOf(',');
        var offset = Vector3.Abs(HeroPosition - entity.position);
        return offset.X < Number(size[..comma]) / 2 && offset.Z < Number(size[(comma + 1)..]) / 2;
    }

    /// <summary>A projectile hit an entity.</summary>
    public void OnTrigger(SceneObject Invoker, MapEntityCtrl entity)
    {
        if (!targetList.Contains(entity.FixedId) || entity.logicalEntityData is not { } target)
            return;
        target.HP = 0;
        PlayTrigger(entity);
    }

    public void PlayTrigger(MapEntityCtrl? entity)
    {
        if (entity?.logicalEntityData is not { } target)
            return;
        target.Trigger();
        target.TriggerSkill();
    }

    private float DistanceTo(uint fixedId) =>
        FindEntity(fixedId) is { } entity ? Vector3.Distance(entity.position, HeroPosition) : float.PositiveInfinity;

    private static ReadOnlySpan<char> TriggerSize(int triggerId) => TriggersCfgMgr.instance.GetConfig(triggerId)!.TriggerRadius;

    private static float Number(ReadOnlySpan<char> text) => float.Parse(text, CultureInfo.InvariantCulture);
}

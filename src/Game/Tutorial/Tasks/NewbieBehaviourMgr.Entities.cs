using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Tables;
using static Engine.BehaviourTree;

namespace Vyr.Tutorial;

// What stands on the map, by fixed id. A task that can't do without an entity keeps running while there is none.
public sealed partial class NewbieBehaviourMgr
{
    /// <summary>Adds to the entities that one hit destroys.</summary>
    [TreeTask]
    public void SetTargetList(List<int> fixedIDs)
    {
        foreach (var id in fixedIDs)
            Tutorial.targetList.Add((uint)id);
        SucceedIf(fixedIDs.Count > 0);
    }

    [TreeTask]
    public void SetPlayer(int fixedId)
    {
        if (Entity(fixedId) is not { } entity)
            return;
        NewbieScene.Instance?.PlayerPosition(entity.position);
        Succeed();
    }

    [TreeTask]
    public void SpawnEntity(List<int> fixedIds)
    {
        Tutorial.SpawnEntity(fixedIds);
        SucceedIf(fixedIds.Count > 0);
    }

    [TreeTask]
    public void SpawnEntity(int fixedIds) => SpawnEntity([fixedIds]);

    [TreeTask]
    public void DestroyEntity(List<int> fixedIds)
    {
        Tutorial.DestroyEntity(fixedIds);
        SucceedIf(fixedIds.Count > 0);
    }

    [TreeTask]
    public void DestroyEntity(int fixedIds) => DestroyEntity([fixedIds]);

    /// <summary>Takes everything off the map without a sound, so that each lesson spawns only what it needs.</summary>
    [TreeTask]
    public void HideAllEntities()
    {
        foreach (var entity in BattleDataMgr.instance!.mapEntities.Values)
            entity.RecycleModel();
        Succeed();
    }

    [TreeTask]
    public void SpawnTrigger(int triggerId, int fixedId)
    {
        if (Entity(fixedId) is not { } entity)
            return;
        Tutorial.SpawnTrigger(triggerId, entity.position);
        Succeed();
    }

    [TreeTask]
    public void DestroyTriggerEntity(int triggerId)
    {
        Tutorial.DestroyTrigger(triggerId);
        Succeed();
    }

    /// <summary>The hero takes a grenade from the trigger, unless it can carry no more.</summary>
    [TreeTask]
    public void TriggerDetect(int triggerId)
    {
        if (!Tutorial.TryGetTrigger(triggerId, out var trigger))
            return;
        Succeed();
        var carried = Hero.owner?.GetBombInfo(NewbieBattleDataMgr.GrenadeId)?.remained ?? 0;
        if (carried >= GlobalVarCfgMgr.MAX_CARRY_GRENADE_NUM)
            return;
        if (ItemCfgMgr.instance.GetConfig(NewbieBattleDataMgr.GrenadeId) is not { } item)
            return;
        var pickup = AgentActionFactory.Create<AgentActionPickup>();
        pickup.PickupItem = new(GlobalVarCfgMgr.GRENADE_ITEMID, item) { amount = 1 };
        Hero.ActionAdd(pickup);
        trigger.Trigger();
        trigger.TriggerSkill();
    }

    [TreeTask] public void CheckEntityDead(List<int> fixedIds) => SucceedIf(Tutorial.CheckEntityDead(fixedIds));
    [TreeTask] public void CheckEntityDead(int fixedId) => SucceedIf(Tutorial.CheckEntityDead((uint)fixedId));

    [TreeTask] public void CheckDestination(int fixedID) => SucceedIf(CheckTriggerDestination(fixedID));
    [TreeTask] public bool CheckTriggerDestination(int fixedID) => Tutorial.CheckDestination((uint)fixedID);
    [TreeTask] public bool CheckSkillDestination(int skillId, int fixedId) => Tutorial.CheckSkillDestination((uint)fixedId, skillId);

    [TreeTask]
    public void CheckTriggerDestination(int triggerId, int fixedID) =>
        SucceedIf(Tutorial.CheckTriggerDestination((uint)fixedID, triggerId));

    [TreeTask]
    public void CheckSquareTriggerDestination(int triggerId, int fixedID) =>
        SucceedIf(Tutorial.CheckSquareTriggerDestination((uint)fixedID, triggerId));
}

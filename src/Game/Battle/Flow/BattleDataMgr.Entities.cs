using Vyr.Battle.Actors;
using Vyr.Battle.Map;
using Vyr.Battle.Weapons;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Battle.Flow;

/// <summary>Map entities: triggers and pickups.</summary>
public sealed partial class BattleDataMgr
{
    /// <summary>The only trigger row whose spawn is announced.</summary>
    private const uint MechaTriggerRow = 890012;

    public void NewTriggerInit(OutNewTrigger data)
    {
        if (CreateEntity(data) is { } entity)
            Place(entity, data);
    }

    public void UpdateTriggerGenerateByPlayer(OutPutTrigger data)
    {
        if (FindFighter(data.playerId) is not { } creator || CreateEntity(data.trigger) is not { } entity)
            return;
        entity.Creator = creator;
        Place(entity, data.trigger);
    }

    public void UpdateEntityState(OutTriggerContacted data) => mapEntities.GetValueOrDefault(data.triggerId)?.Trigger();

    public void TriggerSkillCast(OutTrigger data)
    {
        if (!mapEntities.TryGetValue(data.triggerId, out var entity))
            return;
        if (entity.SkillData is { } skill && !casts.TryAdd(data.skillId, skill.NewCast()))
            Log.Write(LogLevel.ERROR, "Trigger skill cast id {0} duplicate!", data.skillId);

        // Casting uses one up.
        entity.TriggerTimes = data.remainTimes + 1;
        entity.TriggerSkill();
    }

    public void OnTriggerHpChange(OutTriggerHpChange data) => mapEntities.GetValueOrDefault(data.id)?.HP = (int)data.hp;

    public void OnTriggerWarn(OutWarnNewTrigger data)
    {
        if (data.triggerId == MechaTriggerRow)
            WarnTrigger.Raise(data.countDownTime);
    }

    public void TriggerDestroy(OutTriggerDestory data)
    {
        if (!mapEntities.TryGetValue(data.id, out var entity))
            return;
        if (!entity.isNeedToReset)
            mapEntities.Remove(data.id);
        DestroyTrigger.Raise(entity);

        LeaveBehind(entity);
        entity.Destroy();
    }

    /// <summary>Physics reports no exit from a collider that is switched off.</summary>
    private void LeaveBehind(MapEntity entity)
    {
        if (entity.renderCtrl is { IsDestroyed: false } view)
            BattleHero?.AgentHumanCtrl.OrNull()?.LeaveTrigger(view);
    }

    public void ObtainItem(OutObtainItem data)
    {
        if (ItemCfgMgr.instance.GetConfig((int)data.itemId) is not { } row)
            return;
        var item = new ItemData(data.itemId, row) { amount = data.amount };
        GiveInput(FindFighter(data.playerId), CHARACTER_ACTION.ACTION_PICKUP, data: item);
    }

    private MapEntity? CreateEntity(OutNewTrigger data)
    {
        if (mapEntities.ContainsKey(data.id) || TriggersCfgMgr.instance.GetConfig((int)data.triggerId) is not { } row)
            return null;
        var entity = mapEnityPool.Request();
        entity?.InitMapEntity(data.id, row, new(data.locX, data.locH, data.locY));
        return entity;
    }

    private void Place(MapEntity entity, OutNewTrigger data)
    {
        entity.Camp = (CAMP_ENUM)data.campId;
        entity.HP = (int)data.hp;
        entity.RotationAngle = data.rotate;
        entity.InitModel();
        mapEntities.Add(data.id, entity);
    }
}

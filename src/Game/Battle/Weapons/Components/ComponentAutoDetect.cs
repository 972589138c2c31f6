using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Map;
using Vyr.Tutorial;

namespace Vyr.Battle.Weapons;

/// <summary>
/// Aim assist: locks an enemy in a sector around the aim and keeps it while it stays there. All measures are on the ground plane.
/// </summary>
public sealed class ComponentAutoDetect : CBehaviourBase
{
    private const float RayMargin = 0.03f;

    private readonly RaycastHits m_RayCaster = new();
    private AgentHuman Owner = null!;

    protected override void WhenCreated() => Owner = Get<AgentHuman>()!;

    /// <summary>With a lock, <paramref name="dir"/> becomes the vector from the muzzle to the target, not normalised.</summary>
    public void GetWeaklockDir(ref Vector3 dir)
    {
        // A scope locks through its own aim line.
        if (Owner.WeaponComponent?.GetCurrentGun() is not ({ } gun and not WeaponSniper))
            return;
        var target = Owner.Target;
        LockTarget(ref target, gun.ShootPos, dir, gun.FireRange, gun.AssitAimAngle * 0.5f, gun.projectileSettings.projectilePass);
        Owner.Target = target;
        if (target != null)
            dir = Utils.NewY(target.Position - gun.ShootPos, 0);
    }

    /// <summary>Takes the first candidate, not the best. Only a new target is tested for map entities in the line of fire.</summary>
    public void LockTarget(ref Agent? target, Vector3 origin, Vector3 dir, float lockRange, float weakLockAngle, float projectilePass)
    {
        var sector = new Sector(origin, dir, lockRange, weakLockAngle);
        if (target.IsAlive())
        {
            if (!sector.Locks(target))
                target = null;
            return;
        }
        target = FindFighter(sector) ?? FindPracticeTarget(sector);
        if (target != null && IsBlocked(sector, projectilePass))
            target = null;
    }

    public bool checkTargetForLock(Agent agent, Vector3 origin, Vector3 dir, float lockRange, float weakLockAngle) =>
        new Sector(origin, dir, lockRange, weakLockAngle).Contains(agent);

    /// <summary>A new target must be on the aim ray itself; walls don't count.</summary>
    public void LockTargetIgnoreCollision(ref Agent? target, Vector3 origin, Vector3 dir, float distance, float weakLockAngle,
        float projectilePass = 0)
    {
        if (Agent.IsValidTarget(target))
        {
            if (!checkTargetForLock(target!, origin, dir, distance, weakLockAngle))
                target = null;
            return;
        }
        target = null;
        m_RayCaster.Raycast(origin, dir, distance + RayMargin, CollisionUtil.Actor);
        for (var i = 0; i < m_RayCaster.Count && target == null; i++)
        {
            var fighter = m_RayCaster[i].IsTrigger ? null : m_RayCaster[i].Object.GetInParents<AgentHuman>();
            if (Agent.IsValidTarget(fighter) && fighter!.IsEnemy(Owner))
                target = fighter;
        }
    }

    /// <summary>Lists the first map entity of each model within a radius.</summary>
    public void DetectMapEnity(Agent detector, float radius, ref Dictionary<int, MapEntity>? entities)
    {
        if (BattleDataMgr.instance?.mapEntities is not { Count: > 0 } all)
            return;
        entities ??= [];
        entities.Clear();
        foreach (var entity in all.Values)
            if (entity.renderCtrl.OrNull() is { } view && Utils.NewY(view.Position - detector.Position, 0).Length() <= radius)
                entities.TryAdd((int)view.modelId, entity);
    }

    private Agent? FindFighter(in Sector sector)
    {
        if (BattleDataMgr.instance is not { } battle)
            return null;
        foreach (var fighter in battle.mapCharacters.Values)
            if (fighter.agent is AgentHuman human && sector.Locks(human) && human.IsEnemy(Owner))
                return human;
        return null;
    }

    private static Agent? FindPracticeTarget(in Sector sector)
    {
        if (NewbieScene.Instance.IsAlive())
            foreach (var id in NewbieBattleDataMgr.Instance.targetList)
                if (NewbieBattleDataMgr.Instance.TryGetEntity(id, out var entity) && sector.Locks(entity?.renderCtrl))
                    return entity!.renderCtrl;
        if (TrainingCampScene.Instance.OrNull()?.allEntities?.TargetMarksList is not { } marks)
            return null;
        foreach (var mark in marks)
            if (sector.Locks(mark.renderCtrl))
                return mark.renderCtrl;
        return null;
    }

    private bool IsBlocked(in Sector sector, float projectilePass)
    {
        m_RayCaster.Raycast(sector.Origin, sector.Direction, sector.Range, CollisionUtil.RaycastProjectile);
        for (var i = 0; i < m_RayCaster.Count; i++)
        {
            var hit = m_RayCaster[i];
            if (!hit.IsTrigger && hit.Object.GetInParents<MapEntityCtrl>() is { } view && !ShotCast.Penetrates(view, projectilePass))
                return true;
        }
        return false;
    }

    private readonly record struct Sector(Vector3 Origin, Vector3 Direction, float Range, float HalfAngle)
    {
        public bool Locks(Agent? agent) => Agent.IsValidTarget(agent) && Contains(agent!);

        public bool Contains(Agent agent)
        {
            var offset = Utils.NewY(agent.Position - Origin, 0);
            return offset.Length() <= Range && Mathx.Angle(Direction, offset) <= HalfAngle;
        }
    }
}

/*
 * Connects one fighter's state to its animated body in two ways. Position, top speed, actions and
 * the gun's fire rate arrive through triggers, which Activate subscribes to and Recycle leaves
 * again; movement and aim are polled from the fighter in EachFrame. Both ways end in calls on
 * animCtrl, which WhenCreated has to fetch first. Recycle can only undo the fighter's
 * subscriptions while Owner.logicalData is still set.
 */
using Vyr.Battle.Skills;
using Vyr.Battle.Weapons;
using Vyr.Rendering;

namespace Vyr.Battle.Actors;

/// <summary>The animation driver: turns the logical fighter's actions and state into requests to its <see cref="SimActor"/>.</summary>
public sealed partial class ComponentAnim : CBehaviourBase
{
    [NotAuthored] public AgentHuman Owner = null!;
    [NotAuthored] public SimActor animCtrl = null!;

    /// <summary>
    /// Stop has to work on its default value too, because Recycle and StartReloadEffect call it
    /// even when no reload effect has ever played.
    /// </summary>
    private PlayingEffect m_ReloadEffect;

    // The gun in hand may have changed by the time of recycling.
    private GunData? watchedGun;

    public SimActor GetAnimSim() => animCtrl;

    public override void Activate()
    {
        if (Owner.logicalData is not { } fighter)
            return;
        // The trigger reports only later changes, so the starting speed is copied by hand. CSpd
        // leaves out the factors for aiming and collisions; the next raise of MaxMoveSpeedTrigger
        // brings the full product.
        animCtrl.maxMoveSpeed = fighter.CSpd;
        fighter.ActionHandler.Add(HandleAction);
        fighter.PosChangeTrigger.Add(UpdateServerPos);
        fighter.MaxMoveSpeedTrigger.Add(UpdateMoveSpeed);
        watchedGun = fighter.GetGunInfo();
        watchedGun?.FireSpeedTrigger.Add(updateFireSpd);
    }

    public override void Recycle()
    {
        stopReloadEffect();
        resetAnimatorParams();
        // Done before the check for a fighter, so the gun is released even when the fighter is
        // already gone.
        watchedGun?.FireSpeedTrigger.Remove(updateFireSpd);
        watchedGun = null;
        if (Owner.logicalData is not { } fighter)
            return;
        fighter.ActionHandler.Remove(HandleAction);
        fighter.PosChangeTrigger.Remove(UpdateServerPos);
        fighter.MaxMoveSpeedTrigger.Remove(UpdateMoveSpeed);
    }

    public void UpdateServerPos(Vector3 pos) => animCtrl.SetPosition(pos);

    public void UpdateMoveSpeed(float speed) => animCtrl.maxMoveSpeed = speed;

    public void updateFireSpd(float data) => animCtrl.UpdateWeaponFireSpd();

    public void SetWeaponRelatedHook(WeaponBase weapon) => animCtrl.SetWeaponRelatedHook(weapon);

    /// <summary>Stops all layers and clears every flag and trigger; numbers keep their values.</summary>
    public void resetAnimatorParams()
    {
        animCtrl.resetAnimatorParams();
        var animator = animCtrl.animator;
        foreach (var parameter in animator.Parameters)
        {
            if (parameter.Kind == ParameterKind.Bool)
                animator.SetBool(parameter.Hash, false);
            else if (parameter.Kind == ParameterKind.Trigger)
                animator.ResetTrigger(parameter.Hash);
        }
    }

    public void stopReloadEffect() => m_ReloadEffect.Stop();

    protected override void WhenCreated()
    {
        Owner = Get<AgentHuman>()!;
        animCtrl = Get<SimActor>()!;
    }

    protected override void EachFrame()
    {
        if (Owner.logicalData is not { } fighter)
            return;
        var cast = fighter.IsActionSkill ? fighter.CurrentCast : null;
        // One source of movement wins per frame: the running skill, then the fighter's own
        // direction, then the walk to TargetPos. An unfinished walk resumes once the other two
        // end.
        if (cast is { IsMoving: true })
            MoveInSkill(cast);
        else if (fighter.IsMoving)
            animCtrl.MoveTowards(fighter.MoveDir);
        else if (!fighter.IsMoveto)
            WalkToTarget(fighter);

        if (fighter.IsAiming)
        {
            animCtrl.AimAt(fighter.DestAimDir);
            animCtrl.UpdateFireDir();
        }
        if (cast is { IsRotating: true })
            animCtrl.RotateToDir(cast.ActionRotateDir);
    }

    private void WalkToTarget(BattleCharacterBase fighter)
    {
        // MoveTo's result becomes the arrival flag, so once it is true EachFrame no longer calls
        // this until the flag is cleared again.
        fighter.IsMoveto = animCtrl.MoveTo(fighter.TargetPos);
        if (fighter.IsMoveto)
            animCtrl.StopMove();
    }

    private void MoveInSkill(SkillActionData cast) =>
        animCtrl.SkillActionMoveTowards(cast.ActionMoveDir, cast.SkillOwner?.SkillPerformance?.Separate > 0);

    private void StartReloadEffect()
    {
        // Stopped before the checks below, so reloading a gun without an effect still ends the
        // previous one.
        stopReloadEffect();
        var gun = Owner.WeaponComponent?.GetCurrentWeapon()?.LogicalData as GunData;
        if (gun?.GunEffectConfig is not { ReloadPerformance: > 0 and var performanceId })
            return;
        if (SkillEffectCache.Instance?.GetEffectByPerformanceId(performanceId, true) is not { } effect)
            return;
        m_ReloadEffect = new(effect.Get<PoolableParticleRecycle>());
        Owner.AttachEffectByPerformanceId(performanceId, effect);
    }
}

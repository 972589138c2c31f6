namespace Vyr.Battle.Actors;

/// <summary>What each action does to the body.</summary>
public sealed partial class ComponentAnim
{
    public void HandleAction(AgentAction action)
    {
        // Shots and casts are clip events, so a fighter off screen must keep moving too.
        animCtrl.animator.Culling = AnimatorCulling.Always;
        switch (action)
        {
            case AgentActionMove move:
                animCtrl.MoveTowards(move.Dir);
                break;
            case AgentActionStopMoving:
                animCtrl.StopMove();
                break;
            case AgentActionDeath or AgentActionFakeDeath:
                StandStill();
                animCtrl.Dead();
                break;
            case AgentActionInjury:
                animCtrl.Injury();
                break;
            case AgentActionResetStatus reset:
                Respawn(reset.Position);
                break;
            case AgentActionReborn reborn:
                Respawn(reborn.Position);
                break;
            default:
                HandleGunAction(action);
                HandleSkillAction(action);
                break;
        }
        action.SetSuccess();
    }

    /// <summary>Turns the fighter at once to where the skill goes.</summary>
    public void startAbilityAction(AgentActionAbility action)
    {
        if (action.CurrentSkillAction is not { } skillAction)
            return;
        if (!Utils.IsTooSmall(skillAction.StartDir))
            animCtrl.RotateToDir(Utils.NewY(skillAction.StartDir, 0));
        else if (!Utils.IsTooSmall(skillAction.DestPos))
            animCtrl.RotateToDir(Utils.NewY(skillAction.DestPos - Owner.Position, 0));
    }

    public void activeAbilityAction(AgentActionAbility action)
    {
        if (action.CurrentSkillAction is not { SkillOwner: { IsDisplaceSkill: true } skill } skillAction)
            return;
        if (skill.GetSkillEffectByType(SkillEffectType.Displacement)?.ConfigData is { } effect)
            animCtrl.StartDisplace(skillAction.StartDir, effect.EffectBase, skillAction.ConfigData.ActiveTime / 1000f);
    }

    public void finishAbilityAction(AgentActionAbility action)
    {
        animCtrl.DoAbilitesAction(E_AbilitiesActionID.stop);
        if (action.CurrentSkillAction?.SkillOwner is { IsDisplaceSkill: true })
            animCtrl.StopDisplace();
    }

    public void cancelAbilityAction(AgentActionAbility action) => finishAbilityAction(action);

    private void HandleGunAction(AgentAction action)
    {
        switch (action)
        {
            case AgentActionAim aim:
                animCtrl.StopReload();
                animCtrl.StartAim(aim.Dir);
                break;
            case AgentActionSniperAim aim:
                animCtrl.StopReload();
                animCtrl.StartAim(aim.Dir);
                break;
            case AgentActionAimLeave:
                animCtrl.EnableAim(false);
                break;
            case AgentActionSniperAimLeave:
                animCtrl.UpdateFireDir();
                animCtrl.EnableAim(false);
                animCtrl.StopFire();
                break;
            case AgentActionAutoFire fire:
                animCtrl.StopReload();
                animCtrl.AutoFire(fire.Dir);
                animCtrl.UpdateFireDir();
                break;
            case AgentActionFire fire:
                animCtrl.StopReload();
                animCtrl.UpdateFireDir();
                animCtrl.SemiAutoFire(fire.Dir);
                break;
            case AgentActionFireLeave or AgentActionAutoFireLeave:
                animCtrl.StopFire();
                break;
            case AgentActionReload:
                animCtrl.Reload();
                StartReloadEffect();
                break;
            case AgentActionReloadLeave:
                stopReloadEffect();
                animCtrl.StopReload();
                break;
            case AgentActionSwitchGun:
                animCtrl.ChangeWeapon();
                break;
        }
    }

    private void HandleSkillAction(AgentAction action)
    {
        switch (action)
        {
            case AgentActionAbilityStart start:
                animCtrl.StopReload();
                startAbilityAction(start);
                break;
            case AgentActionAbilityActive active:
                activeAbilityAction(active);
                break;
            case AgentActionAbilityFinish finish:
                finishAbilityAction(finish);
                animCtrl.SkillActionStopMove();
                break;
            case AgentActionAbilityCancel cancel:
                cancelAbilityAction(cancel);
                animCtrl.SkillActionStopMove();
                break;
            case AgentActionAbilityMoveStart when Owner.logicalData?.CurrentCast is { } cast:
                MoveInSkill(cast);
                break;
            case AgentActionAbilityMoveStop:
                animCtrl.SkillActionStopMove();
                break;
            case AgentActionAbilityRotateStart when Owner.logicalData?.CurrentCast is { } cast:
                animCtrl.RotateToDir(cast.ActionRotateDir);
                break;
            case AgentActionAbilityCastSkillNext { CurrentSkillAction: { SkillOwner.IsDisplaceSkill: false } cast }:
                animCtrl.RotateToDir(cast.StartDir);
                break;
        }
    }

    private void StandStill()
    {
        animCtrl.StopAllMotion();
        animCtrl.EnableAim(false);
    }

    /// <param name="position">Zero keeps the fighter where it is.</param>
    private void Respawn(Vector3 position)
    {
        StandStill();
        animCtrl.resetAnimatorParams();
        if (position != Vector3.Zero)
            Owner.PlaceOnGround(position);
        animCtrl.Reborn();
    }
}

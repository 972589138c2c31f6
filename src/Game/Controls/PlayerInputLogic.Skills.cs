using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Skills;
using Vyr.Lobby;
using Vyr.Tables;
using static Vyr.Controls.E_PlayerStateId;

namespace Vyr.Controls;

// The commands that cast: skills, the roll, planting and defusing. The buttons and the server check cooldowns.
public partial class PlayerInputLogic
{
    /// <summary>How far a thrown skill goes without a target, as a fraction of its range.</summary>
    private const float BlindThrowReach = 0.1f;

    /// <summary>The skill stick's thumb lies in the cancel area.</summary>
    private bool m_SkillAimingCancel;

    public virtual void CastSkill(Vector3 dir) => CastSkill(dir, Fighter.CurrentSkill);

    /// <param name="dir">Zero lets the skill find its own target.</param>
    public virtual void CastSkill(Vector3 dir, SkillData? skill)
    {
        if (skill is not { isActionSkill: true } || checkSkillForbidden(skill) || LacksCharge(skill))
            return;
        if (IsZero(dir))
            pickSkillTarget(skill, ref dir);
        RequestCast(skill, dir);
    }

    public void castSKill(SkillData? skill) => CastSkill(HumanAgent.Forward, skill);

    public bool checkSkillForbidden(SkillData skill) => skill.IsForbiddenFor(Fighter);

    /// <summary>Towards the nearest valid target in range, else straight ahead.</summary>
    public void pickSkillTarget(SkillData skill, ref Vector3 dir)
    {
        var isThrown = skill.CastCategory == CastCategory.OffsetRange;
        var way = NearestTarget(skill) is { } target ? Utils.NewY(target.Position - HumanAgent.Position, 0) : (Vector3?)null;
        var ahead = Utils.NewY(HumanAgent.Forward, 0);
        // A friendly skill finds the caster itself: a throw lands at its feet, but zero is no direction.
        if (isThrown)
            dir = way / skill.TargetRange ?? ahead * BlindThrowReach;
        else
            dir = way is { } offset && !IsZero(offset) ? Mathx.Normalize(offset) : ahead;
    }

    private Agent? NearestTarget(SkillData skill)
    {
        if (BattleDataMgr.instance is not { } battle)
            return null;
        Agent? nearest = null;
        var best = skill.TargetRange;
        foreach (var (_, fighter) in battle.mapCharacters)
        {
            var wrongCamp = fighter.IsEnemy ? E_SkillTargetCamp.Friend : E_SkillTargetCamp.Enemy;
            if (fighter.agent is not { } agent || !Agent.IsValidTarget(agent) || skill.TargetCamp == wrongCamp)
                continue;
            var distance = Vector3.Distance(HumanAgent.Position, agent.Position);
            if (distance >= best)
                continue;
            nearest = agent;
            best = distance;
        }
        return nearest;
    }

    public void SkillJoystickStart(Vector3 dir, SkillData? skill)
    {
        if (skill is not { IsAiming: false })
            return;
        // A pause leaves the mark set when no skill was being aimed.
        m_SkillAimingCancel = false;
        if (IsZero(dir))
            pickSkillTarget(skill, ref dir);
        skill.BeginAim(dir);
        var action = AgentActionFactory.Create<AgentActionSkillAim>();
        action.Dir = dir;
        action.skillData = skill;
        HumanAgent.ActionAdd(action);
    }

    public void skillJoystickMove(Vector3 dir, SkillData? skill)
    {
        if (skill is { IsAiming: true })
            skill.AimingDir = IsZero(dir) ? skill.StartDir : dir;
    }

    /// <summary>Casts where the stick last pointed, unless it was cancelled.</summary>
    public void skillJoystickStop(Vector3 dir, SkillData? skill)
    {
        if (skill == null)
            return;
        var isCancel = m_SkillAimingCancel || !skill.IsAiming;
        m_SkillAimingCancel = false;
        skill.IsAiming = false;
        var action = AgentActionFactory.Create<AgentActionSkillAimLeave>();
        action.Dir = skill.AimingDir;
        action.skillData = skill;
        action.isCancel = isCancel;
        HumanAgent.ActionAdd(action);
        if (!isCancel)
            CastSkill(skill.AimingDir, skill);
    }

    public void SkillJoystickCancel(bool status) => m_SkillAimingCancel = status;

    /// <summary>The way the fighter walks, else the way it faces.</summary>
    public void StartRolling()
    {
        if (Fighter.SubSkillTwo is not { } skill || checkSkillForbidden(skill))
            return;
        if (LacksCharge(skill))
        {
            var tip = Language.GetValue("FlyTextTips_StaminaLast");
            Model.instance().BattleHeroTipsUpdate.Dispatch(HumanAgent.Object, E_FlyTextType.tips, tip, default);
            return;
        }
        RequestCast(skill, CheckState(Move) ? Mathx.Normalize(Fighter.MoveDir) : HumanAgent.Forward);
    }

    public void putCFourBomb() => CastModeSkill(E_MapModeSkillType.PutCFourBomb, "Character cannot cast put CFour Bomb skill!");
    public void digCFourBomb() => CastModeSkill(E_MapModeSkillType.DigCFourBomb, "Character cannot cast dig CFour Bomb skill!");

    public void requestThrowBombAction()
    {
        if (RunningCast?.CurrentSkillAction?.SkillOwner is { IsMapModeSkill: true, MapModeSkillType: E_MapModeSkillType.PutCFourBomb })
            CommitStates(GeneralIdle);
        HumanAgent.ActionAdd<AgentActionRequestThrowBomb>();
    }

    private void CastModeSkill(E_MapModeSkillType type, string errorWhenMissing)
    {
        if (Fighter.GetModeSkillByType(type) is not { } skill)
            Log.Write(LogLevel.ERROR, errorWhenMissing);
        else if (!LacksCharge(skill) && !Fighter.CheckForbidden(E_InterruptActionType.ModelSkill))
            RequestCast(skill, HumanAgent.Forward);
    }

    /// <summary>The action layer refuses a cast during a gun switch, but the request would still stop the movement.</summary>
    private void RequestCast(SkillData skill, Vector3 dir)
    {
        if (CheckState(Switch) || skill.SkillActionConfig == null)
            return;
        var cast = skill.NewCast(dir);
        cast.targets = [.. skill.targets];
        skill.targets.Clear();
        CommitStates(AbilityAction, cast);
    }

    private static bool LacksCharge(SkillData skill) => skill is { IsChargeSkill: true, CurrentChargeTimes: < 1 };

    private static bool IsZero(Vector3 dir) => PlayerState.IsZero(dir);
}

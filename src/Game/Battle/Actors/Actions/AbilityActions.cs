using Vyr.Battle.Skills;
using Vyr.Controls;
using static Vyr.Battle.Actors.AgentActionFactory;

namespace Vyr.Battle.Actors;

public sealed class AgentActionSkillAim() : AgentAction(E_Type.SkillAim)
{
    public Vector3 Dir;
    public SkillData? skillData;

    public override void Reset()
    {
        Dir = default;
        skillData = null;
    }
}

public sealed class AgentActionSkillAimLeave() : AgentAction(E_Type.SkillAimLeave)
{
    public Vector3 Dir;
    public SkillData? skillData;

    /// <summary>The aim ends without a cast.</summary>
    public bool isCancel;

    public override void Reset()
    {
        Dir = default;
        skillData = null;
        isCancel = false;
    }
}

/// <summary>One phase of a cast.</summary>
public abstract class AgentActionAbility(E_Type type) : AgentAction(type)
{
    public object? ParamData;
    public SkillActionData? CurrentSkillAction;

    public override void Reset()
    {
        ParamData = null;
        CurrentSkillAction = null;
    }
}

public sealed class AgentActionAbilityStart() : AgentActionAbility(E_Type.AbilityStart);

public sealed class AgentActionAbilityActive() : AgentActionAbility(E_Type.AbilityActive);

public sealed class AgentActionAbilityRecover() : AgentActionAbility(E_Type.AbilityRecover);

public sealed class AgentActionAbilityFinish() : AgentActionAbility(E_Type.AbilityFinish);

public sealed class AgentActionAbilityCancel() : AgentActionAbility(E_Type.AbilityCancel);

public sealed class AgentActionAbilityImmediately() : AgentAction(E_Type.AbilityImmediately)
{
    public object? ParamData;
    public SkillData? skillData;

    public override void Reset()
    {
        ParamData = null;
        skillData = null;
    }
}

public sealed class AgentActionAbilityWarn() : AgentAction(E_Type.AbilityWarning)
{
    public object? ParamData;
    public SkillData? skillData;
    public SkillActionData? CurrentSkillAction;

    public override void Reset()
    {
        ParamData = null;
        skillData = null;
        CurrentSkillAction = null;
    }
}

public sealed class AgentActionAbilityMoveStart() : AgentAction(E_Type.AbilityMoveStart)
{
    public SkillData? CurrentSkill;

    public override void Reset() => CurrentSkill = null;
}

public sealed class AgentActionAbilityMoveStop() : AgentAction(E_Type.AbilityMoveStop)
{
    public object? ParamData;
    public SkillData? CurrentSkill;

    public override void Reset()
    {
        ParamData = null;
        CurrentSkill = null;
    }
}

public sealed class AgentActionAbilityRotateStart() : AgentAction(E_Type.AbilityRotateStart)
{
    public SkillData? CurrentSkill;

    public override void Reset() => CurrentSkill = null;
}

/// <summary>The moment at which a skill leaves the hand.</summary>
public sealed class AgentActionAbilityPerCast() : AgentAction(E_Type.AbilityPerCast)
{
    public Vector3 Dir;
    public SkillActionData? CurrentSkillAction;

    public override void Reset()
    {
        Dir = default;
        CurrentSkillAction = null;
    }
}

public sealed class AgentActionAbilityCastSkillNext() : AgentAction(E_Type.AbilityCastSkillNext)
{
    public Vector3 Dir;
    public SkillActionData? CurrentSkillAction;

    public override void Reset()
    {
        Dir = default;
        CurrentSkillAction = null;
    }
}

public sealed class AgentActionChangeAbilityState() : AgentAction(E_Type.ChangeAbilityState)
{
    public PlayerActionState.ActionState State;

    public override void Reset() => State = default;
}

using Vyr.Controls;
using static Vyr.Battle.AgentActionFactory;

namespace Vyr.Battle;

public sealed class AgentActionSkillAim() : AgentAction(E_Type.SkillAim)
{
    public Vector3 Dir;
    public SkillData? skillData;
}

public sealed class AgentActionSkillAimLeave() : AgentAction(E_Type.SkillAimLeave)
{
    public Vector3 Dir;
    public SkillData? skillData;

    /// <summary>The aim ends without a cast.</summary>
    public bool isCancel;
}

/// <summary>One phase of a cast.</summary>
public abstract class AgentActionAbility(E_Type type) : AgentAction(type)
{
    public object? ParamData;
    public SkillActionData? CurrentSkillAction;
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
}

public sealed class AgentActionAbilityWarn() : AgentAction(E_Type.AbilityWarning)
{
    public object? ParamData;
    public SkillData? skillData;
}

public sealed class AgentActionAbilityMoveStart() : AgentAction(E_Type.AbilityMoveStart)
{
    public SkillData? CurrentSkill;
}

public sealed class AgentActionAbilityMoveStop() : AgentAction(E_Type.AbilityMoveStop)
{
    public object? ParamData;
    public SkillData? CurrentSkill;
}

public sealed class AgentActionAbilityRotateStart() : AgentAction(E_Type.AbilityRotateStart)
{
    public SkillData? CurrentSkill;
}

/// <summary>The moment at which a skill leaves the hand.</summary>
public sealed class AgentActionAbilityPerCast() : AgentAction(E_Type.AbilityPerCast)
{
    public Vector3 Dir;
    public SkillActionData? CurrentSkillAction;
}

public sealed class AgentActionAbilityCastSkillNext() : AgentAction(E_Type.AbilityCastSkillNext)
{
    public Vector3 Dir;
    public SkillActionData? CurrentSkillAction;
}

public sealed class AgentActionChangeAbilityState() : AgentAction(E_Type.ChangeAbilityState)
{
    public PlayerActionState.ActionState State;
}

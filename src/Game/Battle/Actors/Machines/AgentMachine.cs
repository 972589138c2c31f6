using Vyr.Battle.Skills;
using Vyr.Rendering;

namespace Vyr.Battle.Actors;

/// <summary>What bosses and turrets share: they stand still, have no movement simulation, and act only on the server's inputs.</summary>
public abstract class AgentMachine : Agent
{
    /// <summary>Where it faced when it entered the battle.</summary>
    protected Vector3 startDir;

    private readonly Queue<ServerCharacterInput> serverInputs = [];
    private bool isAlive = true;

    public ComponentSkillLauncher skillLauncher { get; set; } = null!;

    public ComponentAnimatorOverride animatorOverride { get; set; } = null!;

    public override bool IsAlive => isAlive;

    public override bool IsVisible => Body is { isVisible: true };

    public override bool IsInvulnerable => throw new NotSupportedException("Invulnerability is not implemented for machines.");

    protected abstract ComponentRootRenderer? Body { get; }

    /// <summary>The most inputs that are executed in one frame.</summary>
    protected abstract int max_frame { get; }

    public Npc? GetLogicData() => agentLogicData as Npc;

    public override void ShowModel(bool show) => Body?.Show(show);

    public override void Highlight(bool on) => Body?.Highlight(on);

    public override void KnockDown(AgentHuman? humanAttacker, Vector3 direction) =>
        throw new NotSupportedException("Knock-downs are not implemented for machines.");

    public sealed override void AfterPrefabAwake()
    {
        var npc = GetLogicData() ?? throw new InvalidOperationException($"{Name} is bound to no NPC.");
        isAlive = true;
        Camp = (CAMP_ENUM)npc.campId;
        startDir = Forward;
        skillLauncher = Object.GetOrAdd<ComponentSkillLauncher>();
        animatorOverride = Object.GetOrAdd<ComponentAnimatorOverride>();
        FindParts();
        npc.ActionHandler.Add(HandleAction);
        npc.SkillEffectActiveTrigger.Add(HandleSkillEffectActive);
        npc.SkillBuffEffectActiveTrigger.Add(HandleSkillBuffEffectActive);
        npc.NetInputEvent.Add(HandleNetInput);
        ActivateParts();
        ShowBrushEffect();
    }

    public override void Recycle()
    {
        base.Recycle();
        ForgetVisibility();
        RecycleOtherParts();
        serverInputs.Clear();
        if (GetLogicData() is not { } npc)
            return;
        npc.ActionHandler.Remove(HandleAction);
        npc.SkillEffectActiveTrigger.Remove(HandleSkillEffectActive);
        npc.SkillBuffEffectActiveTrigger.Remove(HandleSkillBuffEffectActive);
        npc.NetInputEvent.Remove(HandleNetInput);
        agentLogicData = null;
    }

    public void HandleNetInput(ServerCharacterInput input) => serverInputs.Enqueue(input);

    public virtual void ExecuteInput(ServerCharacterInput input) => ReplayLifeInput(input);

    public void HandleAction(AgentAction action)
    {
        if (action is AgentActionReborn or AgentActionResetStatus)
            isAlive = true;
        if (action is not AgentActionDeath)
            return;
        isAlive = false;
        ShowDeathEffect();
    }

    public void HandleSkillEffectActive(SkillEffectData skillEffectData) => ShowSkillEffect(skillEffectData);

    public void HandleSkillBuffEffectActive(SkillEffectData buff) => ShowBuff(buff);

    /// <summary>The entrance.</summary>
    public abstract void ShowBrushEffect();

    public abstract void ShowDeathEffect();

    protected abstract void FindParts();

    protected void Perform(int? performanceId)
    {
        if (performanceId > 0)
            PrefabHelper.instance.CastPerformanceEffect(performanceId.Value, agentLogicData, true);
    }

    protected override void EachFrame()
    {
        for (var executed = 0; executed < max_frame && serverInputs.TryDequeue(out var input); executed++)
            ExecuteInput(input);
    }
}

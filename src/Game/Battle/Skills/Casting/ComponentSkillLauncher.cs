/*
 * Follows the owner's agent actions and keeps its surfaces in two lists, one for aims and one for
 * running casts. Activate subscribes to the actions, Recycle ends everything and unsubscribes. An
 * aim is found again by its SkillData, a cast by the SkillActionData it was started with, so later
 * phase actions must carry that same cast. Both ways of starting a cast stop the running ones
 * first. Animation events reach the running casts through Release, and EachFrame updates both
 * lists.
 */
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Rendering;

namespace Vyr.Battle.Skills;

/// <summary>
/// Turns an agent's skill actions into cast presentations, one pooled <see cref="SkillEffectSurface"/> for each. It times nothing:
/// phases arrive as actions, and the moment of release as an animation event.
/// </summary>
public class ComponentSkillLauncher : CBehaviourBase
{
    /// <summary>
    /// Casts that run. A surface is entered before its first phase is set and taken out before its
    /// last one.
    /// </summary>
    private readonly List<SkillEffectSurface> runtimeSkillEffect = [];

    /// <summary>Skills that are being aimed.</summary>
    private readonly List<SkillEffectSurface> pendingSkillEffect = [];

    /// <summary>
    /// Null before Activate, after Recycle and outside a battle; while it is null, no new cast or
    /// aim begins.
    /// </summary>
    private exPool<SkillEffectSurface>? surfacePool;

    /// <summary>Only human agents have one, and only they cast in phases.</summary>
    private SimActor? m_SimActor;

    public Agent Owner { get; private set; } = null!;

    public override void Activate()
    {
        Owner = Get<Agent>()!;
        surfacePool = BattleDataMgr.instance?.surfacePool;
        Owner.agentLogicData?.ActionHandler.Add(OnAgentActionHandler);
        m_SimActor = (Owner as AgentHuman)?.AnimComponent?.animCtrl;
    }

    /// <summary>A caster that leaves or is replaced in mid-cast takes its indicator and effects with it.</summary>
    public override void Recycle()
    {
        base.Recycle();
        // Has to come before the pool is dropped, because ReturnToPool hands nothing back once
        // surfacePool is null.
        OnOwnerDied();
        surfacePool = null;
        Owner.OrNull()?.agentLogicData?.ActionHandler.Remove(OnAgentActionHandler);
    }

    public virtual void OnOwnerDied()
    {
        LazyReset();
        // These aims end without OnActionAimExit, so no locked enemy is written into the skill's
        // targets; ReturnToPool still hides the indicator.
        foreach (var surface in pendingSkillEffect)
            ReturnToPool(surface);
        pendingSkillEffect.Clear();
    }

    protected override void EachFrame()
    {
        for (var i = 0; i < pendingSkillEffect.Count; i++)
            pendingSkillEffect[i].Update();
        for (var i = 0; i < runtimeSkillEffect.Count; i++)
            runtimeSkillEffect[i].Update();
    }

    public void OnAgentActionHandler(AgentAction? action)
    {
        // The { } patterns skip an action whose skillData is null, and an action of another type
        // is ignored.
        switch (action)
        {
            case AgentActionDeath or AgentActionFakeDeath: OnOwnerDied(); break;
            case AgentActionAbilityImmediately { skillData: { } skill }: CastImmediatelySkill(skill.NewCast()); break;
            case AgentActionAbilityStart start: Startup(start.CurrentSkillAction); break;
            case AgentActionAbilityActive active: Active(active.CurrentSkillAction); break;
            case AgentActionAbilityRecover recover: Recover(recover.CurrentSkillAction); break;
            case AgentActionAbilityFinish finish: Finished(finish.CurrentSkillAction); break;
            case AgentActionAbilityCancel cancel: Cancel(cancel.CurrentSkillAction); break;
            case AgentActionSkillAim { skillData: { } skill } aim: BeginAim(skill, aim.Dir); break;
            case AgentActionSkillAimLeave { skillData: { } skill } leave: EndAim(skill, leave.Dir); break;
        }
    }

    /// <summary>Plays a skill without phases, as talents, triggers and bosses cast. It runs until the next cast stops it.</summary>
    public void CastImmediatelySkill(SkillActionData cast)
    {
        // Without a pool this returns before the reset, so running casts go on; Startup resets
        // first.
        if (surfacePool == null)
            return;
        LazyReset();
        BeginCast().CastSkill(Owner, cast);
    }

    public void Startup(SkillActionData? action)
    {
        // Comes before the checks, so a start that is then refused has still ended the running
        // cast.
        LazyReset();
        if (surfacePool == null || !m_SimActor.IsAlive() || action?.SkillOwner is not { } skill)
            return;
        BeginCast().SetSkillPhase(Owner, action, E_SkillActionPhase.StartUp);
        // Only One and Two have their own action; every other type, whatever its value, plays
        // ability_three.
        m_SimActor.DoAbilitesAction(skill.SkillAnimType switch
        {
            E_SkillAnimType.One => E_AbilitiesActionID.ability_one,
            E_SkillAnimType.Two => E_AbilitiesActionID.ability_two,
            _ => E_AbilitiesActionID.ability_three,
        });
    }

    public void Active(SkillActionData? action) => SetPhase(action, E_SkillActionPhase.Active);

    public void Recover(SkillActionData? action) => SetPhase(action, E_SkillActionPhase.Recover);

    public void Finished(SkillActionData? action) => EndCast(action, E_SkillActionPhase.Finish);

    public void Cancel(SkillActionData? action) => EndCast(action, E_SkillActionPhase.Cancel);

    /// <summary>Stops every running cast.</summary>
    public void LazyReset()
    {
        // Takes the first entry until none is left instead of iterating, since EndCast changes the
        // list and a listener may add a cast, which this loop then stops too.
        while (runtimeSkillEffect.Count > 0)
            EndCast(runtimeSkillEffect[0], E_SkillActionPhase.Stop);
    }

    /// <summary>The surface of the skill's aim.</summary>
    public SkillEffectSurface? GetSkillSurfaceFromPending(SkillData skill) =>
        pendingSkillEffect.Find(surface => surface.skillData == skill);

    /// <summary>The surface of a cast that still runs.</summary>
    public bool TryGetValue(SkillActionData? cast, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out SkillEffectSurface? surface)
    {
        surface = runtimeSkillEffect.Find(surface => surface.cast == cast);
        return surface != null;
    }

    /// <summary>
    /// Null when the performance has no action row, or when the owner has no SimActor to look the
    /// clip up in.
    /// </summary>
    public AnimationClip? getClip(SkillActionData action, int performanceId) =>
        PrefabHelper.GetPrefabActionByPerformanceId(performanceId) is { } row
            ? m_SimActor?.GetClipByName(row.Name, row.WeaponAnimation > 0)
            : null;

    // The animation events that release a cast.
    public void OnCast() => Release(static surface => surface.OnActionCast());

    public void OnLeftWeaponCast() => Release(static surface => surface.OnLeftWeaponCast());

    public void OnRightWeaponCast() => Release(static surface => surface.OnRightWeaponCast());

    public void OnThrow() => Release(static surface => surface.OnActionThrow());

    private void Release(Action<SkillEffectSurface> release)
    {
        // By index, because a release adds an action to the caster; if handling it changed the
        // list, a foreach would throw.
        for (var i = 0; i < runtimeSkillEffect.Count; i++)
            release(runtimeSkillEffect[i]);
    }

    private void BeginAim(SkillData skill, Vector3 direction)
    {
        // A repeated aim action for a skill that is already aimed keeps the first surface and its
        // direction.
        if (surfacePool == null || GetSkillSurfaceFromPending(skill) != null)
            return;
        var surface = NewSurface();
        pendingSkillEffect.Add(surface);
        // Must precede OnActionAimEnter, which reads the skill's category and the caster to set up
        // the indicator.
        surface.SetSkillPending(Owner, skill);
        surface.OnActionAimEnter(direction);
    }

    private void EndAim(SkillData skill, Vector3 direction)
    {
        if (GetSkillSurfaceFromPending(skill) is not { } surface)
            return;
        // Runs while the surface still counts as aiming, since OnActionAimExit does nothing after
        // StopAiming, which ReturnToPool calls.
        surface.OnActionAimExit(direction);
        pendingSkillEffect.Remove(surface);
        ReturnToPool(surface);
    }

    private SkillEffectSurface BeginCast()
    {
        var surface = NewSurface();
        runtimeSkillEffect.Add(surface);
        return surface;
    }

    /// <summary>
    /// An action that arrives after its cast was stopped finds no surface and changes nothing.
    /// </summary>
    private void SetPhase(SkillActionData? action, E_SkillActionPhase phase)
    {
        if (TryGetValue(action, out var surface))
            surface.SetSkillPhase(Owner, surface.cast, phase);
    }

    private void EndCast(SkillActionData? action, E_SkillActionPhase phase)
    {
        if (TryGetValue(action, out var surface))
            EndCast(surface, phase);
    }

    // Off the list first: listeners of the phase change may start the next cast.
    private void EndCast(SkillEffectSurface surface, E_SkillActionPhase phase)
    {
        runtimeSkillEffect.Remove(surface);
        surface.SetSkillPhase(Owner, surface.cast, phase);
        ReturnToPool(surface);
    }

    private SkillEffectSurface NewSurface() => surfacePool?.Request() ?? new();

    private void ReturnToPool(SkillEffectSurface surface)
    {
        // Covers aims that were dropped without an exit; for a surface that is not aiming it
        // leaves the shared indicator alone.
        surface.StopAiming();
        surfacePool?.Return(surface);
    }
}

using Vyr.Battle.Actors;
using Vyr.Battle.Weapons;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Battle.Skills;

/// <summary>
/// The visible side of one cast: the aim indicator, the animations and effects of each phase, and the projectile. It decides no
/// outcome; hits and buffs come from the room server. Surfaces are pooled, and a <see cref="ComponentSkillLauncher"/> drives them.
/// </summary>
public partial class SkillEffectSurface
{
    /// <summary>Effects that last until the cast ends, by performance.</summary>
    private readonly Dictionary<int, SceneObject> surfaceEffect = [];

    private Agent caster = null!;

    /// <summary>This cast has put the caster's guns away.</summary>
    private bool hidesGuns;

    /// <summary>The skill that is aimed or cast.</summary>
    public SkillData skillData { get; private set; } = null!;

    /// <summary>Unset while the skill is only aimed.</summary>
    public SkillActionData cast { get; private set; } = null!;

    public E_SkillActionPhase curSkillPhase { get; private set; }

    public void SetSkillPending(Agent agent, SkillData skill)
    {
        caster = agent;
        skillData = skill;
    }

    public void SetSkillPhase(Agent agent, SkillActionData skillAction, E_SkillActionPhase phase)
    {
        SetCast(agent, skillAction);
        curSkillPhase = phase;
        skillData.CurrentSkillPhase = phase;
        switch (phase)
        {
            case E_SkillActionPhase.Stop: OnStop(); break;
            case E_SkillActionPhase.Cancel: OnCancel(); break;
            case E_SkillActionPhase.StartUp: OnStartup(); break;
            case E_SkillActionPhase.Active: OnActive(); break;
            case E_SkillActionPhase.Recover: OnRecover(); break;
            case E_SkillActionPhase.Finish: OnFinish(); break;
            default: EngineLog.Info("SetSkillPhase Failed!"); break;
        }
    }

    public void Update()
    {
        switch (curSkillPhase)
        {
            case E_SkillActionPhase.StartUp: OnStartupUpdate(); break;
            case E_SkillActionPhase.Active: OnActiveUpdate(); break;
            case E_SkillActionPhase.Recover: OnRecoverUpdate(); break;
        }
        OnActionAimUpdate();
    }

    public void OnActionAimUpdate()
    {
        if (IsPerformanceOver())
            triggerToNextPerformance();
        if (isAiming && indicator is { IsShow: true })
            ModifyIndicatorParam(skillData.AimingDir);
    }

    /// <summary>The start-up presentation without a change of phase.</summary>
    public void CastSkill(Agent agent, SkillActionData skillAction)
    {
        SetCast(agent, skillAction);
        CastSkill();
    }

    /// <summary>The start-up presentation.</summary>
    public void CastSkill()
    {
        launchesProjectile = false;
        if (skillData.SkillPerformance is not { } look)
            return;
        if (skillData.SkillAnimType > E_SkillAnimType.One)
            QueuePerformances(look);
        crossFadeAnimation(look.Performance1);
        Play(look.Performance1, skillData.Owner);
        if (skillData.IsProjectileSkill)
            PrepareProjectile();
        else
            m_TargetDelayEffectPos = caster.Position + cast.StartDir * skillData.TargetRange;
        ModifyWeaponModel();
    }

    /// <summary>Leaves nothing of the cast behind.</summary>
    public void CancelSkillEffect()
    {
        m_PerformanceQueue.Clear();
        m_CurrentPerformanceInfo = m_CurrentPerformanceInfo with { Phase = PhasePerformanceType.Finish };
        // The indicator is shared: by now the next skill may be aimed with it, so only an aim of this surface hides it.
        StopAiming();
        foreach (var effect in surfaceEffect.Values)
            GiveBack(effect);
        surfaceEffect.Clear();
        RecoverWeaponModel();
    }

    /// <summary>Gives back one effect that the cast keeps.</summary>
    public void CancelSkillEffect(int performanceId)
    {
        if (performanceId < 1)
            return;
        if (PerformanceCfgMgr.instance.GetConfig(performanceId) is not { } row)
            Log.Write(LogLevel.ERROR, "Can not find Performance data with id : {0}!", performanceId);
        else if (row.EffectId <= 0)
            Log.Write(LogLevel.ERROR, "The Performance data with id : {0} does not fill in effct_id!", performanceId);
        else if (surfaceEffect.Remove(performanceId, out var effect))
            GiveBack(effect);
    }

    /// <summary>No effect belongs to a single phase, so there is nothing to cancel.</summary>
    public void CancelSkillEffect(E_SkillActionPhase phase) { }

    /// <summary>Nothing to do: the skill's own weapon goes back with the other kept effects.</summary>
    public void CancelWeaponSkillEffect() { }

    /// <summary>Puts the guns away, and shows the skill's own weapon if it has one.</summary>
    public void ModifyWeaponModel()
    {
        var weapon = skillData.SkillPerformance?.WeaponPerformance ?? 0;
        if (weapon == 0 || caster.IsInHideZone || caster.Get<ComponentWeapons>() is not { } guns)
            return;
        guns.ShowWeaponModel(false);
        hidesGuns = true;
        if (weapon < 0)
            return;
        if (surfaceEffect.ContainsKey(weapon))
            CancelSkillEffect(weapon);
        if (PrefabHelper.instance.CastPerformanceEffect(weapon, caster.agentLogicData, false) is { } effect)
            surfaceEffect[weapon] = effect;
    }

    /// <summary>Also for a caster who has walked into a hide zone meanwhile, or the guns would stay away for good.</summary>
    public void RecoverWeaponModel()
    {
        if (hidesGuns)
            caster.OrNull()?.Get<ComponentWeapons>()?.ShowWeaponModel(true);
        hidesGuns = false;
    }

    // A hook for entering each phase, and one for each frame of the timed phases. An ordinary cast leaves four of them empty.
    protected virtual void OnStartup() => CastSkill();

    protected virtual void OnStartupUpdate() { }

    protected virtual void OnActive() => cast.Pay();

    protected virtual void OnActiveUpdate() { }

    protected virtual void OnRecover() { }

    protected virtual void OnRecoverUpdate() { }

    protected virtual void OnCancel() => CancelSkillEffect();

    protected virtual void OnFinish() => CancelSkillEffect();

    protected virtual void OnStop() => CancelSkillEffect();

    private void SetCast(Agent agent, SkillActionData skillAction)
    {
        SetSkillPending(agent, skillAction.SkillOwner!);
        cast = skillAction;
    }

    /// <summary>Many casts are only an animation and a sound, so a performance without an effect logs no warning.</summary>
    private void Play(int performanceId, BaseObject? on)
    {
        if (PerformanceCfgMgr.instance.GetConfig(performanceId) is { EffectId: <= 0 } plain)
            PrefabHelper.PlaySound(plain, caster.Position);
        else
            PrefabHelper.instance.CastPerformanceEffect(performanceId, on, true);
    }

    private static void GiveBack(SceneObject effect)
    {
        if (effect.IsAlive())
            SkillEffectCache.Instance?.Return(effect, 0);
    }
}

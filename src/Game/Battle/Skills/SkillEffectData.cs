using Vyr.Battle.Actors;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Battle.Skills;

/// <summary>One effect: an entry of a skill or talent, or, while it lasts on a fighter, a buff.</summary>
public sealed class SkillEffectData : BaseObject
{
    private readonly int configId;
    private PlayingEffect shownEffect;

    /// <summary>The ground point that the server sent with it, such as a flash's centre.</summary>
    public Vector3 CastPosition;

    public SkillEffectData(uint id, int configId, int level) : base(id)
    {
        this.configId = configId;
        Level = level;
    }

    public int Level
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            commitData();
        }
    }

    /// <summary>Null for an effect without a row at this level, which then does nothing.</summary>
    public SkillEffectVo? ConfigData { get; set; }

    /// <summary>The skill, talent or fighter that it comes from. A skill's skin selects its look.</summary>
    public BaseObject? Owner
    {
        get;
        set
        {
            field = value;
            refreshOwner();
        }
    }

    /// <summary>The performance shown while it lasts.</summary>
    public int EffectActPerformance { get; set; }

    /// <summary>The performance shown at each hit.</summary>
    public int EffectSinglePerformance { get; set; }

    /// <summary>The actions that it interrupts, as <see cref="E_InterruptActionType"/> values.</summary>
    public int[]? SkillEffectInterrupts { get; set; }

    /// <summary>The actions that it forbids while it lasts.</summary>
    public int[]? SkillEffectForbiddens { get; set; }

    /// <summary>Shows a buff on its fighter; null once the effect has ended by itself.</summary>
    public PoolableParticleRecycle? renderCtrl { get => shownEffect.Effect; set => shownEffect = new(value); }

    public SkillEffectType EffectType => (SkillEffectType)(ConfigData?.EffectType ?? 0);
    public E_SkillEffectTargetCamp TargetCamp => (E_SkillEffectTargetCamp)(ConfigData?.Camp ?? 0);

    /// <summary>A running buff's attribute change, kept to undo it.</summary>
    internal AttributeChange? Change { get; set; }

    public void refreshOwner()
    {
        if (Owner is SkillData skill)
            refreshPerformance(skill.SkillPerformance?.Id ?? 0);
    }

    /// <summary>Takes the look that belongs to a skill's performance; without such a row it keeps its present one.</summary>
    public void refreshPerformance(int skillPerformanceId)
    {
        if (ConfigData is not { EffectId: var effectId })
            return;
        var look = SkillEffectSkinCfgMgr.instance.GetPerformanceBySkillEffectNSkillPerformanceId(effectId, skillPerformanceId);
        if (look == null)
            return;
        EffectActPerformance = look.EffectActPerformance;
        EffectSinglePerformance = look.EffectSinglePerformance;
    }

    public void StopShowing() => shownEffect.Stop();

    public override void Destroy()
    {
        StopShowing();
        base.Destroy();
    }

    public void commitData()
    {
        if (Level < 1 || configId < 1)
            return;
        ConfigData = SkillEffectCfgMgr.instance.GetConfig(configId, Level);
        if (ConfigData is not { } row)
        {
            Log.Write(LogLevel.ERROR, "skill effect config file does not contain data with id: {0} of level : {1}!", configId, Level);
            return;
        }
        refreshPerformance(0);
        var rules = SkillEffectInterruptCfgMgr.instance.GetConfig(row.EffectType);
        SkillEffectInterrupts = InterruptLists.Parse(rules?.InterruptId);
        SkillEffectForbiddens = InterruptLists.Parse(rules?.Imprison);
    }
}

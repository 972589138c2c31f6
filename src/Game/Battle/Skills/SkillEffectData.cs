using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Battle;

/// <summary>One effect: an entry of a skill or talent, or, while it lasts on a fighter, a buff.</summary>
public sealed class SkillEffectData : BaseObject
{
    private readonly int configId;

    /// <summary>On the ground, as the server sent it.</summary>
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
            if (field == value) return;
            field = value;
            commitData();
        }
    }

    /// <summary>None for an effect that doesn't exist at this level; it does nothing.</summary>
    public SkillEffectVo? ConfigData { get; set; }

    /// <summary>The skill, talent or fighter that it comes from. It looks as its skill does.</summary>
    public BaseObject? Owner
    {
        get;
        set
        {
            field = value;
            refreshOwner();
        }
    }

    /// <summary>Shown while it acts.</summary>
    public int EffectActPerformance { get; set; }

    /// <summary>Shown at each act.</summary>
    public int EffectSinglePerformance { get; set; }

    /// <summary><see cref="E_InterruptActionType"/> values, like the next.</summary>
    public int[]? SkillEffectInterrupts { get; set; }

    /// <summary>What the fighter can't do while it lasts.</summary>
    public int[]? SkillEffectForbiddens { get; set; }

    /// <summary>Shows a buff on its fighter.</summary>
    public PoolableParticleRecycle? renderCtrl { get; set; }

    public SkillEffectType EffectType => (SkillEffectType)(ConfigData?.EffectType ?? 0);
    public E_SkillEffectTargetCamp TargetCamp => (E_SkillEffectTargetCamp)(ConfigData?.Camp ?? 0);

    /// <summary>What it changed, and on whom, until that is undone.</summary>
    internal AttributeChange? Change { get; set; }

    public void refreshOwner()
    {
        if (Owner is SkillData skill) refreshPerformance(skill.SkillPerformance?.Id ?? 0);
    }

    /// <summary>The look that belongs to a skill's look; without one it keeps what it has.</summary>
    public void refreshPerformance(int skillPerformanceId)
    {
        if (ConfigData == null || SkillEffectSkinCfgMgr.instance.GetPerformanceBySkillEffectNSkillPerformanceId(ConfigData.EffectId, skillPerformanceId) is not { } look) return;
        EffectActPerformance = look.EffectActPerformance;
        EffectSinglePerformance = look.EffectSinglePerformance;
    }

    public void StopShowing()
    {
        if (renderCtrl.IsAlive()) renderCtrl.DestroyOrReturnPool();
        renderCtrl = null;
    }

    public override void Destroy()
    {
        StopShowing();
        base.Destroy();
    }

    private void commitData()
    {
        if (Level < 1 || configId < 1) return;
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

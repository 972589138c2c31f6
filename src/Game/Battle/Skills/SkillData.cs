using Vyr.Battle.Actors;
using Vyr.Tables;

namespace Vyr.Battle.Skills;

/// <summary>
/// A skill of a fighter, an item or a map trigger: its row at some level, its look, its effects, its cooldown and its aim. Each cast
/// of it is a <see cref="SkillActionData"/>. It plays nothing and sends nothing.
/// </summary>
public partial class SkillData : BaseObject
{
    private readonly int configId;

    public bool IsItemSkill;

    /// <summary>Planting or defusing the bomb.</summary>
    public bool IsMapModeSkill;

    public E_MapModeSkillType MapModeSkillType;
    public E_HeroSkillPos HeroSkillPos;

    // Metres.
    public float TargetRange;
    public float EffectArea;

    /// <summary>One of its effects moves the caster.</summary>
    public bool IsDisplaceSkill;

    /// <summary>For scripts.</summary>
    public uint EffectTimes;

    /// <param name="level">At level 0 the record stays empty until it gets a level.</param>
    public SkillData(uint id, int configId, int level) : base(id)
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
            CommitData();
        }
    }

    /// <summary>0 for the default look.</summary>
    public int SkillSkinId
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            refreshSkillPerformance();
        }
    }

    public BaseObject? Owner
    {
        get;
        set
        {
            field = value;
            setOwner();
        }
    }

    public SkillVo? ConfigData { get; private set; }
    public SkillPerformanceVo? SkillPerformance { get; private set; }
    public ProjectileVo? ProjectileConfig { get; private set; }

    /// <summary>The timed phases; null for a skill without an action row.</summary>
    public SkillActionVo? SkillActionConfig { get; private set; }

    public List<SkillEffectData> SkillEffectList { get; } = [];

    public bool isActionSkill => SkillType == SkillCastType.ActionSkill;
    public SkillCastType SkillType => (SkillCastType)(ConfigData?.Type ?? 0);
    public SkillCatagory CategoryType => (SkillCatagory)(ConfigData?.Category ?? 0);
    public SkillTargetType SkillTargetType => (SkillTargetType)(ConfigData?.Arng ?? 0);
    public E_SkillTargetCamp TargetCamp => (E_SkillTargetCamp)(ConfigData?.TargetCamp ?? 0);
    public E_SkillAnimType SkillAnimType => (E_SkillAnimType)(SkillPerformance?.Type ?? 0);
    public bool IsProjectileSkill => SkillPerformance?.Projectile > 0;

    /// <summary>The layers that stop its projectile.</summary>
    public int ProjectileCollisionMask => IsProjectileSkill && ProjectileConfig is { CollisionType.Length: > 0 } projectile
        ? SceneLayer.GetColliderMask(EngineUtil.ParseStringToInt(projectile.CollisionType, ',')) : 0;

    /// <summary>Loads the row, look, effects, combo steps and phases for its id and level.</summary>
    public void CommitData()
    {
        if (Level < 1 || configId < 1)
            return;
        if (IsDuringCombo)
            SetComboOverTime();
        ConfigData = SkillCfgMgr.instance.GetConfig(configId, Level);
        if (ConfigData is not { } row)
        {
            Log.Write(LogLevel.ERROR, "skill config file does not contain data with id: {0} of level : {1}!", configId, Level);
            return;
        }
        if (startCdTime == 0)
            startCdTime = FullyCooled();
        TargetRange = row.TargetRange;
        EffectArea = row.TargetArea;
        if (IsChargeSkill)
            CurrentChargeTimes = row.Charge;
        refreshSkillPerformance();
        SkillEffectList.Clear();
        IsDisplaceSkill = false;
        AddSkillEffect(row.Var1Effect);
        AddSkillEffect(row.Var2Effect);
        AddSkillEffect(row.Var3Effect);
        if (IsMainCombo)
            CommitCombo(row);
        if (row.SkillActionId > 0)
            SkillActionConfig = SkillActionCfgMgr.instance.GetConfig(row.SkillActionId) ?? SkillActionConfig;
    }

    public void refreshSkillPerformance()
    {
        if (ConfigData == null)
            return;
        var skin = SkillSkinCfgMgr.instance.GetPerformanceBySkillNSkinId(ConfigData.SkillId, SkillSkinId);
        if (skin is not { SkillPerformance: > 0 and var look })
            return;
        if (SkillPerformanceCfgMgr.instance.GetConfig(look) is not { } row)
        {
            Log.Write(LogLevel.ERROR, "Skill Performance config does not contain performance id {0}!", look);
            return;
        }
        SkillPerformance = row;
        if (row.Projectile > 0 && ProjectileCfgMgr.instance.GetConfig(row.Projectile) is { } projectile)
            ProjectileConfig = projectile;
        refreshSkillEffectPerformance();
    }

    /// <summary>Each effect takes the look that belongs to the skill's.</summary>
    public void refreshSkillEffectPerformance()
    {
        foreach (var effect in SkillEffectList)
            effect.refreshOwner();
    }

    public void AddSkillEffect(int skillEffectId)
    {
        if (skillEffectId <= 0 || !SkillEffectCfgMgr.instance.Has(skillEffectId))
            return;
        var effect = new SkillEffectData((uint)skillEffectId, skillEffectId, Level) { Owner = this };
        SkillEffectList.Add(effect);
        IsDisplaceSkill |= effect.EffectType == SkillEffectType.Displacement;
    }

    public SkillEffectData? getSkillEffectById(int effectId) => SkillEffectList.Find(effect => effect.ConfigData?.EffectId == effectId);

    public SkillEffectData? GetSkillEffectByType(SkillEffectType type) =>
        SkillEffectList.Find(effect => effect.ConfigData != null && effect.EffectType == type);

    /// <summary>The owner also owns the other steps of a combo.</summary>
    public void setOwner()
    {
        if (Owner == null || !IsMainCombo)
            return;
        foreach (var step in ComboSkills)
            step.Owner = Owner as Character;
    }
}

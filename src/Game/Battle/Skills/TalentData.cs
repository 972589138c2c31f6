using Vyr.Battle.Actors;
using Vyr.Tables;

namespace Vyr.Battle.Skills;

/// <summary>A lasting bonus of a hero: up to two effects at the talent's level.</summary>
public sealed class TalentData : BaseObject
{
    public BaseObject? Owner;

    private int level_;

    /// <param name="id">The talent's own id.</param>
    public TalentData(uint id, TalentVo? config, int level) : base(id)
    {
        ConfigData = config;
        level_ = level;
        commitData();
    }

    public TalentVo? ConfigData { get; set; }

    public int Level
    {
        get => level_;
        set
        {
            if (level_ == value)
                return;
            level_ = value;
            commitData();
        }
    }

    public List<SkillEffectData> SkillEffectList { get; } = [];

    public E_TalentSourceType TalentSourceType { get; set; }

    /// <summary>The guns that its row names, for scripts.</summary>
    public E_TalentEffectType TalentEffectType => (E_TalentEffectType)(ConfigData?.TalentType ?? 0);

    public void AddSkillEffect(int skillEffectId)
    {
        if (skillEffectId > 0)
            SkillEffectList.Add(new SkillEffectData((uint)skillEffectId, skillEffectId, Level) { Owner = this });
    }

    public SkillEffectData? getSkillEffectById(int effectId) => SkillEffectList.Find(effect => effect.ConfigData?.EffectId == effectId);

    internal bool HasEffect(SkillEffectType type) =>
        SkillEffectList.Exists(effect => effect.ConfigData != null && effect.EffectType == type);

    public void commitData()
    {
        if (ConfigData == null)
            return;
        SkillEffectList.Clear();
        AddSkillEffect(ConfigData.Effect1Id);
        AddSkillEffect(ConfigData.Effect2Id);
    }
}

/// <summary>A talent that a player may choose at some battle level.</summary>
public sealed class GrowTalentData
{
    public FightHeroGrowVo? configData;
    public bool isChoice;
}

/// <summary>Where a talent comes from.</summary>
public enum E_TalentSourceType
{
    None,
    PassiveSkill,
    BattleLevel,
    IOTalent,
}

public enum E_TalentEffectType
{
    Universal,
    Rifles,
    MachineGun,
    Sniper,
    Shotgun,
}

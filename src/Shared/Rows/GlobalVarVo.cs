namespace Vyr.Tables;

/// <summary>The game's named tuning values.</summary>
[Table("global_var", HasManagers = true)]
public partial class GlobalVarVo
{
    [Key] public string K { get; set; }

    /// <summary>Each reader parses it to the type that it needs.</summary>
    [RefersTo<HeroVo>(nameof(K), "INIT_HEROS", List = true)]
    [RefersTo<GunVo>(nameof(K), "INIT_GUNS")]
    [RefersTo<ItemVo>(nameof(K), "DEFAULT_FIGHT_ITEM", "MAX_CARRY_NUM", List = true)]
    [RefersTo<ItemVo>(nameof(K), "NAME_CARD")]
    [RefersTo<TriggersVo>(nameof(K), "BOMB_TRIGGER")]
    [RefersTo<SkillVo>(nameof(K), "MELEE_ATTACK_SKILL")]
    [RefersTo<SkillEffectVo>(nameof(K), "IN_PROTECT_EFFECT", "REBORN_PROTECT_EFFECT", "COOLDOWN_EFFECT", Level = 1)]
    [RefersTo<TalentVo>(nameof(K), "LIFE_REGEN_TALENT", "COOLDOWN_TALENT")]
    [RefersTo<HeadFrameVo>(nameof(K), "DEFAULT_HEAD_FRAME")]
    public string VString { get; set; }

    /// <summary>For designers.</summary>
    public string Remark { get; set; }
}

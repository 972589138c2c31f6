namespace Vyr.Battle.Flow;

/// <summary>Names the templates of the effects that <see cref="BattleUIEffectManager"/> plays.</summary>
public sealed class ResBattleUIEffectConst
{
    public enum BattleUIEffectEnum
    {
        none,
        titleWorld,
        GetC4,
        DangerC4,
        TimeC4,
        CleanUpC4,
        TextC4,
        SelWeapon,
        SelGrenade,
        LoadSkill,
        Winner,
        Loser,
    }

    public readonly Dictionary<BattleUIEffectEnum, string> battleUIEffect = new()
    {
        [BattleUIEffectEnum.titleWorld] = "UIs/Effects/UI_effect_TitleWord",
        [BattleUIEffectEnum.GetC4] = "UIs/Effects/UI_effect_C4",
        [BattleUIEffectEnum.DangerC4] = "UIs/Effects/UI_effect_C4danger",
        [BattleUIEffectEnum.TimeC4] = "UIs/Effects/UI_effect_C4time",
        [BattleUIEffectEnum.CleanUpC4] = "UIs/Effects/UI_effect_cleanup",
        [BattleUIEffectEnum.TextC4] = "UIs/Effects/UI_effect_C4text",
        [BattleUIEffectEnum.SelWeapon] = "UIs/Effects/UI_effect_thrown",
        [BattleUIEffectEnum.SelGrenade] = "UIs/Effects/UI_effect_Grenade",
        [BattleUIEffectEnum.LoadSkill] = "UIs/Effects/UI_effect_SkillLoading",
        [BattleUIEffectEnum.Winner] = "UIs/Effects/UI_effect_winner_new",
        [BattleUIEffectEnum.Loser] = "UIs/Effects/UI_effect_loser_new",
    };
}

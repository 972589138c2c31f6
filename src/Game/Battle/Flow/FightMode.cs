namespace Vyr.Battle;

/// <summary>What a battle counts for, and who is matched with whom; <see cref="BattleMode"/> says what is played.</summary>
public enum FightMode
{
    None = 0,
    Battle = 1,
    Rank = 2,
    TangledFight = 3,
    NewcomerGuide = 4,
    TangledTeamFight = 5,
    BossFight = 6,
    CorpsFight = 7,
    CorpsTangledFight = 8,
    NewcomerTangledFight = 9,
    NewbieTeamBattle = 10,
}

namespace Vyr.Battle;

/// <summary>The queue of a map row, which decides matchmaking and rewards; <see cref="BattleMode"/> decides the rules.</summary>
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

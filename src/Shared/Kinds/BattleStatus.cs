namespace Vyr.Battle;

/// <summary>What a room is doing, as it tells its clients.</summary>
public enum BattleStatus
{
    Status_Prepare = 1,
    Status_RoundBreak = 2,
    Status_Fight = 3,
}

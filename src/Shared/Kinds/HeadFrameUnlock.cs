namespace Vyr.Battle;

/// <summary>How a head frame is won. The parameter of its row says which level, how many wins, which season, or which tier of ranks.</summary>
public enum HeadFrameUnlock
{
    Free,
    Level,
    Wins,
    Season,
    Rank,
}

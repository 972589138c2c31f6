namespace Vyr.Battle;

public enum EAgentType
{
    /// <summary>Moves and fights like a player.</summary>
    Robot = 1,

    Monster = 2,
    Boss = 3,
}

namespace Vyr.Battle;

/// <summary>Shows a hero, or a bot in a player's place.</summary>
public sealed partial class AgentHuman : Agent
{
    public BattleCharacterBase? logicalData { get; set; }
}

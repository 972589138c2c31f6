namespace Vyr.Battle;

/// <summary>A player's line in the battle's statistics.</summary>
public partial class StatsCharacterBase(uint id, string playerId_) : BaseObject(id)
{
    public string fightId = playerId_;
    public uint exp;
}

namespace Vyr.Battle;

/// <summary>A fighter that the room server drives.</summary>
public partial class ServerCharacter : BattleCharacterBase
{
    public ServerCharacter(uint id, Vector3 position, HeroVo? config) : base(id, position, config) => EquippedWeapons = new(this);

    /// <summary>For the pool; <see cref="Character.InitCharacter"/> makes it somebody.</summary>
    public ServerCharacter() : this(0, default, null) { }
}

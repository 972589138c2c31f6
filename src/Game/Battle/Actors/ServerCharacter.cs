using Vyr.Tables;

namespace Vyr.Battle.Actors;

/// <summary>A fighter that the room server drives.</summary>
public class ServerCharacter : BattleCharacterBase
{
    public ServerCharacter(uint id, Vector3 position, HeroVo? config) : base(id, position, config) => EquippedWeapons = new(this);

    /// <summary>For the pool; <see cref="Character.InitCharacter"/> gives it a hero.</summary>
    public ServerCharacter() : this(0, default, null) { }

    public override void InitModel()
    {
        base.InitModel();
        EOwner = CHARACTER_TYPE.PROXY;
    }
}

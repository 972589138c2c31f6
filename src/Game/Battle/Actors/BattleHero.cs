namespace Vyr.Battle;

/// <summary>The local player's fighter.</summary>
public partial class BattleHero : BattleCharacterBase
{
    public BattleHero(uint id, Vector3 position, HeroVo? config) : base(id, position, config) => EquippedWeapons = new(this);

    /// <summary>Once per physics step.</summary>
    public override void Update()
    {
        foreach (var skill in SkillList.Values) skill.Update();
    }
}

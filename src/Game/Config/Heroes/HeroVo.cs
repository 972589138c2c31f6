namespace Vyr;

[Table("hero")]
public partial class HeroVo
{
    [Key] public int Id { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    public int Sex { get; set; }
    public float BodyRadius { get; set; }
    public float FireDeceleration { get; set; }
    public int HeroType { get; set; }
    public int DoubleGun { get; set; }
    public int Quality { get; set; }
    public int GunId { get; set; }
    public int DefaultSkin { get; set; }
    [LanguageKey] public partial string Intro { get; set; }
    [LanguageKey] public partial string Intro2 { get; set; }
    [LanguageKey] public partial string Intro3 { get; set; }
    [LanguageKey] public partial string Intro4 { get; set; }
    public string Icon { get; set; }
    public int ShapeId { get; set; }
    public int Skill { get; set; }
    public float Spd { get; set; }
    public float SpdUp { get; set; }
    public float Hp { get; set; }
    public float HpUp { get; set; }
    public float Def { get; set; }
    public float DefUp { get; set; }
    public float Crit { get; set; }
    public float CritUp { get; set; }
    public float Inte { get; set; }
    public float InteUp { get; set; }
    public int AngleVelocity { get; set; }
    public int VehicleTime { get; set; }
    public float Viability { get; set; }
    public float AtkAbility { get; set; }
    public float SkillAbility { get; set; }
    public float OperateDifficulty { get; set; }
}

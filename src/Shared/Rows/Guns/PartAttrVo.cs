namespace Vyr.Tables;

/// <summary>What a gun part adds to its page, attribute by attribute. The lobby's scripts know the types.</summary>
[Table("part_attr")]
public partial class PartAttrVo
{
    [Key] public int Id { get; set; }
    [LanguageKey] public partial string Intro { get; set; }
    public int DamType { get; set; }
    public float Dam { get; set; }
    public int PassDamType { get; set; }
    public float PassDam { get; set; }
    public int CritType { get; set; }
    public float Crit { get; set; }
    public int FireSpdType { get; set; }
    public float FireSpd { get; set; }
    public int BoxMagazineType { get; set; }
    public float BoxMagazine { get; set; }
    public int RangeType { get; set; }
    public float Range { get; set; }
    public int ReloadType { get; set; }
    public float Reload { get; set; }
    public int SpdType { get; set; }
    public float Spd { get; set; }
    public int HpType { get; set; }
    public float Hp { get; set; }
    public int DefType { get; set; }
    public float Def { get; set; }
    public int InteType { get; set; }
    public float Inte { get; set; }
    public int ArmorPassType { get; set; }
    public float ArmorPass { get; set; }
}

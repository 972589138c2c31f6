namespace Vyr;

[Table("npc_hero")]
public partial class NpcHeroVo
{
    [Key] public int Id { get; set; }
    [Key] public int Difficulty { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    public string Intro { get; set; }
    public string Icon { get; set; }
    public int DoubleGun { get; set; }
    public int NpcType { get; set; }
    public int HeroSkillId { get; set; }
    [Column("AI_type")] public int AIType { get; set; }
    public int Camp { get; set; }
    public int ShapeId { get; set; }
    public float BodyRadius { get; set; }
    public float FireDeceleration { get; set; }
    public int SpyRange { get; set; }
    public int FollowRange { get; set; }
    public float Spd { get; set; }
    public float Sta { get; set; }
    public float Hp { get; set; }
    public float Atk { get; set; }
    public float Def { get; set; }
    public float Crit { get; set; }
    public float ACrit { get; set; }
    public float Cspd { get; set; }
    public float Inte { get; set; }
    public float Cry { get; set; }
    public int UseWeapon1 { get; set; }
    public int UseWeapon2 { get; set; }
    public int UseItem { get; set; }
    public int ItemCount { get; set; }
    public int BrushPerformance { get; set; }
    public int BrushTime { get; set; }
    public int VehicleTime { get; set; }
    public int CollisionType { get; set; }
    public int AngleVelocity { get; set; }
    public int FollowDead { get; set; }
    public int LimitNum { get; set; }
    public int DiePerformance { get; set; }
}

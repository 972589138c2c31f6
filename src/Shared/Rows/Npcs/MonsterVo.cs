/*
 * Holds the figures of one monster per row: movement, fighting values, shape, AI type, skills and
 * ranges. BrushMonsterVo.MonsterId points to the Id here.
 */
namespace Vyr.Tables;

/// <summary>No code reads this table.</summary>
[Table("monster")]
public partial class MonsterVo
{
    [Key] public int Id { get; set; }
    public string Name { get; set; }
    public float Spd { get; set; }
    /// <summary>
    /// Hp, Def and Dam are whole numbers here, while NpcHeroVo and NpcWeaponsVo keep theirs as
    /// float, so values moved from there can lose their fraction.
    /// </summary>
    public int Hp { get; set; }
    public int Def { get; set; }
    public int Inte { get; set; }
    public int Dam { get; set; }
    public int PassDam { get; set; }
    public float Crit { get; set; }
    public int FireSpd { get; set; }
    public int BoxMagazine { get; set; }
    public int Accu { get; set; }
    public int Recoil { get; set; }
    public float Range { get; set; }
    public float Reload { get; set; }
    /// <summary>
    /// Neither this nor the skills below carry a RefersTo, so the class doesn't declare which
    /// tables their numbers point to.
    /// </summary>
    public int ShapeId { get; set; }
    public int AiType { get; set; }
    public int Skill1 { get; set; }
    public int Skill2 { get; set; }
    public int Skill3 { get; set; }
    public int Skill4 { get; set; }
    public int Skill5 { get; set; }
    public int Skill6 { get; set; }
    public int Skill7 { get; set; }
    public int SpyRange { get; set; }
    public int FollowRange { get; set; }
    public int BrushPerformance { get; set; }
    public int BrushTime { get; set; }
    public int VehicleTime { get; set; }
}

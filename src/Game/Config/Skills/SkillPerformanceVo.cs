/*
 * Maps a row of skill_performance, keyed by Id. Four numbered slots each repeat the same three
 * columns, a type, a performance and a loop value, next to single-valued settings for the whole
 * row.
 */
namespace Vyr;

[Table("skill_performance")]
public partial class SkillPerformanceVo
{
    [Key] public int Id { get; set; }
    public int Type { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// The slot columns put an underscore before the digit, so each is named explicitly; a further
    /// slot needs all three attributes.
    /// </summary>
    [Column("performance_type_1")] public int PerformanceType1 { get; set; }
    [Column("performance_1")] public int Performance1 { get; set; }
    [Column("performance_loop_1")] public int PerformanceLoop1 { get; set; }
    [Column("performance_type_2")] public int PerformanceType2 { get; set; }
    [Column("performance_2")] public int Performance2 { get; set; }
    [Column("performance_loop_2")] public int PerformanceLoop2 { get; set; }
    [Column("performance_type_3")] public int PerformanceType3 { get; set; }
    [Column("performance_3")] public int Performance3 { get; set; }
    [Column("performance_loop_3")] public int PerformanceLoop3 { get; set; }
    [Column("performance_type_4")] public int PerformanceType4 { get; set; }
    [Column("performance_4")] public int Performance4 { get; set; }
    [Column("performance_loop_4")] public int PerformanceLoop4 { get; set; }
    public int Separate { get; set; }
    public int CastPerformance { get; set; }
    public int Projectile { get; set; }
    public int DelayPerformance { get; set; }
    public int DelayTime { get; set; }
    public int WeaponPerformance { get; set; }
    /// <summary>
    /// No Column attribute names this column, so the mapping rests on the exact spelling of the
    /// property.
    /// </summary>
    public int WarningPerformace { get; set; }
}

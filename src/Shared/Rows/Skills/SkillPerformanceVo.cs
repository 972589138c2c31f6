namespace Vyr.Tables;

/// <summary>The look of a skill: what plays in which phase, what it fires, and what shows where it lands.</summary>
[Table("skill_performance")]
public partial class SkillPerformanceVo
{
    [Key] public int Id { get; set; }

    /// <summary>1: only the first performance plays. It also selects the fighter's cast animation.</summary>
    public int Type { get; set; }

    public string Name { get; set; }

    /// <summary>The phase that it belongs to: 1 start, 2 action, 3 recovery, 4 end.</summary>
    [Column("performance_type_1")] public int PerformanceType1 { get; set; }

    [RefersTo<PerformanceVo>]
    [Column("performance_1")] public int Performance1 { get; set; }

    /// <summary>Above 0: stays until its phase is over.</summary>
    [Column("performance_loop_1")] public int PerformanceLoop1 { get; set; }

    [Column("performance_type_2")] public int PerformanceType2 { get; set; }

    [RefersTo<PerformanceVo>]
    [Column("performance_2")] public int Performance2 { get; set; }

    [Column("performance_loop_2")] public int PerformanceLoop2 { get; set; }
    [Column("performance_type_3")] public int PerformanceType3 { get; set; }

    [RefersTo<PerformanceVo>]
    [Column("performance_3")] public int Performance3 { get; set; }

    [Column("performance_loop_3")] public int PerformanceLoop3 { get; set; }
    [Column("performance_type_4")] public int PerformanceType4 { get; set; }

    [RefersTo<PerformanceVo>]
    [Column("performance_4")] public int Performance4 { get; set; }

    [Column("performance_loop_4")] public int PerformanceLoop4 { get; set; }

    /// <summary>1: legs walk while the upper body casts.</summary>
    public int Separate { get; set; }

    [RefersTo<PerformanceVo>]
    public int CastPerformance { get; set; }

    [RefersTo<ProjectileVo>]
    public int Projectile { get; set; }

    /// <summary>Where the skill lands, after the delay.</summary>
    [RefersTo<PerformanceVo>]
    public int DelayPerformance { get; set; }

    /// <summary>Milliseconds.</summary>
    public int DelayTime { get; set; }

    /// <summary>Shown in place of the gun; a negative value only hides it.</summary>
    [RefersTo<PerformanceVo>]
    public int WeaponPerformance { get; set; }

    /// <summary>Warns of a boss's skill.</summary>
    [RefersTo<PerformanceVo>]
    public int WarningPerformace { get; set; }
}

namespace Vyr.Tables;

/// <summary>What a gun or a skill sends off: how it flies, what stops it, what it shows.</summary>
[Table("projectile")]
public partial class ProjectileVo
{
    [Key] public int Id { get; set; }
    public string Name { get; set; }

    /// <summary>Its effect is the projectile's model.</summary>
    [RefersTo<PerformanceVo>]
    public int Performance { get; set; }

    [RefersTo<PerformanceVo>]
    public int HitPerformance { get; set; }

    /// <summary>When it goes through a fighter.</summary>
    [RefersTo<PerformanceVo>]
    public int HitRolePerformance { get; set; }

    public float Impulse { get; set; }

    /// <summary>World units per second.</summary>
    public float Speed { get; set; }

    /// <summary>How it flies, an E_ProjectileType.</summary>
    public int ProjectileType { get; set; }

    public float ProjectLaunchAngle { get; set; }

    /// <summary>0 where the skill aims, 1 where the gun aims, 2 at the target.</summary>
    public int ProjectileLaunchDirection { get; set; }

    public int ProjectWidth { get; set; }

    /// <summary>What it hits, as layers separated by commas.</summary>
    [RefersTo<SceneLayerVo>(List = true)]
    public string CollisionType { get; set; }

    /// <summary>When it goes through an obstacle.</summary>
    [RefersTo<PerformanceVo>]
    public int ThroughPerformance { get; set; }

    /// <summary>The part of the model where it starts; 0 at the fighter's feet.</summary>
    public int Dummy { get; set; }

    /// <summary>What it sets off, as layers separated by commas.</summary>
    [RefersTo<SceneLayerVo>(List = true)]
    public string TriggerType { get; set; }

    [RefersTo<PerformanceVo>]
    public int EndPerformance { get; set; }
}

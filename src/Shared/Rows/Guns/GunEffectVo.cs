namespace Vyr.Tables;

/// <summary>How a gun looks and feels: model, flashes, projectile, and how the camera follows its aim.</summary>
[Table("gun_effect")]
public partial class GunEffectVo
{
    [Key] public int Id { get; set; }
    public string Name { get; set; }

    [RefersTo<PrefabShapeVo>(Asset = "Weapons/{0}")]
    public int PrefabId { get; set; }

    /// <summary>How a fighter holds it, an E_WeaponAssortedAnimationSlot.</summary>
    public int Action { get; set; }

    /// <summary>How far the aim may wander before the camera follows.</summary>
    public int PanningTopTolerance { get; set; }

    public int PanningDownTolerance { get; set; }
    public int PanningLeftTolerance { get; set; }
    public int PanningRightTolerance { get; set; }
    public int PanningAngleTolerance { get; set; }

    /// <summary>Seconds that the aim must hold before the camera pans.</summary>
    public float PanningDelay { get; set; }

    public int PanningTracingSpeed { get; set; }
    public int PanningReturnSpeed { get; set; }
    public float HitShakeAmplitude { get; set; }
    public float HitShakeDuration { get; set; }

    /// <summary>JSON array for the role screen: one unused number, position, rotation.</summary>
    [Numbers(7, OrMore = true)]
    public string RotationForui { get; set; }

    public string BarycentreDeviation { get; set; }

    [RefersTo<PerformanceVo>]
    public int Muzzle { get; set; }

    public int Ballistic { get; set; }
    public int Bullet { get; set; }

    [RefersTo<PerformanceVo>]
    public int Shellcase { get; set; }

    /// <summary>Shots wait until the fighter has turned this close to the aim, in degrees.</summary>
    public int FireAngle { get; set; }

    [RefersTo<ProjectileVo>]
    public int Projectile { get; set; }

    public int Dummy { get; set; }

    [RefersTo<PerformanceVo>]
    public int ReloadPerformance { get; set; }

    /// <summary>Degrees in which the aim is helped.</summary>
    public int AssistAimSector { get; set; }
}

namespace Vyr;

[Table("gun_effect")]
public partial class GunEffectVo
{
    [Key] public int Id { get; set; }
    public string Name { get; set; }
    public int PrefabId { get; set; }
    public int Action { get; set; }
    public int PanningTopTolerance { get; set; }
    public int PanningDownTolerance { get; set; }
    public int PanningLeftTolerance { get; set; }
    public int PanningRightTolerance { get; set; }
    public int PanningAngleTolerance { get; set; }
    public int PanningDelay { get; set; }
    public int PanningTracingSpeed { get; set; }
    public int PanningReturnSpeed { get; set; }
    public float HitShakeAmplitude { get; set; }
    public float HitShakeDuration { get; set; }
    public string RotationForui { get; set; }
    public string BarycentreDeviation { get; set; }
    public int Muzzle { get; set; }
    public int Ballistic { get; set; }
    public int Bullet { get; set; }
    public int Shellcase { get; set; }
    public int FireAngle { get; set; }
    public int Projectile { get; set; }
    public int Dummy { get; set; }
    public int ReloadPerformance { get; set; }
    public int AssistAimSector { get; set; }
}

namespace Vyr;

[Table("projectile")]
public partial class ProjectileVo
{
    [Key] public int Id { get; set; }
    public string Name { get; set; }
    public int Performance { get; set; }
    public int HitPerformance { get; set; }
    public int HitRolePerformance { get; set; }
    public float Impulse { get; set; }
    public float Speed { get; set; }
    public int ProjectileType { get; set; }
    public float ProjectLaunchAngle { get; set; }
    public int ProjectileLaunchDirection { get; set; }
    public int ProjectWidth { get; set; }
    public string CollisionType { get; set; }
    public int ThroughPerformance { get; set; }
    public int Dummy { get; set; }
    public string TriggerType { get; set; }
    public int EndPerformance { get; set; }
}

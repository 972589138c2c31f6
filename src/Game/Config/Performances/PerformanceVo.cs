namespace Vyr;

[Table("performance")]
public partial class PerformanceVo
{
    [Key] public int Id { get; set; }
    public string Name { get; set; }
    public int ActionId { get; set; }
    public int EffectId { get; set; }
    public int EffectTime { get; set; }
    public int SoundId { get; set; }
    public int SoundTime { get; set; }
    public float ShakeTime { get; set; }
    public float ShakeFactor { get; set; }
}

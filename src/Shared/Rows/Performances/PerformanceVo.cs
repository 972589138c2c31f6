namespace Vyr.Tables;

/// <summary>How the game shows that something happens: an animation, an effect and a sound, each optional.</summary>
[Table("performance")]
public partial class PerformanceVo
{
    [Key] public int Id { get; set; }
    public string Name { get; set; }

    [RefersTo<PrefabActionVo>]
    public int ActionId { get; set; }

    [RefersTo<PrefabEffectVo>]
    public int EffectId { get; set; }

    public int EffectTime { get; set; }

    [RefersTo<PrefabSoundVo>]
    public int SoundId { get; set; }

    public int SoundTime { get; set; }

    /// <summary>Of the camera, when a projectile flies with this performance.</summary>
    public float ShakeTime { get; set; }

    public float ShakeFactor { get; set; }
}

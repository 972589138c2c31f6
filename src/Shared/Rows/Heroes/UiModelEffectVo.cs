namespace Vyr.Tables;

/// <summary>Effects and sounds around a hero's model in the lobby.</summary>
[Table("ui_model_effect")]
public partial class UiModelEffectVo
{
    [Key] public int Id { get; set; }

    /// <summary>Shown when: 1 idle, 2 presented, 3 other.</summary>
    public int Type { get; set; }

    [RefersTo<HeroVo>]
    public int HeroId { get; set; }

    /// <summary>0 serves every skin without rows of its own.</summary>
    [RefersTo<SkinVo>]
    public int SkinId { get; set; }

    [RefersTo<PerformanceVo>]
    public int PerformanceId { get; set; }

    public string Name { get; set; }
    public int ParentPoint { get; set; }
    public int EffectType { get; set; }
    public int IsGun { get; set; }
}

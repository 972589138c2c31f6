namespace Vyr.Tables;

/// <summary>The triggers that an effect may place on the map.</summary>
[Table("skill_triggers")]
public partial class SkillTriggersVo
{
    public int Id { get; set; }
    public string Name { get; set; }

    /// <summary>The value of the effects that place them.</summary>
    [Key] public int SkillEffectId { get; set; }

    [RefersTo<TriggersVo>]
    [Key] public int NewTriggersId { get; set; }

    public float Weight { get; set; }
}

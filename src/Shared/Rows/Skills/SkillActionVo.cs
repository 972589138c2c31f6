namespace Vyr.Tables;

/// <summary>The three phases of a skill's movement, and which other actions may break each.</summary>
[Table("skill_action")]
public partial class SkillActionVo
{
    [Key] public int Id { get; set; }
    public string Name { get; set; }

    /// <summary>Kind of the action, for the other actions' lists.</summary>
    public int Type { get; set; }

    /// <summary>Milliseconds; 0 skips the phase.</summary>
    public int StartupTime { get; set; }

    /// <summary>Kinds that may break the phase, as 4:7. Empty or 0 allows all, a negative value none.</summary>
    [Numbers(1, OrMore = true)]
    public string StartupInterrupt { get; set; }

    public int ActiveTime { get; set; }

    [Numbers(1, OrMore = true)]
    public string ActiveInterrupt { get; set; }

    /// <summary>Above 0: the fighter may walk meanwhile.</summary>
    public int ActiveMove { get; set; }

    /// <summary>Above 0: the fighter may turn meanwhile.</summary>
    public int ActiveRotate { get; set; }

    public int RecoverTime { get; set; }

    [Numbers(1, OrMore = true)]
    public string RecoverInterrupt { get; set; }

    public int ButtonTime { get; set; }
}

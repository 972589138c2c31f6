namespace Vyr.Tables;

/// <summary>Things that lie on a map and do something when touched, shot or waited for.</summary>
[Table("triggers")]
public partial class TriggersVo
{
    /// <summary>The gates of the guide battle.</summary>
    public const int Gate = 890002;

    /// <summary>Metres by which a rectangular area counts as larger, so that a body half inside it is in it.</summary>
    public const float AreaMargin = 0.5f;

    [Key] public int TriggerId { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    public float RotatingY { get; set; }

    /// <summary>Size of the solid box.</summary>
    public float CollisionLength { get; set; }

    public float CollisionWidth { get; set; }

    /// <summary>A radius, or two sides separated by a comma.</summary>
    [Numbers(1, OrMore = true)]
    public string TriggerRadius { get; set; }

    public float AnchorX { get; set; }
    public float AnchorZ { get; set; }

    /// <summary>Milliseconds between two firings.</summary>
    [Numbers(1)]
    public string CdTime { get; set; }

    public int TriggerDelay { get; set; }

    /// <summary>How many times it can fire.</summary>
    public int TriggerTimes { get; set; }

    public int TriggerDestroyed { get; set; }

    /// <summary>What sets it off, added up: 1 fighters, 2 bullets, 4 time.</summary>
    public int ContactType { get; set; }

    /// <summary>What it stops, added up: 1 fighters, 2 bullets.</summary>
    public int CollisionType { get; set; }

    /// <summary>A TRIGGER_TYPE, such as 9 for hiding places and 10 for mechas.</summary>
    public int TriggerType { get; set; }

    /// <summary>The skill it casts, or the mecha to board.</summary>
    [RefersTo<HeroVo>(nameof(TriggerType), 10)]
    [RefersTo<SkillVo>(nameof(TriggerType), 1, 8, 9, 11, LevelColumn = nameof(SkillLv))]
    public int ParaId { get; set; }

    public int SkillLv { get; set; }

    /// <summary>Above 0: disappears when it can't fire any more.</summary>
    public int IsDestroyed { get; set; }

    public int DestroyTime { get; set; }

    [RefersTo<SkillVo>(LevelColumn = nameof(DestroySkillLv))]
    public int DestroySkill { get; set; }

    public int DestroySkillLv { get; set; }
    public int TriggerMultiple { get; set; }
    public string RefreshTime { get; set; }

    /// <summary>Hit points at which it changes its model.</summary>
    public int ModelNextHp { get; set; }

    public int Hp { get; set; }

    /// <summary>Shots pass when this and their own value add up to more than 0.</summary>
    public int PassParam { get; set; }

    public int FollowDead { get; set; }
    public int LimitNum { get; set; }

    /// <summary>Above 0: the model moves when it fires or breaks.</summary>
    public int Animator { get; set; }

    public int ExistNum { get; set; }
    public int BrushwoodVisible { get; set; }
    public int BrushTime { get; set; }
    public int WarningDelay { get; set; }
}

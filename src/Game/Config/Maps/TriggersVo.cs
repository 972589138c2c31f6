namespace Vyr;

[Table("triggers")]
public partial class TriggersVo
{
    [Key] public int TriggerId { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    public float RotatingY { get; set; }
    public float CollisionLength { get; set; }
    public float CollisionWidth { get; set; }
    public string TriggerRadius { get; set; }
    public float AnchorX { get; set; }
    public float AnchorZ { get; set; }
    public string CdTime { get; set; }
    public int TriggerDelay { get; set; }
    public int TriggerTimes { get; set; }
    public int TriggerDestroyed { get; set; }
    public int ContactType { get; set; }
    public int CollisionType { get; set; }
    public int TriggerType { get; set; }
    public int ParaId { get; set; }
    public int SkillLv { get; set; }
    public int IsDestroyed { get; set; }
    public int DestroyTime { get; set; }
    public int DestroySkill { get; set; }
    public int DestroySkillLv { get; set; }
    public int TriggerMultiple { get; set; }
    public string RefreshTime { get; set; }
    public int ModelNextHp { get; set; }
    public int Hp { get; set; }
    public int PassParam { get; set; }
    public int FollowDead { get; set; }
    public int LimitNum { get; set; }
    public int Animator { get; set; }
    public int ExistNum { get; set; }
    public int BrushwoodVisible { get; set; }
    public int BrushTime { get; set; }
    public int WarningDelay { get; set; }
}

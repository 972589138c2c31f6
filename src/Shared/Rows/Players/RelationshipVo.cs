namespace Vyr.Tables;

/// <summary>How close two players are, by the points of their relationship.</summary>
[Table("relationship")]
public partial class RelationshipVo
{
    [Key] public int RelationshipId { get; set; }
    public int RelationshipType { get; set; }
    public int RelationshipLv { get; set; }
    [LanguageKey] public partial string RelationshipName { get; set; }

    /// <summary>Sprite RelationStatus_ and this number.</summary>
    public int RelationshipIcon { get; set; }

    /// <summary>Points at which the level begins.</summary>
    public int RelationshipValue { get; set; }

    public int NumLimit { get; set; }
}

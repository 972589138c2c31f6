namespace Vyr;

[Table("relationship")]
public partial class RelationshipVo
{
    [Key] public int RelationshipId { get; set; }
    public int RelationshipType { get; set; }
    public int RelationshipLv { get; set; }
    [LanguageKey] public partial string RelationshipName { get; set; }
    public int RelationshipIcon { get; set; }
    public int RelationshipValue { get; set; }
    public int NumLimit { get; set; }
}

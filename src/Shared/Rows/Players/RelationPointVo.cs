namespace Vyr.Tables;

/// <summary>No code loads this table.</summary>
[Table("relation_point")]
public partial class RelationPointVo
{
    [Key] public int PointSource { get; set; }
    public int PointInc { get; set; }
}

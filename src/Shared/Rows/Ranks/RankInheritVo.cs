namespace Vyr.Tables;

/// <summary>The rank in which a season begins. No code loads this table.</summary>
[Table("rank_inherit")]
public partial class RankInheritVo
{
    [Key] public int Id { get; set; }
    public int RankLv { get; set; }
    public int RankSubLv { get; set; }
    public int StartStar { get; set; }
    public int EndStar { get; set; }
    public string InheritRank { get; set; }
}

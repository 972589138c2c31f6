namespace Vyr.Tables;

/// <summary>The lucky draw's prizes.</summary>
[Table("luck_draw")]
public partial class LuckDrawVo
{
    [Key] public int Id { get; set; }
    public int DrawType { get; set; }
    public string Name { get; set; }
    public int CostType { get; set; }
    public int Cost1 { get; set; }
    public int Cost5 { get; set; }
    public int ExtraItemType { get; set; }
    public int ExtraItmeId { get; set; }
    public int ExtraItemAmount { get; set; }
    public string Box { get; set; }
    public int ItemType { get; set; }
    public int ItemId { get; set; }
    public int ItemAmount { get; set; }
    public int DropWeight { get; set; }
    public int IsLuckyItem { get; set; }
}

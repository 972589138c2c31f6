namespace Vyr;

[Table("remould")]
public partial class RemouldVo
{
    [Key] public int Id { get; set; }
    public string Name { get; set; }
    public int Type { get; set; }
    public int PriceType { get; set; }
    public int Price { get; set; }
    public int UnlockLv { get; set; }
    public string Position { get; set; }
}

namespace Vyr.Tables;

/// <summary>The places for gun parts on a page.</summary>
[Table("remould")]
public partial class RemouldVo
{
    [Key] public int Id { get; set; }
    public string Name { get; set; }

    /// <summary>A page unlocks its places of each type in order.</summary>
    public int Type { get; set; }

    public int PriceType { get; set; }
    public int Price { get; set; }
    public int UnlockLv { get; set; }
    public string Position { get; set; }
}

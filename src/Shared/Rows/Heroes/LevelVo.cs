namespace Vyr.Tables;

/// <summary>Player levels.</summary>
[Table("level")]
public partial class LevelVo
{
    [Key] public int Level { get; set; }
    public int UpgExp { get; set; }
}

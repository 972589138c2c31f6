namespace Vyr.Tables;

/// <summary>What making a better gun part takes.</summary>
[Table("remould_compose")]
public partial class RemouldComposeVo
{
    [Key] public int Id { get; set; }
    public int ComposeLv { get; set; }
    public int ComposeNum { get; set; }
    public int PartPointNum { get; set; }
}

namespace Vyr.Tables;

/// <summary>Parts of made-up names; an empty cell leaves one out.</summary>
[Table("system_name")]
public partial class SystemNameVo
{
    [Key] public int Id { get; set; }
    public string FemaleFirstname { get; set; }
    public string MaleFirstname { get; set; }
    public string Lastname { get; set; }
}

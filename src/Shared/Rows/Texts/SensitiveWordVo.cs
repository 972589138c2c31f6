namespace Vyr.Tables;

/// <summary>Words that players can't use. The scripts load it when they need it.</summary>
[Table("sensitive_word")]
public partial class SensitiveWordVo
{
    [Key] public int Id { get; set; }
    public string Word { get; set; }
}

namespace Vyr;

[Table("lv_box")]
public partial class LvBoxVo
{
    [Key] public int RequireLv { get; set; }
    public int BoxId { get; set; }
    public int BoxAmount { get; set; }
    [LanguageKey] public partial string Intro { get; set; }
}

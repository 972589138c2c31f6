namespace Vyr.Tables;

/// <summary>Boxes for reaching a level.</summary>
[Table("lv_box")]
public partial class LvBoxVo
{
    [Key] public int RequireLv { get; set; }

    [RefersTo<BoxVo>]
    public int BoxId { get; set; }

    public int BoxAmount { get; set; }
    [LanguageKey] public partial string Intro { get; set; }
}

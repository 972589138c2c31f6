namespace Vyr.Tables;

/// <summary>Boxes with rewards.</summary>
[Table("box")]
public partial class BoxVo
{
    [Key] public int BoxId { get; set; }
    public int ImgId { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    [LanguageKey] public partial string Intro { get; set; }
    public string Note { get; set; }
    public int Quality { get; set; }
}

namespace Vyr.Tables;

/// <summary>Countries and their flags. Row 1 serves players without one.</summary>
[Table("country")]
public partial class CountryVo
{
    [Key] public int Id { get; set; }
    public int ImgId { get; set; }
    [LanguageKey] public partial string CountryName { get; set; }
}

namespace Vyr;

[Table("country")]
public partial class CountryVo
{
    [Key] public int Id { get; set; }
    public int ImgId { get; set; }
    [LanguageKey] public partial string CountryName { get; set; }
}

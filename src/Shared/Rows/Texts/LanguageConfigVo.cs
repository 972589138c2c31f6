namespace Vyr.Tables;

/// <summary>The languages that the game speaks.</summary>
[Table("language_config")]
public partial class LanguageConfigVo
{
    [Key] public int Id { get; set; }
    public string Language { get; set; }
    public string Name { get; set; }

    /// <summary>The language's number, as in language_0.</summary>
    public int Value { get; set; }

    public string Shortname { get; set; }
}

/*
 * Maps a row of language_config, keyed by Id; Value is a separate number, not the key.
 */
namespace Vyr;

[Table("language_config")]
public partial class LanguageConfigVo
{
    [Key] public int Id { get; set; }
    public string Language { get; set; }
    public string Name { get; set; }
    public int Value { get; set; }
    public string Shortname { get; set; }
}

/*
 * Maps a row of sensitive_word, one word per row, keyed by Id.
 */
namespace Vyr;

[Table("sensitive_word")]
public partial class SensitiveWordVo
{
    [Key] public int Id { get; set; }
    public string Word { get; set; }
}

/*
 * Maps a row of fast_command, keyed by Id; FastCommandCfgMgr groups rows by ModeType.
 */
namespace Vyr;

[Table("fast_command")]
public partial class FastCommandVo
{
    [Key] public int Id { get; set; }
    public int ModeType { get; set; }
    [LanguageKey] public partial string FastCommand { get; set; }
}

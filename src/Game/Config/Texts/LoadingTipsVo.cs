/*
 * Maps a row of loading_tips, keyed by Id; several rows may share a ModeType.
 */
namespace Vyr;

[Table("loading_tips")]
public partial class LoadingTipsVo
{
    [Key] public int Id { get; set; }
    public int ModeType { get; set; }
    [LanguageKey] public partial string Word { get; set; }
}

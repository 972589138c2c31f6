/*
 * Describes one frame per row: picture, quality, group and what unlocks it, with a translated text
 * for the condition.
 */
namespace Vyr.Tables;

/// <summary>Frames around a player's picture.</summary>
[Table("head_frame")]
public partial class HeadFrameVo
{
    [Key] public int Id { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    public int ImgId { get; set; }
    [LanguageKey] public partial string ConditionWord { get; set; }
    public int Classification { get; set; }
    public int UnlockType { get; set; }
    /// <summary>
    /// Goes with UnlockType and is text, so numbers in it need parsing.
    /// </summary>
    public string UnlockTypeParameter { get; set; }
    public int Quality { get; set; }
}

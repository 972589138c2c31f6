/*
 * Ties a range of points to a kind and a length of ban, with a translated text and an icon for it.
 */
namespace Vyr.Tables;

/// <summary>How misbehaviour is punished.</summary>
[Table("honor_accumulate_reduce")]
public partial class HonorAccumulateReduceVo
{
    [Key] public int Id { get; set; }
    public int Accumulatepointmin { get; set; }
    public int Accumulatepointmax { get; set; }
    public string Forbidtype { get; set; }
    public int Forbidtime { get; set; }
    [LanguageKey] public partial string Intro { get; set; }
    public int IntroIcon { get; set; }
}

/*
 * Gives each honour level, which is itself the key, its score range and gold limit.
 */
namespace Vyr.Tables;

/// <summary>Levels of a player's honour.</summary>
[Table("honor_lv")]
public partial class HonorLvVo
{
    [Key] public int Honorlv { get; set; }
    public int Minscore { get; set; }
    public int Maxscore { get; set; }
    public int Goldlimit { get; set; }
    public string Forbidtype { get; set; }
}

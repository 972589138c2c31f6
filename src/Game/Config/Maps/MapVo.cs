namespace Vyr;

[Table("map")]
public partial class MapVo
{
    [Key] public int Id { get; set; }
    public int MapId { get; set; }
    public int MapEntitiesGroupId { get; set; }
    [LanguageKey] public partial string MapName { get; set; }
    [LanguageKey] public partial string Info { get; set; }
    public int FightType { get; set; }
    public int OpenLv { get; set; }
    public int ModeType { get; set; }
    [LanguageKey] public partial string ModeName { get; set; }
    public int IoItem { get; set; }
    public int BombCamp { get; set; }
    public string BombArea { get; set; }
    public int MinRound { get; set; }
    public int MaxRound { get; set; }
    public int MatchRound { get; set; }
    public int MinKNum { get; set; }
    public int MaxKNum { get; set; }
    public int MatchKNum { get; set; }
    public int LimitUsers { get; set; }
    public string ExistSec { get; set; }
    public int ReliveTime { get; set; }
    public int AddTime { get; set; }
    public int LimitRelTime { get; set; }
    public string Bgm { get; set; }
    public string BombLinkPos { get; set; }
    public int CampAmount { get; set; }
}

namespace Vyr;

[Table("mini_map")]
public partial class MiniMapVo
{
    [Key] public int MapId { get; set; }
    public string MapPic { get; set; }
    public string MapPos { get; set; }
    public string WorldMapPos { get; set; }
    public string WorldFixPos { get; set; }
    public string MiniMapPos { get; set; }
    public string FixPos { get; set; }
}

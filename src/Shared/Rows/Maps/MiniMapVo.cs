namespace Vyr.Tables;

/// <summary>Where a map's scene lies on its pictures.</summary>
[Table("mini_map")]
public partial class MiniMapVo
{
    [AssetPath("Textures/Map/map_{0}")]
    [AssetPath("Textures/Map/worldmap_{0}")]
    [Key] public int MapId { get; set; }

    public string MapPic { get; set; }

    /// <summary>Rectangle in the scene: four numbers, optionally followed by a rotation.</summary>
    [Numbers(4, OrMore = true)]
    public string MapPos { get; set; }

    /// <summary>The same rectangle on the large picture.</summary>
    [Numbers(4)]
    public string WorldMapPos { get; set; }

    [Numbers(2)]
    public string WorldFixPos { get; set; }

    /// <summary>The same rectangle on the small picture.</summary>
    [Numbers(4)]
    public string MiniMapPos { get; set; }

    [Numbers(2)]
    public string FixPos { get; set; }
}

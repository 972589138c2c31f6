namespace Vyr;

/// <summary>Where a map's scene lies on its pictures.</summary>
[Table("mini_map")]
public partial class MiniMapVo
{
    [AssetPath("Textures/Map/map_{0}")]
    [AssetPath("Textures/Map/worldmap_{0}")]
    [Key] public int MapId { get; set; }

    public string MapPic { get; set; }

    /// <summary>Rectangle in the scene: four numbers, optionally followed by a rotation.</summary>
    public string MapPos { get; set; }

    /// <summary>The same rectangle on the large picture.</summary>
    public string WorldMapPos { get; set; }

    public string WorldFixPos { get; set; }

    /// <summary>The same rectangle on the small picture.</summary>
    public string MiniMapPos { get; set; }

    public string FixPos { get; set; }
}

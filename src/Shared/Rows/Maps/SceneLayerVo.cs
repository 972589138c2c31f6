namespace Vyr.Tables;

/// <summary>The engine's layers by the numbers that tables use.</summary>
[Table("scene_layer")]
public partial class SceneLayerVo
{
    [Key] public int Id { get; set; }

    /// <summary>0 to 31.</summary>
    public int Layer { get; set; }

    public string Scene { get; set; }
    public string Name { get; set; }
}

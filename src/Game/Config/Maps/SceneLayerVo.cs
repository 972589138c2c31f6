namespace Vyr;

[Table("scene_layer")]
public partial class SceneLayerVo
{
    [Key] public int Id { get; set; }
    public int Layer { get; set; }
    public string Scene { get; set; }
    public string Name { get; set; }
}

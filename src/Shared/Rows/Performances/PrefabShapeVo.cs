namespace Vyr.Tables;

/// <summary>A model by name. Its folder depends on its use.</summary>
[Table("prefab_shape")]
public partial class PrefabShapeVo
{
    [Key] public int Id { get; set; }
    public string PrefabName { get; set; }
    public string Name { get; set; }
    public float Scale { get; set; }
}

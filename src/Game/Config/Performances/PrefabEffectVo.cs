namespace Vyr;

[Table("prefab_effect")]
public partial class PrefabEffectVo
{
    [Key] public int Id { get; set; }
    public string PrefabName { get; set; }
    public string Name { get; set; }
    public int AttachPart { get; set; }
    public int FollowPosition { get; set; }
    public int FollowRotation { get; set; }
    public float Time { get; set; }
    public float Height { get; set; }
}

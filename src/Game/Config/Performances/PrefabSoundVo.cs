namespace Vyr;

[Table("prefab_sound")]
public partial class PrefabSoundVo
{
    [Key] public int Id { get; set; }
    public string PrefabName { get; set; }
    public string Name { get; set; }
}

namespace Vyr;

[Table("prefab_action")]
public partial class PrefabActionVo
{
    [Key] public int Id { get; set; }
    public int Type { get; set; }
    public int WeaponAnimation { get; set; }
    public string Name { get; set; }
    public string Intro { get; set; }
    public float Playspeed { get; set; }
}

namespace Vyr.Tables;

/// <summary>An animation by name.</summary>
[Table("prefab_action")]
public partial class PrefabActionVo
{
    [Key] public int Id { get; set; }
    public int Type { get; set; }

    /// <summary>Above 0: there is one for each way to hold a gun.</summary>
    public int WeaponAnimation { get; set; }

    public string Name { get; set; }
    public string Intro { get; set; }
    public float Playspeed { get; set; }
}

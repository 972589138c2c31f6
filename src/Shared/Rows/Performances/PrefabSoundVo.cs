namespace Vyr.Tables;

/// <summary>A sound or a piece of music by name.</summary>
[Table("prefab_sound")]
public partial class PrefabSoundVo
{
    [Key] public int Id { get; set; }

    [AssetPath("Audios/SoundEffect/SceneEntities/{0}", "Audios/UI/{0}", "Audios/BGM/{0}")]
    public string PrefabName { get; set; }

    public string Name { get; set; }
}

namespace Vyr.Tables;

/// <summary>A visual effect and where it sits on a fighter.</summary>
[Table("prefab_effect")]
public partial class PrefabEffectVo
{
    [Key] public int Id { get; set; }

    [AssetPath("Effects/{0}")]
    public string PrefabName { get; set; }

    public string Name { get; set; }

    /// <summary>A CHARACTER_HOOK_TRANSFORM; 0 at the feet.</summary>
    public int AttachPart { get; set; }

    /// <summary>1: moves along; 0: stays where it began.</summary>
    public int FollowPosition { get; set; }

    public int FollowRotation { get; set; }

    /// <summary>Milliseconds until it ends; 0 leaves that to the effect.</summary>
    public float Time { get; set; }

    public float Height { get; set; }
}

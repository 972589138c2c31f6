namespace Vyr.Tutorial;

/// <summary>The training camp's battle.</summary>
public partial class TrainingCampScene : NScene
{
    /// <summary>Null unless the camp runs.</summary>
    public static TrainingCampScene? Instance { get => field.OrNull(); protected set; }

    public TrainingCampSceneEnities? allEntities { get; protected set; }
}

/// <summary>What stands in the training camp.</summary>
public sealed partial class TrainingCampSceneEnities : Component
{
    public List<MapEntity> TargetMarksList { get; } = [];
}

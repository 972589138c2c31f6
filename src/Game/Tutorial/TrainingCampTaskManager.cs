namespace Vyr.Tutorial;

/// <summary>Runs the waves of the training camp.</summary>
public sealed partial class TrainingCampTaskManager : SceneSingleton<TrainingCampTaskManager>
{
    /// <summary>The timed part began or ended.</summary>
    public Signal<bool> Start { get; } = new();

    public Signal<uint> RoundCount { get; } = new();
    public Signal<uint> DestroyCount { get; } = new();
}

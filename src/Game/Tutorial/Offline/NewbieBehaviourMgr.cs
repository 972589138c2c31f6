namespace Vyr.Tutorial;

/// <summary>The tasks that a tutorial's behaviour tree calls.</summary>
public sealed class NewbieBehaviourMgr : Component
{
    [NotAuthored] public bool isStart;

    public static NewbieBehaviourMgr? Instance => null;
}

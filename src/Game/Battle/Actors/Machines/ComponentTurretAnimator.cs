namespace Vyr.Battle.Actors;

/// <summary>Turns a turret's head to its locked target and switches on the firing state, whose clip events fire the gun.</summary>
public sealed class ComponentTurretAnimator : ComponentMachineAnimator
{
    private const int Idle = 0;
    private const int Firing = 1;
    private const float FiringConeDegrees = 20;

    /// <summary>The head. No clip may move this node, or the animator would undo each turning step.</summary>
    public SceneObject? dummyRotation;

    private Quaternion targetRotation = Quaternion.Identity;

    private BattleCharacterBase? LockedTarget => owner.GetLogicData()?.lockedTarget;

    public override void Activate()
    {
        base.Activate();
        targetRotation = Object.Rotation;
    }

    public override void OnActionHandler(AgentAction agentAction)
    {
        animator.Culling = AnimatorCulling.Always;
        base.OnActionHandler(agentAction);
    }

    /// <summary>A turret that fires keeps firing while it swings to a new target.</summary>
    public override void CheckPendingAnim()
    {
        if (!owner.IsAlive)
            return;
        if (LockedTarget is not { IsDead: false })
        {
            DoAbilitesAction(Idle);
            return;
        }
        RotateAgent();
        if (dummyRotation != null && Mathx.Angle(dummyRotation.Rotation, targetRotation) < FiringConeDegrees)
            DoAbilitesAction(Firing);
    }

    /// <summary>One turning step. False when the head stayed as it was.</summary>
    public bool RotateAgent()
    {
        if (dummyRotation == null || LockedTarget?.agent.OrNull() is not { } target)
            return false;
        targetRotation = Mathx.LookRotation(target.Position - owner.Position);
        if (Mathx.Angle(dummyRotation.Rotation, targetRotation) <= 0)
            return false;
        dummyRotation.Rotation = Mathx.Slerp(dummyRotation.Rotation, targetRotation, Clock.FrameTime * rotationSpeed);
        return true;
    }
}

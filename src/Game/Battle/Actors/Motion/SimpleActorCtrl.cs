// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Battle.Actors;

/// <summary>Moves an extra without collisions, aim or gun: it speeds up towards a point and brakes when it is stopped.</summary>
public sealed class SimpleActorCtrl : SimActor
{
    // Metres per second, and per second squared.
    private const float TopSpeed = 5;
    private const float RestSpeed = 1;
    private const float Acceleration = 20;

    private const float TurnDamping = 10;

    // Outlasts the wish to move, until the actor has braked.
    private bool isRolling;

    public override bool MoveTo(Vector3 targetPos)
    {
        SetRolling(true);
        destVelocity = Mathx.Normalize(targetPos - Position) * maxMoveSpeed;
        return true;
    }

    public override Vector3 NextStep()
    {
        Accelerate(Acceleration);
        return velocity * Clock.FrameTime;
    }

    protected override void WhenStarted() => maxMoveSpeed = TopSpeed;

    protected override void EachFrame()
    {
        if (isRolling)
        {
            Object.Position += NextStep();
            if (destVelocity == Vector3.Zero && velocity.Length() <= RestSpeed)
                SetRolling(false);
        }
        if (destVelocity != Vector3.Zero && velocity != Vector3.Zero)
            Object.Rotation = Mathx.Slerp(Object.Rotation, Mathx.LookRotation(velocity), Clock.SmoothFrameTime * TurnDamping);
    }

    private void SetRolling(bool rolling)
    {
        isRolling = rolling;
        animator.SetBool(AnimationIDs.RUNNING, rolling);
    }
}

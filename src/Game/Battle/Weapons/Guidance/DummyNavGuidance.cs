namespace Vyr.Battle.Weapons;

/// <summary>
/// Homing: turns a missile towards its motor's target, or towards a fixed point. The motor then pushes along the new facing.
/// </summary>
public sealed class DummyNavGuidance : Component
{
    private MissileController controller = null!;
    private float elapsedTime;

    /// <summary>Seconds before it takes over.</summary>
    [Authored] public float Delay { get; set; }

    [Authored] public float MaxSpeed { get; set; } = 60;

    /// <summary>The largest change of velocity in a frame.</summary>
    [Authored] public float AccelerationForce { get; set; } = 50;

    [Authored] public Vector3 DestPos { get; set; }

    public void Reset() => elapsedTime = 0;

    protected override void WhenCreated() => controller = Get<MissileController>()!;

    protected override void EachFrame()
    {
        if (controller.Destination(DestPos) is not { } destination)
            return;
        elapsedTime += Clock.FrameTime;
        if (elapsedTime < Delay)
            return;
        var velocity = controller.Velocity;
        var force = Steering.Steer(ref velocity, Steering.Arrive(destination - Object.Position, MaxSpeed), AccelerationForce, MaxSpeed);
        Object.SetPose(Object.Position + force * Clock.FrameTime, Mathx.LookRotation(velocity));
    }
}

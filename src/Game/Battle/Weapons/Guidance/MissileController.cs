namespace Vyr.Battle.Weapons;

/// <summary>
/// A missile's motor: every physics step it pushes the object along its own facing, kinematically or through its rigid body.
/// </summary>
public sealed class MissileController : Component
{
    private static readonly Vector3 SagPerStep = new(0, -2, 0);

    private float maximumFuel, fuelRemaining;
    private float elapsedTime;
    private Vector3 m_CurrentVelocity;

    /// <summary>The acceleration of a rigid body; without one, the largest change of velocity in a step.</summary>
    [Authored] public float Force { get; set; } = 50;

    /// <summary>Degrees a second.</summary>
    [Authored] public float MaxRotation { get; set => field = MathF.Abs(value); } = 90;

    [Authored] public float InitialImpulse { get; set; }

    /// <summary>Seconds before the motor starts.</summary>
    [Authored] public float Delay { get; set; }

    /// <summary>What the guidance and the proximity trigger home on.</summary>
    [Authored] public SceneObject? Target { get => field.OrNull(); set; }

    /// <summary>Per second at full throttle; with 0 the motor needs no fuel.</summary>
    [Authored] public float FuelConsumption { get; set; }

    [Authored] public float Throttle { get; set; } = 1;
    [Authored] public bool IsUseRigidBody { get; set; }
    [Authored] public float MaxMoveSpeed { get; set; } = 30;

    [Authored]
    public float MaximumFuel
    {
        get => maximumFuel;
        set
        {
            maximumFuel = Math.Max(value, 0);
            fuelRemaining = Math.Min(fuelRemaining, maximumFuel);
        }
    }

    public float FuelRemaining
    {
        get => fuelRemaining = Math.Max(fuelRemaining, 0);
        set
        {
            fuelRemaining = value;
            maximumFuel = Math.Max(maximumFuel, value);
        }
    }

    public Vector3 Velocity => IsUseRigidBody ? Body.Velocity : m_CurrentVelocity;

    /// <summary>The speed at which the rigid body's drag balances the motor.</summary>
    public float MaxSpeed => Force / Body.Drag - Clock.StepLength * Force;

    /// <summary>Seconds for a full turn.</summary>
    public float RotationRate => 360 / MaxRotation;

    public float Burntime => BurnTimeOf(maximumFuel);
    public float RemainingBurnTime => BurnTimeOf(fuelRemaining);
    public bool IsAccelerating => Throttle != 0 && elapsedTime > Delay && (FuelConsumption <= 0 || fuelRemaining > 0);

    private RigidBody Body => field ??= Get<RigidBody>() ?? throw new InvalidOperationException($"'{Object.Path}' has no rigid body.");

    protected override void WhenCreated() => fuelRemaining = maximumFuel;

    protected override void WhenStarted()
    {
        if (IsUseRigidBody)
            Body.AddForce(Object.Forward * InitialImpulse, ForceMode.Acceleration);
    }

    protected override void EachStep()
    {
        elapsedTime += Clock.FrameTime;
        var burnsFuel = FuelConsumption > 0;
        if (elapsedTime < Delay || (burnsFuel && fuelRemaining <= 0))
            return;
        if (IsUseRigidBody)
        {
            Body.AddForce(Object.Forward * (Force * Throttle), ForceMode.Acceleration);
        }
        else
        {
            Steering.Steer(ref m_CurrentVelocity, Object.Forward * MaxMoveSpeed, Force, MaxMoveSpeed);
            if (!burnsFuel)
                m_CurrentVelocity += SagPerStep;
            Object.Position += m_CurrentVelocity * (Throttle * Clock.FrameTime);
        }
        if (burnsFuel)
            fuelRemaining -= FuelConsumption * Throttle * Clock.FrameTime;
    }

    /// <summary>Does not refuel.</summary>
    public void Reset()
    {
        Target = null;
        elapsedTime = 0;
        m_CurrentVelocity = Vector3.Zero;
    }

    public void Rotate(Quaternion desiredRotation) =>
        Object.Rotation = Mathx.RotateTowards(Object.Rotation, desiredRotation, MaxRotation * Clock.FrameTime);

    /// <summary>The target's position, else the fixed point; null when that is zero, which stands for none.</summary>
    internal Vector3? Destination(Vector3 fixedPoint) => Target?.Position ?? (fixedPoint == Vector3.Zero ? null : fixedPoint);

    private float BurnTimeOf(float fuel) => fuel > 0 && FuelConsumption > 0 ? fuel / (FuelConsumption * Throttle) : 0;
}

namespace Engine;

public enum ForceMode
{
    /// <summary>Continuous, divided by the mass.</summary>
    Force,
    /// <summary>Continuous, independent of the mass.</summary>
    Acceleration,
    /// <summary>Instant, divided by the mass.</summary>
    Impulse,
    /// <summary>Instant, independent of the mass.</summary>
    VelocityChange,
}

/// <summary>
/// Simulates an object with the colliders on and below it. Meant for dropped and thrown props: bodies collide with static geometry, but
/// neither with each other nor with character controllers.
/// </summary>
public sealed class RigidBody : Component
{
    private static readonly List<RigidBody> All = [];
    private static readonly List<Collider> Rebinding = [];

    private readonly List<Collider> colliders = [];
    private Vector3 velocity, angularVelocity;
    private Vector3? targetPosition;
    private Quaternion? targetRotation;
    private float restSeconds;

    /// <summary>A kinematic body is moved only by code, and blocks like static geometry.</summary>
    [Authored]
    public bool IsKinematic { get; set; }

    [Authored]
    public bool UsesGravity { get; set; } = true;

    [Authored]
    public float Mass { get; set; } = 1;

    /// <summary>Linear damping: the fraction of the velocity lost per second.</summary>
    [Authored]
    public float Drag { get; set; }

    [Authored]
    public float AngularDrag { get; set; } = 0.05f;

    /// <summary>The coefficient of restitution.</summary>
    [Authored]
    public float Bounciness { get; set; } = 0.25f;

    [Authored]
    public float Friction { get; set; } = 0.5f;

    public Vector3 Velocity
    {
        get => velocity;
        set
        {
            velocity = value;
            WakeUp();
        }
    }

    /// <summary>The rotation axis, scaled by degrees per second.</summary>
    public Vector3 AngularVelocity
    {
        get => angularVelocity * Mathx.Rad2Deg;
        set
        {
            angularVelocity = value * Mathx.Deg2Rad;
            WakeUp();
        }
    }

    /// <summary>A body at rest is not simulated until it is woken up.</summary>
    public bool IsSleeping { get; private set; }

    public void Sleep()
    {
        velocity = angularVelocity = Vector3.Zero;
        IsSleeping = true;
    }

    public void WakeUp()
    {
        IsSleeping = false;
        restSeconds = 0;
    }

    public void AddForce(Vector3 force, ForceMode mode = ForceMode.Force) => Velocity += force * VelocityFactor(mode);

    /// <summary>The torque is in radians.</summary>
    public void AddTorque(Vector3 torque, ForceMode mode = ForceMode.Force)
    {
        angularVelocity += torque * VelocityFactor(mode);
        WakeUp();
    }

    /// <summary>Moves the body in the next physics step.</summary>
    public void MovePosition(Vector3 position) => targetPosition = position;
    public void MoveRotation(Quaternion rotation) => targetRotation = rotation;

    private float VelocityFactor(ForceMode mode)
    {
        var seconds = mode is ForceMode.Force or ForceMode.Acceleration ? Clock.StepLength : 1;
        var mass = mode is ForceMode.Force or ForceMode.Impulse ? Math.Max(Mass, 1e-3f) : 1;
        return seconds / mass;
    }

    protected internal override void WhenEnabled()
    {
        All.Add(this);
        RebindColliders(Object);
        WakeUp();
    }

    protected internal override void WhenDisabled()
    {
        All.Remove(this);
        RebindColliders(Object);
    }

    /// <summary>
    /// A collider belongs to its nearest ancestor body, which changes when a body is enabled or disabled, or on re-parenting.
    /// </summary>
    internal static void RebindColliders(SceneObject tree)
    {
        if (All.Count == 0 && tree.Get<RigidBody>() == null)
            return;
        Rebinding.Clear();
        tree.GetAllInChildren(Rebinding);
        foreach (var c in Rebinding)
            c.FindBody();
        Rebinding.Clear();
    }

    internal static void StepAll()
    {
        if (Clock.FrameTime <= 0)
            return;
        for (var i = 0; i < All.Count; i++)
            All[i].Step(Clock.FrameTime);
    }

    internal static void Reset() => All.Clear();

    private void Step(float time)
    {
        if (targetPosition is { } position)
        {
            velocity = IsKinematic ? (position - Object.Position) / time : velocity;
            Object.Position = position;
        }
        else if (IsKinematic)
        {
            velocity = Vector3.Zero;
        }
        if (targetRotation is { } rotation)
            Object.Rotation = rotation;
        targetPosition = null;
        targetRotation = null;
        if (IsKinematic || IsSleeping)
            return;

        if (UsesGravity)
            velocity += Physics.Gravity * time;
        velocity *= Math.Max(1 - Drag * time, 0);
        angularVelocity *= Math.Max(1 - AngularDrag * time, 0);
        Object.GetAllInChildren(colliders);
        colliders.RemoveAll(static c => c.IsTrigger || c is not ConvexCollider);
        var contacts = new BodyContacts(this, colliders);
        contacts.Advance(ref velocity, ref angularVelocity, time);
        colliders.Clear();

        var still = contacts.Count > 0 && velocity.LengthSquared() < 0.02f && angularVelocity.LengthSquared() < 0.1f;
        restSeconds = still ? restSeconds + time : 0;
        if (restSeconds > 0.5f)
            Sleep();
    }
}

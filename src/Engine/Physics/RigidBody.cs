namespace Engine;

public enum ForceMode
{
    /// <summary>Over the step, slower for heavy bodies.</summary>
    Force,
    /// <summary>Over the step, the same for every mass.</summary>
    Acceleration,
    /// <summary>At once, slower for heavy bodies.</summary>
    Impulse,
    /// <summary>At once, the same for every mass.</summary>
    VelocityChange,
}

/// <summary>
/// Makes an object fall, bounce and tumble with all colliders on it and below it. Meant for what is dropped or thrown: bodies come to rest
/// on what is solid, but pass each other and stop no controller.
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

    /// <summary>A kinematic body goes only where it is told to, and blocks like a wall.</summary>
    [Authored]
    public bool IsKinematic { get; set; }

    [Authored]
    public bool UsesGravity { get; set; } = true;

    [Authored]
    public float Mass { get; set; } = 1;

    /// <summary>The part of the speed that is lost each second, taken off step by step.</summary>
    [Authored]
    public float Drag { get; set; }

    [Authored]
    public float AngularDrag { get; set; } = 0.05f;

    /// <summary>How much of its speed it keeps when it bounces.</summary>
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

    /// <summary>The axis, with the degrees per second as its length.</summary>
    public Vector3 AngularVelocity
    {
        get => angularVelocity * Mathx.Rad2Deg;
        set
        {
            angularVelocity = value * Mathx.Deg2Rad;
            WakeUp();
        }
    }

    /// <summary>A body that lies still costs nothing until something is done to it.</summary>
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

    /// <summary>A turning push, in radians.</summary>
    public void AddTorque(Vector3 torque, ForceMode mode = ForceMode.Force)
    {
        angularVelocity += torque * VelocityFactor(mode);
        WakeUp();
    }

    /// <summary>Puts it there in the next physics step.</summary>
    public void MovePosition(Vector3 position) => targetPosition = position;
    public void MoveRotation(Quaternion rotation) => targetRotation = rotation;

    private float VelocityFactor(ForceMode mode) =>
        (mode is ForceMode.Force or ForceMode.Acceleration ? Clock.StepLength : 1) / (mode is ForceMode.Force or ForceMode.Impulse ? Math.Max(Mass, 1e-3f) : 1);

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
    /// Colliders belong to the nearest body above them: they look again when a body comes or goes, or when they are hung elsewhere.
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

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
    private static readonly List<Collider> Joining = [];

    private readonly List<Collider> colliders = [];
    private Vector3 velocity, spin;
    private Vector3? goal;
    private Quaternion? goalTurn;
    private float stillFor;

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
        get => spin * Mathx.Rad2Deg;
        set
        {
            spin = value * Mathx.Deg2Rad;
            WakeUp();
        }
    }

    /// <summary>A body that lies still costs nothing until something is done to it.</summary>
    public bool IsSleeping { get; private set; }

    public void Sleep()
    {
        velocity = spin = Vector3.Zero;
        IsSleeping = true;
    }

    public void WakeUp()
    {
        IsSleeping = false;
        stillFor = 0;
    }

    public void AddForce(Vector3 force, ForceMode mode = ForceMode.Force) => Velocity += force * Share(mode);

    /// <summary>A turning push, in radians.</summary>
    public void AddTorque(Vector3 torque, ForceMode mode = ForceMode.Force)
    {
        spin += torque * Share(mode);
        WakeUp();
    }

    /// <summary>Puts it there in the next physics step.</summary>
    public void MovePosition(Vector3 position) => goal = position;
    public void MoveRotation(Quaternion rotation) => goalTurn = rotation;

    private float Share(ForceMode mode) =>
        (mode is ForceMode.Force or ForceMode.Acceleration ? Clock.StepLength : 1) / (mode is ForceMode.Force or ForceMode.Impulse ? Math.Max(Mass, 1e-3f) : 1);

    protected internal override void WhenEnabled()
    {
        All.Add(this);
        Join(Object);
        WakeUp();
    }

    protected internal override void WhenDisabled()
    {
        All.Remove(this);
        Join(Object);
    }

    /// <summary>
    /// Colliders belong to the nearest body above them: they look again when a body comes or goes, or when they are hung elsewhere.
    /// </summary>
    internal static void Join(SceneObject tree)
    {
        if (All.Count == 0 && tree.Get<RigidBody>() == null)
            return;
        Joining.Clear();
        tree.GetAllInChildren(Joining);
        foreach (var c in Joining)
            c.FindBody();
        Joining.Clear();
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
        if (goal is { } place)
        {
            velocity = IsKinematic ? (place - Object.Position) / time : velocity;
            Object.Position = place;
        }
        else if (IsKinematic)
        {
            velocity = Vector3.Zero;
        }
        if (goalTurn is { } turn)
            Object.Rotation = turn;
        goal = null;
        goalTurn = null;
        if (IsKinematic || IsSleeping)
            return;

        if (UsesGravity)
            velocity += Physics.Gravity * time;
        velocity *= Math.Max(1 - Drag * time, 0);
        spin *= Math.Max(1 - AngularDrag * time, 0);
        Object.GetAllInChildren(colliders);
        colliders.RemoveAll(static c => c.IsTrigger || c is not ConvexCollider);
        var contacts = new BodyContacts(this, colliders);
        contacts.Advance(ref velocity, ref spin, time);
        colliders.Clear();

        var still = contacts.Count > 0 && velocity.LengthSquared() < 0.02f && spin.LengthSquared() < 0.1f;
        stillFor = still ? stillFor + time : 0;
        if (stillFor > 0.5f)
            Sleep();
    }
}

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

    private readonly List<Collider> _colliders = [];
    private Vector3 _velocity, _spin;
    private Vector3? _goal;
    private Quaternion? _goalTurn;
    private float _stillFor;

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
        get => _velocity;
        set
        {
            _velocity = value;
            WakeUp();
        }
    }

    /// <summary>The axis, with the degrees per second as its length.</summary>
    public Vector3 AngularVelocity
    {
        get => _spin * Mathx.Rad2Deg;
        set
        {
            _spin = value * Mathx.Deg2Rad;
            WakeUp();
        }
    }

    /// <summary>A body that lies still costs nothing until something is done to it.</summary>
    public bool IsSleeping { get; private set; }

    public void Sleep()
    {
        _velocity = _spin = Vector3.Zero;
        IsSleeping = true;
    }

    public void WakeUp()
    {
        IsSleeping = false;
        _stillFor = 0;
    }

    public void AddForce(Vector3 force, ForceMode mode = ForceMode.Force) => Velocity += force * Share(mode);

    /// <summary>A turning push, in radians.</summary>
    public void AddTorque(Vector3 torque, ForceMode mode = ForceMode.Force)
    {
        _spin += torque * Share(mode);
        WakeUp();
    }

    /// <summary>Puts it there in the next physics step.</summary>
    public void MovePosition(Vector3 position) => _goal = position;
    public void MoveRotation(Quaternion rotation) => _goalTurn = rotation;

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

    /// <summary>Colliders belong to the nearest body above them: they look again when a body comes or goes, or when they are hung elsewhere.</summary>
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
        if (_goal is { } place)
        {
            _velocity = IsKinematic ? (place - Object.Position) / time : _velocity;
            Object.Position = place;
        }
        else if (IsKinematic)
        {
            _velocity = Vector3.Zero;
        }
        if (_goalTurn is { } turn)
            Object.Rotation = turn;
        (_goal, _goalTurn) = (null, null);
        if (IsKinematic || IsSleeping)
            return;

        if (UsesGravity)
            _velocity += Physics.Gravity * time;
        _velocity *= Math.Max(1 - Drag * time, 0);
        _spin *= Math.Max(1 - AngularDrag * time, 0);
        Object.GetAllInChildren(_colliders);
        _colliders.RemoveAll(static c => c.IsTrigger || c is not ConvexCollider);
        var contacts = new BodyContacts(this, _colliders);
        contacts.Advance(ref _velocity, ref _spin, time);
        _colliders.Clear();

        var still = contacts.Count > 0 && _velocity.LengthSquared() < 0.02f && _spin.LengthSquared() < 0.1f;
        _stillFor = still ? _stillFor + time : 0;
        if (_stillFor > 0.5f)
            Sleep();
    }
}

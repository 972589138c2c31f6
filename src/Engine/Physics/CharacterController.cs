namespace Engine;

/// <summary>
/// An upright capsule that walks: it slides along what is solid, steps up low edges and comes to rest on floors. Queries see the capsule.
/// Bodies never stop it; which layers do, <see cref="Physics.SetMeeting"/> says.
/// </summary>
public sealed class CharacterController : ConvexCollider
{
    private const int MaxSlides = 6;

    private float radius = 0.5f, height = 2;
    private float minUp = MathF.Cos(45 * Mathx.Deg2Rad);

    [Authored]
    public float Radius
    {
        get => radius;
        set => Change(ref radius, value);
    }

    /// <summary>From end to end.</summary>
    [Authored]
    public float Height
    {
        get => height;
        set => Change(ref height, value);
    }

    /// <summary>The highest edge that it walks up.</summary>
    [Authored]
    public float StepOffset { get; set; } = 0.35f;

    /// <summary>The steepest floor that it stands on, in degrees.</summary>
    [Authored]
    public float SlopeLimit
    {
        get => MathF.Acos(minUp) * Mathx.Rad2Deg;
        set => minUp = MathF.Cos(value * Mathx.Deg2Rad);
    }

    /// <summary>Whether the last move ended on a floor.</summary>
    public bool IsGrounded { get; private set; }

    /// <summary>What the last move really covered, per second.</summary>
    public Vector3 Velocity { get; private set; }

    internal override bool IsMover => true;

    private protected override Shape ToWorldShape(Vector3 center, Quaternion turn, Vector3 scale) =>
        CapsuleCollider.Upright(center, Quaternion.Identity, scale, radius, height);

    /// <summary>Goes as far as the world lets it: sideways first, then up or down. A long way down ends on the first floor.</summary>
    public void Move(Vector3 motion)
    {
        if (Leaf < 0)
            return;
        UpdateWorldShape(out _, out _);
        var start = Shape.Center;
        var capsule = Depenetrate(Shape);
        var sideways = new Vector3(motion.X, 0, motion.Z);
        if (motion.Y > 0 && Sweep(capsule, Mathx.Up, motion.Y, out var ceiling))
            capsule = capsule.MovedBy(Mathx.Up * ceiling.Distance);
        else if (motion.Y > 0)
            capsule = capsule.MovedBy(Mathx.Up * motion.Y);
        if (sideways != Vector3.Zero)
            capsule = Walk(capsule, sideways, canStep: motion.Y <= 0);
        capsule = Fall(capsule, Math.Max(-motion.Y, 0));

        var moved = capsule.Center - start;
        Object.Position += moved;
        Velocity = Clock.FrameTime > 0 ? moved / Clock.FrameTime : Vector3.Zero;
    }

    private Shape Walk(Shape capsule, Vector3 motion, bool canStep)
    {
        var wall = Vector3.Zero;
        for (var slide = 0; slide < MaxSlides; slide++)
        {
            var length = motion.Length();
            if (length < 1e-5f)
                break;
            var direction = motion / length;
            if (!Sweep(capsule, direction, length, out var hit))
                return capsule.MovedBy(motion);
            capsule = capsule.MovedBy(direction * hit.Distance);
            motion = direction * (length - hit.Distance);
            var normal = hit.Normal;
            if (normal.Y >= minUp)
            {
                // Up a slope at the same pace over the ground.
                motion.Y = -(motion.X * normal.X + motion.Z * normal.Z) / normal.Y;
                continue;
            }
            motion.Y = 0;
            if (canStep && Step(ref capsule, motion))
                break;
            normal = Mathx.Normalize(new Vector3(normal.X, 0, normal.Z));
            motion -= normal * Math.Min(Vector3.Dot(motion, normal), 0);
            if (normal == Vector3.Zero || Vector3.Dot(motion, wall) < -1e-6f)
                break;
            wall = normal;
        }
        return capsule;
    }

    /// <summary>Up, over and down again, if that ends on something to stand on.</summary>
    private bool Step(ref Shape capsule, Vector3 motion)
    {
        var length = motion.Length();
        if (length < 1e-5f)
            return false;
        var rise = Sweep(capsule, Mathx.Up, StepOffset, out var ceiling) ? ceiling.Distance : StepOffset;
        var raised = capsule.MovedBy(Mathx.Up * rise);
        var over = Sweep(raised, motion / length, length, out var wall) ? wall.Distance : length;
        if (over < length * 0.01f)
            return false;
        raised = raised.MovedBy(motion * (over / length));
        if (!Sweep(raised, -Mathx.Up, rise, out var floor) || floor.Point.Y > Feet(capsule) + StepOffset + Closest.Epsilon
            || !CanStandOn(floor, raised.MovedBy(-Mathx.Up * floor.Distance)))
            return false;
        capsule = raised.MovedBy(-Mathx.Up * floor.Distance);
        return true;
    }

    private Shape Fall(Shape capsule, float height)
    {
        IsGrounded = false;
        if (height == 0)
        {
            IsGrounded = Sweep(capsule, -Mathx.Up, 0.02f, out var below) && CanStandOn(below, capsule);
            return capsule;
        }
        var motion = new Vector3(0, -height, 0);
        for (var slide = 0; slide < MaxSlides; slide++)
        {
            var length = motion.Length();
            if (length < 1e-5f)
                break;
            var direction = motion / length;
            if (!Sweep(capsule, direction, length, out var hit))
                return capsule.MovedBy(motion);
            capsule = capsule.MovedBy(direction * hit.Distance);
            if (CanStandOn(hit, capsule))
            {
                IsGrounded = true;
                break;
            }
            motion = direction * (length - hit.Distance);
            motion -= hit.Normal * Vector3.Dot(motion, hit.Normal);
        }
        return capsule;
    }

    /// <summary>
    /// The round end of the capsule touches an edge at a slant. That holds it if the edge is low enough to step on and the top behind it is
    /// a floor.
    /// </summary>
    private bool CanStandOn(in RayHit hit, in Shape capsule)
    {
        if (hit.Normal.Y >= minUp)
            return true;
        if (hit.Normal.Y <= 0 || hit.Point.Y > Feet(capsule) + StepOffset)
            return false;
        var inwards = Mathx.Normalize(new Vector3(-hit.Normal.X, 0, -hit.Normal.Z));
        return Physics.RayCast(hit.Point + inwards * 0.02f + Mathx.Up * 0.05f, -Mathx.Up, out var top, 0.1f, Physics.CollisionMaskOf(Object.Layer), Triggers.Ignore)
            && top.Normal.Y >= minUp;
    }

    private static float Feet(in Shape capsule) => capsule.Center.Y - capsule.HalfExtents.Y - capsule.Radius;

    /// <summary>Out of whatever it was put into, or what moved into it.</summary>
    private Shape Depenetrate(Shape capsule)
    {
        for (var iteration = 0; iteration < 4; iteration++)
        {
            var search = new Overlaps(this, capsule);
            ColliderWorld.Tree.Overlap(ref search, capsule.Center - capsule.Extents, capsule.Center + capsule.Extents);
            if (search.Depth <= Closest.Epsilon)
                break;
            capsule = capsule.MovedBy(search.Normal * search.Depth);
        }
        return capsule;
    }

    private bool Sweep(in Shape capsule, Vector3 direction, float length, out RayHit hit)
    {
        var sweep = new Obstacles(this, capsule, direction, length);
        ColliderWorld.Tree.Ray(ref sweep, capsule.Center, direction, capsule.Extents, length);
        hit = sweep.Hit;
        return hit.Collider != null;
    }

    private bool IsStoppedBy(Collider other) =>
        !other.IsTrigger && (Physics.CollisionMaskOf(Object.Layer) >> other.Object.Layer & 1) != 0 && other.Body is not { IsKinematic: false } && !IsOwn(other.Object);

    private bool IsOwn(SceneObject? o)
    {
        while (o != null && o != Object)
            o = o.Parent;
        return o != null;
    }

    private struct Obstacles(CharacterController mover, Shape capsule, Vector3 direction, float length) : BoundsTree.IVisitor
    {
        public RayHit Hit;

        public float Visit(int item, float limit)
        {
            var c = ColliderWorld.At(item);
            if (!mover.IsStoppedBy(c))
                return length;
            var hit = new RayHit { Collider = c, FaceIndex = -1 };
            // Of several that touch already, the one most in the way counts.
            if (c.Sweep(capsule, direction, length, ref hit)
                && (Hit.Collider == null || hit.Distance < Hit.Distance || Vector3.Dot(hit.Normal, direction) < Vector3.Dot(Hit.Normal, direction)))
            {
                Hit = hit;
                length = hit.Distance;
            }
            return length;
        }
    }

    private struct Overlaps(CharacterController mover, Shape capsule) : BoundsTree.IVisitor
    {
        public float Depth;
        public Vector3 Normal;

        public float Visit(int item, float limit)
        {
            var c = ColliderWorld.At(item);
            if (!mover.IsStoppedBy(c))
                return 0;
            var depth = -c.Distance(capsule, 0, out var normal, out _);
            if (depth > Depth)
            {
                Depth = depth;
                Normal = normal;
            }
            return 0;
        }
    }
}

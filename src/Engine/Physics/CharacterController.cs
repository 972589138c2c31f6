namespace Engine;

/// <summary>
/// A kinematic upright capsule that slides along walls, climbs steps and lands on floors. Dynamic bodies never block it;
/// <see cref="Physics.SetLayerCollision"/> decides which layers do.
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

    /// <summary>The total height, including both caps.</summary>
    [Authored]
    public float Height
    {
        get => height;
        set => Change(ref height, value);
    }

    /// <summary>The highest step that it climbs.</summary>
    [Authored]
    public float StepOffset { get; set; } = 0.35f;

    /// <summary>The steepest walkable slope, in degrees.</summary>
    [Authored]
    public float SlopeLimit
    {
        get => MathF.Acos(minUp) * Mathx.Rad2Deg;
        set => minUp = MathF.Cos(value * Mathx.Deg2Rad);
    }

    /// <summary>Whether the last move ended on a floor.</summary>
    public bool IsGrounded { get; private set; }

    /// <summary>The velocity that the last move actually achieved.</summary>
    public Vector3 Velocity { get; private set; }

    internal override bool IsMover => true;

    private protected override Shape ToWorldShape(Vector3 center, Quaternion rotation, Vector3 scale) =>
        CapsuleCollider.Upright(center, Quaternion.Identity, scale, radius, height);

    /// <summary>Moves with collision: up, then sideways, then down. A long fall stops on the first floor.</summary>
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
                // Climb the slope without losing horizontal speed.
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

    /// <summary>Tries to climb a step by sweeping up, forward and down. Fails unless it lands on a floor.</summary>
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
    /// A cap touches an edge with a slanted normal. The edge still counts as ground if it is within the step offset and the surface behind
    /// it is walkable.
    /// </summary>
    private bool CanStandOn(in RayHit hit, in Shape capsule)
    {
        if (hit.Normal.Y >= minUp)
            return true;
        if (hit.Normal.Y <= 0 || hit.Point.Y > Feet(capsule) + StepOffset)
            return false;
        var inwards = Mathx.Normalize(new Vector3(-hit.Normal.X, 0, -hit.Normal.Z));
        var aboveEdge = hit.Point + inwards * 0.02f + Mathx.Up * 0.05f;
        return Physics.RayCast(aboveEdge, -Mathx.Up, out var top, 0.1f, Physics.CollisionMaskOf(Object.Layer), Triggers.Ignore)
            && top.Normal.Y >= minUp;
    }

    private static float Feet(in Shape capsule) => capsule.Center.Y - capsule.HalfExtents.Y - capsule.Radius;

    /// <summary>Pushes the capsule out of colliders that it was teleported into, or that moved into it.</summary>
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
        !other.IsTrigger && (Physics.CollisionMaskOf(Object.Layer) >> other.Object.Layer & 1) != 0
            && other.Body is not { IsKinematic: false } && !IsOwn(other.Object);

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
            // Among contacts at the same distance, keep the one that opposes the motion most.
            if (c.Sweep(capsule, direction, length, ref hit)
                && (Hit.Collider == null || hit.Distance < Hit.Distance
                    || Vector3.Dot(hit.Normal, direction) < Vector3.Dot(Hit.Normal, direction)))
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

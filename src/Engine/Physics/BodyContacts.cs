namespace Engine;

/// <summary>
/// Integrates one rigid body over one step. The corners of its colliders generate contacts, which a sequential impulse solver resolves with
/// restitution and friction.
/// </summary>
internal ref struct BodyContacts
{
    private const int MaxContacts = 16, SolverIterations = 6;

    private static readonly Contact[] Contacts = new Contact[MaxContacts];

    private readonly RigidBody body;
    private readonly List<Collider> colliders;
    private readonly Vector3 center;
    private readonly float inverseInertia, size;

    private struct Contact
    {
        public Vector3 Point, Normal;
        public float Depth, Bounce, Push;
    }

    public int Count { get; private set; }

    public BodyContacts(RigidBody body, List<Collider> colliders)
    {
        this.body = body;
        this.colliders = colliders;
        center = body.Object.Position;
        if (colliders.Count == 0)
            return;
        var bounds = colliders[0].Bounds;
        size = float.PositiveInfinity;
        foreach (var c in colliders)
        {
            bounds = bounds.Union(c.Bounds);
            var shape = ((ConvexCollider)c).Shape;
            var thin = shape.HalfExtents + new Vector3(shape.Radius);
            size = Math.Min(size, Math.Min(thin.X, Math.Min(thin.Y, thin.Z)));
        }
        center = bounds.Center;
        // A scalar inertia, as of a sphere of similar size: enough for dropped props, and it needs no tensor.
        inverseInertia = 1 / (0.25f * Math.Max(bounds.Extents.LengthSquared() / 2, 1e-3f));
    }

    public void Advance(ref Vector3 velocity, ref Vector3 angularVelocity, float time)
    {
        var motion = velocity * time;
        if (colliders.Count > 0 && motion.Length() > size)
            motion *= FreeFraction(motion);
        var o = body.Object;
        var speed = angularVelocity.Length();
        var rotation = speed > 1e-4f ? Mathx.AngleAxis(speed * time * Mathx.Rad2Deg, angularVelocity) : Quaternion.Identity;
        var arm = o.Position - this.center;
        o.SetPose(this.center + motion + rotation.Rotate(arm), Quaternion.Normalize(rotation * o.Rotation));
        var center = this.center + motion;

        foreach (var c in colliders)
            FindContacts((ConvexCollider)c);
        for (var i = 0; i < Count; i++)
        {
            ref var contact = ref Contacts[i];
            var approach = -Vector3.Dot(velocity + Vector3.Cross(angularVelocity, contact.Point - center), contact.Normal);
            // No restitution for slow impacts, so that the body comes to rest.
            contact.Bounce = approach > 1 ? approach * body.Bounciness : 0;
        }
        for (var iteration = 0; iteration < SolverIterations; iteration++)
        {
            for (var i = 0; i < Count; i++)
                Push(ref Contacts[i], center, ref velocity, ref angularVelocity);
        }
        var deepest = Vector3.Zero;
        for (var i = 0; i < Count; i++)
        {
            ref var contact = ref Contacts[i];
            deepest += contact.Normal * Math.Max(contact.Depth - Vector3.Dot(deepest, contact.Normal) - 0.002f, 0);
        }
        if (deepest != Vector3.Zero)
            o.Position += deepest * 0.8f;
    }

    /// <summary>Prevents tunnelling through thin walls by sweeping a small sphere from the body's centre.</summary>
    private readonly float FreeFraction(Vector3 motion)
    {
        var length = motion.Length();
        var search = new Sweep(body, Shape.Sphere(center, size * 0.5f), motion / length, length);
        ColliderWorld.Tree.Ray(ref search, center, motion / length, new(size * 0.5f), length);
        return search.Length / length;
    }

    private void FindContacts(ConvexCollider own)
    {
        own.UpdateWorldShape(out _, out _);
        var shape = own.Shape;
        for (var corner = 0; corner < 8; corner++)
        {
            var sign = new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner & 4) / 2 - 1);
            // Skip the duplicate corners of an axis without extent.
            if (sign.X > 0 && shape.HalfExtents.X == 0 || sign.Y > 0 && shape.HalfExtents.Y == 0 || sign.Z > 0 && shape.HalfExtents.Z == 0)
                continue;
            FindContacts(Shape.Sphere(shape.Center + shape.Rotation.Rotate(shape.HalfExtents * sign), shape.Radius));
        }
        // No corner touches, but an edge may still rest on something.
        if (Count == 0 && !shape.IsRound)
            FindContacts(shape);
    }

    private void FindContacts(in Shape shape)
    {
        var search = new Touching(body, shape);
        var extents = shape.Extents + new Vector3(0.005f);
        ColliderWorld.Tree.Overlap(ref search, shape.Center - extents, shape.Center + extents);
        if (search.Depth > -0.005f && Count < MaxContacts)
            Contacts[Count++] = new() { Point = search.Point, Normal = search.Normal, Depth = search.Depth };
    }

    private readonly void Push(ref Contact contact, Vector3 center, ref Vector3 velocity, ref Vector3 angularVelocity)
    {
        var arm = contact.Point - center;
        var normal = contact.Normal;
        var speed = velocity + Vector3.Cross(angularVelocity, arm);
        var lever = Vector3.Cross(arm, normal);
        var push = (contact.Bounce - Vector3.Dot(speed, normal)) / (1 + lever.LengthSquared() * inverseInertia);
        // Clamp the accumulated impulse, not this iteration's: an iteration may undo part of an earlier one.
        var before = contact.Push;
        contact.Push = Math.Max(before + push, 0);
        Apply(normal * (contact.Push - before), arm, ref velocity, ref angularVelocity);

        speed = velocity + Vector3.Cross(angularVelocity, arm);
        var slip = speed - normal * Vector3.Dot(speed, normal);
        var slide = slip.Length();
        if (slide < 1e-4f)
            return;
        var against = slip / -slide;
        var brake = slide / (1 + Vector3.Cross(arm, against).LengthSquared() * inverseInertia);
        Apply(against * Math.Min(brake, contact.Push * body.Friction), arm, ref velocity, ref angularVelocity);
    }

    private readonly void Apply(Vector3 impulse, Vector3 arm, ref Vector3 velocity, ref Vector3 angularVelocity)
    {
        velocity += impulse;
        angularVelocity += Vector3.Cross(arm, impulse) * inverseInertia;
    }

    private static bool Blocks(Collider c, RigidBody body) =>
        !c.IsTrigger && c is not CharacterController && c.Body != body && c.Body is null or { IsKinematic: true }
        && (Physics.CollisionMaskOf(body.Object.Layer) >> c.Object.Layer & 1) != 0;

    private struct Touching(RigidBody body, Shape shape) : BoundsTree.IVisitor
    {
        public float Depth = float.NegativeInfinity;
        public Vector3 Normal, Point;

        public float Visit(int item, float limit)
        {
            var c = ColliderWorld.At(item);
            if (Blocks(c, body) && -c.Distance(shape, 0.005f, out var normal, out var point) is var depth && depth > Depth)
            {
                Depth = depth;
                Normal = normal;
                Point = point;
            }
            return 0;
        }
    }

    private struct Sweep(RigidBody body, Shape sphere, Vector3 direction, float length) : BoundsTree.IVisitor
    {
        public float Length = length;

        public float Visit(int item, float limit)
        {
            var c = ColliderWorld.At(item);
            var hit = new RayHit();
            if (Blocks(c, body) && c.Sweep(sphere, direction, Length, ref hit))
                Length = hit.Distance;
            return Length;
        }
    }
}

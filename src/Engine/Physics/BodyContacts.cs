namespace Engine;

/// <summary>
/// Moves one body through one step. Its corners, as small spheres, feel what is solid around them; pushes at those points
/// stop, turn and brake the body.
/// </summary>
internal ref struct BodyContacts
{
    private const int Most = 16, Rounds = 6;

    private static readonly Contact[] Found = new Contact[Most];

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
            var thin = shape.Half + new Vector3(shape.Radius);
            size = Math.Min(size, Math.Min(thin.X, Math.Min(thin.Y, thin.Z)));
        }
        center = bounds.Center;
        // As if it were a ball of about its size: what is dropped tumbles well enough that way, and turns stay simple.
        inverseInertia = 1 / (0.25f * Math.Max(bounds.Extents.LengthSquared() / 2, 1e-3f));
    }

    public void Advance(ref Vector3 velocity, ref Vector3 spin, float time)
    {
        var way = velocity * time;
        if (colliders.Count > 0 && way.Length() > size)
            way *= FreeShare(way);
        var o = body.Object;
        var turn = spin.Length() is > 1e-4f and var speed ? Mathx.AngleAxis(speed * time * Mathx.Rad2Deg, spin) : Quaternion.Identity;
        var arm = o.Position - this.center;
        o.SetPose(this.center + way + turn.Rotate(arm), Quaternion.Normalize(turn * o.Rotation));
        var center = this.center + way;

        foreach (var c in colliders)
            Feel((ConvexCollider)c);
        for (var i = 0; i < Count; i++)
        {
            ref var contact = ref Found[i];
            var approach = -Vector3.Dot(velocity + Vector3.Cross(spin, contact.Point - center), contact.Normal);
            // Small bumps end in rest.
            contact.Bounce = approach > 1 ? approach * body.Bounciness : 0;
        }
        for (var round = 0; round < Rounds; round++)
        {
            for (var i = 0; i < Count; i++)
                Push(ref Found[i], center, ref velocity, ref spin);
        }
        var deepest = Vector3.Zero;
        for (var i = 0; i < Count; i++)
        {
            ref var contact = ref Found[i];
            deepest += contact.Normal * Math.Max(contact.Depth - Vector3.Dot(deepest, contact.Normal) - 0.002f, 0);
        }
        if (deepest != Vector3.Zero)
            o.Position += deepest * 0.8f;
    }

    /// <summary>A fast body would jump through thin walls: its middle goes ahead as a small ball.</summary>
    private readonly float FreeShare(Vector3 way)
    {
        var length = way.Length();
        var search = new Sweep(body, Shape.Sphere(center, size * 0.5f), way / length, length);
        ColliderWorld.Tree.Ray(ref search, center, way / length, new(size * 0.5f), length);
        return search.Length / length;
    }

    private void Feel(ConvexCollider own)
    {
        own.Place(out _, out _);
        var shape = own.Shape;
        for (var corner = 0; corner < 8; corner++)
        {
            var sign = new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner & 4) / 2 - 1);
            // A flat side has its corners once.
            if (sign.X > 0 && shape.Half.X == 0 || sign.Y > 0 && shape.Half.Y == 0 || sign.Z > 0 && shape.Half.Z == 0)
                continue;
            Feel(Shape.Sphere(shape.Center + shape.Turn.Rotate(shape.Half * sign), shape.Radius));
        }
        // Nothing at the corners: an edge may still lie across something.
        if (Count == 0 && !shape.IsRound)
            Feel(shape);
    }

    private void Feel(in Shape part)
    {
        var search = new Touching(body, part);
        var extents = part.Extents + new Vector3(0.005f);
        ColliderWorld.Tree.Overlap(ref search, part.Center - extents, part.Center + extents);
        if (search.Depth > -0.005f && Count < Most)
            Found[Count++] = new() { Point = search.Point, Normal = search.Normal, Depth = search.Depth };
    }

    private readonly void Push(ref Contact contact, Vector3 center, ref Vector3 velocity, ref Vector3 spin)
    {
        var arm = contact.Point - center;
        var normal = contact.Normal;
        var speed = velocity + Vector3.Cross(spin, arm);
        var lever = Vector3.Cross(arm, normal);
        var push = (contact.Bounce - Vector3.Dot(speed, normal)) / (1 + lever.LengthSquared() * inverseInertia);
        // Over all rounds a contact only pushes; within one it may take back.
        var before = contact.Push;
        contact.Push = Math.Max(before + push, 0);
        Apply(normal * (contact.Push - before), arm, ref velocity, ref spin);

        speed = velocity + Vector3.Cross(spin, arm);
        var slip = speed - normal * Vector3.Dot(speed, normal);
        var slide = slip.Length();
        if (slide < 1e-4f)
            return;
        var against = slip / -slide;
        var brake = slide / (1 + Vector3.Cross(arm, against).LengthSquared() * inverseInertia);
        Apply(against * Math.Min(brake, contact.Push * body.Friction), arm, ref velocity, ref spin);
    }

    private readonly void Apply(Vector3 impulse, Vector3 arm, ref Vector3 velocity, ref Vector3 spin)
    {
        velocity += impulse;
        spin += Vector3.Cross(arm, impulse) * inverseInertia;
    }

    private static bool Holds(Collider c, RigidBody body) =>
        !c.IsTrigger && c is not CharacterController && c.Body != body && c.Body is null or { IsKinematic: true }
        && (Physics.MeetingsOf(body.Object.Layer) >> c.Object.Layer & 1) != 0;

    private struct Touching(RigidBody body, Shape part) : BoundsTree.IVisitor
    {
        public float Depth = float.NegativeInfinity;
        public Vector3 Normal, Point;

        public float Visit(int item, float limit)
        {
            var c = ColliderWorld.At(item);
            if (Holds(c, body) && -c.Distance(part, 0.005f, out var normal, out var point) is var depth && depth > Depth)
            {
                Depth = depth;
                Normal = normal;
                Point = point;
            }
            return 0;
        }
    }

    private struct Sweep(RigidBody body, Shape ball, Vector3 direction, float length) : BoundsTree.IVisitor
    {
        public float Length = length;

        public float Visit(int item, float limit)
        {
            var c = ColliderWorld.At(item);
            var hit = new RayHit();
            if (Holds(c, body) && c.Sweep(ball, direction, Length, ref hit))
                Length = hit.Distance;
            return Length;
        }
    }
}

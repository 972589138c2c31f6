/*
 * Runs spatial queries against the colliders in ColliderWorld and holds the layer matrix, gravity
 * and trigger setting that they and the simulation share. A cast normalizes its direction, wraps
 * the caller's buffer in a HitList and sends a visitor through ColliderWorld.Tree; for each
 * candidate, the visitor filters, runs the collider's exact test and returns the distance limit to
 * go on with. Overlaps take the same route with a box in place of a ray and a plain span of
 * colliders. Attach hooks the body and trigger steps into the frame, and Reset empties the world,
 * pair and body lists.
 */
namespace Engine;

/// <summary>
/// Ray casts, sweeps and overlap queries. Results go into the caller's buffer without allocating, hits sorted by distance; if the buffer is
/// too small, the nearest are kept. <para>Directions need not be normalized; distances are in world units. A cast ignores a collider that
/// it starts on or inside; for a mesh, only the triangles that it starts on.</para>
/// </summary>
public static class Physics
{
    public const int AllLayers = -1;

    /// <summary>
    /// One row per layer: bit b of row a is set when layers a and b collide.
    /// </summary>
    private static readonly int[] CollisionMatrix = new int[32];

    /// <summary>
    /// AllLayers is −1, which has all 32 bits set, so each pair collides until SetLayerCollision
    /// clears it.
    /// </summary>
    static Physics() => Array.Fill(CollisionMatrix, AllLayers);

    public static Vector3 Gravity { get; set; } = new(0, -19.6f, 0);

    /// <summary>The default for queries that pass <see cref="Triggers.Global"/>.</summary>
    public static bool TriggersAreHit { get; set; } = true;

    /// <summary>
    /// Sets whether two layers collide, for controllers, bodies and triggers. By default all do. Queries use their own masks.
    /// </summary>
    public static void SetLayerCollision(int layer, int other, bool collide)
    {
        // Both rows are written to keep the matrix symmetric; TriggerEvents reads only the mover's
        // row and relies on this.
        Set(layer, other);
        Set(other, layer);

        // The row index wraps at 32, and C# takes an int shift count modulo 32 too, so layer 33
        // acts as layer 1 in both places. Separating layers 3 and 5 clears bit 5 (value 32) in row
        // 3 and bit 3 (value 8) in row 5.
        void Set(int a, int b) =>
            CollisionMatrix[a & 31] = collide ? CollisionMatrix[a & 31] | 1 << b : CollisionMatrix[a & 31] & ~(1 << b);
    }

    /// <summary>A layer's row of the collision matrix.</summary>
    public static int CollisionMaskOf(int layer) => CollisionMatrix[layer & 31];

    // Rays

    public static bool RayCast(
        Vector3 origin, Vector3 direction, out RayHit hit,
        float distance = float.PositiveInfinity, int layers = AllLayers, Triggers triggers = Triggers.Global)
    {
        // The span below needs an assigned variable to refer to, and a miss leaves this default
        // hit, whose Collider is null.
        hit = default;
        // The out parameter serves as a buffer of one, in which HitList keeps just the nearest
        // hit.
        return RayCastAll(origin, direction, new Span<RayHit>(ref hit), distance, layers, triggers) > 0;
    }

    /// <summary>Returns how many hits were written.</summary>
    public static int RayCastAll(
        Vector3 origin, Vector3 direction, Span<RayHit> hits,
        float distance = float.PositiveInfinity, int layers = AllLayers, Triggers triggers = Triggers.Global)
    {
        // Unit length makes the distances world units. A direction that is still zero points
        // nowhere, so the query ends without hits.
        direction = Mathx.Normalize(direction);
        if (direction == Vector3.Zero)
            return 0;
        var rays = new RayVisitor(new(layers, triggers), origin, direction, new(hits, distance));
        ColliderWorld.Tree.Ray(ref rays, origin, direction, Vector3.Zero, distance);
        // The visitor is a struct passed by ref, so the hits counted during the walk can be read
        // back here.
        return rays.Hits.Count;
    }

    /// <summary>The first hit on the segment between two points.</summary>
    public static bool LineCast(Vector3 from, Vector3 to, out RayHit hit, int layers = AllLayers, Triggers triggers = Triggers.Global) =>
        RayCast(from, to - from, out hit, Vector3.Distance(from, to), layers, triggers);

    public static bool LineCast(Vector3 from, Vector3 to, int layers = AllLayers, Triggers triggers = Triggers.Global) =>
        LineCast(from, to, out _, layers, triggers);

    // Sweeps

    public static bool BoxCast(
        Vector3 center, Vector3 halfExtents, Quaternion rotation, Vector3 direction, out RayHit hit,
        float distance = float.PositiveInfinity, int layers = AllLayers, Triggers triggers = Triggers.Global)
    {
        hit = default;
        return BoxCastAll(center, halfExtents, rotation, direction, new Span<RayHit>(ref hit), distance, layers, triggers) > 0;
    }

    /// <summary>
    /// Shape clamps points between −HalfExtents and HalfExtents, so the extents must not be
    /// negative; Abs sees to that. A radius of 0 keeps the corners sharp.
    /// </summary>
    public static int BoxCastAll(
        Vector3 center, Vector3 halfExtents, Quaternion rotation, Vector3 direction, Span<RayHit> hits,
        float distance = float.PositiveInfinity, int layers = AllLayers, Triggers triggers = Triggers.Global) =>
        Sweep(new(center, rotation, Vector3.Abs(halfExtents), 0), direction, hits, distance, layers, triggers);

    public static bool SphereCast(
        Vector3 center, float radius, Vector3 direction, out RayHit hit,
        float distance = float.PositiveInfinity, int layers = AllLayers, Triggers triggers = Triggers.Global)
    {
        hit = default;
        return SphereCastAll(center, radius, direction, new Span<RayHit>(ref hit), distance, layers, triggers) > 0;
    }

    public static int SphereCastAll(
        Vector3 center, float radius, Vector3 direction, Span<RayHit> hits,
        float distance = float.PositiveInfinity, int layers = AllLayers, Triggers triggers = Triggers.Global) =>
        Sweep(Shape.Sphere(center, radius), direction, hits, distance, layers, triggers);

    /// <summary>The two points are the centres of the capsule's ends.</summary>
    public static bool CapsuleCast(
        Vector3 from, Vector3 to, float radius, Vector3 direction, out RayHit hit,
        float distance = float.PositiveInfinity, int layers = AllLayers, Triggers triggers = Triggers.Global)
    {
        hit = default;
        return CapsuleCastAll(from, to, radius, direction, new Span<RayHit>(ref hit), distance, layers, triggers) > 0;
    }

    public static int CapsuleCastAll(
        Vector3 from, Vector3 to, float radius, Vector3 direction, Span<RayHit> hits,
        float distance = float.PositiveInfinity, int layers = AllLayers, Triggers triggers = Triggers.Global) =>
        Sweep(Shape.Capsule(from, to, radius), direction, hits, distance, layers, triggers);

    /// <summary>
    /// The common path of box, sphere and capsule casts. The tree gets a ray from the shape's
    /// centre together with the half size of its AABB, where RayCastAll passes zero, so that the
    /// coarse test covers the whole shape. An upright capsule of radius 0.5 with its end centres 1
    /// apart passes (0.5, 1, 0.5).
    /// </summary>
    private static int Sweep(in Shape shape, Vector3 direction, Span<RayHit> hits, float distance, int layers, Triggers triggers)
    {
        direction = Mathx.Normalize(direction);
        if (direction == Vector3.Zero)
            return 0;
        var sweep = new SweepVisitor(new(layers, triggers), shape, direction, new(hits, distance));
        ColliderWorld.Tree.Ray(ref sweep, shape.Center, direction, shape.Extents, distance);
        return sweep.Hits.Count;
    }

    // Overlaps

    /// <summary>Returns how many colliders were written, in no order.</summary>
    public static int OverlapSphere(
        Vector3 center, float radius, Span<Collider> found, int layers = AllLayers, Triggers triggers = Triggers.Global) =>
        Overlap(Shape.Sphere(center, radius), found, layers, triggers);

    public static int OverlapBox(
        Vector3 center, Vector3 halfExtents, Quaternion rotation, Span<Collider> found,
        int layers = AllLayers, Triggers triggers = Triggers.Global) =>
        Overlap(new(center, rotation, Vector3.Abs(halfExtents), 0), found, layers, triggers);

    public static int OverlapCapsule(
        Vector3 from, Vector3 to, float radius, Span<Collider> found, int layers = AllLayers, Triggers triggers = Triggers.Global) =>
        Overlap(Shape.Capsule(from, to, radius), found, layers, triggers);

    /// <summary>
    /// The tree yields candidates from the shape's AABB, and the visitor then tests the shape
    /// itself. Slots of the buffer past the returned count are left untouched.
    /// </summary>
    private static int Overlap(in Shape shape, Span<Collider> found, int layers, Triggers triggers)
    {
        var overlap = new OverlapVisitor(new(layers, triggers), shape, found);
        var extents = shape.Extents;
        ColliderWorld.Tree.Overlap(ref overlap, shape.Center - extents, shape.Center + extents);
        return overlap.Count;
    }

    internal static void Attach()
    {
        // Unsubscribing first keeps a single subscription however often Attach runs; removing an
        // absent handler does nothing. Re-parenting can change a collider's nearest body, hence
        // the handler.
        SceneObject.ParentChanged -= RigidBody.RebindColliders;
        SceneObject.ParentChanged += RigidBody.RebindColliders;
        Host.Attach(FramePhase.Bodies, RigidBody.StepAll);
        Host.Attach(FramePhase.Triggers, TriggerEvents.Step);
    }

    internal static void Reset()
    {
        ColliderWorld.Reset();
        TriggerEvents.Reset();
        RigidBody.Reset();
        // These two values repeat the property initializers, so a new default must be set in both
        // places.
        Gravity = new(0, -19.6f, 0);
        TriggersAreHit = true;
    }

    private readonly struct Filter(int layers, Triggers triggers)
    {
        /// <summary>
        /// Settled once as the query starts: Hit and Ignore override the global setting, and only
        /// Global reads it.
        /// </summary>
        private readonly bool hitsTriggers = triggers == Triggers.Hit || triggers == Triggers.Global && TriggersAreHit;

        /// <summary>
        /// The shift binds before the &amp;, so this reads the bit of the collider's layer. A mask
        /// of 6 (binary 110) accepts layers 1 and 2.
        /// </summary>
        public bool Accepts(Collider c) => (layers >> c.Object.Layer & 1) != 0 && (hitsTriggers || !c.IsTrigger);
    }

    private ref struct RayVisitor(Filter filter, Vector3 origin, Vector3 direction, HitList hits) : BoundsTree.IVisitor
    {
        /// <summary>
        /// Must stay a mutable field: Add changes the struct in place, and through a readonly field
        /// or a property it would change a copy.
        /// </summary>
        public HitList Hits = hits;

        public float Visit(int item, float limit)
        {
            var c = ColliderWorld.At(item);
            if (!filter.Accepts(c))
                return limit;
            // FaceIndex starts at −1, the value for shapes without triangles, and a test that
            // finds a face overwrites it.
            var hit = new RayHit { Collider = c, FaceIndex = -1 };
            if (c.Ray(origin, direction, limit, ref hit))
                Hits.Add(hit);
            // This stays at the cast's distance until the buffer is full, then drops to the
            // farthest kept hit. With two slots, hits at 9 and 4 give a limit of 9; a hit at 6
            // then replaces the 9 and lowers the limit to 6.
            return Hits.Limit;
        }
    }

    private ref struct SweepVisitor(Filter filter, Shape shape, Vector3 direction, HitList hits) : BoundsTree.IVisitor
    {
        public HitList Hits = hits;

        public float Visit(int item, float limit)
        {
            var c = ColliderWorld.At(item);
            if (!filter.Accepts(c))
                return limit;
            var hit = new RayHit { Collider = c, FaceIndex = -1 };
            // A hit at distance 0 means that the shape already touches the collider at the start,
            // and such colliders are ignored.
            if (c.Sweep(shape, direction, limit, ref hit) && hit.Distance > 0)
                Hits.Add(hit);
            return Hits.Limit;
        }
    }

    private ref struct OverlapVisitor(Filter filter, Shape shape, Span<Collider> found) : BoundsTree.IVisitor
    {
        private readonly Span<Collider> _found = found;

        public int Count;

        /// <summary>
        /// Each path returns 0, because an overlap has no distance limit to shrink.
        /// </summary>
        public float Visit(int item, float limit)
        {
            var c = ColliderWorld.At(item);
            // Only a positive distance is a gap, so colliders that just touch the shape count as
            // found.
            if (!filter.Accepts(c) || c.Distance(shape, 0, out _, out _) > 0)
                return 0;
            if (Count < _found.Length)
            {
                _found[Count++] = c;
                return 0;
            }
            // The buffer is full: replace the farthest collider if this one is nearer.
            var farthest = -1;
            // Starting from the new collider's own distance leaves farthest at −1 unless a kept
            // one is strictly farther. With 2 and 5 kept, a collider at 3 replaces the 5, while
            // one at 6 is dropped. An empty buffer skips the loop and stores nothing.
            var maxDistance = DistanceTo(c);
            for (var i = 0; i < Count; i++)
            {
                if (DistanceTo(_found[i]) is var distance && distance > maxDistance)
                {
                    farthest = i;
                    maxDistance = distance;
                }
            }
            if (farthest >= 0)
                _found[farthest] = c;
            return 0;
        }

        /// <summary>
        /// Measures from the shape's centre, as a sphere of radius 0. The distance to the shape
        /// itself would not rank well, since all candidates overlap it.
        /// </summary>
        private float DistanceTo(Collider c) => c.Distance(Shape.Sphere(shape.Center, 0), float.PositiveInfinity, out _, out _);
    }
}

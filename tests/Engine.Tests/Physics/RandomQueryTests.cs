/*
 * Fills a world with 300 random shapes, moves and removes some of them, and then checks that the
 * physics queries return the same colliders as a plain loop over the list. Fill keeps that list in
 * step with the world, so it serves as the reference for rays, boxes and spheres. Sphere sweeps
 * are checked through overlaps just before and at the reported contact. A second test asks with
 * small buffers and counts the bytes allocated on the thread.
 */
namespace Engine.Tests;

/// <summary>Compares the BVH with a brute-force search.</summary>
public class RandomQueryTests : PhysicsWorld
{
    /// <summary>
    /// The fixed seed makes a failing round repeat. An extra or missing draw anywhere shifts the
    /// numbers that come after it.
    /// </summary>
    private readonly Random random = new(20);
    private readonly List<Collider> all = [];

    private float Next(float from, float to) => from + (to - from) * random.NextSingle();
    private Vector3 Point(float range) => new(Next(-range, range), Next(-range, range), Next(-range, range));

    private void Fill()
    {
        for (var i = 0; i < 300; i++)
        {
            // The remainder gives 75 shapes of each kind. Box sizes are 2.1 plus up to 2 either
            // way, so an edge stays between 0.1 and 4.1 and never reaches zero.
            all.Add((i % 4) switch
            {
                0 => Box(Point(20), new Vector3(2.1f) + Point(2), Point(180)),
                1 => Sphere(Point(20), Next(0.1f, 2)),
                2 => Capsule(Point(20), Next(0.1f, 1), Next(1, 5), Point(180)),
                _ => Sheet(Point(20), Next(1, 6), Point(180)),
            });
        }
        // Move and remove some, to exercise the tree's updates.
        for (var i = 0; i < 300; i += 3)
            all[i].Object.Position = Point(20);
        // Going down from 290 keeps the lower indices valid after each RemoveAt. It takes out 29
        // shapes and leaves 271.
        for (var i = 290; i > 0; i -= 10)
        {
            SceneObject.DestroyNow(all[i].Object);
            all.RemoveAt(i);
        }
    }

    [Fact]
    public void QueriesFindWhatAskingEveryColliderFinds()
    {
        Fill();
        // Both buffers hold more than the 271 colliders, so a full buffer cannot hide a
        // difference.
        var hits = new RayHit[400];
        var found = new Collider[400];
        for (var round = 0; round < 300; round++)
        {
            Vector3 origin = Point(25), direction = Vector3.Normalize(Point(1));
            Agree(all.Where(c => Meets(c, origin, direction)),
                hits.Take(Physics.RayCastAll(origin, direction, hits, 30)).Select(hit => hit.Collider));

            var shape = new Shape(origin, Mathx.Euler(Point(180)), new(0.5f, 1, 1.5f), 0);
            Agree(all.Where(c => c.Distance(shape, 0, out _, out _) <= 0),
                found.Take(Physics.OverlapBox(origin, shape.HalfExtents, shape.Rotation, found)));
            Agree(all.Where(c => c.Distance(Shape.Sphere(origin, 2), 0, out _, out _) <= 0),
                found.Take(Physics.OverlapSphere(origin, 2, found)));

            // The sweep is free up to the first contact, and blocked just beyond it.
            if (Physics.OverlapSphere(origin, 0.5f, found) > 0 || !Physics.SphereCast(origin, 0.5f, direction, out var first, 40))
                continue;
            // The small margins absorb rounding: a slightly smaller sphere stops 0.002 short and
            // must be free, while a slightly larger one at the contact must touch the reported
            // collider.
            Assert.Equal(0, Physics.OverlapSphere(origin + direction * (first.Distance - 0.002f), 0.499f, found));
            Assert.Contains(first.Collider, found.Take(Physics.OverlapSphere(origin + direction * first.Distance, 0.502f, found)));
        }

        // Queries promise no order, so both sides are sorted by Id. A collider reported twice
        // still fails.
        static void Agree(IEnumerable<Collider> expected, IEnumerable<Collider> actual) =>
            Assert.Equal(expected.OrderBy(c => c.Id), actual.OrderBy(c => c.Id));

        static bool Meets(Collider c, Vector3 origin, Vector3 direction)
        {
            var hit = new RayHit();
            return c.Ray(origin, direction, 30, ref hit);
        }
    }

    [Fact]
    public void QueriesAndMovesAllocateNothing()
    {
        Fill();
        var hits = new RayHit[8];
        var found = new Collider[8];
        var walker = new SceneObject().Add<CharacterController>();
        // The first round pays for compiling and first-use set-up before the count begins.
        Ask();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 20; i++)
            Ask();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Ask()
        {
            all[0].Object.Position = Point(20);
            Physics.RayCastAll(Vector3.Zero, Mathx.Forward, hits);
            Physics.BoxCastAll(Vector3.Zero, Vector3.One, Quaternion.Identity, Mathx.Right, hits);
            Physics.OverlapSphere(Vector3.Zero, 5, found);
            walker.Move(new(0.1f, -1, 0.1f));
        }
    }
}

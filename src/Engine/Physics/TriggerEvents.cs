/*
 * Compares the overlaps of each step with those known before and raises the differences as enter
 * and exit events. Step searches the tree around each mover and stamps the pairs it finds with the
 * step number; a pair with an older stamp has ended. Changes gather in Pending and are raised only
 * after both searches and the sweep of Pairs, so listeners may disable colliders without
 * disturbing a running enumeration.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Raises enter and exit on both objects when a controller or body overlaps a trigger.</summary>
internal static class TriggerEvents
{
    /// <summary>
    /// Keyed by the two collider ids, smaller first, so that a pair found from either side is one
    /// entry.
    /// </summary>
    private static readonly Dictionary<(int, int), Pair> Pairs = [];
    private static readonly List<(Collider A, Collider B, bool Entered)> Pending = [];
    private static int step;

    private struct Pair
    {
        public Collider A, B;
        /// <summary>
        /// The last step in which the pair was found overlapping.
        /// </summary>
        public int Seen;
    }

    public static void Step()
    {
        step++;
        var tree = ColliderWorld.Tree;
        foreach (var mover in ColliderWorld.Movers)
        {
            var search = new Search(mover);
            var bounds = mover.Bounds;
            tree.Overlap(ref search, bounds.Min, bounds.Max);
        }
        foreach (var (key, pair) in Pairs)
        {
            if (pair.Seen == step)
                continue;
            // Dictionary permits Remove during enumeration in current .NET; adding an entry here
            // would make the loop throw.
            Pairs.Remove(key);
            Pending.Add((pair.A, pair.B, false));
        }
        for (var i = 0; i < Pending.Count; i++)
        {
            var (a, b, entered) = Pending[i];
            if (a.Leaf < 0 || b.Leaf < 0)
                continue; // An earlier listener disabled one of them.
            Notify(a.Object, b, entered);
            Notify(b.Object, a, entered);
        }
        Pending.Clear();
    }

    /// <summary>A disabled or destroyed collider raises no exit, and enters again when it is re-enabled.</summary>
    public static void Forget(Collider c)
    {
        foreach (var (key, pair) in Pairs)
        {
            if (pair.A == c || pair.B == c)
                Pairs.Remove(key);
        }
    }

    public static void Reset()
    {
        Pairs.Clear();
        Pending.Clear();
    }

    private static void Notify(SceneObject listener, Collider other, bool entered)
    {
        // The listener notified just before may have destroyed this object.
        if (!listener.IsAlive())
            return;
        var components = listener.Components;
        // An index loop tolerates hooks that add or remove components, where foreach over a list
        // would throw.
        for (var i = 0; i < components.Count; i++)
        {
            var c = components[i];
            if (!c.Kind.HasTriggerHooks || !c.IsRunning)
                continue;
            // Caught per component, so that one failing hook does not keep the others from being
            // called.
            try
            {
                if (entered)
                    c.WhenTriggerEntered(other);
                else
                    c.WhenTriggerLeft(other);
            }
            catch (Exception error)
            {
                Lifecycle.Report(error, c);
            }
        }
    }

    private readonly struct Search(Collider mover) : BoundsTree.IVisitor
    {
        public float Visit(int item, float limit)
        {
            var other = ColliderWorld.At(item);
            // Skips pairs without a trigger, colliders on the same object, and colliders of the
            // same body.
            if (!other.IsTrigger && !mover.IsTrigger || other.Object == mover.Object || other.Body != null && other.Body == mover.Body)
                return 0;
            // The cheap layer test comes first, so that the exact shape test runs only for pairs
            // that may collide.
            if ((Physics.CollisionMaskOf(mover.Object.Layer) >> other.Object.Layer & 1) == 0 || !Overlap(mover, other))
                return 0;
            var (a, b) = mover.Id < other.Id ? (mover, other) : (other, mover);
            // The ref points into the dictionary's own storage, so the writes below reach the
            // stored entry. Pairs must not be changed while it is in use.
            ref var pair = ref CollectionsMarshal.GetValueRefOrAddDefault(Pairs, (a.Id, b.Id), out var known);
            if (!known)
            {
                pair.A = a;
                pair.B = b;
                Pending.Add((a, b, true));
            }
            pair.Seen = step;
            return 0;
        }

        /// <summary>
        /// The exact test needs a convex shape on one side, so two colliders that are both not
        /// convex never count as overlapping. Touching, at distance 0, does count.
        /// </summary>
        private static bool Overlap(Collider a, Collider b) =>
            a is ConvexCollider solid ? b.Distance(solid.Shape, 0, out _, out _) <= 0
            : b is ConvexCollider other && a.Distance(other.Shape, 0, out _, out _) <= 0;
    }
}

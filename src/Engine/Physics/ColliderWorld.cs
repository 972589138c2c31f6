/*
 * Gives each enabled collider a slot number that is also its item in the tree, so At can turn what
 * a query visits back into a collider. Colliders come and go through Add and Remove, and MarkStale
 * only queues them. Reading Tree brings the queued world shapes and leaves up to date, so it must
 * come before a test against a collider's shape.
 */
namespace Engine;

/// <summary>The broad phase: all enabled colliders, in a tree that is refitted lazily before a query.</summary>
internal static class ColliderWorld
{
    /// <summary>
    /// Indexed by slot. A removed collider leaves a null behind and its slot goes to Free, so the
    /// other numbers stay valid.
    /// </summary>
    private static readonly List<Collider?> Items = [];
    private static readonly Stack<int> Free = new();
    private static readonly List<Collider> Stale = [];

    /// <summary>The colliders that can enter triggers: character controllers and those of rigid bodies.</summary>
    public static readonly List<Collider> Movers = [];

    private static BoundsTree tree = new();

    public static BoundsTree Tree
    {
        get
        {
            if (Stale.Count > 0)
                Refresh();
            return tree;
        }
    }

    public static Collider At(int item) => Items[item]!;

    public static void Add(Collider c)
    {
        if (!Free.TryPop(out var slot))
        {
            slot = Items.Count;
            Items.Add(null);
        }
        Items[slot] = c;
        c.Slot = slot;
        c.UpdateWorldShape(out var min, out var max);
        c.Leaf = tree.Add(slot, min, max);
        c.IsStale = false;
        // Must come last, because SortMover ignores a collider without a leaf.
        SortMover(c);
    }

    public static void Remove(Collider c)
    {
        if (c.Leaf < 0)
            return;
        tree.Remove(c.Leaf);
        c.Leaf = -1;
        Items[c.Slot] = null;
        Free.Push(c.Slot);
        Movers.Remove(c);
    }

    public static void SortMover(Collider c)
    {
        var listed = Movers.Contains(c);
        if (c.IsMover == listed || c.Leaf < 0)
            return;
        if (listed)
            Movers.Remove(c);
        else
            Movers.Add(c);
    }

    public static void MarkStale(Collider c)
    {
        c.IsStale = true;
        Stale.Add(c);
    }

    public static void Reset()
    {
        Items.Clear();
        Free.Clear();
        Stale.Clear();
        Movers.Clear();
        tree = new();
    }

    private static void Refresh()
    {
        foreach (var c in Stale)
        {
            // Already updated: the collider was re-enabled through Add after being queued, or is
            // queued twice.
            if (!c.IsStale)
                continue;
            c.IsStale = false;
            if (c.Leaf < 0)
                continue;
            c.UpdateWorldShape(out var min, out var max);
            // Movers get a fattened AABB, so that small moves need no reinsertion.
            if (c.IsMover)
            {
                // The world shape is fresh by now; only the leaf may stay as it is.
                if (tree.Encloses(c.Leaf, min, max))
                    continue;
                min -= new Vector3(0.2f);
                max += new Vector3(0.2f);
            }
            tree.Move(c.Leaf, min, max);
        }
        Stale.Clear();
    }
}

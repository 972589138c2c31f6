using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>A dynamic AABB tree (BVH), used as the broad phase of the world's colliders and for the triangles of a mesh.</summary>
internal sealed class BoundsTree
{
    /// <summary>Visits each leaf that a query reaches. Returns the remaining search distance; a negative one ends the query.</summary>
    public interface IVisitor
    {
        float Visit(int item, float limit);
    }

    private struct Node
    {
        public Vector4 Min, Max;
        public int Parent, Left, Right, Height;
        public readonly bool IsLeaf => Left < 0;
    }

    private const int None = -1;

    // Enough for any tree: the height of a balanced one stays below 1.5 × log2 of its size.
    private const int MaxStackDepth = 64;

    /// <summary>Deeper than this the build splits at the median, so that the traversal stack cannot overflow.</summary>
    private const int MaxUnbalancedDepth = 32;

    private Node[] nodes = new Node[64];
    private int root = None, free = None, used;

    /// <summary>Returns the leaf's handle.</summary>
    public int Add(int item, Vector3 min, Vector3 max)
    {
        var leaf = Allocate();
        nodes[leaf] = new() { Min = new(min, 0), Max = new(max, 0), Left = None, Right = item, Parent = None };
        Link(leaf);
        return leaf;
    }

    /// <summary>
    /// Builds an empty tree top-down from all boxes, as items 0 and up. Rays traverse it faster than one built by insertion.
    /// </summary>
    public void Build(ReadOnlySpan<Bounds> boxes)
    {
        if (boxes.IsEmpty)
            return;
        nodes = new Node[boxes.Length * 2];
        int[] items = [.. Enumerable.Range(0, boxes.Length)];
        root = Split(items, boxes, None, 0);
    }

    private int Split(Span<int> items, ReadOnlySpan<Bounds> boxes, int parent, int depth)
    {
        var at = Allocate();
        if (items.Length == 1)
        {
            var box = boxes[items[0]];
            nodes[at] = new() { Min = new(box.Min, 0), Max = new(box.Max, 0), Left = None, Right = items[0], Parent = parent };
            return at;
        }
        var middle = Partition(items, boxes, depth);
        var left = Split(items[..middle], boxes, at, depth + 1);
        var right = Split(items[middle..], boxes, at, depth + 1);
        nodes[at] = new() { Parent = parent, Left = left, Right = right };
        Enclose(at);
        return at;
    }

    /// <summary>Moves the items of the left child to the front and returns their count.</summary>
    private static int Partition(Span<int> items, ReadOnlySpan<Bounds> boxes, int depth)
    {
        Vector3 low = boxes[items[0]].Center, high = low;
        foreach (var item in items)
        {
            low = Vector3.Min(low, boxes[item].Center);
            high = Vector3.Max(high, boxes[item].Center);
        }
        var size = high - low;
        var axis = size.X >= size.Y && size.X >= size.Z ? 0 : size.Y >= size.Z ? 1 : 2;
        var cut = FindSplitPlane(items, boxes, axis, low[axis], size[axis]);
        var front = 0;
        for (var i = 0; i < items.Length; i++)
        {
            if (boxes[items[i]].Center[axis] >= cut)
                continue;
            (items[front], items[i]) = (items[i], items[front]);
            front++;
        }
        // Fall back to an even split for coincident centres, or after too many lopsided splits.
        return front == 0 || front == items.Length || depth > MaxUnbalancedDepth ? items.Length / 2 : front;
    }

    /// <summary>The binned surface area heuristic (SAH).</summary>
    private static float FindSplitPlane(ReadOnlySpan<int> items, ReadOnlySpan<Bounds> boxes, int axis, float low, float size)
    {
        const int binCount = 12;
        Span<(int Count, Vector4 Min, Vector4 Max)> bins = stackalloc (int, Vector4, Vector4)[binCount];
        bins.Fill((0, new(float.MaxValue), new(float.MinValue)));
        foreach (var item in items)
        {
            var box = boxes[item];
            ref var bin = ref bins[Math.Clamp((int)((box.Center[axis] - low) / size * binCount), 0, binCount - 1)];
            bin = (bin.Count + 1, Vector4.Min(bin.Min, new(box.Min, 0)), Vector4.Max(bin.Max, new(box.Max, 0)));
        }
        Span<float> costs = stackalloc float[binCount];
        costs.Clear();
        AddCosts(costs, bins, isBehind: false);
        AddCosts(costs, bins, isBehind: true);
        var best = 1;
        for (var i = 2; i < binCount; i++)
            best = costs[i] < costs[best] ? i : best;
        return low + size * best / binCount;
    }

    /// <summary>What lies on one side of a cut costs its count times its surface. The cut of a bin is the one before it.</summary>
    private static void AddCosts(Span<float> costs, ReadOnlySpan<(int Count, Vector4 Min, Vector4 Max)> bins, bool isBehind)
    {
        var count = 0;
        Vector4 min = new(float.MaxValue), max = new(float.MinValue);
        for (var i = 1; i < bins.Length; i++)
        {
            var cut = isBehind ? bins.Length - i : i;
            var bin = bins[isBehind ? cut : cut - 1];
            count += bin.Count;
            min = Vector4.Min(min, bin.Min);
            max = Vector4.Max(max, bin.Max);
            if (count > 0)
                costs[cut] += count * Area(min, max);
        }
    }

    public void Remove(int leaf)
    {
        Unlink(leaf);
        Free(leaf);
    }

    public void Move(int leaf, Vector3 min, Vector3 max)
    {
        ref var node = ref nodes[leaf];
        if (node.Min == new Vector4(min, 0) && node.Max == new Vector4(max, 0))
            return;
        Unlink(leaf);
        node.Min = new(min, 0);
        node.Max = new(max, 0);
        Link(leaf);
    }

    public bool Encloses(int leaf, Vector3 min, Vector3 max)
    {
        ref var node = ref nodes[leaf];
        return Vector4.LessThanOrEqualAll(node.Min, new(min, 0)) && Vector4.GreaterThanOrEqualAll(node.Max, new(max, 0));
    }

    public void Overlap<T>(ref T visitor, Vector3 min, Vector3 max) where T : struct, IVisitor, allows ref struct
    {
        if (root == None)
            return;
        Vector4 low = new(min, 0), high = new(max, 0);
        Span<int> stack = stackalloc int[MaxStackDepth];
        var count = 0;
        stack[count++] = root;
        while (count > 0)
        {
            ref var node = ref nodes[stack[--count]];
            if (!Vector4.LessThanOrEqualAll(node.Min, high) || !Vector4.GreaterThanOrEqualAll(node.Max, low))
                continue;
            if (node.IsLeaf)
            {
                if (visitor.Visit(node.Right, 0) < 0)
                    return;
                continue;
            }
            stack[count++] = node.Left;
            stack[count++] = node.Right;
        }
    }

    /// <summary>Visits the leaves along a ray, nearest first. Growing the boxes by a shape's extents turns the ray into a sweep.</summary>
    public void Ray<T>(ref T visitor, Vector3 origin, Vector3 direction, Vector3 grow, float limit)
        where T : struct, IVisitor, allows ref struct
    {
        if (root == None)
            return;
        Vector4 from = new(origin, 0), margin = new(grow, 0);
        var inverse = new Vector4(Invert(direction.X), Invert(direction.Y), Invert(direction.Z), 0);
        limit = Math.Min(limit, float.MaxValue);
        var nodes = this.nodes;
        Span<(int Node, float Enter)> stack = stackalloc (int, float)[MaxStackDepth];
        var count = 0;
        var at = root;
        var enter = Enter(in nodes[at], from, inverse, margin, limit);
        while (true)
        {
            if (enter <= limit)
            {
                ref var node = ref nodes[at];
                if (!node.IsLeaf)
                {
                    var left = Enter(in nodes[node.Left], from, inverse, margin, limit);
                    var right = Enter(in nodes[node.Right], from, inverse, margin, limit);
                    var leftFirst = left <= right;
                    var (far, farEnter) = leftFirst ? (node.Right, right) : (node.Left, left);
                    if (farEnter <= limit)
                        stack[count++] = (far, farEnter);
                    (at, enter) = leftFirst ? (node.Left, left) : (node.Right, right);
                    continue;
                }
                limit = visitor.Visit(node.Right, limit);
            }
            if (count == 0 || limit < 0)
                return;
            (at, enter) = stack[--count];
        }
    }

    // A finite inverse for zero avoids the NaN of "zero times infinity" in the slab test.
    private static float Invert(float x) => Math.Abs(x) > 1e-12f ? 1 / x : 1e12f;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float Enter(in Node node, Vector4 from, Vector4 inverse, Vector4 margin, float limit)
    {
        var a = (node.Min - margin - from) * inverse;
        var b = (node.Max + margin - from) * inverse;
        var near = Vector4.Min(a, b);
        var far = Vector4.Max(a, b);
        var enter = Math.Max(Math.Max(near.X, near.Y), Math.Max(near.Z, 0));
        var leave = Math.Min(Math.Min(far.X, far.Y), Math.Min(far.Z, limit));
        return enter <= leave ? enter : float.PositiveInfinity;
    }

    private int Allocate()
    {
        if (free != None)
        {
            var node = free;
            free = nodes[node].Parent;
            return node;
        }
        if (used == nodes.Length)
            Array.Resize(ref nodes, used * 2);
        return used++;
    }

    private void Free(int node)
    {
        nodes[node].Parent = free;
        free = node;
    }

    private void Link(int leaf)
    {
        if (root == None)
        {
            root = leaf;
            nodes[leaf].Parent = None;
            return;
        }
        var sibling = FindSibling(leaf);
        var oldParent = nodes[sibling].Parent;
        var parent = Allocate();
        nodes[parent] = new() { Parent = oldParent, Left = sibling, Right = leaf };
        nodes[sibling].Parent = nodes[leaf].Parent = parent;
        Replace(oldParent, sibling, parent);
        Refit(parent);
    }

    /// <summary>Descends to the sibling that adds the least surface area.</summary>
    private int FindSibling(int leaf)
    {
        Vector4 min = nodes[leaf].Min, max = nodes[leaf].Max;
        var at = root;
        while (!nodes[at].IsLeaf)
        {
            ref var node = ref nodes[at];
            var together = Area(Vector4.Min(node.Min, min), Vector4.Max(node.Max, max));
            var here = 2 * together;
            var passOn = 2 * (together - Area(node.Min, node.Max));
            var left = CostBelow(node.Left, min, max) + passOn;
            var right = CostBelow(node.Right, min, max) + passOn;
            if (here < left && here < right)
                break;
            at = left < right ? node.Left : node.Right;
        }
        return at;
    }

    private float CostBelow(int child, Vector4 min, Vector4 max)
    {
        ref var node = ref nodes[child];
        var grown = Area(Vector4.Min(node.Min, min), Vector4.Max(node.Max, max));
        return node.IsLeaf ? grown : grown - Area(node.Min, node.Max);
    }

    private static float Area(Vector4 min, Vector4 max)
    {
        var size = max - min;
        return size.X * size.Y + size.Y * size.Z + size.Z * size.X;
    }

    private void Unlink(int leaf)
    {
        var parent = nodes[leaf].Parent;
        if (parent == None)
        {
            root = None;
            return;
        }
        var sibling = nodes[parent].Left == leaf ? nodes[parent].Right : nodes[parent].Left;
        var above = nodes[parent].Parent;
        nodes[sibling].Parent = above;
        Replace(above, parent, sibling);
        Free(parent);
        Refit(above);
    }

    private void Replace(int parent, int child, int by)
    {
        if (parent == None)
            root = by;
        else if (nodes[parent].Left == child)
            nodes[parent].Left = by;
        else
            nodes[parent].Right = by;
    }

    private void Refit(int at)
    {
        while (at != None)
        {
            at = Balance(at);
            Enclose(at);
            at = nodes[at].Parent;
        }
    }

    private void Enclose(int at)
    {
        ref var node = ref nodes[at];
        ref var left = ref nodes[node.Left];
        ref var right = ref nodes[node.Right];
        node.Min = Vector4.Min(left.Min, right.Min);
        node.Max = Vector4.Max(left.Max, right.Max);
        node.Height = 1 + Math.Max(left.Height, right.Height);
    }

    /// <summary>An AVL rotation, when one child is two levels higher than the other.</summary>
    private int Balance(int a)
    {
        var imbalance = nodes[nodes[a].Right].Height - nodes[nodes[a].Left].Height;
        if (imbalance is >= -1 and <= 1)
            return a;
        var deep = imbalance > 0 ? nodes[a].Right : nodes[a].Left;
        int x = nodes[deep].Left, y = nodes[deep].Right;
        var (keep, give) = nodes[x].Height > nodes[y].Height ? (x, y) : (y, x);
        var above = nodes[a].Parent;
        Replace(above, a, deep);
        nodes[deep].Parent = above;
        nodes[deep].Left = a;
        nodes[deep].Right = keep;
        nodes[a].Parent = deep;
        nodes[give].Parent = a;
        if (imbalance > 0)
            nodes[a].Right = give;
        else
            nodes[a].Left = give;
        Enclose(a);
        return deep;
    }
}

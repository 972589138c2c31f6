namespace Packer;

/// <summary>
/// Generates LODs by half-edge collapse with a quadric error metric. Remaining vertices keep their position and attributes, so hard edges,
/// skin weights and sections survive.
/// </summary>
internal sealed class MeshSimplifier
{
    private static readonly float[] Errors = [0.012f, 0.03f, 0.08f];

    /// <summary>Meshes with fewer triangles get no further LOD.</summary>
    private const int MinTriangles = 150;

    /// <summary>Open edges and colour seams are more visible than curvature, so they weigh more.</summary>
    private const double BorderWeight = 4;

    private const float SmoothCosine = 0.75f;

    /// <summary>The error allowed in baked ambient occlusion, at every LOD.</summary>
    private const float OcclusionError = 0.12f;

    private readonly MeshData from;
    private readonly float error;

    // Vertices at one position are welded into a point. Corners index vertices, three per triangle.
    private readonly List<Vector3> positions = [];
    private readonly List<int> vertexOf = [];
    private readonly int[] pointOf, corners, points;
    private readonly bool[] isRemoved;
    private readonly List<int>[] around;
    private readonly Quadric[] quadrics;
    private readonly int[] version;
    private readonly float[] occlusion;
    private readonly PriorityQueue<(int From, int To, int Versions), double> collapses = new();
    private readonly Dictionary<(int Look, int Point), int> moved = [];
    private readonly List<(int, int)> partners = [];

    // Output vertices, each with the position of one input vertex and the attributes of another.
    private readonly List<(int Place, int Look)> vertices;

    private MeshSimplifier(MeshData from, float error)
    {
        this.from = from;
        this.error = error;
        Dictionary<(int, int, int), int> known = [];
        pointOf = new int[from.Positions.Length];
        for (var i = 0; i < pointOf.Length; i++)
        {
            var p = from.Positions[i] * 5000;
            var key = ((int)MathF.Round(p.X), (int)MathF.Round(p.Y), (int)MathF.Round(p.Z));
            if (!known.TryGetValue(key, out pointOf[i]))
            {
                known[key] = pointOf[i] = positions.Count;
                positions.Add(from.Positions[i]);
                vertexOf.Add(i);
            }
        }
        vertices = [.. Enumerable.Range(0, from.Positions.Length).Select(i => (i, i))];
        corners = [.. from.Triangles];
        points = Array.ConvertAll(corners, vertex => pointOf[vertex]);
        isRemoved = new bool[corners.Length / 3];
        around = [.. positions.Select(_ => new List<int>())];
        quadrics = new Quadric[positions.Count];
        version = new int[positions.Count];
        occlusion = [.. vertexOf.Select(vertex => from.Colors.Length == 0 ? 1 : (from.Colors[vertex] >> 24) / 255f)];
    }

    /// <param name="error">The largest surface deviation allowed.</param>
    /// <returns>Null if it removes less than a quarter of the triangles.</returns>
    public static MeshData? Make(MeshData from, float error)
    {
        var result = new MeshSimplifier(from, error).Run();
        return result.Triangles.Length < from.Triangles.Length * 0.75f ? result : null;
    }

    /// <summary>Adds the LOD chain to a mesh, merged with any hand-made LODs that it has.</summary>
    public static void AddTo(MeshData mesh)
    {
        foreach (var error in Errors)
        {
            if (mesh.Triangles.Length < MinTriangles * 3)
                return;
            if (error > mesh.LodError && (mesh.NextLod == null || mesh.NextLod.LodError > error) && Make(mesh, error) is { } result)
            {
                result.NextLod = mesh.NextLod;
                mesh.NextLod = result;
            }
            if (mesh.NextLod != null && mesh.NextLod.LodError <= error)
                mesh = mesh.NextLod;
        }
    }

    private MeshData Run()
    {
        BuildQuadrics();
        DropSmallComponents();
        for (var point = 0; point < positions.Count; point++)
            EnqueueCollapses(point);
        while (collapses.TryDequeue(out var step, out _))
        {
            if (version[step.From] + version[step.To] == step.Versions && around[step.From].Count > 0 && CanCollapse(step.From, step.To))
                Collapse(step.From, step.To);
        }
        return Write();
    }

    private void BuildQuadrics()
    {
        Dictionary<(int, int), (int Triangle, int Count)> edges = [];
        for (var t = 0; t < isRemoved.Length; t++)
        {
            var a = points[t * 3];
            var b = points[t * 3 + 1];
            var c = points[t * 3 + 2];
            if (a == b || b == c || c == a)
            {
                isRemoved[t] = true;
                continue;
            }
            var cross = Vector3.Cross(positions[b] - positions[a], positions[c] - positions[a]);
            foreach (var point in (ReadOnlySpan<int>)[a, b, c])
            {
                around[point].Add(t);
                quadrics[point].Add(Mathx.Normalize(cross), positions[point], cross.Length());
            }
            foreach (var (from, to) in (ReadOnlySpan<(int, int)>)[(a, b), (b, c), (c, a)])
            {
                var edge = from < to ? (from, to) : (to, from);
                var (other, count) = edges.GetValueOrDefault(edge);
                // An edge between two faces with equal attributes is interior; any other is a border.
                var isInterior = count == 1 && HaveSameAttributes(other, t, from) && HaveSameAttributes(other, t, to);
                edges[edge] = (t, count == 0 ? 1 : isInterior ? 2 : 3);
            }
        }
        foreach (var ((from, to), (triangle, count)) in edges)
        {
            if (count == 2)
                continue;
            var along = positions[to] - positions[from];
            var upright = Mathx.Normalize(Vector3.Cross(along, Normal(triangle, -1, default)));
            quadrics[from].Add(upright, positions[from], along.LengthSquared() * BorderWeight);
            quadrics[to].Add(upright, positions[from], along.LengthSquared() * BorderWeight);
        }
    }

    private bool HaveSameAttributes(int triangle, int other, int point)
    {
        var a = corners[CornerAt(triangle, point)];
        var b = corners[CornerAt(other, point)];
        return a == b || (from.Colors.Length == 0 || (from.Colors[a] & 0xFFFFFF) == (from.Colors[b] & 0xFFFFFF))
            && (from.Uv.Length == 0 || from.Uv[a] == from.Uv[b]);
    }

    private int CornerAt(int triangle, int point) =>
        triangle * 3 + (points[triangle * 3] == point ? 0 : points[triangle * 3 + 1] == point ? 1 : 2);

    private Vector3 Normal(int triangle, int moved, Vector3 to)
    {
        var a = points[triangle * 3];
        var b = points[triangle * 3 + 1];
        var c = points[triangle * 3 + 2];
        var p = a == moved ? to : positions[a];
        var q = b == moved ? to : positions[b];
        var r = c == moved ? to : positions[c];
        return Mathx.Normalize(Vector3.Cross(q - p, r - p));
    }

    /// <summary>Drops connected components that are smaller than the error, such as screws.</summary>
    private void DropSmallComponents()
    {
        var group = new int[positions.Count];
        for (var i = 0; i < group.Length; i++)
            group[i] = i;
        int Find(int i) => group[i] == i ? i : group[i] = Find(group[i]);
        for (var i = 0; i < points.Length; i += 3)
            group[Find(points[i])] = group[Find(points[i + 1])] = Find(points[i + 2]);
        var sizes = Enumerable.Range(0, group.Length).GroupBy(Find)
            .ToDictionary(g => g.Key, g => Bounds.Of([.. g.Select(i => positions[i])]).Extents.Length());
        for (var t = 0; t < isRemoved.Length; t++)
            isRemoved[t] |= sizes[Find(points[t * 3])] < error;
        foreach (var triangles in around)
            triangles.RemoveAll(t => isRemoved[t]);
    }

    private void EnqueueCollapses(int point)
    {
        foreach (var triangle in around[point])
        {
            for (var i = triangle * 3; i < triangle * 3 + 3; i++)
            {
                if (points[i] == point)
                    continue;
                EnqueueCollapses(point, points[i]);
                EnqueueCollapses(points[i], point);
            }
        }
    }

    private void EnqueueCollapses(int from, int to)
    {
        var quadrics = this.quadrics[from];
        var occlusion = (this.occlusion[from] - this.occlusion[to]) / OcclusionError * this.error;
        // The quadric gives a mean, and the error along one axis may be three times that.
        var error = 3 * quadrics.At(positions[to]) / Math.Max(quadrics.Weight, 1e-12) + occlusion * occlusion;
        if (error < this.error * this.error)
            collapses.Enqueue((from, to, version[from] + version[to]), error);
    }

    /// <summary>Rejects collapses that would flip a triangle or close a hole.</summary>
    private bool CanCollapse(int from, int to)
    {
        var shared = 0;
        foreach (var triangle in around[from])
        {
            if (Has(triangle, to))
                shared++;
            else if (Vector3.Dot(Normal(triangle, -1, default), Normal(triangle, from, positions[to])) < 0.3f)
                return false;
        }
        return shared is 1 or 2;
    }

    private bool Has(int triangle, int point) =>
        points[triangle * 3] == point || points[triangle * 3 + 1] == point || points[triangle * 3 + 2] == point;

    private void Collapse(int from, int to)
    {
        partners.Clear();
        foreach (var triangle in around[from])
        {
            if (!Has(triangle, to))
                continue;
            isRemoved[triangle] = true;
            partners.Add((corners[CornerAt(triangle, from)], corners[CornerAt(triangle, to)]));
            for (var i = triangle * 3; i < triangle * 3 + 3; i++)
            {
                if (points[i] != from)
                    around[points[i]].Remove(triangle);
            }
        }
        foreach (var triangle in around[from])
        {
            if (isRemoved[triangle])
                continue;
            var corner = CornerAt(triangle, from);
            corners[corner] = Moved(corners[corner], to);
            points[corner] = to;
            around[to].Add(triangle);
        }
        around[from].Clear();
        quadrics[to].Add(quadrics[from]);
        version[from]++;
        version[to]++;
        EnqueueCollapses(to);
    }

    /// <summary>
    /// On a smooth surface a corner takes the vertex at the edge's other end. Across a hard edge it keeps its own attributes.
    /// </summary>
    private int Moved(int vertex, int to)
    {
        var old = vertices[vertex].Look;
        foreach (var (own, other) in partners)
        {
            if (own == vertex
                && (from.Normals.Length == 0 || Vector3.Dot(from.Normals[old], from.Normals[vertices[other].Look]) > SmoothCosine))
                return other;
        }
        if (!moved.TryGetValue((old, to), out var result))
        {
            moved[(old, to)] = result = vertices.Count;
            vertices.Add((vertexOf[to], old));
        }
        return result;
    }

    private MeshData Write()
    {
        List<int> used = [], triangles = [], sections = [];
        Dictionary<int, int> numbers = [];
        for (var i = 0; i < corners.Length; i++)
        {
            while (sections.Count < from.Sections.Length && i == from.Sections[sections.Count])
                sections.Add(triangles.Count);
            if (isRemoved[i / 3])
                continue;
            if (!numbers.TryGetValue(corners[i], out var number))
            {
                numbers[corners[i]] = number = used.Count;
                used.Add(corners[i]);
            }
            triangles.Add(number);
        }
        while (sections.Count < from.Sections.Length)
            sections.Add(triangles.Count);
        return new()
        {
            Positions = ByPosition(from.Positions),
            Joints = ByPosition(from.Joints),
            Weights = ByPosition(from.Weights),
            Normals = ByAttributes(from.Normals),
            Uv = ByAttributes(from.Uv),
            Uv2 = ByAttributes(from.Uv2),
            Tangents = ByAttributes(from.Tangents),
            Colors = ByAttributes(from.Colors),
            Triangles = [.. triangles],
            Sections = [.. sections],
            LodError = error,
        };

        T[] ByPosition<T>(T[] items) => items.Length == 0 ? [] : [.. used.Select(vertex => items[vertices[vertex].Place])];
        T[] ByAttributes<T>(T[] items) => items.Length == 0 ? [] : [.. used.Select(vertex => items[vertices[vertex].Look])];
    }
}

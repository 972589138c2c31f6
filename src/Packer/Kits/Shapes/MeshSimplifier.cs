using Vyr;

namespace Packer;

/// <summary>
/// Takes vertices out of a mesh where that changes its shape least. What is left keeps its place and its look, so a corner without
/// its bevel still has two sharp sides, and joints and sections stay as they were.
/// </summary>
internal sealed class MeshSimplifier
{
    /// <summary>How well the planes around a point are met by another one: the sum of squared distances, weighted by area.</summary>
    private struct Planes
    {
        private double xx, xy, xz, xw, yy, yz, yw, zz, zw, ww;
        public double Weight;

        public void Add(Vector3 normal, Vector3 on, double weight)
        {
            double x = normal.X, y = normal.Y, z = normal.Z, w = -Vector3.Dot(normal, on);
            xx += x * x * weight; xy += x * y * weight; xz += x * z * weight; xw += x * w * weight;
            yy += y * y * weight; yz += y * z * weight; yw += y * w * weight;
            zz += z * z * weight; zw += z * w * weight; ww += w * w * weight;
            Weight += weight;
        }

        public void Add(in Planes o)
        {
            xx += o.xx; xy += o.xy; xz += o.xz; xw += o.xw; yy += o.yy; yz += o.yz; yw += o.yw; zz += o.zz; zw += o.zw; ww += o.ww;
            Weight += o.Weight;
        }

        public readonly double At(Vector3 p) => Math.Max(0, xx * p.X * p.X + yy * p.Y * p.Y + zz * p.Z * p.Z + ww
            + 2 * (xy * p.X * p.Y + xz * p.X * p.Z + yz * p.Y * p.Z + xw * p.X + yw * p.Y + zw * p.Z));
    }

    private static readonly float[] Errors = [0.012f, 0.03f, 0.08f];

    /// <summary>Triangles for which another mesh would not pay.</summary>
    private const int Fewest = 150;

    /// <summary>A rim and a border between two colours show more than the bend of a surface.</summary>
    private const double BorderWeight = 4;

    private const float SameLook = 0.75f;

    /// <summary>A corner shadow may be off by so much, at any distance.</summary>
    private const float ShadowError = 0.12f;

    private readonly MeshData from;
    private readonly float error;

    // Vertices at the same place are one point. Corners are where triangles have their vertices, three in a row.
    private readonly List<Vector3> places = [];
    private readonly List<int> vertexOf = [];
    private readonly int[] pointOf, corners, points;
    private readonly bool[] isGone;
    private readonly List<int>[] around;
    private readonly Planes[] planes;
    private readonly int[] version;
    private readonly float[] shadow;
    private readonly PriorityQueue<(int From, int To, int Versions), double> next = new();
    private readonly Dictionary<(int Look, int Point), int> moved = [];
    private readonly List<(int, int)> partners = [];

    // Vertices that the old mesh lacks: the place of one, the look of another.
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
                known[key] = pointOf[i] = places.Count;
                places.Add(from.Positions[i]);
                vertexOf.Add(i);
            }
        }
        vertices = [.. Enumerable.Range(0, from.Positions.Length).Select(i => (i, i))];
        corners = [.. from.Triangles];
        points = Array.ConvertAll(corners, vertex => pointOf[vertex]);
        isGone = new bool[corners.Length / 3];
        around = [.. places.Select(_ => new List<int>())];
        planes = new Planes[places.Count];
        version = new int[places.Count];
        shadow = [.. vertexOf.Select(vertex => from.Colors.Length == 0 ? 1 : (from.Colors[vertex] >> 24) / 255f)];
    }

    /// <param name="error">How far a surface may come to lie from where it was.</param>
    /// <returns>Null when that saves too little to be worth a mesh of its own.</returns>
    public static MeshData? Make(MeshData from, float error)
    {
        var made = new MeshSimplifier(from, error).Run();
        return made.Triangles.Length < from.Triangles.Length * 0.75f ? made : null;
    }

    /// <summary>
    /// Gives a mesh its coarser forms, each for a greater distance. Those that it has already find their place among them.
    /// </summary>
    public static void AddTo(MeshData mesh)
    {
        foreach (var error in Errors)
        {
            if (mesh.Triangles.Length < Fewest * 3)
                return;
            if (error > mesh.LodError && (mesh.NextLod == null || mesh.NextLod.LodError > error) && Make(mesh, error) is { } made)
            {
                made.NextLod = mesh.NextLod;
                mesh.NextLod = made;
            }
            if (mesh.NextLod != null && mesh.NextLod.LodError <= error)
                mesh = mesh.NextLod;
        }
    }

    private MeshData Run()
    {
        Measure();
        DropSpecks();
        for (var point = 0; point < places.Count; point++)
            Offer(point);
        while (next.TryDequeue(out var step, out _))
        {
            if (version[step.From] + version[step.To] == step.Versions && around[step.From].Count > 0 && Keeps(step.From, step.To))
                Move(step.From, step.To);
        }
        return Write();
    }

    private void Measure()
    {
        Dictionary<(int, int), (int Triangle, int Count)> edges = [];
        for (var t = 0; t < isGone.Length; t++)
        {
            var (a, b, c) = (points[t * 3], points[t * 3 + 1], points[t * 3 + 2]);
            if (a == b || b == c || c == a)
            {
                isGone[t] = true;
                continue;
            }
            var cross = Vector3.Cross(places[b] - places[a], places[c] - places[a]);
            foreach (var point in (ReadOnlySpan<int>)[a, b, c])
            {
                around[point].Add(t);
                planes[point].Add(Mathx.Normalize(cross), places[point], cross.Length());
            }
            foreach (var (from, to) in (ReadOnlySpan<(int, int)>)[(a, b), (b, c), (c, a)])
            {
                var edge = from < to ? (from, to) : (to, from);
                var (other, count) = edges.GetValueOrDefault(edge);
                // Two sides with one look make a surface; anything else is a border.
                edges[edge] = (t, count == 0 ? 1 : count == 1 && LooksAlike(other, t, from) && LooksAlike(other, t, to) ? 2 : 3);
            }
        }
        foreach (var ((from, to), (triangle, count)) in edges)
        {
            if (count == 2)
                continue;
            var along = places[to] - places[from];
            var upright = Mathx.Normalize(Vector3.Cross(along, Normal(triangle, -1, default)));
            planes[from].Add(upright, places[from], along.LengthSquared() * BorderWeight);
            planes[to].Add(upright, places[from], along.LengthSquared() * BorderWeight);
        }
    }

    private bool LooksAlike(int triangle, int other, int point)
    {
        var (a, b) = (corners[CornerAt(triangle, point)], corners[CornerAt(other, point)]);
        return a == b || (from.Colors.Length == 0 || (from.Colors[a] & 0xFFFFFF) == (from.Colors[b] & 0xFFFFFF)) && (from.Uv.Length == 0 || from.Uv[a] == from.Uv[b]);
    }

    private int CornerAt(int triangle, int point) =>
        triangle * 3 + (points[triangle * 3] == point ? 0 : points[triangle * 3 + 1] == point ? 1 : 2);

    private Vector3 Normal(int triangle, int moved, Vector3 to)
    {
        var (a, b, c) = (points[triangle * 3], points[triangle * 3 + 1], points[triangle * 3 + 2]);
        var (p, q, r) = (a == moved ? to : places[a], b == moved ? to : places[b], c == moved ? to : places[c]);
        return Mathx.Normalize(Vector3.Cross(q - p, r - p));
    }

    /// <summary>What is smaller than the error as a whole, such as a screw, may go as a whole.</summary>
    private void DropSpecks()
    {
        var group = new int[places.Count];
        for (var i = 0; i < group.Length; i++)
            group[i] = i;
        int Find(int i) => group[i] == i ? i : group[i] = Find(group[i]);
        for (var i = 0; i < points.Length; i += 3)
            group[Find(points[i])] = group[Find(points[i + 1])] = Find(points[i + 2]);
        var sizes = Enumerable.Range(0, group.Length).GroupBy(Find).ToDictionary(g => g.Key, g => Bounds.Of([.. g.Select(i => places[i])]).Extents.Length());
        for (var t = 0; t < isGone.Length; t++)
            isGone[t] |= sizes[Find(points[t * 3])] < error;
        foreach (var triangles in around)
            triangles.RemoveAll(t => isGone[t]);
    }

    private void Offer(int point)
    {
        foreach (var triangle in around[point])
        {
            for (var i = triangle * 3; i < triangle * 3 + 3; i++)
            {
                if (points[i] == point)
                    continue;
                Offer(point, points[i]);
                Offer(points[i], point);
            }
        }
    }

    private void Offer(int from, int to)
    {
        var planes = this.planes[from];
        var shadow = (this.shadow[from] - this.shadow[to]) / ShadowError * this.error;
        // A mean hides that one of the three ways out may be far off.
        var error = 3 * planes.At(places[to]) / Math.Max(planes.Weight, 1e-12) + shadow * shadow;
        if (error < this.error * this.error)
            next.Enqueue((from, to, version[from] + version[to]), error);
    }

    /// <summary>Nothing may fold over, and no hole may close.</summary>
    private bool Keeps(int from, int to)
    {
        var shared = 0;
        foreach (var triangle in around[from])
        {
            if (Has(triangle, to))
                shared++;
            else if (Vector3.Dot(Normal(triangle, -1, default), Normal(triangle, from, places[to])) < 0.3f)
                return false;
        }
        return shared is 1 or 2;
    }

    private bool Has(int triangle, int point) =>
        points[triangle * 3] == point || points[triangle * 3 + 1] == point || points[triangle * 3 + 2] == point;

    private void Move(int from, int to)
    {
        partners.Clear();
        foreach (var triangle in around[from])
        {
            if (!Has(triangle, to))
                continue;
            isGone[triangle] = true;
            partners.Add((corners[CornerAt(triangle, from)], corners[CornerAt(triangle, to)]));
            for (var i = triangle * 3; i < triangle * 3 + 3; i++)
            {
                if (points[i] != from)
                    around[points[i]].Remove(triangle);
            }
        }
        foreach (var triangle in around[from])
        {
            if (isGone[triangle])
                continue;
            var corner = CornerAt(triangle, from);
            corners[corner] = Moved(corners[corner], to);
            points[corner] = to;
            around[to].Add(triangle);
        }
        around[from].Clear();
        planes[to].Add(planes[from]);
        version[from]++;
        version[to]++;
        Offer(to);
    }

    /// <summary>
    /// On a smooth surface a corner becomes the vertex at the edge's other end; where that faces elsewhere, it brings its own look along.
    /// </summary>
    private int Moved(int vertex, int to)
    {
        var old = vertices[vertex].Look;
        foreach (var (own, other) in partners)
        {
            if (own == vertex && (from.Normals.Length == 0 || Vector3.Dot(from.Normals[old], from.Normals[vertices[other].Look]) > SameLook))
                return other;
        }
        if (!moved.TryGetValue((old, to), out var made))
        {
            moved[(old, to)] = made = vertices.Count;
            vertices.Add((vertexOf[to], old));
        }
        return made;
    }

    private MeshData Write()
    {
        List<int> used = [], triangles = [], sections = [];
        Dictionary<int, int> numbers = [];
        for (var i = 0; i < corners.Length; i++)
        {
            while (sections.Count < from.Sections.Length && i == from.Sections[sections.Count])
                sections.Add(triangles.Count);
            if (isGone[i / 3])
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
            Positions = Places(from.Positions),
            Joints = Places(from.Joints),
            Weights = Places(from.Weights),
            Normals = Looks(from.Normals),
            Uv = Looks(from.Uv),
            Uv2 = Looks(from.Uv2),
            Tangents = Looks(from.Tangents),
            Colors = Looks(from.Colors),
            Triangles = [.. triangles],
            Sections = [.. sections],
            LodError = error,
        };

        T[] Places<T>(T[] items) => items.Length == 0 ? [] : [.. used.Select(vertex => items[vertices[vertex].Place])];
        T[] Looks<T>(T[] items) => items.Length == 0 ? [] : [.. used.Select(vertex => items[vertices[vertex].Look])];
    }
}

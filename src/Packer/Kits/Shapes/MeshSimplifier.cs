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
        private double _xx, _xy, _xz, _xw, _yy, _yz, _yw, _zz, _zw, _ww;
        public double Weight;

        public void Add(Vector3 normal, Vector3 on, double weight)
        {
            double x = normal.X, y = normal.Y, z = normal.Z, w = -Vector3.Dot(normal, on);
            _xx += x * x * weight; _xy += x * y * weight; _xz += x * z * weight; _xw += x * w * weight;
            _yy += y * y * weight; _yz += y * z * weight; _yw += y * w * weight;
            _zz += z * z * weight; _zw += z * w * weight; _ww += w * w * weight;
            Weight += weight;
        }

        public void Add(in Planes o)
        {
            _xx += o._xx; _xy += o._xy; _xz += o._xz; _xw += o._xw; _yy += o._yy; _yz += o._yz; _yw += o._yw; _zz += o._zz; _zw += o._zw; _ww += o._ww;
            Weight += o.Weight;
        }

        public readonly double At(Vector3 p) => Math.Max(0, _xx * p.X * p.X + _yy * p.Y * p.Y + _zz * p.Z * p.Z + _ww
            + 2 * (_xy * p.X * p.Y + _xz * p.X * p.Z + _yz * p.Y * p.Z + _xw * p.X + _yw * p.Y + _zw * p.Z));
    }

    private static readonly float[] Errors = [0.012f, 0.03f, 0.08f];

    /// <summary>Triangles for which another mesh would not pay.</summary>
    private const int Fewest = 150;

    /// <summary>A rim and a border between two colours show more than the bend of a surface.</summary>
    private const double BorderWeight = 4;

    private const float SameLook = 0.75f;

    /// <summary>A corner shadow may be off by so much, at any distance.</summary>
    private const float ShadowError = 0.12f;

    private readonly MeshData _from;
    private readonly float _error;

    // Vertices at the same place are one point. Corners are where triangles have their vertices, three in a row.
    private readonly List<Vector3> _places = [];
    private readonly List<int> _vertexOf = [];
    private readonly int[] _pointOf, _corners, _points;
    private readonly bool[] _isGone;
    private readonly List<int>[] _around;
    private readonly Planes[] _planes;
    private readonly int[] _version;
    private readonly float[] _shadow;
    private readonly PriorityQueue<(int From, int To, int Versions), double> _next = new();
    private readonly Dictionary<(int Look, int Point), int> _moved = [];
    private readonly List<(int, int)> _partners = [];

    // Vertices that the old mesh lacks: the place of one, the look of another.
    private readonly List<(int Place, int Look)> _vertices;

    private MeshSimplifier(MeshData from, float error)
    {
        (_from, _error) = (from, error);
        Dictionary<(int, int, int), int> known = [];
        _pointOf = new int[from.Positions.Length];
        for (var i = 0; i < _pointOf.Length; i++)
        {
            var p = from.Positions[i] * 5000;
            var key = ((int)MathF.Round(p.X), (int)MathF.Round(p.Y), (int)MathF.Round(p.Z));
            if (!known.TryGetValue(key, out _pointOf[i]))
            {
                known[key] = _pointOf[i] = _places.Count;
                _places.Add(from.Positions[i]);
                _vertexOf.Add(i);
            }
        }
        _vertices = [.. Enumerable.Range(0, from.Positions.Length).Select(i => (i, i))];
        _corners = [.. from.Triangles];
        _points = Array.ConvertAll(_corners, vertex => _pointOf[vertex]);
        _isGone = new bool[_corners.Length / 3];
        _around = [.. _places.Select(_ => new List<int>())];
        _planes = new Planes[_places.Count];
        _version = new int[_places.Count];
        _shadow = [.. _vertexOf.Select(vertex => from.Colors.Length == 0 ? 1 : (from.Colors[vertex] >> 24) / 255f)];
    }

    /// <param name="error">How far a surface may come to lie from where it was.</param>
    /// <returns>Null when that saves too little to be worth a mesh of its own.</returns>
    public static MeshData? Make(MeshData from, float error)
    {
        var made = new MeshSimplifier(from, error).Run();
        return made.Triangles.Length < from.Triangles.Length * 0.75f ? made : null;
    }

    /// <summary>Gives a mesh its coarser forms, each for a greater distance. Those that it has already find their place among them.</summary>
    public static void AddTo(MeshData mesh)
    {
        foreach (var error in Errors)
        {
            if (mesh.Triangles.Length < Fewest * 3)
                return;
            if (error > mesh.Error && (mesh.NextLod == null || mesh.NextLod.Error > error) && Make(mesh, error) is { } made)
                (made.NextLod, mesh.NextLod) = (mesh.NextLod, made);
            if (mesh.NextLod != null && mesh.NextLod.Error <= error)
                mesh = mesh.NextLod;
        }
    }

    private MeshData Run()
    {
        Measure();
        DropSpecks();
        for (var point = 0; point < _places.Count; point++)
            Offer(point);
        while (_next.TryDequeue(out var step, out _))
        {
            if (_version[step.From] + _version[step.To] == step.Versions && _around[step.From].Count > 0 && Keeps(step.From, step.To))
                Move(step.From, step.To);
        }
        return Write();
    }

    private void Measure()
    {
        Dictionary<(int, int), (int Triangle, int Count)> edges = [];
        for (var t = 0; t < _isGone.Length; t++)
        {
            var (a, b, c) = (_points[t * 3], _points[t * 3 + 1], _points[t * 3 + 2]);
            if (a == b || b == c || c == a)
            {
                _isGone[t] = true;
                continue;
            }
            var cross = Vector3.Cross(_places[b] - _places[a], _places[c] - _places[a]);
            foreach (var point in (ReadOnlySpan<int>)[a, b, c])
            {
                _around[point].Add(t);
                _planes[point].Add(Mathx.Normalize(cross), _places[point], cross.Length());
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
            var along = _places[to] - _places[from];
            var upright = Mathx.Normalize(Vector3.Cross(along, Normal(triangle, -1, default)));
            _planes[from].Add(upright, _places[from], along.LengthSquared() * BorderWeight);
            _planes[to].Add(upright, _places[from], along.LengthSquared() * BorderWeight);
        }
    }

    private bool LooksAlike(int triangle, int other, int point)
    {
        var (a, b) = (_corners[CornerAt(triangle, point)], _corners[CornerAt(other, point)]);
        return a == b || (_from.Colors.Length == 0 || (_from.Colors[a] & 0xFFFFFF) == (_from.Colors[b] & 0xFFFFFF)) && (_from.Uv.Length == 0 || _from.Uv[a] == _from.Uv[b]);
    }

    private int CornerAt(int triangle, int point) => triangle * 3 + (_points[triangle * 3] == point ? 0 : _points[triangle * 3 + 1] == point ? 1 : 2);

    private Vector3 Normal(int triangle, int moved, Vector3 to)
    {
        var (a, b, c) = (_points[triangle * 3], _points[triangle * 3 + 1], _points[triangle * 3 + 2]);
        var (p, q, r) = (a == moved ? to : _places[a], b == moved ? to : _places[b], c == moved ? to : _places[c]);
        return Mathx.Normalize(Vector3.Cross(q - p, r - p));
    }

    /// <summary>What is smaller than the error as a whole, such as a screw, may go as a whole.</summary>
    private void DropSpecks()
    {
        var group = new int[_places.Count];
        for (var i = 0; i < group.Length; i++)
            group[i] = i;
        int Find(int i) => group[i] == i ? i : group[i] = Find(group[i]);
        for (var i = 0; i < _points.Length; i += 3)
            group[Find(_points[i])] = group[Find(_points[i + 1])] = Find(_points[i + 2]);
        var sizes = Enumerable.Range(0, group.Length).GroupBy(Find).ToDictionary(g => g.Key, g => Bounds.Of([.. g.Select(i => _places[i])]).Extents.Length());
        for (var t = 0; t < _isGone.Length; t++)
            _isGone[t] |= sizes[Find(_points[t * 3])] < _error;
        foreach (var triangles in _around)
            triangles.RemoveAll(t => _isGone[t]);
    }

    private void Offer(int point)
    {
        foreach (var triangle in _around[point])
        {
            for (var i = triangle * 3; i < triangle * 3 + 3; i++)
            {
                if (_points[i] == point)
                    continue;
                Offer(point, _points[i]);
                Offer(_points[i], point);
            }
        }
    }

    private void Offer(int from, int to)
    {
        var planes = _planes[from];
        var shadow = (_shadow[from] - _shadow[to]) / ShadowError * _error;
        // A mean hides that one of the three ways out may be far off.
        var error = 3 * planes.At(_places[to]) / Math.Max(planes.Weight, 1e-12) + shadow * shadow;
        if (error < _error * _error)
            _next.Enqueue((from, to, _version[from] + _version[to]), error);
    }

    /// <summary>Nothing may fold over, and no hole may close.</summary>
    private bool Keeps(int from, int to)
    {
        var shared = 0;
        foreach (var triangle in _around[from])
        {
            if (Has(triangle, to))
                shared++;
            else if (Vector3.Dot(Normal(triangle, -1, default), Normal(triangle, from, _places[to])) < 0.3f)
                return false;
        }
        return shared is 1 or 2;
    }

    private bool Has(int triangle, int point) => _points[triangle * 3] == point || _points[triangle * 3 + 1] == point || _points[triangle * 3 + 2] == point;

    private void Move(int from, int to)
    {
        _partners.Clear();
        foreach (var triangle in _around[from])
        {
            if (!Has(triangle, to))
                continue;
            _isGone[triangle] = true;
            _partners.Add((_corners[CornerAt(triangle, from)], _corners[CornerAt(triangle, to)]));
            for (var i = triangle * 3; i < triangle * 3 + 3; i++)
            {
                if (_points[i] != from)
                    _around[_points[i]].Remove(triangle);
            }
        }
        foreach (var triangle in _around[from])
        {
            if (_isGone[triangle])
                continue;
            var corner = CornerAt(triangle, from);
            (_corners[corner], _points[corner]) = (Moved(_corners[corner], to), to);
            _around[to].Add(triangle);
        }
        _around[from].Clear();
        _planes[to].Add(_planes[from]);
        _version[from]++;
        _version[to]++;
        Offer(to);
    }

    /// <summary>On a smooth surface a corner becomes the vertex at the edge's other end; where that faces elsewhere, it brings its own look along.</summary>
    private int Moved(int vertex, int to)
    {
        var old = _vertices[vertex].Look;
        foreach (var (own, other) in _partners)
        {
            if (own == vertex && (_from.Normals.Length == 0 || Vector3.Dot(_from.Normals[old], _from.Normals[_vertices[other].Look]) > SameLook))
                return other;
        }
        if (!_moved.TryGetValue((old, to), out var made))
        {
            _moved[(old, to)] = made = _vertices.Count;
            _vertices.Add((_vertexOf[to], old));
        }
        return made;
    }

    private MeshData Write()
    {
        List<int> used = [], triangles = [], sections = [];
        Dictionary<int, int> numbers = [];
        for (var i = 0; i < _corners.Length; i++)
        {
            while (sections.Count < _from.Sections.Length && i == _from.Sections[sections.Count])
                sections.Add(triangles.Count);
            if (_isGone[i / 3])
                continue;
            if (!numbers.TryGetValue(_corners[i], out var number))
            {
                numbers[_corners[i]] = number = used.Count;
                used.Add(_corners[i]);
            }
            triangles.Add(number);
        }
        while (sections.Count < _from.Sections.Length)
            sections.Add(triangles.Count);
        return new()
        {
            Positions = Places(_from.Positions),
            Joints = Places(_from.Joints),
            Weights = Places(_from.Weights),
            Normals = Looks(_from.Normals),
            Uv = Looks(_from.Uv),
            Uv2 = Looks(_from.Uv2),
            Tangents = Looks(_from.Tangents),
            Colors = Looks(_from.Colors),
            Triangles = [.. triangles],
            Sections = [.. sections],
            Error = _error,
        };

        T[] Places<T>(T[] items) => items.Length == 0 ? [] : [.. used.Select(vertex => items[_vertices[vertex].Place])];
        T[] Looks<T>(T[] items) => items.Length == 0 ? [] : [.. used.Select(vertex => items[_vertices[vertex].Look])];
    }
}

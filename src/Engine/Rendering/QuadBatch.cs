namespace Engine;

/// <summary>
/// The quads of everything that is shaped anew for each camera: particles, lines, trails, sprites. They share one mesh, so that
/// neighbours with the same material become one draw call whoever they belong to.
/// </summary>
public sealed class QuadBatch
{
    private Vector3[] _positions = new Vector3[4096];
    private Vector2[] _uv = new Vector2[4096];
    private uint[] _colors = new uint[4096];
    private int[] _indices = new int[6144];
    private int _begun;
    private readonly Mesh _mesh = new("quads");

    /// <summary>Quads so far.</summary>
    internal int Count { get; private set; }

    internal void Clear() => Count = _begun = 0;

    /// <summary>Corners clockwise from the lower left one; the texture's part as its lower left and upper right corner.</summary>
    public void Add(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector4 uv, uint color)
    {
        var v = Next();
        (_positions[v], _positions[v + 1], _positions[v + 2], _positions[v + 3]) = (a, b, c, d);
        (_uv[v], _uv[v + 1], _uv[v + 2], _uv[v + 3]) = (new(uv.X, uv.Y), new(uv.X, uv.W), new(uv.Z, uv.W), new(uv.Z, uv.Y));
        _colors[v] = _colors[v + 1] = _colors[v + 2] = _colors[v + 3] = color;
    }

    /// <summary>A piece of a band: a and b at its beginning, d and c at its end, where the texture has got from u0 to u1.</summary>
    public void AddPiece(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float u0, float u1, uint color0, uint color1)
    {
        var v = Next();
        (_positions[v], _positions[v + 1], _positions[v + 2], _positions[v + 3]) = (a, b, c, d);
        (_uv[v], _uv[v + 1], _uv[v + 2], _uv[v + 3]) = (new(u0, 0), new(u0, 1), new(u1, 1), new(u1, 0));
        (_colors[v], _colors[v + 1], _colors[v + 2], _colors[v + 3]) = (color0, color0, color1, color1);
    }

    private int Next()
    {
        var v = Count++ * 4;
        if (v + 4 > _positions.Length)
        {
            Array.Resize(ref _positions, _positions.Length * 2);
            Array.Resize(ref _uv, _uv.Length * 2);
            Array.Resize(ref _colors, _colors.Length * 2);
        }
        return v;
    }

    /// <summary>What was added since the last call, as one thing to be drawn.</summary>
    internal (Mesh Mesh, int First, int Count) Take()
    {
        var taken = (_mesh, _begun, Count - _begun);
        _begun = Count;
        return taken;
    }

    /// <summary>Lays the triangles in the order in which they will be drawn, and tells each item where its own are.</summary>
    internal void Arrange(DrawQueue queue)
    {
        if (Count == 0)
            return;
        if (_indices.Length < Count * 6)
            _indices = new int[Math.Max(Count * 6, _indices.Length * 2)];
        var at = 0;
        for (var i = 0; i < queue.Count; i++)
        {
            ref var item = ref queue[i];
            if (item.Mesh != _mesh)
                continue;
            var start = at;
            for (var quad = item.FirstQuad; quad < item.FirstQuad + item.Quads; quad++)
            {
                var v = quad * 4;
                (_indices[at], _indices[at + 1], _indices[at + 2]) = (v, v + 1, v + 2);
                (_indices[at + 3], _indices[at + 4], _indices[at + 5]) = (v, v + 2, v + 3);
                at += 6;
            }
            (item.IndexStart, item.IndexCount) = (start, at - start);
        }
        _mesh.SetPositions(_positions.AsSpan(0, Count * 4));
        _mesh.SetUv(_uv.AsSpan(0, Count * 4));
        _mesh.SetColors(_colors.AsSpan(0, Count * 4));
        _mesh.SetTriangles(_indices.AsSpan(0, at));
    }
}

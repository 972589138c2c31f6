namespace Engine;

/// <summary>
/// Vertices and triangles that renderers draw. Code may refill any part at any time without garbage;
/// what changed goes to the graphics card when it is next drawn.
/// </summary>
public sealed class Mesh : EngineObject
{
    private struct Part<T>
    {
        public T[] Items = [];
        public int Count;
        public bool IsNew;

        public Part() { }

        public readonly ReadOnlySpan<T> Span => Items.AsSpan(0, Count);

        public void Set(ReadOnlySpan<T> items)
        {
            if (Items.Length < items.Length)
                Items = new T[Math.Max(items.Length, Items.Length * 2)];
            items.CopyTo(Items);
            Count = items.Length;
            IsNew = true;
        }
    }

    private Part<Vector3> _positions = new(), _normals = new();
    private Part<Vector2> _uv = new(), _uv2 = new(), _liveUv = new();
    private Part<Vector4> _tangents = new(), _weights = new();
    private Part<uint> _colors = new(), _joints = new();
    private Part<int> _triangles = new();
    private int[] _sections = [];
    private Bounds? _ownBounds;
    private Bounds _bounds;
    private bool _boundsAreOld;
    private GpuVertices? _gpu;

    public Mesh(string name = "")
    {
        Name = name;
        IsDynamic = true;
    }

    public Mesh(MeshData data, string name = "")
    {
        Name = name;
        // Shared, not copied: a file's mesh is never refilled.
        _positions = Take(data.Positions);
        _normals = Take(data.Normals);
        _uv = Take(data.Uv);
        _uv2 = Take(data.Uv2);
        _tangents = Take(data.Tangents);
        _colors = Take(data.Colors);
        _joints = Take(data.Joints);
        _weights = Take(data.Weights);
        _triangles = Take(data.Triangles);
        _sections = data.Sections;
        _boundsAreOld = true;
        Error = data.Error;
        NextLod = data.NextLod == null ? null : new(data.NextLod, name);

        static Part<T> Take<T>(T[] items) => new() { Items = items, Count = items.Length, IsNew = true };
    }

    /// <summary>On a mesh that bones move: for each bone, from the mesh's space into the bone's at rest.</summary>
    public Matrix4x4[] RestInverse { get; init; } = [];

    /// <summary>Drawn in its place where nobody can tell the difference: far away, and as a shadow.</summary>
    public Mesh? NextLod { get; }

    /// <summary>How far a coarse mesh's surface may lie from the real one.</summary>
    public float Error { get; }

    /// <summary>Made to be refilled, not from a file.</summary>
    internal bool IsDynamic { get; }

    public int VertexCount => _positions.Count;
    public int SectionCount => Math.Max(_sections.Length, 1);

    public ReadOnlySpan<Vector3> Positions => _positions.Span;
    public ReadOnlySpan<Vector3> Normals => _normals.Span;
    public ReadOnlySpan<Vector2> Uv => _uv.Span;
    public ReadOnlySpan<Vector2> Uv2 => _uv2.Span;
    public ReadOnlySpan<Vector4> Tangents => _tangents.Span;
    public ReadOnlySpan<uint> Colors => _colors.Span;
    public ReadOnlySpan<uint> Joints => _joints.Span;
    public ReadOnlySpan<Vector4> Weights => _weights.Span;
    public ReadOnlySpan<int> Triangles => _triangles.Span;

    /// <summary>
    /// The box around the vertices. A mesh whose vertices are placed by their shader gets its box by hand;
    /// null goes back to the vertices.
    /// </summary>
    public Bounds Bounds
    {
        get
        {
            if (_ownBounds is { } own)
                return own;
            if (_boundsAreOld)
                (_bounds, _boundsAreOld) = (Bounds.Of(_positions.Span), false);
            return _bounds;
        }
    }

    public void SetBounds(Bounds? bounds) => _ownBounds = bounds;

    public void SetPositions(ReadOnlySpan<Vector3> items)
    {
        _positions.Set(items);
        _boundsAreOld = true;
    }

    public void SetNormals(ReadOnlySpan<Vector3> items) => _normals.Set(items);
    public void SetUv(ReadOnlySpan<Vector2> items) => _uv.Set(items);
    public void SetUv2(ReadOnlySpan<Vector2> items) => _uv2.Set(items);

    /// <summary>The places in a live lightmap, where they are not those of <see cref="Uv2"/>.</summary>
    internal void SetLiveUv(ReadOnlySpan<Vector2> items) => _liveUv.Set(items);

    public void SetTangents(ReadOnlySpan<Vector4> items) => _tangents.Set(items);

    /// <summary>See <see cref="Color.ToRgba8"/>.</summary>
    public void SetColors(ReadOnlySpan<uint> items) => _colors.Set(items);

    /// <param name="sections">Where each material's indices begin; one material when empty.</param>
    public void SetTriangles(ReadOnlySpan<int> indices, ReadOnlySpan<int> sections = default)
    {
        _triangles.Set(indices);
        if (!sections.SequenceEqual(_sections))
            _sections = sections.ToArray();
    }

    public void Clear()
    {
        _positions.Set([]);
        _normals.Set([]);
        _uv.Set([]);
        _uv2.Set([]);
        _tangents.Set([]);
        _colors.Set([]);
        _triangles.Set([]);
        _boundsAreOld = true;
    }

    /// <summary>Works out smooth normals from the triangles.</summary>
    public void ComputeNormals()
    {
        var normals = new Vector3[VertexCount];
        var p = _positions.Span;
        var t = _triangles.Span;
        for (var i = 0; i + 2 < t.Length; i += 3)
        {
            var n = Vector3.Cross(p[t[i + 1]] - p[t[i]], p[t[i + 2]] - p[t[i]]);
            normals[t[i]] += n;
            normals[t[i + 1]] += n;
            normals[t[i + 2]] += n;
        }
        for (var i = 0; i < normals.Length; i++)
            normals[i] = Mathx.Normalize(normals[i]);
        SetNormals(normals);
    }

    /// <summary>Start and length of a section in the list of indices.</summary>
    internal (int Start, int Count) Section(int section)
    {
        if (_sections.Length == 0)
            return section == 0 ? (0, _triangles.Count) : (0, 0);
        if ((uint)section >= _sections.Length)
            return (0, 0);
        var end = section + 1 < _sections.Length ? _sections[section + 1] : _triangles.Count;
        return (_sections[section], end - _sections[section]);
    }

    /// <summary>The buffers on the card, brought up to date. Only while there is one.</summary>
    internal GpuVertices OnCard()
    {
        var isLost = _gpu is not { IsLost: false };
        if (isLost)
            _gpu = new();
        Send(VertexSlot.Position, ref _positions, isLost);
        Send(VertexSlot.Normal, ref _normals, isLost);
        Send(VertexSlot.Uv, ref _uv, isLost);
        Send(VertexSlot.Uv2, ref _uv2, isLost);
        Send(VertexSlot.LiveUv, ref _liveUv, isLost);
        Send(VertexSlot.Tangent, ref _tangents, isLost);
        Send(VertexSlot.Color, ref _colors, isLost);
        Send(VertexSlot.Joints, ref _joints, isLost);
        Send(VertexSlot.Weights, ref _weights, isLost);
        if (isLost || _triangles.IsNew)
            _gpu!.SetIndices(_triangles.Span, IsDynamic);
        _triangles.IsNew = false;
        return _gpu!;
    }

    private void Send<T>(VertexSlot slot, ref Part<T> part, bool isLost) where T : unmanaged
    {
        if (!part.IsNew && !(isLost && part.Count > 0))
            return;
        // A part that is shorter than the positions would make the card read past its end.
        _gpu!.Set(slot, part.Count < _positions.Count ? [] : part.Span, IsDynamic);
        part.IsNew = false;
    }

    public override void Release()
    {
        base.Release();
        NextLod?.Release();
        _gpu?.Delete();
        _gpu = null;
    }
}

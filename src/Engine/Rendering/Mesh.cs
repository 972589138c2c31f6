namespace Engine;

/// <summary>
/// Vertex and index streams for renderers. Any stream can be refilled without allocating; changed streams are uploaded to the GPU on the
/// next draw.
/// </summary>
public sealed class Mesh : EngineObject
{
    private struct VertexStream<T>
    {
        public T[] Items = [];
        public int Count;
        public bool IsDirty;

        public VertexStream() { }

        public readonly ReadOnlySpan<T> Span => Items.AsSpan(0, Count);

        public void Set(ReadOnlySpan<T> items)
        {
            if (Items.Length < items.Length)
                Items = new T[Math.Max(items.Length, Items.Length * 2)];
            items.CopyTo(Items);
            Count = items.Length;
            IsDirty = true;
        }
    }

    private VertexStream<Vector3> positions = new(), normals = new();
    private VertexStream<Vector2> uv = new(), uv2 = new(), liveUv = new();
    private VertexStream<Vector4> tangents = new(), weights = new();
    private VertexStream<uint> colors = new(), joints = new();
    private VertexStream<int> triangles = new();
    private int[] sections = [];
    private Bounds? boundsOverride;
    private Bounds bounds;
    private bool boundsAreDirty;
    private GpuVertices? gpu;

    public Mesh(string name = "")
    {
        Name = name;
        IsDynamic = true;
    }

    public Mesh(MeshData data, string name = "")
    {
        Name = name;
        // Shared, not copied: a loaded mesh is never refilled.
        positions = Take(data.Positions);
        normals = Take(data.Normals);
        uv = Take(data.Uv);
        uv2 = Take(data.Uv2);
        tangents = Take(data.Tangents);
        colors = Take(data.Colors);
        joints = Take(data.Joints);
        weights = Take(data.Weights);
        triangles = Take(data.Triangles);
        sections = data.Sections;
        boundsAreDirty = true;
        LodError = data.LodError;
        NextLod = data.NextLod == null ? null : new(data.NextLod, name);

        static VertexStream<T> Take<T>(T[] items) => new() { Items = items, Count = items.Length, IsDirty = true };
    }

    /// <summary>For a skinned mesh: each bone's matrix from mesh space to the bone's space in the bind pose.</summary>
    public Matrix4x4[] InverseBindPose { get; init; } = [];

    /// <summary>The next lower LOD, for distant views and shadow maps.</summary>
    public Mesh? NextLod { get; }

    /// <summary>How far this LOD's surface may deviate from the full mesh, in model units.</summary>
    public float LodError { get; }

    /// <summary>True for a mesh that code refills, false for a loaded one.</summary>
    internal bool IsDynamic { get; }

    /// <summary>A bit for each optional stream that it has.</summary>
    internal int Format => (normals.Count > 0 ? 1 : 0) | (uv.Count > 0 ? 2 : 0) | (uv2.Count > 0 ? 4 : 0) | (tangents.Count > 0 ? 8 : 0)
        | (colors.Count > 0 ? 16 : 0) | (joints.Count > 0 ? 32 : 0) | (liveUv.Count > 0 ? 64 : 0);

    public int VertexCount => positions.Count;
    public int SectionCount => Math.Max(sections.Length, 1);

    public ReadOnlySpan<Vector3> Positions => positions.Span;
    public ReadOnlySpan<Vector3> Normals => normals.Span;
    public ReadOnlySpan<Vector2> Uv => uv.Span;
    public ReadOnlySpan<Vector2> Uv2 => uv2.Span;
    public ReadOnlySpan<uint> Colors => colors.Span;
    public ReadOnlySpan<uint> Joints => joints.Span;
    public ReadOnlySpan<Vector4> Weights => weights.Span;
    public ReadOnlySpan<int> Triangles => triangles.Span;

    /// <summary>
    /// The AABB of the vertices. A mesh that its vertex shader displaces needs explicit bounds from <see cref="SetBounds"/>.
    /// </summary>
    public Bounds Bounds
    {
        get
        {
            if (boundsOverride is { } own)
                return own;
            if (boundsAreDirty)
            {
                bounds = Bounds.Of(positions.Span);
                boundsAreDirty = false;
            }
            return bounds;
        }
    }

    public void SetBounds(Bounds? bounds) => boundsOverride = bounds;

    public void SetPositions(ReadOnlySpan<Vector3> items)
    {
        positions.Set(items);
        boundsAreDirty = true;
    }

    public void SetNormals(ReadOnlySpan<Vector3> items) => normals.Set(items);
    public void SetUv(ReadOnlySpan<Vector2> items) => uv.Set(items);
    public void SetUv2(ReadOnlySpan<Vector2> items) => uv2.Set(items);

    /// <summary>Coordinates in a real-time lightmap, where they differ from <see cref="Uv2"/>.</summary>
    internal void SetLiveUv(ReadOnlySpan<Vector2> items) => liveUv.Set(items);

    public void SetTangents(ReadOnlySpan<Vector4> items) => tangents.Set(items);

    /// <summary>See <see cref="Color.ToRgba8"/>.</summary>
    public void SetColors(ReadOnlySpan<uint> items) => colors.Set(items);

    /// <param name="sections">The first index of each submesh; empty for a single one.</param>
    public void SetTriangles(ReadOnlySpan<int> indices, ReadOnlySpan<int> sections = default)
    {
        triangles.Set(indices);
        if (!sections.SequenceEqual(this.sections))
            this.sections = sections.ToArray();
    }

    public void Clear()
    {
        positions.Set([]);
        normals.Set([]);
        uv.Set([]);
        uv2.Set([]);
        tangents.Set([]);
        colors.Set([]);
        triangles.Set([]);
        boundsAreDirty = true;
    }

    /// <summary>Start and length of a section in the list of indices.</summary>
    internal (int Start, int Count) Section(int section)
    {
        if (sections.Length == 0)
            return section == 0 ? (0, triangles.Count) : (0, 0);
        if ((uint)section >= sections.Length)
            return (0, 0);
        var end = section + 1 < sections.Length ? sections[section + 1] : triangles.Count;
        return (sections[section], end - sections[section]);
    }

    /// <summary>The GPU buffers, with changed streams uploaded. Requires a graphics context.</summary>
    internal GpuVertices GetGpuResource()
    {
        var isLost = gpu is not { IsLost: false };
        if (isLost)
            gpu = new();
        Upload(VertexSlot.Position, ref positions, isLost);
        Upload(VertexSlot.Normal, ref normals, isLost);
        Upload(VertexSlot.Uv, ref uv, isLost);
        Upload(VertexSlot.Uv2, ref uv2, isLost);
        Upload(VertexSlot.LiveUv, ref liveUv, isLost);
        Upload(VertexSlot.Tangent, ref tangents, isLost);
        Upload(VertexSlot.Color, ref colors, isLost);
        Upload(VertexSlot.Joints, ref joints, isLost);
        Upload(VertexSlot.Weights, ref weights, isLost);
        if (isLost || triangles.IsDirty)
            gpu!.SetIndices(triangles.Span, IsDynamic);
        triangles.IsDirty = false;
        return gpu!;
    }

    private void Upload<T>(VertexSlot slot, ref VertexStream<T> stream, bool isLost) where T : unmanaged
    {
        if (!stream.IsDirty && !(isLost && stream.Count > 0))
            return;
        // A stream that is shorter than the positions would make the GPU read out of bounds.
        gpu!.Set(slot, stream.Count < positions.Count ? [] : stream.Span, IsDynamic);
        stream.IsDirty = false;
    }

    public override void Release()
    {
        base.Release();
        NextLod?.Release();
        gpu?.Delete();
        gpu = null;
    }
}

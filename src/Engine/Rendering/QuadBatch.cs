namespace Engine;

/// <summary>
/// Dynamic batching for geometry that is rebuilt per camera: particles, lines, trails and sprites. All share one mesh, so adjacent items
/// with the same material merge into one draw call.
/// </summary>
public sealed class QuadBatch
{
    private Vector3[] positions = new Vector3[4096];
    private Vector2[] uv = new Vector2[4096];
    private uint[] colors = new uint[4096];
    private int[] indices = new int[6144];
    private int begun;
    private readonly Mesh mesh = new("quads");

    /// <summary>Quads so far.</summary>
    internal int Count { get; private set; }

    internal void Clear() => Count = begun = 0;

    /// <summary>Corners run clockwise from the lower left; uv holds the lower left and the upper right texture coordinates.</summary>
    public void Add(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector4 uv, uint color)
    {
        var v = Next();
        positions[v] = a;
        positions[v + 1] = b;
        positions[v + 2] = c;
        positions[v + 3] = d;
        this.uv[v] = new(uv.X, uv.Y);
        this.uv[v + 1] = new(uv.X, uv.W);
        this.uv[v + 2] = new(uv.Z, uv.W);
        this.uv[v + 3] = new(uv.Z, uv.Y);
        colors[v] = colors[v + 1] = colors[v + 2] = colors[v + 3] = color;
    }

    /// <summary>A ribbon segment from the edge a-b to the edge d-c, with u running from u0 to u1.</summary>
    public void AddPiece(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float u0, float u1, uint color0, uint color1)
    {
        var v = Next();
        positions[v] = a;
        positions[v + 1] = b;
        positions[v + 2] = c;
        positions[v + 3] = d;
        uv[v] = new(u0, 0);
        uv[v + 1] = new(u0, 1);
        uv[v + 2] = new(u1, 1);
        uv[v + 3] = new(u1, 0);
        colors[v] = color0;
        colors[v + 1] = color0;
        colors[v + 2] = color1;
        colors[v + 3] = color1;
    }

    private int Next()
    {
        var v = Count++ * 4;
        if (v + 4 > positions.Length)
        {
            Array.Resize(ref positions, positions.Length * 2);
            Array.Resize(ref uv, uv.Length * 2);
            Array.Resize(ref colors, colors.Length * 2);
        }
        return v;
    }

    /// <summary>The range of quads added since the last call.</summary>
    internal (Mesh Mesh, int First, int Count) Take()
    {
        var taken = (mesh, begun, Count - begun);
        begun = Count;
        return taken;
    }

    /// <summary>Writes the indices in sorted order, and gives each item its index range.</summary>
    internal void Arrange(DrawQueue queue)
    {
        if (Count == 0)
            return;
        if (indices.Length < Count * 6)
            indices = new int[Math.Max(Count * 6, indices.Length * 2)];
        var at = 0;
        for (var i = 0; i < queue.Count; i++)
        {
            ref var item = ref queue[i];
            if (item.Mesh != mesh)
                continue;
            var start = at;
            for (var quad = item.FirstQuad; quad < item.FirstQuad + item.Quads; quad++)
            {
                var v = quad * 4;
                indices[at] = v;
                indices[at + 1] = v + 1;
                indices[at + 2] = v + 2;
                indices[at + 3] = v;
                indices[at + 4] = v + 2;
                indices[at + 5] = v + 3;
                at += 6;
            }
            item.IndexStart = start;
            item.IndexCount = at - start;
        }
        mesh.SetPositions(positions.AsSpan(0, Count * 4));
        mesh.SetUv(uv.AsSpan(0, Count * 4));
        mesh.SetColors(colors.AsSpan(0, Count * 4));
        mesh.SetTriangles(indices.AsSpan(0, at));
    }
}

using System.Runtime.InteropServices;

namespace Vyr.Ui;

/// <summary>The mesh and material of one floating number: built once, then animated on the GPU.</summary>
public sealed class MeshDrawCall : Component
{
    /// <summary>The shader moves the vertices, so the bounds must cover the whole flight. In interface units.</summary>
    private static readonly Bounds FlightBounds = new(Vector3.Zero, new(600, 600, 1));

    private static readonly int StartTimeId = Shader.PropertyId("_StartTime");

    // Each corner's place at the start and at the three later keyframes, packed as "Custom/VertexAnimation" reads it.
    [NotAuthored] public readonly List<Vector3> verts = [], vertex1 = [];
    [NotAuthored] public readonly List<Vector4> vertex2 = [];
    [NotAuthored] public readonly List<Vector2> uvs = [], vertex3 = [];
    [NotAuthored] public readonly List<uint> cols = [];

    private readonly List<int> indices = [];
    private readonly Mesh mMesh = new("Mesh");
    private MeshRenderer mRender = null!;
    private Material? mDynamicMat;
    private Texture? mainTexture;

    protected override void WhenCreated()
    {
        mMesh.SetBounds(FlightBounds);
        mRender = Object.Add<MeshRenderer>();
        mRender.Enabled = false;
        mRender.CastsShadow = false;
        mRender.ReceivesShadow = false;
        mRender.Mesh = mMesh;
    }

    // A number whose fighter left the view does not come back with the bar.
    protected override void WhenDisabled() => mRender.Enabled = false;

    protected override void WhenDestroyed()
    {
        mMesh.Release();
        mDynamicMat?.Release();
    }

    public void Init(Texture texture) => mainTexture = texture;

    public void Clear()
    {
        verts.Clear();
        vertex1.Clear();
        vertex2.Clear();
        vertex3.Clear();
        uvs.Clear();
        cols.Clear();
    }

    public void UpdateGeometry(int sortingOrder)
    {
        if (verts.Count == 0 || verts.Count % 4 != 0 || uvs.Count != verts.Count || cols.Count != verts.Count)
            return;
        mMesh.SetPositions(CollectionsMarshal.AsSpan(verts));
        mMesh.SetUv(CollectionsMarshal.AsSpan(uvs));
        mMesh.SetColors(CollectionsMarshal.AsSpan(cols));
        mMesh.SetNormals(CollectionsMarshal.AsSpan(vertex1));
        mMesh.SetTangents(CollectionsMarshal.AsSpan(vertex2));
        mMesh.SetUv2(CollectionsMarshal.AsSpan(vertex3));
        mMesh.SetTriangles(GenerateCachedIndexBuffer(verts.Count));
        mRender.SortingOrder = sortingOrder;
        UpdateMaterials();
        mRender.Enabled = Object.ActiveInTree;
    }

    private ReadOnlySpan<int> GenerateCachedIndexBuffer(int vertexCount)
    {
        for (var v = indices.Count / 6 * 4; v < vertexCount; v += 4)
            indices.AddRange(v, v + 1, v + 2, v + 2, v + 3, v);
        return CollectionsMarshal.AsSpan(indices)[..(vertexCount / 4 * 6)];
    }

    private void UpdateMaterials() => (mDynamicMat ??= CreateMaterial()).Set(StartTimeId, Clock.LevelTime);

    private Material CreateMaterial()
    {
        var material = new Material(Shader.Find("Custom/VertexAnimation")) { MainTexture = mainTexture };
        mRender.SharedMaterial = material;
        return material;
    }
}

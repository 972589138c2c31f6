namespace Vyr.Rendering;

/// <summary>
/// Renderers for effects, indicators and trails: unlit and without shadows. Their meshes are built once; several hold section
/// numbers and ratios instead of positions, so that a shader resizes them from two material values.
/// </summary>
public static partial class FXRendererUtil
{
    /// <summary>A shader may put the vertices anywhere within this many metres, so culling must not go by the mesh's own bounds.</summary>
    private const float ShaderPlacedReach = 50;

    public static void CreateLineRenderer(SceneObject go, Material? material, out LineRenderer lineRenderer, bool useWorldSpace)
    {
        lineRenderer = MakeUnlit(go.Add<LineRenderer>());
        lineRenderer.SharedMaterial = material;
        lineRenderer.IsInWorld = useWorldSpace;
    }

    /// <summary>Takes over the line that the object has, with its material.</summary>
    public static void GetLineRenderer(SceneObject go, out LineRenderer? lineRenderer, bool useWorldSpace)
    {
        lineRenderer = go.Get<LineRenderer>();
        if (lineRenderer != null)
            MakeUnlit(lineRenderer).IsInWorld = useWorldSpace;
    }

    /// <param name="mesh">Empty; it is released with the renderer.</param>
    public static MeshRenderer CreateUnlitMesh(SceneObject go, Material? material, out Mesh mesh)
    {
        var renderer = MakeUnlit(go.Add<ProceduralMeshRenderer>());
        renderer.Mesh = mesh = new(go.Name);
        renderer.SharedMaterial = material;
        return renderer;
    }

    /// <summary>Takes over the renderer that the object has, with its material.</summary>
    public static void GetUnlitMeshRenderer(SceneObject go, out MeshRenderer? meshRenderer, bool searchChild)
    {
        meshRenderer = searchChild ? go.GetInChildren<MeshRenderer>() : go.Get<MeshRenderer>();
        if (meshRenderer != null)
            MakeUnlit(meshRenderer).Enabled = true;
    }

    /// <summary>For a mesh whose vertices are placed by its shader.</summary>
    public static void KeepFromCulling(Mesh mesh) => mesh.SetBounds(new(Vector3.Zero, new(ShaderPlacedReach)));

    /// <summary>A square of size 1 in the x-y plane that starts at the origin, or is centred on it.</summary>
    /// <param name="ratios">The texture's left, right, bottom and top.</param>
    public static MeshRenderer CreateUnlitQuadMesh(SceneObject go, Material? material, out Mesh mesh, Vector4 ratios, bool fromCenter)
    {
        var renderer = CreateUnlitMesh(go, material, out mesh);
        var bottom = fromCenter ? -0.5f : 0;
        Fill(mesh,
            [new(-0.5f, bottom, 0), new(0.5f, bottom, 0), new(-0.5f, bottom + 1, 0), new(0.5f, bottom + 1, 0)],
            [new(ratios.X, ratios.Z), new(ratios.Y, ratios.Z), new(ratios.X, ratios.W), new(ratios.Y, ratios.W)],
            [2, 1, 0, 2, 3, 1]);
        KeepFromCulling(mesh);
        return renderer;
    }

    /// <summary>Quads between each row of a grid and the next, at every other column; the last row joins the first.</summary>
    public static void BuildTorusIndices(int sectionsX, int sectionsY, ref int[] triangles)
    {
        var written = 0;
        for (var row = 0; row < sectionsY; row++)
        {
            for (var column = 0; column < sectionsX; column += 2)
            {
                var here = sectionsX * row + column;
                var next = sectionsX * ((row + 1) % sectionsY) + column;
                ((ReadOnlySpan<int>)[next, here + 1, here, next, next + 1, here + 1]).CopyTo(triangles.AsSpan(written));
                written += 6;
            }
        }
    }

    private static T MakeUnlit<T>(T renderer) where T : Renderer
    {
        renderer.CastsShadow = false;
        renderer.ReceivesShadow = false;
        return renderer;
    }

    private static void Fill(Mesh mesh, List<Vector3> positions, List<Vector2> uv, List<int> triangles)
    {
        mesh.Clear();
        mesh.SetPositions([.. positions]);
        mesh.SetUv([.. uv]);
        mesh.SetTriangles([.. triangles]);
    }

    /// <summary>Owns its mesh, so the GPU buffers go when the renderer does, and follows the bounds of a mesh that is refilled.</summary>
    private sealed class ProceduralMeshRenderer : MeshRenderer
    {
        protected override void BeforeCulling() => InvalidateBounds();

        protected override void WhenDestroyed() => Mesh?.Release();
    }
}

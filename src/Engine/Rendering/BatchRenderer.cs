namespace Engine;

/// <summary>Static batching: draws many static meshes that share a material in one draw call.</summary>
public sealed class BatchRenderer : Renderer
{
    private const float CellSize = 16;

    private Mesh? mesh;

    private readonly record struct BatchKey(
        Material Material, int Layer, int Lightmap, int LiveLight, bool Casts, bool Receives, int CellX, int CellZ);

    internal override bool CanBeStatic => true;

    public override Bounds LocalBounds => mesh.IsAlive() ? mesh.Bounds : default;

    protected internal override void AddTo(DrawQueue queue)
    {
        if (mesh.IsAlive())
            queue.Add(mesh, 0, MaterialOf(0), Matrix4x4.Identity);
    }

    protected override Bounds ComputeWorldBounds() => LocalBounds;

    protected internal override void WhenDestroyed() => mesh?.Release();

    /// <summary>
    /// Merges the static meshes below an object by material, and by grid cell so that batches can still be culled. The original renderers
    /// stay and report their visibility, but no longer draw. Returns the number of batches.
    /// </summary>
    public static int Combine(SceneObject root)
    {
        Dictionary<BatchKey, List<(MeshRenderer Renderer, int Section)>> groups = [];
        foreach (var renderer in root.GetAllInChildren<MeshRenderer>())
        {
            var hasOwnState = renderer.Overrides != null || renderer.Clip != null;
            if (!renderer.Enabled || renderer.IsCombined || hasOwnState || renderer.Mesh is not { SectionCount: <= 64, IsDestroyed: false })
                continue;
            // Meshes with LODs stay out of batches, so that each can pick its own LOD.
            if (renderer.Mesh.NextLod != null)
                continue;
            for (var section = 0; section < renderer.Mesh.SectionCount; section++)
            {
                var at = renderer.WorldBounds.Center / CellSize;
                var key = new BatchKey(
                    renderer.MaterialOf(section), renderer.Object.Layer, renderer.LightmapIndex, renderer.LiveLightIndex,
                    renderer.CastsShadow, renderer.ReceivesShadow, (int)MathF.Floor(at.X), (int)MathF.Floor(at.Z));
                if (!groups.TryGetValue(key, out var members))
                    groups[key] = members = [];
                members.Add((renderer, section));
            }
        }
        var batchCount = 0;
        foreach (var (key, members) in groups)
        {
            if (key.Material.RenderQueue > RenderQueues.LastOpaque)
                continue;
            var o = new SceneObject("Batch", root) { Layer = key.Layer };
            var batch = o.Add<BatchRenderer>();
            batch.mesh = Merge(members, $"{root.Name} {batchCount++}");
            batch.SharedMaterial = key.Material;
            batch.LightmapIndex = key.Lightmap;
            batch.LiveLightIndex = key.LiveLight;
            batch.CastsShadow = key.Casts;
            batch.ReceivesShadow = key.Receives;
            batch.InvalidateBounds();
            foreach (var (renderer, section) in members)
                renderer.SkipSection(section);
        }
        return batchCount;
    }

    private static Mesh Merge(List<(MeshRenderer Renderer, int Section)> members, string name)
    {
        List<Vector3> positions = [], normals = [];
        List<Vector2> uv = [], uv2 = [], liveUv = [];
        var isLiveLit = members[0].Renderer.LiveLightIndex >= 0;
        List<uint> colors = [];
        List<int> triangles = [];
        Dictionary<int, int> remap = [];
        foreach (var (renderer, section) in members)
        {
            var mesh = renderer.Mesh!;
            var toWorld = renderer.Object.LocalToWorld;
            // Normals need the inverse transpose, or non-uniform scale would skew them.
            var forNormals = Matrix4x4.Invert(toWorld, out var inverse) ? Matrix4x4.Transpose(inverse) : toWorld;
            // A mirroring transform reverses the winding.
            var secondCorner = toWorld.GetDeterminant() < 0 ? 2 : 1;
            var (start, count) = mesh.Section(section);
            var indices = mesh.Triangles.Slice(start, count);
            remap.Clear();
            foreach (var vertex in indices)
            {
                if (remap.TryAdd(vertex, positions.Count))
                    Take(mesh, vertex);
            }
            for (var i = 0; i < indices.Length; i += 3)
                triangles.AddRange(remap[indices[i]], remap[indices[i + secondCorner]], remap[indices[i + 3 - secondCorner]]);

            void Take(Mesh mesh, int v)
            {
                var second = v < mesh.Uv2.Length ? mesh.Uv2[v] : default;
                positions.Add(Vector3.Transform(mesh.Positions[v], toWorld));
                var hasNormal = v < mesh.Normals.Length;
                normals.Add(hasNormal ? Mathx.Normalize(Vector3.TransformNormal(mesh.Normals[v], forNormals)) : Vector3.UnitY);
                uv.Add(v < mesh.Uv.Length ? mesh.Uv[v] : default);
                uv2.Add(InMap(second, renderer.LightmapPlace));
                if (isLiveLit)
                    liveUv.Add(InMap(second, renderer.LiveLightPlace));
                colors.Add(v < mesh.Colors.Length ? mesh.Colors[v] : 0xFFFFFFFF);
            }
        }
        var merged = new Mesh(new MeshData
        {
            Positions = [.. positions],
            Normals = [.. normals],
            Uv = [.. uv],
            Uv2 = [.. uv2],
            Colors = [.. colors],
            Triangles = [.. triangles],
        }, name);
        merged.SetLiveUv(liveUv.ToArray());
        return merged;

        static Vector2 InMap(Vector2 at, Vector4 scaleOffset) =>
            at * new Vector2(scaleOffset.X, scaleOffset.Y) + new Vector2(scaleOffset.Z, scaleOffset.W);
    }
}

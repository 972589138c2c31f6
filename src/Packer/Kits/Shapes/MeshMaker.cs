namespace Packer;

/// <summary>Turns a sculpt's faces into a mesh with area-weighted normals, baked ambient occlusion and skin weights.</summary>
internal sealed class MeshMaker(IReadOnlyList<Sculpt.Face> faces, IReadOnlyList<string> bones, bool isCoarse = false)
{
    /// <summary>
    /// The cosine below which an edge stays hard. The coarse LOD keeps only right angles, because hard edges split vertices.
    /// </summary>
    private readonly float hardEdge = isCoarse ? 0.08f : 0.5f;

    private readonly record struct WeldKey(int X, int Y, int Z, int Group);

    private readonly List<Vector3> positions = [], normals = [];
    private readonly List<Vector2> uv = [];
    private readonly List<uint> colors = [], joints = [];
    private readonly List<Vector4> weights = [];

    public MeshData Make(bool skinned)
    {
        var triangles = AddVertices(skinned);
        var occlusion = AmbientOcclusion.Of(positions, normals, triangles);
        for (var i = 0; i < occlusion.Length; i++)
            colors[i] = colors[i] & 0xFFFFFF | (uint)(occlusion[i] * 255 + 0.5f) << 24;
        // The least occluded faces are the likely occluders, so drawing them first reduces overdraw.
        var sorted = triangles.Chunk(3).OrderByDescending(t => MathF.Round((occlusion[t[0]] + occlusion[t[1]] + occlusion[t[2]]) * 2));
        return new()
        {
            Positions = [.. positions],
            Normals = [.. normals],
            Uv = [.. uv],
            Colors = [.. colors],
            Joints = [.. joints],
            Weights = [.. weights],
            Triangles = [.. sorted.SelectMany(t => t)],
        };
    }

    /// <summary>Corners that look the same share a vertex. Returns the vertices of all faces, three for each.</summary>
    private int[] AddVertices(bool skinned)
    {
        var faceNormals = faces.Select(face => Vector3.Cross(face.B - face.A, face.C - face.A)).ToArray();
        var around = FacesAroundCorners();
        Dictionary<(WeldKey, Vector3, Paint, bool, Skin), int> known = [];
        var triangles = new int[faces.Count * 3];
        for (var i = 0; i < triangles.Length; i++)
        {
            var face = faces[i / 3];
            var corner = (i % 3) switch { 0 => face.A, 1 => face.B, _ => face.C };
            var weldKey = WeldKeyOf(corner, face.Group);
            var own = Vector3.Normalize(faceNormals[i / 3]);
            var sum = Vector3.Zero;
            foreach (var other in around[weldKey])
            {
                // The cross product's length is proportional to the area, so bevels take the normals of the large faces beside them.
                if (Vector3.Dot(own, Vector3.Normalize(faceNormals[other])) > hardEdge)
                    sum += faceNormals[other];
            }
            var normal = Vector3.Normalize(sum);
            var key = (weldKey, new Vector3(MathF.Round(normal.X, 2), MathF.Round(normal.Y, 2), MathF.Round(normal.Z, 2)),
                face.Paint, face.Mirrored, face.Skin);
            if (!known.TryGetValue(key, out triangles[i]))
            {
                known[key] = triangles[i] = positions.Count;
                AddVertex(corner, normal, face, skinned);
            }
        }
        return triangles;
    }

    private Dictionary<WeldKey, List<int>> FacesAroundCorners()
    {
        Dictionary<WeldKey, List<int>> around = [];
        for (var i = 0; i < faces.Count; i++)
        {
            foreach (var corner in (ReadOnlySpan<Vector3>)[faces[i].A, faces[i].B, faces[i].C])
            {
                var weldKey = WeldKeyOf(corner, faces[i].Group);
                if (!around.TryGetValue(weldKey, out var list))
                    around[weldKey] = list = [];
                list.Add(i);
            }
        }
        return around;
    }

    private static WeldKey WeldKeyOf(Vector3 p, int group) =>
        new((int)MathF.Round(p.X * 5000), (int)MathF.Round(p.Y * 5000), (int)MathF.Round(p.Z * 5000), group);

    private void AddVertex(Vector3 position, Vector3 normal, Sculpt.Face face, bool skinned)
    {
        positions.Add(position);
        normals.Add(normal);
        uv.Add(new(face.Paint.Shine, face.Paint.Mark));
        colors.Add(face.Paint.Color.ToRgba8());
        if (!skinned)
            return;
        List<(string Bone, float Weight)> found = [];
        face.Skin.GetWeights(face.Mirrored ? Sculpt.Mirror(position) : position, found);
        var strongest = found.Where(entry => entry.Weight > 0.01f).GroupBy(entry => entry.Bone)
            .Select(group => (Bone: group.Key, Weight: group.Sum(entry => entry.Weight)))
            .OrderByDescending(entry => entry.Weight).Take(4).ToArray();
        var total = strongest.Sum(entry => entry.Weight);
        uint joints = 0;
        var weights = Vector4.Zero;
        for (var i = 0; i < strongest.Length; i++)
        {
            joints |= (uint)IndexOf(strongest[i].Bone, face.Mirrored) << (8 * i);
            weights[i] = strongest[i].Weight / total;
        }
        this.joints.Add(joints);
        this.weights.Add(weights);
    }

    private int IndexOf(string bone, bool mirrored)
    {
        if (mirrored && bone.EndsWith("_R"))
            bone = bone[..^1] + "L";
        for (var i = 0; i < bones.Count; i++)
        {
            if (bones[i] == bone)
                return i;
        }
        throw new InvalidOperationException($"there is no bone '{bone}'");
    }
}

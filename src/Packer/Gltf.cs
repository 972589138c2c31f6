using SharpGLTF.Schema2;
using Vyr;

namespace Packer;

/// <summary>
/// Reads models of any modelling program. glTF is right-handed, so x of positions and normals, y and z of rotations and w of
/// tangents change sign, and triangles turn round.
/// </summary>
internal static class Gltf
{
    public static byte[] ReadModel(string file) => Recipe.BytesOf(Read(ModelRoot.Load(file)));

    public static ModelData Read(ModelRoot root)
    {
        var model = new ModelData();
        Dictionary<Node, int> places = [];
        foreach (var node in root.DefaultScene.VisualChildren)
            AddNode(node, -1);
        foreach (var (node, place) in places)
        {
            if (node.Mesh != null)
                model.Parts.Add(ReadPart(node, place, places));
        }
        return model;

        void AddNode(Node node, int parent)
        {
            var at = node.LocalTransform.GetDecomposed();
            places[node] = model.Nodes.Count;
            model.Nodes.Add(new(node.Name ?? $"Node{model.Nodes.Count}", parent, Mirror(at.Translation), new(at.Rotation.X, -at.Rotation.Y, -at.Rotation.Z, at.Rotation.W), at.Scale));
            var own = places[node];
            foreach (var child in node.VisualChildren)
                AddNode(child, own);
        }
    }

    private static ModelPart ReadPart(Node node, int place, Dictionary<Node, int> places)
    {
        List<Vector3> positions = [], normals = [];
        List<Vector2> uv = [];
        List<uint> colors = [], joints = [];
        List<Vector4> weights = [], tangents = [];
        List<int> triangles = [], sections = [];
        List<string> materials = [];
        foreach (var primitive in node.Mesh.Primitives)
        {
            var first = positions.Count;
            var count = primitive.GetVertexAccessor("POSITION").Count;
            positions.AddRange(primitive.GetVertexAccessor("POSITION").AsVector3Array().Select(Mirror));
            normals.AddRange(primitive.GetVertexAccessor("NORMAL")?.AsVector3Array().Select(Mirror) ?? Enumerable.Repeat(Mathx.Up, count));
            uv.AddRange(primitive.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array() ?? Enumerable.Repeat(Vector2.Zero, count));
            colors.AddRange(primitive.GetVertexAccessor("COLOR_0")?.AsColorArray().Select(c => new Color(c.X, c.Y, c.Z, c.W).ToRgba8()) ?? Enumerable.Repeat(uint.MaxValue, count));
            if (primitive.GetVertexAccessor("TANGENT") is { } tangent)
                tangents.AddRange(tangent.AsVector4Array().Select(t => new Vector4(-t.X, t.Y, t.Z, -t.W)));
            if (node.Skin != null && primitive.GetVertexAccessor("JOINTS_0") is { } joint)
            {
                joints.AddRange(joint.AsVector4Array().Select(j => (uint)j.X | (uint)j.Y << 8 | (uint)j.Z << 16 | (uint)j.W << 24));
                weights.AddRange(primitive.GetVertexAccessor("WEIGHTS_0").AsVector4Array());
            }
            sections.Add(triangles.Count);
            foreach (var (a, b, c) in primitive.GetTriangleIndices())
                triangles.AddRange([first + a, first + c, first + b]);
            materials.Add($"Materials/{primitive.Material?.Name ?? "Solid"}");
        }
        var part = new ModelPart
        {
            Node = place,
            Materials = [.. materials],
            Mesh = new()
            {
                Positions = [.. positions],
                Normals = [.. normals],
                Uv = [.. uv],
                Colors = [.. colors],
                Tangents = tangents.Count == positions.Count ? [.. tangents] : [],
                Joints = [.. joints],
                Weights = [.. weights],
                Triangles = [.. triangles],
                Sections = sections.Count > 1 ? [.. sections] : [],
            },
        };
        if (node.Skin is { } skin)
        {
            part.Joints = [.. skin.Joints.Select(joint => places[joint])];
            part.InverseBindPose = [.. skin.InverseBindMatrices.Select(MirrorMatrix)];
        }
        return part;
    }

    private static Vector3 Mirror(Vector3 v) => new(-v.X, v.Y, v.Z);

    private static Matrix4x4 MirrorMatrix(Matrix4x4 m)
    {
        var mirror = Matrix4x4.CreateScale(-1, 1, 1);
        return mirror * m * mirror;
    }
}

using SharpGLTF.Schema2;

namespace Packer;

/// <summary>
/// Imports glTF models. glTF is right-handed, so the importer negates x of positions and normals, y and z of rotations and w of tangents,
/// and reverses the winding.
/// </summary>
internal static class Gltf
{
    public static byte[] ReadModel(string file) => Recipe.BytesOf(Read(ModelRoot.Load(file)));

    public static ModelData Read(ModelRoot root)
    {
        var model = new ModelData();
        Dictionary<Node, int> nodeIndices = [];
        foreach (var node in root.DefaultScene.VisualChildren)
            AddNode(node, -1);
        foreach (var (node, nodeIndex) in nodeIndices)
        {
            if (node.Mesh != null)
                model.Parts.Add(ReadPart(node, nodeIndex, nodeIndices));
        }
        return model;

        void AddNode(Node node, int parent)
        {
            var at = node.LocalTransform.GetDecomposed();
            nodeIndices[node] = model.Nodes.Count;
            var rotation = new Quaternion(at.Rotation.X, -at.Rotation.Y, -at.Rotation.Z, at.Rotation.W);
            model.Nodes.Add(new(node.Name ?? $"Node{model.Nodes.Count}", parent, Mirror(at.Translation), rotation, at.Scale));
            var own = nodeIndices[node];
            foreach (var child in node.VisualChildren)
                AddNode(child, own);
        }
    }

    private static ModelPart ReadPart(Node node, int nodeIndex, Dictionary<Node, int> nodeIndices)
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
            colors.AddRange(primitive.GetVertexAccessor("COLOR_0")?.AsColorArray().Select(c => new Color(c.X, c.Y, c.Z, c.W).ToRgba8())
                ?? Enumerable.Repeat(uint.MaxValue, count));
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
            Node = nodeIndex,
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
            part.Joints = [.. skin.Joints.Select(joint => nodeIndices[joint])];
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

/*
 * Holds a model as a flat list of nodes and a list of mesh parts that refer to them by index, and
 * converts both to and from a binary stream. The stream carries no field names, so Write and Read
 * must handle the same fields in the same order. Read checks the indices, since building a scene
 * from the model uses them directly.
 */
namespace Engine;

/// <summary>A bone or mesh node of a model. Parents come before their children.</summary>
public sealed record ModelNode(string Name, int Parent, Vector3 Position, Quaternion Rotation, Vector3 Scale);

/// <summary>A mesh attached to a node. A skinned one also lists its joints, each with its inverse bind matrix.</summary>
public sealed class ModelPart
{
    public int Node;
    public MeshData Mesh = new();

    /// <summary>Logical paths, one for each section of the mesh.</summary>
    public string[] Materials = [];
    /// <summary>
    /// Indices into the model's nodes; the mesh's joint bytes index this list in turn.
    /// </summary>
    public int[] Joints = [];
    public Matrix4x4[] InverseBindPose = [];
    public bool IsSkinned => Joints.Length > 0;
}

/// <summary>What a model file holds: nodes and the meshes on them.</summary>
public sealed class ModelData
{
    public List<ModelNode> Nodes = [];
    public List<ModelPart> Parts = [];

    public void Write(BinaryWriter to)
    {
        to.Write(Nodes.Count);
        foreach (var node in Nodes)
        {
            to.Write(node.Name);
            to.Write(node.Parent);
            // Position and scale share one array, which Read takes apart as places[0] and
            // places[1].
            MeshData.WriteArray(to, [node.Position, node.Scale]);
            MeshData.WriteArray(to, [node.Rotation]);
        }
        to.Write(Parts.Count);
        foreach (var part in Parts)
        {
            to.Write(part.Node);
            part.Mesh.Write(to);
            to.Write(part.Materials.Length);
            foreach (var material in part.Materials)
                to.Write(material);
            MeshData.WriteArray(to, part.Joints);
            MeshData.WriteArray(to, part.InverseBindPose);
        }
    }

    public static ModelData Read(BinaryReader from)
    {
        var model = new ModelData();
        for (var left = from.ReadInt32(); left > 0; left--)
        {
            var name = from.ReadString();
            var parent = from.ReadInt32();
            // The count is the index that this node is about to get, so node 2 may name 0 or 1. A
            // negative parent marks a top-level node.
            if (parent >= model.Nodes.Count)
                throw new InvalidDataException($"node '{name}' comes before its parent");
            var places = MeshData.ReadArray<Vector3>(from);
            var rotation = MeshData.ReadArray<Quaternion>(from)[0];
            model.Nodes.Add(new(name, parent, places[0], rotation, places[1]));
        }
        for (var left = from.ReadInt32(); left > 0; left--)
        {
            // Initializers run in written order, which has to match the stream. Even an empty
            // string takes one byte, hence the size of 1 in the count's check.
            var part =
                new ModelPart { Node = from.ReadInt32(), Mesh = MeshData.Read(from), Materials = new string[MeshData.ReadCount(from, 1)] };
            for (var i = 0; i < part.Materials.Length; i++)
                part.Materials[i] = from.ReadString();
            part.Joints = MeshData.ReadArray<int>(from);
            part.InverseBindPose = MeshData.ReadArray<Matrix4x4>(from);
            // The cast turns a negative index into a huge one, so one comparison covers both ends.
            if ((uint)part.Node >= model.Nodes.Count || part.Joints.Any(joint => (uint)joint >= model.Nodes.Count))
                throw new InvalidDataException("a part hangs on a node that does not exist");
            model.Parts.Add(part);
        }
        return model;
    }
}

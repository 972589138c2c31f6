namespace Packer.Characters;

/// <summary>
/// A model's bind pose, in model space. Bones are unrotated there and deform the mesh; hooks are attachment points, and may be rotated.
/// </summary>
public sealed class Skeleton
{
    /// <summary>The geometric error of the coarse LOD, in metres.</summary>
    private const float CoarseError = 0.01f;

    private sealed record Node(string Name, int Parent, Vector3 Position, Quaternion Rotation, bool IsBone);

    private readonly List<Node> nodes = [];

    /// <summary>Positions are multiplied by it when they are added.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>Chains of bones that swing freely.</summary>
    public List<string[]> Tails { get; } = [];

    public IEnumerable<string> Bones => nodes.Where(node => node.IsBone).Select(node => node.Name);

    public Vector3 this[string name] => nodes[IndexOf(name)].Position;

    public Quaternion RotationOf(string name) => nodes[IndexOf(name)].Rotation;

    public string? ParentOf(string name) => nodes[IndexOf(name)].Parent is >= 0 and var parent ? nodes[parent].Name : null;

    public bool Has(string name) => nodes.Exists(node => node.Name == name);

    public void Bone(string name, string? parent, Vector3 position) =>
        nodes.Add(new(name, parent == null ? -1 : IndexOf(parent), position * Scale, Quaternion.Identity, true));

    public void Hook(string name, string parent, Vector3 position, Quaternion? rotation = null) =>
        nodes.Add(new(name, IndexOf(parent), position * Scale, rotation ?? Quaternion.Identity, false));

    /// <summary>A bone for each side: the name gets _R and _L, and so does a parent that is one of a pair.</summary>
    public void BonePair(string name, string parent, Vector3 right)
    {
        var isPair = Has(parent + "_R");
        Bone(name + "_R", isPair ? parent + "_R" : parent, right);
        Bone(name + "_L", isPair ? parent + "_L" : parent, Sculpt.Mirror(right));
    }

    /// <summary>Takes over the chains of another outfit, so that one set of clips moves both.</summary>
    public void AddTailsOf(Skeleton other)
    {
        foreach (var chain in other.Tails.Where(chain => !Has(chain[0])))
        {
            foreach (var bone in chain)
                Bone(bone, other.ParentOf(bone), other[bone] / Scale);
            Tails.Add(chain);
        }
    }

    /// <summary>A model with one skinned mesh, and a coarse LOD of it if one is given.</summary>
    public ModelData MakeModel(Sculpt sculpt, Sculpt? coarse = null)
    {
        var model = new ModelData();
        foreach (var node in nodes)
        {
            var (origin, turn) =
                node.Parent < 0 ? (Vector3.Zero, Quaternion.Identity) : (nodes[node.Parent].Position, nodes[node.Parent].Rotation);
            var back = Quaternion.Conjugate(turn);
            var rotation = Quaternion.Normalize(back * node.Rotation);
            model.Nodes.Add(new(node.Name, node.Parent, back.Rotate(node.Position - origin), rotation, Vector3.One));
        }
        string[] bones = [.. Bones];
        var mesh = new MeshMaker(sculpt.Faces, bones).Make(skinned: true);
        if (coarse != null)
        {
            mesh.NextLod = new MeshMaker(coarse.Faces, bones, isCoarse: true).Make(skinned: true);
            mesh.NextLod.LodError = CoarseError;
        }
        model.Parts.Add(new()
        {
            Mesh = mesh,
            Materials = ["Materials/Solid"],
            Joints = [.. bones.Select(IndexOf)],
            InverseBindPose = [.. bones.Select(bone => Matrix4x4.CreateTranslation(-this[bone]))],
        });
        return model;
    }

    private int IndexOf(string name) => nodes.FindIndex(node => node.Name == name) is >= 0 and var index
        ? index
        : throw new ArgumentException($"there is no node '{name}'");
}

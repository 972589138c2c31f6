namespace Engine;

/// <summary>A loaded model that can be instantiated into the scene.</summary>
public sealed class ModelAsset : EngineObject
{
    public ModelAsset(string name, ModelData data)
    {
        Name = name;
        Data = data;
    }

    public ModelData Data { get; }

    // Shared by all instances of the model.
    private Mesh[]? meshes;

    /// <summary>A new object with the model's nodes below it.</summary>
    public SceneObject Instantiate(SceneObject? parent = null)
    {
        var root = new SceneObject(Name, parent, active: false) { IsBuilding = true };
        Build(root);
        root.FinishBuilding();
        return root;
    }

    /// <summary>Adds the model's nodes and renderers below an object that is still being built.</summary>
    internal void Build(SceneObject root)
    {
        var nodes = new SceneObject[Data.Nodes.Count];
        for (var i = 0; i < nodes.Length; i++)
        {
            var node = Data.Nodes[i];
            nodes[i] = new(node.Name, node.Parent < 0 ? root : nodes[node.Parent], active: false) { IsBuilding = true };
            nodes[i].SetLocalPose(node.Position, node.Rotation, node.Scale);
        }
        meshes ??=
            [.. Data.Parts.Select(part =>
                new Mesh(part.Mesh, $"{Name}/{Data.Nodes[part.Node].Name}") { InverseBindPose = part.InverseBindPose })];
        for (var i = 0; i < meshes.Length; i++)
        {
            var part = Data.Parts[i];
            Renderer renderer = part.IsSkinned
                ? new SkinnedRenderer { Mesh = meshes[i], Bones = Array.ConvertAll(part.Joints, joint => nodes[joint]) }
                : new MeshRenderer { Mesh = meshes[i] };
            renderer.SharedMaterials = Array.ConvertAll(part.Materials, path => Assets.Find<Material>(path));
            nodes[part.Node].Attach(renderer, activate: false);
        }
    }

    public override void Release()
    {
        base.Release();
        foreach (var mesh in meshes ?? [])
            mesh.Release();
    }
}

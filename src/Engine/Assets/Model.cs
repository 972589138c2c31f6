namespace Engine;

/// <summary>A model that scenes can hang below an object.</summary>
public sealed class Model : EngineObject
{
    public Model(string name, ModelData data)
    {
        Name = name;
        Data = data;
    }

    public ModelData Data { get; }

    /// <summary>Makes the model's nodes as children of an object that is being built.</summary>
    internal void Build(SceneObject root)
    {
        var nodes = new SceneObject[Data.Nodes.Count];
        for (var i = 0; i < nodes.Length; i++)
        {
            var node = Data.Nodes[i];
            nodes[i] = new(node.Name, node.Parent < 0 ? root : nodes[node.Parent], active: false) { IsBuilding = true };
            nodes[i].SetLocalPose(node.Position, node.Rotation, node.Scale);
        }
    }
}

namespace Packer.Art;

/// <summary>A model posed at one time of a clip.</summary>
internal sealed class PosedModel
{
    private readonly Matrix4x4[] nodes;

    public PosedModel(ModelData model, Matrix4x4 transform, AnimationClip? clip = null, float time = 0)
    {
        Model = model;
        nodes = new Matrix4x4[model.Nodes.Count];
        var tracks = clip?.Tracks.ToDictionary(track => track.Node) ?? [];
        for (var i = 0; i < nodes.Length; i++)
        {
            var node = model.Nodes[i];
            var position = node.Position;
            var rotation = node.Rotation;
            if (tracks.TryGetValue(node.Name, out var track))
            {
                position = At(track.Positions, time, position);
                rotation = At(track.Rotations, time, rotation);
            }
            nodes[i] = Matrix4x4.CreateScale(node.Scale) * Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(position)
                * (node.Parent < 0 ? transform : nodes[node.Parent]);
        }
    }

    public ModelData Model { get; }

    /// <summary>A node's world matrix; the first node's if there is no such name.</summary>
    public Matrix4x4 this[string node] => nodes[Math.Max(Model.Nodes.FindIndex(n => n.Name == node), 0)];

    /// <summary>A part's skinned positions and normals, in world space.</summary>
    public (Vector3[] Positions, Vector3[] Normals) ToWorld(ModelPart part)
    {
        var mesh = part.Mesh;
        var positions = new Vector3[mesh.Positions.Length];
        var normals = new Vector3[positions.Length];
        var joints = part.Joints.Select((node, i) => part.InverseBindPose[i] * nodes[node]).ToArray();
        for (var i = 0; i < positions.Length; i++)
        {
            var matrix = nodes[part.Node];
            if (part.IsSkinned)
            {
                matrix = default;
                for (var j = 0; j < 4; j++)
                {
                    if (mesh.Weights[i][j] > 0)
                        matrix += joints[mesh.Joints[i] >> (8 * j) & 0xFF] * mesh.Weights[i][j];
                }
            }
            positions[i] = Vector3.Transform(mesh.Positions[i], matrix);
            normals[i] = Mathx.Normalize(Vector3.TransformNormal(mesh.Normals[i], matrix));
        }
        return (positions, normals);
    }

    private static T At<T>(KeyTrack<T> track, float time, T rest) where T : struct
    {
        if (track.IsEmpty)
            return rest;
        var i = Array.FindLastIndex(track.Times, key => key <= time);
        return track.Values[Math.Max(i, 0)];
    }
}

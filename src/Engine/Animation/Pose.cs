namespace Engine;

/// <summary>Accumulates weighted clip samples per bone. Values are sums; divide by the bone's weight to read them.</summary>
internal sealed class Pose(int bones)
{
    public readonly Vector3[] Positions = new Vector3[bones], Scales = new Vector3[bones];
    public readonly Quaternion[] Rotations = new Quaternion[bones];
    public readonly float[] Weights = new float[bones];

    public void Clear()
    {
        Array.Clear(Positions);
        Array.Clear(Scales);
        Array.Clear(Rotations);
        Array.Clear(Weights);
    }

    public void Add(AnimationClip clip, int[] bones, Rig rig, float time, float weight)
    {
        var tracks = clip.Tracks;
        for (var i = 0; i < tracks.Length; i++)
        {
            var bone = bones[i];
            if (bone < 0)
                continue;
            var track = tracks[i];
            Add(bone, weight,
                track.Positions.IsEmpty ? rig.RestPositions[bone] : track.Positions.At(time),
                track.Rotations.IsEmpty ? rig.RestRotations[bone] : track.Rotations.At(time),
                track.Scales.IsEmpty ? rig.RestScales[bone] : track.Scales.At(time));
        }
    }

    public void Add(Pose other, float weight)
    {
        for (var i = 0; i < Weights.Length; i++)
        {
            var total = other.Weights[i];
            if (total > 0)
                Add(i, weight * total, other.Positions[i] / total, Quaternion.Normalize(other.Rotations[i]), other.Scales[i] / total);
        }
    }

    /// <summary>Blends another pose over this one, by that pose's weight for each bone.</summary>
    public void Overlay(Pose other)
    {
        for (var i = 0; i < Weights.Length; i++)
        {
            var totalWeight = other.Weights[i];
            if (totalWeight <= 0)
                continue;
            var weight = Math.Min(totalWeight, 1);
            Positions[i] = Vector3.Lerp(Positions[i], other.Positions[i] / totalWeight, weight);
            Rotations[i] = Quaternion.Slerp(Rotations[i], Quaternion.Normalize(other.Rotations[i]), weight);
            Scales[i] = Vector3.Lerp(Scales[i], other.Scales[i] / totalWeight, weight);
        }
    }

    private void Add(int bone, float weight, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        Positions[bone] += position * weight;
        Scales[bone] += scale * weight;
        // q and −q are the same rotation; a mix of both signs would cancel out.
        Rotations[bone] += rotation * (Quaternion.Dot(Rotations[bone], rotation) < 0 ? -weight : weight);
        Weights[bone] += weight;
    }
}

/// <summary>The bones that an animator's clips drive, with their rest pose.</summary>
internal sealed class Rig
{
    private readonly Dictionary<string, int> byName = [];
    private readonly Dictionary<AnimationClip, int[]> bindings = [];

    public SceneObject[] Bones = [];
    public Vector3[] RestPositions = [], RestScales = [];
    public Quaternion[] RestRotations = [];

    /// <summary>Binds the nodes that these clips animate. Bones that are bound already keep their rest pose.</summary>
    public void Include(SceneObject root, IEnumerable<AnimationClip> clips)
    {
        Dictionary<string, SceneObject>? nodes = null;
        List<SceneObject> bones = [.. Bones];
        foreach (var clip in clips)
        {
            if (bindings.ContainsKey(clip))
                continue;
            if (nodes == null)
                Collect(root, nodes = new() { ["."] = root });
            var binding = new int[clip.Tracks.Length];
            for (var t = 0; t < binding.Length; t++)
            {
                var name = clip.Tracks[t].Node;
                if (!byName.TryGetValue(name, out binding[t]))
                {
                    binding[t] = nodes.TryGetValue(name, out var node) ? bones.Count : -1;
                    if (node != null)
                        bones.Add(node);
                    byName[name] = binding[t];
                }
            }
            bindings[clip] = binding;
        }
        var known = Bones.Length;
        Bones = [.. bones];
        RestPositions = [.. RestPositions, .. bones.Skip(known).Select(bone => bone.LocalPosition)];
        RestRotations = [.. RestRotations, .. bones.Skip(known).Select(bone => bone.LocalRotation)];
        RestScales = [.. RestScales, .. bones.Skip(known).Select(bone => bone.LocalScale)];
    }

    public int[] BonesOf(AnimationClip clip) => bindings[clip];

    /// <summary>Resolves a layer's bone mask.</summary>
    public bool[] Mask(SceneObject root, string[] names)
    {
        var mask = new bool[Bones.Length];
        for (var i = 0; i < mask.Length; i++)
        {
            mask[i] = names.Length == 0;
            for (var node = Bones[i]; node != null && node != root && names.Length > 0; node = node.Parent)
            {
                if (Array.IndexOf(names, "-" + node.Name) >= 0)
                    break;
                if (mask[i] = Array.IndexOf(names, node.Name) >= 0)
                    break;
            }
        }
        return mask;
    }

    private static void Collect(SceneObject from, Dictionary<string, SceneObject> into)
    {
        foreach (var child in from.Children)
        {
            into.TryAdd(child.Name, child);
            Collect(child, into);
        }
    }
}

namespace Packer;

/// <summary>Assigns bone weights to a point. Bones that end in _R are on the right side; mirrored faces use _L.</summary>
public abstract class Skin
{
    /// <summary>Binds rigidly to one bone.</summary>
    public static Skin To(string bone) => new Rigid(bone);

    /// <summary>A bone chain, with weights that blend smoothly around each joint.</summary>
    public static Skin Along(float softness, params (string Bone, Vector3 Joint)[] chain) => new Chain(softness, chain);

    public static Skin Custom(Func<Vector3, (string Bone, float Weight)[]> weigh) => new Free(weigh);

    public abstract void GetWeights(Vector3 point, List<(string Bone, float Weight)> into);

    private sealed class Rigid(string bone) : Skin
    {
        public override void GetWeights(Vector3 point, List<(string Bone, float Weight)> into) => into.Add((bone, 1));
    }

    private sealed class Free(Func<Vector3, (string Bone, float Weight)[]> weigh) : Skin
    {
        public override void GetWeights(Vector3 point, List<(string Bone, float Weight)> into) => into.AddRange(weigh(point));
    }

    private sealed class Chain(float softness, (string Bone, Vector3 Joint)[] chain) : Skin
    {
        public override void GetWeights(Vector3 point, List<(string Bone, float Weight)> into)
        {
            var left = 1f;
            for (var i = chain.Length - 1; i > 0 && left > 0; i--)
            {
                var before = Vector3.Normalize(chain[i].Joint - chain[i - 1].Joint);
                var after = i + 1 < chain.Length ? Vector3.Normalize(chain[i + 1].Joint - chain[i].Joint) : before;
                var past = Vector3.Dot(point - chain[i].Joint, Vector3.Normalize(before + after));
                var t = Math.Clamp(past / softness * 0.5f + 0.5f, 0, 1);
                t = t * t * (3 - 2 * t);
                into.Add((chain[i].Bone, left * t));
                left *= 1 - t;
            }
            into.Add((chain[0].Bone, left));
        }
    }
}

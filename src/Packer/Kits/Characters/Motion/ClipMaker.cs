namespace Packer;

/// <summary>Writes a moving posture down as a clip: thirty looks a second, and only the keys that matter.</summary>
public sealed class ClipMaker(Puppet puppet)
{
    private const float Rate = 30, MostError = 0.2f;

    /// <summary>The posture is asked for by seconds.</summary>
    public AnimationClip Make(string name, float length, bool loops, Func<float, Posture> posture, ClipEvent[]? events = null, Curve? yaw = null)
    {
        var frames = Math.Max((int)MathF.Round(length * Rate), 1);
        var times = Enumerable.Range(0, frames + 1).Select(i => length * i / frames).ToArray();
        Dictionary<string, List<Quaternion>> turns = [];
        List<Vector3> hips = [];
        foreach (var time in times)
        {
            // The last look of a loop is its first one.
            var pose = puppet.Pose(posture(loops && time == times[^1] ? 0 : time));
            hips.Add(pose["hips"].Position);
            foreach (var bone in pose.Keys.Where(bone => bone != "root"))
            {
                if (!turns.TryGetValue(bone, out var list))
                    turns[bone] = list = [];
                var turn = puppet.Local(bone);
                list.Add(list.Count > 0 && Quaternion.Dot(list[^1], turn) < 0 ? -turn : turn);
            }
        }
        var tracks = turns.Select(entry => new NodeTrack(entry.Key)
        {
            Rotations = Keep(times, [.. entry.Value], (a, b, t) => Quaternion.Slerp(a, b, t), (a, b) => Mathx.Angle(a, b)),
            Positions = entry.Key == "hips" ? Keep(times, [.. hips], (a, b, t) => Vector3.Lerp(a, b, t), (a, b) => (a - b).Length() * 200) : default,
        });
        return new(name, length, loops, [.. tracks], events, yaw);
    }

    /// <summary>Drops keys that a straight line between their neighbours gives as well.</summary>
    private static KeyTrack<T> Keep<T>(float[] times, T[] values, Func<T, T, float, T> mix, Func<T, T, float> error) where T : struct
    {
        List<int> kept = [0];
        var from = 0;
        for (var to = 2; to < times.Length; to++)
        {
            for (var i = from + 1; i < to; i++)
            {
                if (error(mix(values[from], values[to], (times[i] - times[from]) / (times[to] - times[from])), values[i]) <= MostError)
                    continue;
                from = to - 1;
                kept.Add(from);
                break;
            }
        }
        if (kept.Count > 1 || error(values[0], values[^1]) > MostError)
            kept.Add(times.Length - 1);
        return new([.. kept.Select(i => times[i])], [.. kept.Select(i => values[i])]);
    }
}

using Vyr;

namespace Packer;

/// <summary>Writes a moving posture down as a clip: thirty looks a second, and only the keys that matter.</summary>
public sealed class ClipMaker(Skeleton bones, IkSolver puppet)
{
    private const float Rate = 30, MostError = 0.2f;

    /// <summary>Shorter clips, such as runs and rolls, are sampled twice as often.</summary>
    private const float QuickSeconds = 0.7f;

    /// <summary>The posture is asked for by seconds. Who runs feels the wind.</summary>
    public AnimationClip Make(string name, float length, bool loops, Func<float, Posture> posture, ClipEvent[]? events = null, Curve? yaw = null, Vector3 wind = default)
    {
        var times = Times(length);
        // The last look of a loop is its first one.
        var postures = times.Select(time => posture(loops && time == times[^1] ? 0 : time)).ToArray();
        Dictionary<string, Quaternion[]> turns = [];
        var hips = new Vector3[times.Length];
        var bodies = new Dictionary<string, (Vector3 Position, Quaternion Rotation)>[times.Length];
        for (var i = 0; i < times.Length; i++)
        {
            var pose = puppet.Pose(postures[i]);
            bodies[i] = new(pose);
            hips[i] = pose["hips"].Position;
            foreach (var bone in pose.Keys.Where(bone => bone != "root"))
            {
                if (!turns.TryGetValue(bone, out var list))
                    turns[bone] = list = new Quaternion[times.Length];
                list[i] = puppet.Local(bone);
            }
        }
        foreach (var chain in bones.Tails)
            Swing(chain, bodies, turns, length / (times.Length - 1), loops, wind);
        return new(name, length, loops, [.. turns.Select(entry => new NodeTrack(entry.Key)
        {
            Rotations = KeepTurns(times, entry.Value),
            Positions = entry.Key == "hips" ? Keep(times, hips, Vector3.Lerp, (a, b) => (a - b).Length() * 200) : default,
        })], events, yaw);
    }

    /// <summary>A clip that is added to others: how much single bones turn, by seconds.</summary>
    public static AnimationClip MakeAddition(string name, float length, params (string Bone, Func<float, Quaternion> Turn)[] parts)
    {
        return new(name, length, false, [.. parts.Select(part => new NodeTrack(part.Bone) { Rotations = KeepTurns(length, part.Turn) })]);
    }

    /// <summary>What matters of a turn that is given by seconds.</summary>
    public static KeyTrack<Quaternion> KeepTurns(float length, Func<float, Quaternion> turn) =>
        KeepTurns(Times(length), [.. Times(length).Select(turn)]);

    public static KeyTrack<Vector3> KeepMoves(float length, Func<float, Vector3> place) => Keep(Times(length), [.. Times(length).Select(place)], Vector3.Lerp,
        (a, b) => (a - b).Length() * 200);

    private static float[] Times(float length)
    {
        var frames = Math.Max((int)MathF.Round(length * (length < QuickSeconds ? 2 * Rate : Rate)), 1);
        return [.. Enumerable.Range(0, frames + 1).Select(i => length * i / frames)];
    }

    private void Swing(string[] chain, Dictionary<string, (Vector3 Position, Quaternion Rotation)>[] bodies, Dictionary<string, Quaternion[]> turns, float frame,
        bool loops, Vector3 wind)
    {
        var swing = new TailSwing(bones, chain);
        var parent = bones.ParentOf(chain[0])!;
        foreach (var bone in chain)
            turns[bone] = new Quaternion[bodies.Length];
        var count = bodies.Length;
        // What hangs needs time to settle; a loop has settled when it has come round a few times.
        for (var settle = 0; settle < 60; settle++)
            swing.Step(bodies[0][parent].Position, bodies[0][parent].Rotation, wind, 0.033f);
        Quaternion[]? first = null;
        for (var pass = loops ? 3 : 0; pass >= 0; pass--)
        {
            for (var i = loops ? 1 : 0; i < count; i++)
            {
                var found = swing.Step(bodies[i][parent].Position, bodies[i][parent].Rotation, wind, frame);
                if (i == count - 1 && pass == 1)
                    first = found;
                for (var b = 0; b < chain.Length; b++)
                    turns[chain[b]][i] = found[b];
            }
        }
        if (!loops)
            return;
        // What is left of the seam is spread over the whole loop.
        for (var b = 0; b < chain.Length; b++)
        {
            var list = turns[chain[b]];
            var gap = Quaternion.Normalize(first![b] * Quaternion.Conjugate(list[^1]));
            for (var i = 1; i < count; i++)
                list[i] = Quaternion.Normalize(Quaternion.Slerp(Quaternion.Identity, gap, i / (count - 1f)) * list[i]);
            list[0] = list[^1];
        }
    }

    private static KeyTrack<Quaternion> KeepTurns(float[] times, Quaternion[] turns)
    {
        for (var i = 1; i < turns.Length; i++)
        {
            if (Quaternion.Dot(turns[i - 1], turns[i]) < 0)
                turns[i] = -turns[i];
        }
        return Keep(times, turns, Quaternion.Slerp, Mathx.Angle);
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

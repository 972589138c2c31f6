namespace Packer.Characters;

/// <summary>Bakes a posture over time into a clip: samples it 30 times a second, then drops the redundant keys.</summary>
public sealed class ClipMaker(Skeleton bones, IkSolver solver)
{
    private const float SamplesPerSecond = 30;

    // Key reduction may be off by this much; a metre counts as so many degrees.
    private const float ToleranceDegrees = 0.2f;
    private const float DegreesPerMetre = 200;

    /// <summary>Shorter clips, such as runs and rolls, are sampled twice as often.</summary>
    private const float QuickSeconds = 0.7f;

    /// <summary>The posture is a function of seconds.</summary>
    /// <param name="yaw">Root motion, in degrees.</param>
    /// <param name="wind">Blows cloth back; in model space, metres per second.</param>
    public AnimationClip Make(string name, float length, bool loops, Func<float, Posture> posture,
        ClipEvent[]? events = null, Curve? yaw = null, Vector3 wind = default)
    {
        var times = Times(length);
        // The last sample of a loop repeats its first.
        var postures = times.Select(time => posture(loops && time == times[^1] ? 0 : time)).ToArray();
        Dictionary<string, Quaternion[]> turns = [];
        var hips = new Vector3[times.Length];
        var bodies = new Dictionary<string, (Vector3 Position, Quaternion Rotation)>[times.Length];
        for (var i = 0; i < times.Length; i++)
        {
            var pose = solver.Pose(postures[i]);
            bodies[i] = new(pose);
            hips[i] = pose["hips"].Position;
            foreach (var bone in pose.Keys.Where(bone => bone != "root"))
            {
                if (!turns.TryGetValue(bone, out var list))
                    turns[bone] = list = new Quaternion[times.Length];
                list[i] = solver.Local(bone);
            }
        }
        foreach (var chain in bones.Tails)
            Swing(chain, bodies, turns, length / (times.Length - 1), loops, wind);
        return new(name, length, loops, [.. turns.Select(entry => new NodeTrack(entry.Key)
        {
            Rotations = RotationTrack(times, entry.Value),
            Positions = entry.Key == "hips" ? PositionTrack(times, hips) : default,
        })], events, yaw);
    }

    /// <summary>An additive clip from the rotations of single bones over time.</summary>
    public static AnimationClip MakeAdditive(string name, float length, params (string Bone, Func<float, Quaternion> Turn)[] parts) =>
        new(name, length, false, [.. parts.Select(part => new NodeTrack(part.Bone) { Rotations = RotationTrack(length, part.Turn) })]);

    /// <summary>Samples a rotation over time and keeps the keys that it needs.</summary>
    public static KeyTrack<Quaternion> RotationTrack(float length, Func<float, Quaternion> turn) =>
        RotationTrack(Times(length), [.. Times(length).Select(turn)]);

    public static KeyTrack<Vector3> PositionTrack(float length, Func<float, Vector3> place) =>
        PositionTrack(Times(length), [.. Times(length).Select(place)]);

    private static KeyTrack<Vector3> PositionTrack(float[] times, Vector3[] places) =>
        Reduce(times, places, Vector3.Lerp, (a, b) => Vector3.Distance(a, b) * DegreesPerMetre);

    private static float[] Times(float length)
    {
        var frames = Math.Max((int)MathF.Round(length * (length < QuickSeconds ? 2 * SamplesPerSecond : SamplesPerSecond)), 1);
        return [.. Enumerable.Range(0, frames + 1).Select(i => length * i / frames)];
    }

    private void Swing(string[] chain, Dictionary<string, (Vector3 Position, Quaternion Rotation)>[] bodies,
        Dictionary<string, Quaternion[]> turns, float frame, bool loops, Vector3 wind)
    {
        var swing = new TailSwing(bones, chain);
        var parent = bones.ParentOf(chain[0])!;
        foreach (var bone in chain)
            turns[bone] = new Quaternion[bodies.Length];
        var count = bodies.Length;
        // Cloth needs time to settle, and in a loop a few passes to become periodic.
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
        // The remaining seam is spread over the whole loop.
        for (var b = 0; b < chain.Length; b++)
        {
            var list = turns[chain[b]];
            var gap = Quaternion.Normalize(first![b] * Quaternion.Conjugate(list[^1]));
            for (var i = 1; i < count; i++)
                list[i] = Quaternion.Normalize(Quaternion.Slerp(Quaternion.Identity, gap, i / (count - 1f)) * list[i]);
            list[0] = list[^1];
        }
    }

    private static KeyTrack<Quaternion> RotationTrack(float[] times, Quaternion[] turns)
    {
        for (var i = 1; i < turns.Length; i++)
        {
            if (Quaternion.Dot(turns[i - 1], turns[i]) < 0)
                turns[i] = -turns[i];
        }
        return Reduce(times, turns, Quaternion.Slerp, Mathx.Angle);
    }

    /// <summary>Key reduction: drops the keys that interpolating between their neighbours reproduces.</summary>
    private static KeyTrack<T> Reduce<T>(float[] times, T[] values, Func<T, T, float, T> mix, Func<T, T, float> error) where T : struct
    {
        List<int> kept = [0];
        var from = 0;
        for (var to = 2; to < times.Length; to++)
        {
            for (var i = from + 1; i < to; i++)
            {
                var interpolated = mix(values[from], values[to], (times[i] - times[from]) / (times[to] - times[from]));
                if (error(interpolated, values[i]) <= ToleranceDegrees)
                    continue;
                from = to - 1;
                kept.Add(from);
                break;
            }
        }
        if (kept.Count > 1 || error(values[0], values[^1]) > ToleranceDegrees)
            kept.Add(times.Length - 1);
        return new([.. kept.Select(i => times[i])], [.. kept.Select(i => values[i])]);
    }
}

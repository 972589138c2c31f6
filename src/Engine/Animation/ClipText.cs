using System.Globalization;

namespace Engine;

/// <summary>
/// The text format for hand-written clips, such as gestures and camera moves:
/// <code>
/// length 1.2
/// loop
/// node Finger                            # by name, anywhere below the animator; "." is its own object
///   position 0 0 0 0, 0.5 10 0 0         # second x y z, …
///   rotation 0 0 0 0, 1 0 90 0           # degrees
///   scale 0 1, 0.2 1.3, 0.4 1            # one number serves for all three
/// call 0.5 OnGuidePress                  # second, method, and an argument if it takes one
/// turn 0 0, 1 90                         # second and degrees by which the animator's own object has turned
/// </code>
/// </summary>
public static class ClipText
{
    private const float Frame = 1 / 30f;

    public static AnimationClip Read(string name, string text)
    {
        float length = 0;
        var loops = false;
        List<NodeTrack> tracks = [];
        List<ClipEvent> events = [];
        Curve? yaw = null;
        foreach (var line in TemplateNode.Parse(text, name).Children)
        {
            try
            {
                switch (line.Key)
                {
                    case "length": length = Number(line.Value); break;
                    case "loop": loops = true; break;
                    case "node": tracks.Add(Track(line)); break;
                    case "call":
                        var words = line.Value.Split(' ', 3);
                        events.Add(new(Number(words[0]), words[1], words.Length > 2 ? words[2] : null));
                        break;
                    case "turn": yaw = (Curve)TemplateValue.Read(typeof(Curve), line.Value)!; break;
                    default: throw new FormatException($"a clip has no '{line.Key}'");
                }
            }
            catch (Exception error) when (error is FormatException or IndexOutOfRangeException)
            {
                throw new FormatException($"{name}, line {line.Line}: {error.Message}");
            }
        }
        if (length <= 0)
            throw new FormatException($"{name} has no length");
        return new(name, length, loops, [.. tracks], [.. events], yaw);
    }

    private static NodeTrack Track(TemplateNode node)
    {
        var track = new NodeTrack(node.Value);
        foreach (var line in node.Children)
        {
            var keys = TemplateValue.Split(line.Value)
                .ConvertAll(key => Array.ConvertAll(key.Split(' ', StringSplitOptions.RemoveEmptyEntries), Number));
            var times = keys.ConvertAll(key => key[0]).ToArray();
            var values = keys.ConvertAll(key => key.Length == 2 ? new Vector3(key[1]) : new Vector3(key[1], key[2], key[3])).ToArray();
            track = line.Key switch
            {
                "position" => track with { Positions = new(times, values) },
                "rotation" => track with { Rotations = ToRotations(times, values) },
                "scale" => track with { Scales = new(times, values) },
                _ => throw new FormatException($"a node has no '{line.Key}'"),
            };
        }
        return track;
    }

    // Euler keys may span several turns, but quaternions interpolate the short way, so large turns are resampled.
    private static KeyTrack<Quaternion> ToRotations(float[] times, Vector3[] values)
    {
        var degrees = new KeyTrack<Vector3>(times, values);
        var sampleTimes = times.Concat(Enumerable.Range(0, (int)(times[^1] / Frame)).Select(i => i * Frame)).Distinct().Order().ToArray();
        if (values.Zip(values.Skip(1), (a, b) => (a - b).Length()).All(turn => turn < 90))
            sampleTimes = times;
        return new(sampleTimes, [.. sampleTimes.Select(time => Mathx.Euler(degrees.At(time)))]);
    }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}

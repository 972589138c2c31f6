namespace Engine;

/// <summary>The keyframes of one node, in its parent's space. A channel without keys leaves the node in its rest pose.</summary>
public sealed record NodeTrack(string Node)
{
    public KeyTrack<Vector3> Positions { get; init; }
    public KeyTrack<Quaternion> Rotations { get; init; }
    public KeyTrack<Vector3> Scales { get; init; }
}

/// <summary>Calls a method by name on the animator's object, once per cycle of the clip.</summary>
public sealed record ClipEvent(float Time, string Method, string? Argument = null);

/// <summary>Keyframes for named nodes, with the clip's events and its root yaw.</summary>
public sealed class AnimationClip : EngineObject
{
    public AnimationClip(string name, float length, bool loops, NodeTrack[] tracks, ClipEvent[]? events = null, Curve? yaw = null)
    {
        Name = name;
        Length = length;
        Loops = loops;
        Tracks = [.. tracks.Select(track => track with { Rotations = AlignSigns(track.Rotations) })];
        Events = [.. (events ?? []).OrderBy(e => e.Time)];
        Yaw = yaw;
    }

    /// <summary>Seconds.</summary>
    public float Length { get; }
    public bool Loops { get; }
    public NodeTrack[] Tracks { get; }
    public ClipEvent[] Events { get; }

    /// <summary>Root motion: degrees by which the animator's own object has turned, by time in the clip.</summary>
    public Curve? Yaw { get; }

    private static KeyTrack<Quaternion> AlignSigns(KeyTrack<Quaternion> track)
    {
        for (var i = 1; !track.IsEmpty && i < track.Values.Length; i++)
        {
            if (Quaternion.Dot(track.Values[i - 1], track.Values[i]) < 0)
                track.Values[i] = -track.Values[i];
        }
        return track;
    }
}

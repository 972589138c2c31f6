namespace Engine;

/// <summary>How one node moves, in its parent's space. A channel without keys leaves the node as its model has it.</summary>
public sealed record NodeTrack(string Node)
{
    public KeyTrack<Vector3> Positions { get; init; }
    public KeyTrack<Quaternion> Rotations { get; init; }
    public KeyTrack<Vector3> Scales { get; init; }
}

/// <summary>Calls a method by name on the animator's object, once in each pass of the clip.</summary>
public sealed record ClipEvent(float Time, string Method, string? Argument = null);

/// <summary>The movement of named nodes, the calls that belong to it, and how it turns the whole object.</summary>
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

    /// <summary>Degrees by which the animator's own object has turned at each moment of a pass.</summary>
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

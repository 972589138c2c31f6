namespace Engine;

public enum ClipWrap { Once, Loop, ClampForever }

/// <summary>A clip that a <see cref="ClipPlayer"/> holds under some name, and how it is to play.</summary>
public sealed class PlayedClip
{
    internal float Target, Pace;
    internal int[] Bones = [];

    internal PlayedClip(AnimationClip clip) => (Clip, Wrap) = (clip, clip.Loops ? ClipWrap.Loop : ClipWrap.Once);

    public AnimationClip Clip { get; }
    public ClipWrap Wrap { get; set; }
    public float Speed { get; set; } = 1;

    /// <summary>Higher layers cover lower ones where they move something.</summary>
    public int Layer { get; set; }

    /// <summary>Moves only this node and everything below it.</summary>
    public SceneObject? Part { get; set; }

    public float Weight { get; internal set; }
    public bool IsPlaying { get; internal set; }

    /// <summary>How often it has gone through, with the pass that isn't over.</summary>
    public double Passes { get; set; }

    internal float Time => Clip.Length * (float)(Wrap == ClipWrap.Loop ? Passes - Math.Floor(Passes) : Math.Min(Passes, 1));
}

/// <summary>Plays clips by name, one over the other, without a controller: for things whose states live in code.</summary>
public sealed class ClipPlayer : Component
{
    private readonly Dictionary<string, PlayedClip> _clips = [];
    private readonly List<PlayedClip> _playing = [];
    private readonly Rig _rig = new();
    private Pose _pose = new(0), _result = new(0);

    public PlayedClip? this[string name] => _clips.GetValueOrDefault(name);

    /// <summary>One clip may be here under several names and play differently.</summary>
    public PlayedClip Add(AnimationClip clip, string? name = null)
    {
        _rig.Include(Object, [clip]);
        if (_result.Weights.Length != _rig.Bones.Length)
            (_pose, _result) = (new(_rig.Bones.Length), new(_rig.Bones.Length));
        return _clips[name ?? clip.Name] = new(clip);
    }

    /// <summary>From its start, while the others of its layer give way within some seconds. False when there is no such clip.</summary>
    public bool Play(string name, float fade = 0)
    {
        if (this[name] is not { } clip)
            return false;
        for (var i = _playing.Count - 1; i >= 0; i--)
        {
            if (_playing[i].Layer == clip.Layer && _playing[i] != clip)
                Fade(_playing[i], 0, fade);
        }
        clip.Passes = 0;
        Fade(clip, 1, fade);
        return true;
    }

    /// <summary>Leaves the others as they are.</summary>
    public void Blend(string name, float weight, float fade)
    {
        if (this[name] is { } clip)
            Fade(clip, weight, fade);
    }

    public void Stop(string name) => Blend(name, 0, 0);

    private void Fade(PlayedClip clip, float weight, float seconds)
    {
        clip.Target = weight;
        clip.Pace = seconds > 0 ? Math.Abs(weight - clip.Weight) / seconds : float.PositiveInfinity;
        if (seconds <= 0)
            clip.Weight = weight;
        if (clip.Weight <= 0 && weight <= 0)
            End(clip);
        else if (!clip.IsPlaying)
        {
            clip.IsPlaying = true;
            clip.Bones = [.. _rig.BonesOf(clip.Clip).Select(bone => bone >= 0 && Moves(clip, _rig.Bones[bone]) ? bone : -1)];
            var place = _playing.FindIndex(other => other.Layer > clip.Layer);
            _playing.Insert(place < 0 ? _playing.Count : place, clip);
        }
    }

    private static bool Moves(PlayedClip clip, SceneObject bone)
    {
        if (clip.Part == null)
            return true;
        for (var node = bone; node != null; node = node.Parent)
        {
            if (node == clip.Part)
                return true;
        }
        return false;
    }

    private void End(PlayedClip clip)
    {
        (clip.IsPlaying, clip.Weight) = (false, 0);
        _playing.Remove(clip);
    }

    protected internal override void EachFrame()
    {
        for (var i = _playing.Count - 1; i >= 0; i--)
        {
            var clip = _playing[i];
            clip.Passes += clip.Clip.Length > 0 ? Clock.FrameTime * clip.Speed / clip.Clip.Length : 1;
            clip.Weight = Mathx.MoveTowards(clip.Weight, clip.Target, clip.Pace * Clock.FrameTime);
            if (clip.Weight <= 0 && clip.Target <= 0 || clip.Wrap == ClipWrap.Once && clip.Passes >= 1)
                End(clip);
        }
        if (_playing.Count > 0)
            WritePose();
    }

    private void WritePose()
    {
        _rig.RestPositions.CopyTo(_result.Positions, 0);
        _rig.RestRotations.CopyTo(_result.Rotations, 0);
        _rig.RestScales.CopyTo(_result.Scales, 0);
        for (var i = 0; i < _playing.Count; i++)
        {
            var clip = _playing[i];
            if (i == 0 || _playing[i - 1].Layer != clip.Layer)
                _pose.Clear();
            _pose.Add(clip.Clip, clip.Bones, _rig, clip.Time, clip.Weight);
            if (i == _playing.Count - 1 || _playing[i + 1].Layer != clip.Layer)
                _result.Cover(_pose);
        }
        for (var i = 0; i < _rig.Bones.Length; i++)
        {
            if (!_rig.Bones[i].IsDestroyed)
                _rig.Bones[i].SetLocalPose(_result.Positions[i], _result.Rotations[i], _result.Scales[i]);
        }
    }
}

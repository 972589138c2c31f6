namespace Engine;

public enum ClipWrap { Once, Loop, ClampForever }

/// <summary>A clip registered with a <see cref="ClipPlayer"/>, with its playback state.</summary>
public sealed class PlayedClip
{
    internal float TargetWeight, FadeRate;
    internal int[] Bones = [];

    internal PlayedClip(AnimationClip clip)
    {
        Clip = clip;
        Wrap = clip.Loops ? ClipWrap.Loop : ClipWrap.Once;
    }

    public AnimationClip Clip { get; }
    public ClipWrap Wrap { get; set; }
    public float Speed { get; set; } = 1;

    /// <summary>Higher layers override lower ones on the bones that they animate.</summary>
    public int Layer { get; set; }

    /// <summary>Restricts the clip to this node and its descendants.</summary>
    public SceneObject? Subtree { get; set; }

    public float Weight { get; internal set; }
    public bool IsPlaying { get; internal set; }

    /// <summary>Cycles played so far: 1.5 is half way through the second.</summary>
    public double NormalizedTime { get; set; }

    internal float Time => Clip.Length * (float)Phase;

    private double Phase => Wrap == ClipWrap.Loop ? NormalizedTime - Math.Floor(NormalizedTime) : Math.Min(NormalizedTime, 1);
}

/// <summary>Plays and layers clips by name without a controller, for objects whose state machine is in code.</summary>
public sealed class ClipPlayer : Component
{
    private readonly Dictionary<string, PlayedClip> clips = [];
    private readonly List<PlayedClip> playing = [];
    private readonly Rig rig = new();
    private Pose pose = new(0), result = new(0);

    public PlayedClip? this[string name] => clips.GetValueOrDefault(name);

    /// <summary>One clip may be registered under several names, each with its own settings.</summary>
    public PlayedClip Add(AnimationClip clip, string? name = null)
    {
        rig.Include(Object, [clip]);
        if (result.Weights.Length != rig.Bones.Length)
        {
            pose = new(rig.Bones.Length);
            result = new(rig.Bones.Length);
        }
        return clips[name ?? clip.Name] = new(clip);
    }

    /// <summary>Restarts a clip and fades out the others of its layer. False when there is no such clip.</summary>
    public bool Play(string name, float fade = 0)
    {
        if (this[name] is not { } clip)
            return false;
        for (var i = playing.Count - 1; i >= 0; i--)
        {
            if (playing[i].Layer == clip.Layer && playing[i] != clip)
                Fade(playing[i], 0, fade);
        }
        clip.NormalizedTime = 0;
        Fade(clip, 1, fade);
        return true;
    }

    /// <summary>Fades one clip's weight without touching the others.</summary>
    public void Blend(string name, float weight, float fade)
    {
        if (this[name] is { } clip)
            Fade(clip, weight, fade);
    }

    public void Stop(string name) => Blend(name, 0, 0);

    private void Fade(PlayedClip clip, float weight, float seconds)
    {
        clip.TargetWeight = weight;
        clip.FadeRate = seconds > 0 ? Math.Abs(weight - clip.Weight) / seconds : float.PositiveInfinity;
        if (seconds <= 0)
            clip.Weight = weight;
        if (clip.Weight <= 0 && weight <= 0)
            End(clip);
        else if (!clip.IsPlaying)
        {
            clip.IsPlaying = true;
            clip.Bones = [.. rig.BonesOf(clip.Clip).Select(bone => bone >= 0 && Affects(clip, rig.Bones[bone]) ? bone : -1)];
            var index = playing.FindIndex(other => other.Layer > clip.Layer);
            playing.Insert(index < 0 ? playing.Count : index, clip);
        }
    }

    private static bool Affects(PlayedClip clip, SceneObject bone)
    {
        if (clip.Subtree == null)
            return true;
        for (var node = bone; node != null; node = node.Parent)
        {
            if (node == clip.Subtree)
                return true;
        }
        return false;
    }

    private void End(PlayedClip clip)
    {
        clip.IsPlaying = false;
        clip.Weight = 0;
        playing.Remove(clip);
    }

    protected internal override void EachFrame()
    {
        for (var i = playing.Count - 1; i >= 0; i--)
        {
            var clip = playing[i];
            clip.NormalizedTime += clip.Clip.Length > 0 ? Clock.FrameTime * clip.Speed / clip.Clip.Length : 1;
            clip.Weight = Mathx.MoveTowards(clip.Weight, clip.TargetWeight, clip.FadeRate * Clock.FrameTime);
            if (clip.Weight <= 0 && clip.TargetWeight <= 0 || clip.Wrap == ClipWrap.Once && clip.NormalizedTime >= 1)
                End(clip);
        }
        if (playing.Count > 0)
            WritePose();
    }

    private void WritePose()
    {
        rig.RestPositions.CopyTo(result.Positions, 0);
        rig.RestRotations.CopyTo(result.Rotations, 0);
        rig.RestScales.CopyTo(result.Scales, 0);
        for (var i = 0; i < playing.Count; i++)
        {
            var clip = playing[i];
            if (i == 0 || playing[i - 1].Layer != clip.Layer)
                pose.Clear();
            pose.Add(clip.Clip, clip.Bones, rig, clip.Time, clip.Weight);
            if (i == playing.Count - 1 || playing[i + 1].Layer != clip.Layer)
                result.Overlay(pose);
        }
        for (var i = 0; i < rig.Bones.Length; i++)
        {
            if (!rig.Bones[i].IsDestroyed)
                rig.Bones[i].SetLocalPose(result.Positions[i], result.Rotations[i], result.Scales[i]);
        }
    }
}

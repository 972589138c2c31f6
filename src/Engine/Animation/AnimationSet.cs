namespace Engine;

/// <summary>Clips that belong together, such as all of one fighter, in one asset.</summary>
public sealed class AnimationSet : EngineObject
{
    private readonly Dictionary<string, AnimationClip> byName;

    public AnimationSet(string name, IReadOnlyList<AnimationClip> clips)
    {
        Name = name;
        Clips = clips;
        byName = clips.ToDictionary(clip => clip.Name);
    }

    public IReadOnlyList<AnimationClip> Clips { get; }

    public AnimationClip? Find(string name) => byName.GetValueOrDefault(name);
}

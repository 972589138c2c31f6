namespace Vyr.Rendering;

/// <summary>A bullet sounds of what it strikes, and no two impacts are alike: a fight has ten a second.</summary>
internal static class ImpactSounds
{
    private const string BulletHit = "sound_Hit_", MetalHit = BulletHit + "Metal_1", BoardHit = BulletHit + "Board_1";

    /// <summary>One semitone up or down.</summary>
    private const float PitchSpread = 0.06f;

    private static readonly Dictionary<string, string> SecondTakes = new[] { "Flesh", "Bone", "Metal", "Board", "Stone" }
        .ToDictionary(surface => PrefabHelper.SoundPath($"{BulletHit}{surface}_1"), surface => PrefabHelper.SoundPath($"{BulletHit}{surface}_2"));

    /// <summary>A critical hit on a body.</summary>
    public static string Critical { get; } = PrefabHelper.SoundPath(BulletHit + "Bone_1");

    /// <summary>
    /// Guns know only stone and bodies. What is made of steel or wood says so with its tag; the steel parts of a map have a layer.
    /// </summary>
    public static string On(SceneObject? struck, string sound)
    {
        if (struck == null || !sound.StartsWith(BulletHit, StringComparison.Ordinal))
            return sound;
        if (struck.Layer == SceneLayer.Metal || struck.Tag == "metal")
            return MetalHit;
        return struck.Tag == "board" ? BoardHit : sound;
    }

    /// <summary>One of the two recordings. It is chosen when the sound starts, since waiting requests are merged by their path.</summary>
    public static string AnyTake(string path) =>
        SecondTakes.TryGetValue(path, out var second) && Rand.Cosmetic.Value < 0.5f ? second : path;

    /// <summary>Signals and skills keep their pitch: their notes fit the music.</summary>
    public static float AnyPitch(string clip) => clip.Contains("hit_", StringComparison.OrdinalIgnoreCase)
        ? Rand.Cosmetic.Range(1 - PitchSpread, 1 + PitchSpread)
        : 1;
}

namespace Vyr.Rendering;

/// <summary>
/// Drives all particle systems of an effect. Those that the quality filter switched off, or that were destroyed, are skipped.
/// </summary>
internal static class Emitters
{
    public static void Play(ParticleSystem[] emitters)
    {
        foreach (var emitter in emitters)
            if (IsOn(emitter))
                emitter.Play(withChildren: false);
    }

    public static void Stop(ParticleSystem[] emitters)
    {
        foreach (var emitter in emitters)
            if (IsOn(emitter))
                emitter.Stop(withChildren: false);
    }

    public static bool AreDone(ParticleSystem[] emitters)
    {
        foreach (var emitter in emitters)
            if (emitter.IsAlive() && (emitter.IsPlaying || emitter.Count > 0))
                return false;
        return true;
    }

    private static bool IsOn(ParticleSystem emitter) => emitter.IsAlive() && emitter.Object.ActiveInTree;
}

namespace Engine;

/// <summary>Somebody who hears the scene. While none is switched on there is silence, and sources go on unheard.</summary>
public sealed class AudioListener : Component
{
    private static float volume = 1;
    private static int listening;

    /// <summary>Over everything that is heard, 0 to 1.</summary>
    public static float Volume
    {
        get => volume;
        set => volume = Math.Clamp(value, 0, 1);
    }

    public static bool IsAnyoneListening => listening > 0;

    protected internal override void WhenEnabled() => listening++;
    protected internal override void WhenDisabled() => listening--;

    internal static void Reset() => volume = 1;
}

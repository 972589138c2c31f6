namespace Engine;

/// <summary>Somebody who hears the scene. While none is switched on there is silence, and sources go on unheard.</summary>
public sealed class AudioListener : Component
{
    private static float _volume = 1;
    private static int _listening;

    /// <summary>Over everything that is heard, 0 to 1.</summary>
    public static float Volume
    {
        get => _volume;
        set => _volume = Math.Clamp(value, 0, 1);
    }

    public static bool IsAnyoneListening => _listening > 0;

    protected internal override void WhenEnabled() => _listening++;
    protected internal override void WhenDisabled() => _listening--;

    internal static void Reset() => _volume = 1;
}

namespace Engine;

/// <summary>While no listener is enabled the output is silent, but sources keep advancing.</summary>
public sealed class AudioListener : Component
{
    private static float volume = 1;
    private static int enabledCount;

    /// <summary>The master volume, 0 to 1.</summary>
    public static float Volume
    {
        get => volume;
        set => volume = Math.Clamp(value, 0, 1);
    }

    public static bool IsAnyEnabled => enabledCount > 0;

    protected internal override void WhenEnabled() => enabledCount++;
    protected internal override void WhenDisabled() => enabledCount--;

    internal static void Reset() => volume = 1;
}

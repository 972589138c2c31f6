using Vyr.App;

namespace Vyr.Rendering;

/// <summary>Drops a share of other fighters' optional effects, by the effect quality.</summary>
internal static class EffectThinning
{
    /// <summary>Always at High, two times in three at Medium, one time in three below.</summary>
    public static bool Keeps() => GameSettings.FXQuality switch
    {
        E_FXQuality.High => true,
        E_FXQuality.Medium => Rand.Cosmetic.Range(1, 100) % 3 != 0,
        _ => Rand.Cosmetic.Range(1, 100) % 3 == 0,
    };
}

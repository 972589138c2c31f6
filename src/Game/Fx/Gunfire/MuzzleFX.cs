namespace Vyr.Rendering;

public enum E_MuzzleID
{
    Default,
    Smoke,
}

/// <summary>A muzzle flash that shows for a few hundredths of a second, each time with another size and roll.</summary>
public sealed class MuzzleFX : Component
{
    internal const float ShortestFlashSeconds = 0.02f, LongestFlashSeconds = 0.05f;
    internal const int MaxRollDegrees = 50;

    public E_MuzzleID muzzleId;

    public void Play()
    {
        if (muzzleId != E_MuzzleID.Default)
            return;
        Show(Object, Rand.Cosmetic.Range(0f, MaxRollDegrees));
        CallLater(Rand.Cosmetic.Range(ShortestFlashSeconds, LongestFlashSeconds), Hide);
    }

    public void Hide() => Object.SetActive(false);

    internal static void Show(SceneObject flash, float rollDegrees)
    {
        flash.LocalScale = new(Rand.Cosmetic.Range(0.95f, 1.1f));
        flash.LocalEuler = flash.LocalEuler with { Z = rollDegrees };
        flash.SetActive(true);
    }
}

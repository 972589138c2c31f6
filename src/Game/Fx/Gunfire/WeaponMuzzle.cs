namespace Vyr.Rendering;

/// <summary>A pooled muzzle flash whose child named "Coroutine" flickers. Its pool advances it every frame.</summary>
public sealed class WeaponMuzzle : EccentricLODFilter
{
    private SceneObject? coroutine;
    private float elapsedTime;

    // Game time at which the child next blinks off; null while it doesn't flicker.
    private double? blinkAt;

    public override bool IsOver => blinkAt == null || elapsedTime > MuzzleFX.LongestFlashSeconds;

    protected override void WhenCreated()
    {
        base.WhenCreated();
        coroutine = FindFlicker(Object);
    }

    protected override void WhenDestroyed()
    {
        base.WhenDestroyed();
        coroutine = null;
    }

    public override void SetLOD(bool isOwner)
    {
        // A blink may have left it off; whether it shows is the quality filter's decision alone.
        coroutine?.SetActive(true);
        base.SetLOD(isOwner);
        blinkAt = coroutine is { ActiveSelf: true } ? NextBlink() : null;
        elapsedTime = 0;
    }

    public override void Advance(bool isOver)
    {
        if (blinkAt == null || coroutine == null)
            return;
        if (isOver)
        {
            blinkAt = null;
            return;
        }
        elapsedTime += Clock.FrameTime;
        if (Clock.PreciseGameTime < blinkAt)
        {
            MuzzleFX.Show(coroutine, Rand.Cosmetic.Range(0, MuzzleFX.MaxRollDegrees));
            return;
        }
        coroutine.SetActive(false);
        blinkAt = NextBlink() + Clock.FrameTime;
    }

    private static double NextBlink() =>
        Clock.PreciseGameTime + Rand.Cosmetic.Range(MuzzleFX.ShortestFlashSeconds, MuzzleFX.LongestFlashSeconds);

    private static SceneObject? FindFlicker(SceneObject node)
    {
        if (!node.ActiveSelf)
            return null;
        if (node.Name.Contains("Coroutine"))
            return node;
        foreach (var child in node.Children)
            if (FindFlicker(child) is { } found)
                return found;
        return null;
    }
}

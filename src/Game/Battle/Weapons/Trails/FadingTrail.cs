using Vyr.Rendering;

namespace Vyr.Battle.Weapons;

/// <summary>A line that a projectile draws: it stands at full strength for a while, then its material's tint fades out.</summary>
public abstract class FadingTrail : Component
{
    protected const string MainTexture = "_MainTex";

    protected LineRenderer lineRenderer = null!;

    // The template's tint. Read once: at a later spawn the material still holds the end of the last fade.
    private Color color;

    /// <summary>Level time of the spawn.</summary>
    public float initTimer { get; private set; }

    protected abstract float NoFadeDuration { get; }
    protected abstract float FadeDuration { get; }

    private float Age => Clock.LevelTime - initTimer;

    public bool IsVisible() => Age < NoFadeDuration + FadeDuration;

    protected override void WhenCreated()
    {
        FXRendererUtil.GetLineRenderer(Object, out lineRenderer!, false);
        color = lineRenderer.Material.GetColor(ShaderParamIDs._TintColor);
    }

    protected override void EachFrame()
    {
        if (Age > NoFadeDuration && FadeDuration > 0)
            Tint(color.WithAlpha(1 - (Age - NoFadeDuration) / FadeDuration));
    }

    protected void Restart()
    {
        initTimer = Clock.LevelTime;
        Tint(color);
    }

    /// <summary>A point behind the projectile, in the trail's own space.</summary>
    protected static Vector3 Behind(float distance) => new(0, 0, -distance);

    private void Tint(Color tint) => lineRenderer.Material.Set(ShaderParamIDs._TintColor, tint);
}

/*
 * Init draws a peak and an end distance for each flight, and Flash then turns the distance flown
 * into the alpha of the material's tint. Init must run before the first Flash, as it also reads
 * the colour whose alpha is replaced.
 */
using Vyr.Rendering;

namespace Vyr.Battle.Weapons;

/// <summary>A bullet's pulse of brightness over the first stretch of its flight.</summary>
public sealed class BulletFlash1 : Component
{
    public float startAlpha, peakAlpha, endAlpha;
    public float peakDistanceMin, peakDistanceMax;
    public float endDistanceMin, endDistanceMax;

    private LineRenderer lineRenderer = null!;
    private Color color;
    private float peakDistance, endDistance, distance;

    protected override void WhenCreated() => FXRendererUtil.GetLineRenderer(Object, out lineRenderer!, false);

    public void Init()
    {
        distance = 0;
        peakDistance = Rand.Cosmetic.Range(peakDistanceMin, peakDistanceMax);
        endDistance = Rand.Cosmetic.Range(endDistanceMin, endDistanceMax);
        color = lineRenderer.Material.GetColor(ShaderParamIDs._TintColor);
    }

    /// <summary>The bullet has flown <paramref name="delta"/> further.</summary>
    public void Flash(float delta)
    {
        if (distance > endDistance)
            return;
        distance += delta;
        // With the peak at 2, the end at 6 and alphas 0, 1 and 0.5, a distance of 1 gives 0.5 and
        // a distance of 4 gives 0.75.
        var alpha = distance < peakDistance
            ? Mathx.Lerp(startAlpha, peakAlpha, distance / peakDistance)
            : Mathx.Lerp(peakAlpha, endAlpha, Mathx.InverseLerp(peakDistance, endDistance, distance));
        lineRenderer.Material.Set(ShaderParamIDs._TintColor, color.WithAlpha(alpha));
    }
}

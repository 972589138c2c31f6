/*
 * The plain trail is a two-point line whose far end moves back as the bullet flies, with the base
 * class fading its tint. RushTrail replaces that per-frame fade with scrolling textures and a
 * pulsing width, and runs an endless routine that varies both. Its Despawn must be called to stop
 * that routine.
 */
using System.Collections;

namespace Vyr.Battle.Weapons;

/// <summary>A straight trail behind a bullet.</summary>
public class ProjectileTrail : FadingTrail
{
    /// <summary>Seconds.</summary>
    public float trailNoFadeDuration, trailFadeDuration;

    protected float trailLength;

    protected override float NoFadeDuration => trailNoFadeDuration;
    protected override float FadeDuration => trailFadeDuration;

    public virtual void Spawn(float distance)
    {
        Restart();
        trailLength = distance;
        lineRenderer.SetPoints([Vector3.Zero, Behind(trailLength)]);
    }

    /// <summary>For subclasses with a routine to stop; a plain trail has faded by now.</summary>
    public virtual void Despawn() { }

    public virtual void UpdateLength(float delta)
    {
        trailLength += delta;
        lineRenderer.SetPoint(1, Behind(trailLength));
    }
}

/// <summary>A trail that crawls and breathes instead of fading.</summary>
public sealed class RushTrail : ProjectileTrail
{
    private const string NoiseTexture = "_NoiseTex";
    private const float RepeatsPerUnit = 0.1f;

    public float scrollSpeed, pulseSpeed, maxWidth, minWidth;
    public float noiseSize = 1;
    public float animationDir = 1;

    private Routine? drift;

    public override void Spawn(float distance)
    {
        base.Spawn(distance);
        var material = lineRenderer.Material;
        // At 0.1 repeats per unit, a trail of 20 shows the texture twice, so longer trails aren't
        // stretched; the vertical scale is kept.
        material.SetTextureScale(MainTexture, material.TextureScale(MainTexture) with { X = trailLength * RepeatsPerUnit });
        material.SetTextureScale(NoiseTexture, new(trailLength * noiseSize * RepeatsPerUnit, noiseSize));
        StopRoutine(drift);
        drift = StartRoutine(ChoseAnimationParam(), nameof(ChoseAnimationParam));
    }

    public override void Despawn() => StopRoutine(drift);

    protected override void EachFrame()
    {
        var material = lineRenderer.Material;
        var scroll = animationDir * scrollSpeed;
        material.SetTextureOffset(MainTexture, material.TextureOffset(MainTexture) + new Vector2(Clock.FrameTime * scroll, 0));
        material.SetTextureOffset(NoiseTexture, new(-Clock.GameTime * scroll, 0));
        // A triangle wave from 0 to 1 and back: inputs 0, 1, 1.5 and 2 give 0, 1, 0.5 and 0. As
        // minWidth is a fraction of maxWidth, 0.3 and 2 keep the width between 0.6 and 2.
        var pingPong = 1 - MathF.Abs(MathF.Abs(Clock.GameTime * pulseSpeed) % 2 - 1);
        lineRenderer.StartWidth = lineRenderer.EndWidth = Math.Max(minWidth, pingPong) * maxWidth;
    }

    private IEnumerator ChoseAnimationParam()
    {
        while (true)
        {
            // Moves only a tenth of the way to a random target, so the scroll speed drifts without
            // jumping.
            animationDir = Mathx.Lerp(animationDir, Rand.Cosmetic.Range(0.5f, 1.5f), 0.1f);
            yield return null;
            minWidth = Mathx.Lerp(minWidth, Rand.Cosmetic.Range(0.1f, 1), 0.2f);
            yield return new WaitSeconds(2 * Rand.Cosmetic.Value);
        }
    }
}

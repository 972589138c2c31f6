using System.Collections;

namespace Vyr.Battle.Skills;

/// <summary>An animated aim line: its texture scrolls, noise drifts through it, and its width pulses.</summary>
public abstract class LaserIndicator : Indicator
{
    private const string MainTexture = "_MainTex";
    private const string NoiseTexture = "_NoiseTex";
    private const float RepeatsPerMetre = 0.1f;

    public float scrollSpeed;
    public float pulseSpeed;

    /// <summary>Metres.</summary>
    public float maxWidth;

    /// <summary>As a share of <see cref="maxWidth"/>.</summary>
    public float minWidth;

    public float noiseSize = 1;

    protected LineRenderer? lineRenderer;

    private float animationDir;
    private Routine? chooseAnimationCoroutine;

    public override void Show(bool show)
    {
        base.Show(show);
        StopRoutine(chooseAnimationCoroutine);
        chooseAnimationCoroutine = show ? StartRoutine(ChooseAnimationParam()) : null;
    }

    protected void Animate(LineRenderer line)
    {
        var scroll = animationDir * scrollSpeed;
        var surface = line.Material;
        surface.SetTextureOffset(MainTexture, surface.TextureOffset(MainTexture) + new Vector2(Clock.FrameTime * scroll, 0));
        surface.SetTextureOffset(NoiseTexture, new(-Clock.GameTime * scroll, 0));
        var pulse = 1 - Math.Abs(Clock.GameTime * pulseSpeed % 2 - 1);
        line.StartWidth = line.EndWidth = Math.Max(minWidth, pulse) * maxWidth;
    }

    /// <summary>Keeps the textures from stretching with the line.</summary>
    protected void TileTextures(LineRenderer line, float length)
    {
        var surface = line.Material;
        surface.SetTextureScale(MainTexture, surface.TextureScale(MainTexture) with { X = length * RepeatsPerMetre });
        surface.SetTextureScale(NoiseTexture, new(length * RepeatsPerMetre * noiseSize, noiseSize));
    }

    /// <summary>Lets the scroll rate and the least width wander.</summary>
    private IEnumerator ChooseAnimationParam()
    {
        while (true)
        {
            animationDir = Mathx.Lerp(animationDir, Rand.Cosmetic.Range(0.5f, 1.5f), 0.1f);
            yield return null;
            minWidth = Mathx.Lerp(minWidth, Rand.Cosmetic.Range(0.1f, 1), 0.2f);
            yield return new WaitSeconds(2 * Rand.Cosmetic.Value);
        }
    }
}

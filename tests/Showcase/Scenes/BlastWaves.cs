/*
 * Opens an arena and lets timers send ripples and flashes through two filters on one object: the
 * battle's own, and a stand-alone one that is added beside it.
 */
namespace Showcase.Scenes;

/// <summary>The post effects of explosions: shockwave distortion, and now and then a flashbang.</summary>
public sealed class BlastWaves : IShowcaseScene
{
    /// <summary>
    /// HeightFog sends this same wave, so a change here alters that scene too.
    /// </summary>
    internal static readonly S_WaveParams Wave = new(radius: 0.5f, amplitude: 1, frequency: 20, speed: 1.3f, duration: 0.6f, delay: 0);

    public string About => "the battle's image filter: ripples of explosions and a flashbang; on the left, the stand-alone wave filter";

    public void Open()
    {
        var fighter = Arena.Open(Arena.OldHarbour, new(3.5f, 0, 1.5f)).Get<Animator>()!;
        var filter = SSVGBasedPostFX.Instance!;
        // Keeping both coordinates between 0.3 and 0.7 leaves the left edge to the stand-alone
        // filter, whose waves start at 0.2.
        fighter.CallEvery(0, 0.8f, () => filter.EmitExplosionWave(new(Rand.Range(0.3f, 0.7f), Rand.Range(0.3f, 0.7f)), Wave));
        var chained = filter.Object.Add<PostFXExplosion>();
        fighter.CallEvery(0.4f, 2, () => chained.EmitExplosionWave(new(0.2f, 0.5f), Wave));
        fighter.CallEvery(3, 6, () => filter.SpawnFlashbang(Color.White, 1, 2));
    }
}

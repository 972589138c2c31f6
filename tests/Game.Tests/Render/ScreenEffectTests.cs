namespace Vyr.Tests;

public sealed class ScreenEffectTests : IDisposable
{
    private readonly World world = new();

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(0.075f, 2, 0.5f)]
    [InlineData(1, 2, 1)]
    [InlineData(1.5f, 2, 0.5f)]
    [InlineData(3, 2, 0)]
    [InlineData(0, 0, 0)]
    public void AFlashRisesHoldsAndFalls(float age, float duration, float strength) =>
        Assert.Equal(strength, SSVGBasedPostFX.FlashBangFunc(age, 0.15f, duration), 1e-4f);

    [Theory]
    [InlineData(E_GraphicsQuality.Good, false)]
    [InlineData(E_GraphicsQuality.Beautiful, true)]
    public void WithoutALookOfItsOwnTheFilterRunsOnlyWhileAnEffectLasts(E_GraphicsQuality quality, bool runsAlways)
    {
        var filter = Filter(quality);
        Assert.Equal(runsAlways, filter.Enabled);

        filter.SpawnFlashbang(Color.White, 1, 2);
        filter.EmitExplosionWave(new(0.5f), new(1, 1, 20, 1, duration: 1, delay: 0));
        World.Run(30);
        Assert.True(filter.Enabled);
        Assert.True(filter.SimulatingGlow);
        Assert.False(filter.SimulatingWave);
        World.Run(32);
        Assert.Equal(runsAlways, filter.Enabled);
    }

    [Fact]
    public void GlowEmittersLeaveTheRegistryAndTheirIdsAreNotReused()
    {
        var first = new SceneObject("lamp").Add<ScreenSpaceGlowEmitter>();
        SceneObject.DestroyNow(first.Object);
        var second = new SceneObject("lamp").Add<ScreenSpaceGlowEmitter>();

        Assert.Equal([second], ScreenSpaceGlowEmitter.Instances);
        Assert.Equal(first.InstanceID + 1, second.InstanceID);
    }

    [Fact]
    public void ExplosionsInViewRippleWhereTheyAreFourAtATime()
    {
        var waves = Filter(E_GraphicsQuality.Good).Waves.Active;
        new SceneObject("manager").Add<ExplosionFXMgr>();
        Assert.False(Explode(new(90, 0, 0)));
        Assert.Empty(waves);

        for (var i = 0; i < 5; i++)
            Assert.True(Explode(Mathx.Up));
        Assert.Equal([3, 2, 1, 0], waves.Select(wave => wave.slotIdx));
        BattleRig.AssertNear(new(0.5f, 0.5f, 0), new(waves[0].center, 0));

        World.Run(17);
        Explode(Mathx.Up);
        Assert.Single(waves);

        static bool Explode(Vector3 at) => new SceneObject("blast") { Position = at }.Add<ShockwaveExplosion>().StartToPlay();
    }

    [Fact]
    public void ADelayedWaveKeepsItsSlotForLonger()
    {
        var filter = new SceneObject("eye").Add<Camera>().Object.Add<PostFXExplosion>();
        filter.EmitExplosionWave(new(0.5f), new(1, 1, 20, 1, duration: 1, delay: 0));
        filter.EmitExplosionWave(new(0.5f), new(1, 1, 20, 1, duration: 1, delay: 0.5f));
        World.Run(18);
        Assert.Equal(1, filter.ActiveEffects);
        World.Run(4);
        Assert.Equal(0, filter.ActiveEffects);
    }

    [Theory]
    [InlineData(E_FXQuality.Low, "Base Base_Only Plain")]
    [InlineData(E_FXQuality.Medium, "Mid Mid_Only Base Plain")]
    [InlineData(E_FXQuality.High, "Adv_Mid Mid Base Plain")]
    public void EachTierShowsItsPartsAlsoAfterThePlayerHadTheEffectInFull(E_FXQuality tier, string shown)
    {
        GameSettings.FXQuality = tier;
        var once = Effect<LODFilter>();
        var pooled = Effect<EccentricLODFilter>();
        pooled.SetLOD(isOwner: true);
        World.Run(1);
        Assert.Equal(shown, Shown(once));
        Assert.Equal("Adv_Mid Mid Base Plain", Shown(pooled));
        pooled.SetLOD(isOwner: false);
        Assert.Equal(shown, Shown(pooled));

        static string Shown(LODFilter filter) =>
            string.Join(' ', filter.Object.Children.Where(part => part.ActiveInTree).Select(part => part.Name));

        static T Effect<T>() where T : LODFilter, new()
        {
            var root = new SceneObject("Advance");
            foreach (var name in "Adv_Mid Mid Mid_Only Base Base_Only Plain".Split(' '))
                _ = new SceneObject(name, root);
            return root.Add<T>();
        }
    }

    private static SSVGBasedPostFX Filter(E_GraphicsQuality quality)
    {
        GameSettings.GraphicsQuality = quality;
        BattleRig.Make();
        World.Run(1);
        return SSVGBasedPostFX.Instance!;
    }
}

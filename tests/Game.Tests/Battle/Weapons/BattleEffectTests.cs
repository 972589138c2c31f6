/*
 * Checks that effects in a battle last as long as they should and can be used again: pooled
 * particles, trails, smoke, flames and a test gun. FiringRange supplies the scene, the clock
 * behind Run and the template pools. Tests of pooled effects register the template "puff" first
 * and then look at how many copies were made and how many lie free. Several go through two uses,
 * since faults of reuse show in the second.
 */
namespace Vyr.Tests;

public sealed class BattleEffectTests : FiringRange
{
    /// <summary>
    /// Emits for 0.1 seconds particles that live 0.4, so the last one is gone after 0.5.
    /// </summary>
    private const string Puff = "ParticleSystem\n    duration 0.1\n    rate 100\n    lifeTime 0.4";

    [Fact]
    public void AFullGunfirePoolReusesItsOldestInstanceAndKeepsThemAll()
    {
        var copies = Pool("puff", Puff + "\n  PoolableParticleRecycle\n");
        // An earlier use as a performance leaves a pool path on the instance.
        var used = BattleDataMgr.instance!.cache!.GetSceneEffect("puff")!.Get<PoolableParticleRecycle>()!;
        // With a path set, an instance goes back to the shared pool when it is done. The gunfire
        // pool must keep its instances even so.
        used.path = "Effects/puff";
        used.DestroyOrReturnPool();

        var pool = new EccentricFXPool { PrefabPath = "Effects/puff" };
        pool.Init(3);
        for (var x = 0; x < 4; x++)
            pool.Play(new(x, 0, 0), Vector3.UnitY, isOwner: true);
        // Three instances for four shots: the one at x = 0 is the oldest and moves to x = 3.
        Assert.Equal([1, 2, 3], Scene.All<ParticleSystem>().Select(puff => puff.Object.Position.X).Order());
        Run(1);
        pool.Update();
        Assert.Empty(Scene.All<ParticleSystem>());
        // The finished puffs are inactive and so missing from the scene's list, yet none was
        // handed back. Three made in all means that the used copy was taken up again.
        Assert.Equal((3, 0), (copies.Made, copies.Free.Count));
    }

    [Theory]
    [InlineData(0, 0.5)]
    [InlineData(2, 2)]
    public void AnEffectReturnsAfterItsTimeOrElseWithItsLastParticle(float returnTime, double lasts)
    {
        var copies = Pool("puff", Puff);
        Run(20, frame: 0.5); // a first use must not catch up with the time since start-up
        for (var use = 0; use < 2; use++)
        {
            var effect = Start(returnTime);
            Run(lasts - 0.1);
            Assert.True(effect.Object.ActiveInTree);
            Run(0.2);
            // One free copy after the second use as well shows that the same instance served
            // twice.
            Assert.Single(copies.Free);
        }
    }

    [Fact]
    public void AnEffectThatWasHiddenGoesOnWhereItWouldBeByNow()
    {
        Pool("puff", Puff);
        var effect = Start(returnTime: 0);
        effect.Object.SetActive(false);
        Run(0.3);
        effect.Object.SetActive(true);
        Run(0.02);
        // The 0.3 seconds out of sight count: a paused effect would stand near 0.02.
        Assert.InRange(effect.Get<ParticleSystem>()!.Time, 0.3f, 0.36f);
    }

    [Fact]
    public void AReusedTrailStartsAtFullStrengthAgain()
    {
        var line = new SceneObject("Trail").Add<LineRenderer>();
        line.Material.Set(ShaderParamIDs._TintColor, Color.White);
        var trail = line.Object.Add<ProjectileTrail>();
        // Full strength for 0.2 seconds, then 0.2 of fading: at 0.3 half is left, and at 0.5 the
        // trail is gone.
        trail.trailNoFadeDuration = trail.trailFadeDuration = 0.2f;
        for (var use = 0; use < 2; use++)
        {
            trail.Spawn(3);
            Assert.Equal(1, line.Material.GetColor(ShaderParamIDs._TintColor).A);
            Run(0.3);
            Assert.Equal(0.5f, line.Material.GetColor(ShaderParamIDs._TintColor).A, 0.01f);
            Run(0.2);
            Assert.False(trail.IsVisible());
        }
    }

    [Fact]
    public void AContrailFadesOnlyAfterItsLastUpdate()
    {
        var line = new SceneObject("Contrail").Add<LineRenderer>();
        var smoke = line.Object.Add<SmokeContrailFX>();
        smoke.fadeDurationMin = smoke.fadeDurationMax = 0.2f;
        smoke.Spawn(Vector3.Zero, maxLength: 5, Clock.LevelTime, shootTime: 0.1f);
        // Six updates over 0.6 seconds, three times the fading time, must keep the smoke alive
        // because each one starts the wait afresh.
        for (var length = 4; length < 10; length++)
        {
            Run(0.1);
            smoke.UpdatePosition(Vector3.Zero, length, hitted: false);
        }
        Run(0.1);
        // 0.1 seconds after the last update half of the 0.2 is used up; 0.12 more make 0.22, and
        // the smoke is gone.
        Assert.Equal((true, 9), (smoke.IsVisible(), line.Points[1].Z));
        Assert.Equal(0.5f, line.EndColor.A, 0.01f);
        Run(0.12);
        Assert.False(smoke.IsVisible());
    }

    [Theory]
    [InlineData(CollisionUtil.Default, false)]
    [InlineData(0, true)]
    public void FlamesStopAtTheLayersOfTheirMask(int mask, bool passes)
    {
        // The wall reaches from x = 2.8 to 3.2, so flames whose bounds pass 3.2 have gone through
        // it.
        Solid("wall", 3).Get<BoxCollider>()!.Size = new(0.4f, 20, 20);
        var flame = new SceneObject("Flame") { Position = new(0, 1, 0), Euler = new(0, 90, 0) }.Add<ParticleSystem>();
        flame.Speed = new(14);
        flame.CollisionMask = mask;
        Run(0.8);
        Assert.Equal(passes, flame.WorldBounds.Max.X > 3.2f);
    }

    [Fact]
    public void TheTestGunRunsDryReloadsAndSwitchesToSingleShots()
    {
        var gun = new SceneObject("Gun").Add<GunScript>();
        gun.auto = gun.semiAutomatic = true;
        gun.fireRate = 20;
        gun.clipSize = 5;
        Hold(Key.MouseLeft);
        Assert.True(gun.outOfAmmo);
        Hold(Key.R);
        Hold(Key.Q);
        Hold(Key.MouseLeft);
        // A second of holding the button emptied the clip before; after Q it costs one round of
        // the five.
        Assert.Equal(4, gun.bulletsLeft);

        static void Hold(Key key)
        {
            InputFeed.Press(key);
            Run(1);
            InputFeed.Release(key);
            Run(0.1);
        }
    }

    private static PoolableParticleRecycle Start(float returnTime)
    {
        // The plain puff template has no recycler, so a new copy gets one here, while a reused
        // copy keeps its own. The path must be set before playing so that the effect finds its way
        // back to the pool.
        var effect = BattleDataMgr.instance!.cache!.GetSceneEffect("puff")!.GetOrAdd<PoolableParticleRecycle>();
        effect.ReturnTime = returnTime;
        effect.path = "Effects/puff";
        effect.StartToPlay();
        return effect;
    }
}

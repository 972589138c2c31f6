using static Vyr.Battle.Weapons.E_ProjectileType;

namespace Vyr.Tests;

public sealed class ProjectileTests : FiringRange
{
    [Theory]
    [InlineData(Rifle, E_SkillTargetCamp.Enemy, "enemy")]
    [InlineData(Rifle, E_SkillTargetCamp.Friend, "mate")]
    [InlineData(NormalStraight, E_SkillTargetCamp.Ignore, "mate")]
    [InlineData(NormalStraight, E_SkillTargetCamp.Enemy, "enemy")]
    [InlineData(StraightFlyBack, E_SkillTargetCamp.Enemy, "enemy")]
    public void APredictedShotStopsAtTheFirstLivingFighterOfItsTargetCamp(E_ProjectileType type, E_SkillTargetCamp camp, string struck)
    {
        LineUp();
        var shot = Shot(type);
        shot.skillTargetCamp = camp;
        Shots.SpawnProjectile(Shooter, shot, doVisibleTest: false);
        Assert.Empty(Hits);
        Run(3);
        Assert.Equal([struck], Hits);
        Assert.Empty(Shots.ActiveProjectiles);
    }

    [Theory]
    [InlineData(typeof(ProjectileCheap), "enemy wall")]
    [InlineData(typeof(ProjectileSniper), "enemy wall")]
    [InlineData(typeof(ProjectileGun1), "enemy wall")]
    [InlineData(typeof(ProjectileRifle), "enemy wall")]
    [InlineData(typeof(ProjectileBullet), "enemy")]
    [InlineData(typeof(ProjectileBullet1), "enemy")]
    [InlineData(typeof(ProjectileLaser), "enemy")]
    public void ASteppedShotReportsEachHitOnceAndEnds(Type kind, string struck)
    {
        LineUp();
        var settings = Shot(None);
        var shot = (Projectile)new SceneObject("Shot").Add(kind);
        shot.Init(Shooter, settings.launchPos, settings.launchDirection, settings, 0, emitLight: false);
        for (var step = 0; step < 200 && !shot.IsFinished(); step++)
            shot.Advance();
        Assert.True(shot.IsFinished());
        Assert.Equal(struck, string.Join(' ', Hits));
    }

    [Fact]
    public void AFastShotReportsEverythingThatItPassedBeforeItsFinalHit()
    {
        foreach (var x in new[] { 1, 2, 3 })
            Solid($"bush{x}", x, SceneLayer.BulletPenetrate);
        Solid("wall", 4);
        Shots.SpawnProjectile(Shooter, Shot(Rifle, speed: 500), doVisibleTest: false);
        Run(0.1);
        Assert.Equal(["bush1", "bush2", "bush3", "wall"], Hits);
    }

    [Fact]
    public void AHitReceiverMayResetTheManagerInMidStep()
    {
        Solid("wall", 4).WhenHit += _ => Shots.Reset();
        for (var i = 0; i < 3; i++)
            Shots.SpawnProjectile(Shooter, Shot(Rifle), doVisibleTest: false);
        Run(0.5);
        Assert.Equal(["wall"], Hits);
        Assert.Empty(Shots.ActiveProjectiles);
        Assert.Empty(Scene.All<Projectile>());
    }

    [Theory]
    [InlineData(Rifle)]
    [InlineData(NormalStraight)]
    [InlineData(StraightFlyBack)]
    [InlineData(MissileNav)]
    public void AShotWithoutSpeedStillEnds(E_ProjectileType type)
    {
        Shots.SpawnProjectile(Shooter, Shot(type, speed: 0), doVisibleTest: false);
        Run(11, frame: 0.1);
        Assert.Empty(Shots.ActiveProjectiles);
    }

    [Fact]
    public void AFanHasOnePelletInEachSlotAndNoneOutOfView()
    {
        var fan = Shot(E_ProjectileType.Shotgun);
        fan.projectilesNum = 5;
        fan.dispersion = 50;
        Shots.SpawnProjectile(Shooter, fan, doVisibleTest: true);
        var slots = Shots.ActiveProjectiles.Select(pellet => (int)MathF.Floor((Mathx.DeltaAngle(90, pellet.Object.Euler.Y) + 25) / 10));
        Assert.Equal([0, 1, 2, 3, 4], slots);

        fan.launchPos = new(100, 1, 0);
        Shots.SpawnProjectile(Shooter, fan, doVisibleTest: true);
        Assert.Equal(5, Shots.ActiveProjectiles.Count);
    }

    [Theory]
    [InlineData(MissileNav, 12, 0)]
    [InlineData(TargetTracer, 6, 7)]
    public void AGuidedShotExplodesOnceAtItsDestinationAtAnyFrameRateAndOnReuse(E_ProjectileType type, float x, float z)
    {
        var shot = Shot(type, speed: 20);
        shot.effectPerformance = Blast;
        shot.targets = [Fighter("enemy", camp: 2, x, z).agentLogicData!];
        for (var launch = 0; launch < 2; launch++)
        {
            Shots.SpawnProjectile(Shooter, shot, doVisibleTest: false);
            while (Shots.ActiveProjectiles.Count > 0)
                World.Run(1, 0.004);
            Assert.InRange(Vector3.Distance(Assert.Single(Blasts).Object.Position, new(x, 0, z)), 0, 1.01f);
            Run(2);
        }
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 5)]
    public void AMotorWithoutFuelStopsOrLetsItsRigidBodyCoast(bool isRigid, float speedAfterwards)
    {
        var missile = new SceneObject("Missile") { Position = new(0, 100, 0) };
        if (isRigid)
            missile.Add<RigidBody>();
        var motor = missile.Add<MissileController>();
        motor.IsUseRigidBody = isRigid;
        motor.Force = 10;
        motor.FuelConsumption = 2;
        motor.FuelRemaining = 1;
        Run(0.6);
        var burntOutAt = missile.Position.Z;
        Assert.True(burntOutAt > 1 && !motor.IsAccelerating);
        Run(1);
        Assert.Equal(speedAfterwards, missile.Position.Z - burntOutAt, 0.3f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AKickedMissileHoldsItsCourseThenWobblesBackAndReportsOnce(bool withinTurnRate)
    {
        var missile = new SceneObject("Missile") { Position = new(0, 100, 0) };
        missile.Add<MissileController>().MaxRotation = 10;
        var disperse = missile.Add<Disperse>();
        disperse.Delay = 0.2f;
        disperse.ConsiderController = withinTurnRate;
        var reports = 0;
        disperse.Fired += (_, _) => reports++;
        Run(0.06);
        var kicked = missile.Rotation;
        Assert.InRange(missile.Forward.Y, 0.25f, 0.87f);
        Run(0.1);
        Assert.Equal(kicked, missile.Rotation);

        Run(1.2);
        if (withinTurnRate)
            Assert.InRange(Mathx.Angle(kicked.Rotate(Mathx.Forward), missile.Forward), 1, 10.5f);
        else
            Assert.InRange(Mathx.Angle(Mathx.Euler(0, 15, 0).Rotate(Mathx.Forward), missile.Forward), 0, 15);
        Assert.Equal(1, reports);
        Assert.Null(missile.Get<Disperse>());
    }

    [Fact]
    public void ABeamStepsThroughItsFramesUntilItIsDespawned()
    {
        var line = new SceneObject("Beam").Add<LineRenderer>();
        line.SharedMaterial = new(Shader.Plain);
        var beam = line.Object.Add<BeamTrail>();
        beam.animFrames = 4;
        beam.frameStep = 0.1f;
        beam.Spawn();
        List<float> shown = [Frame()];
        for (var frame = 0; frame < 50; frame++)
        {
            Run(0.02);
            if (Frame() != shown[^1])
                shown.Add(Frame());
        }
        Assert.InRange(shown.Count, 8, 11);
        Assert.Equal(shown.Select((_, step) => (shown[0] + step) % 4), shown);
        beam.Despawn();
        Run(0.2);
        Assert.Equal(shown[^1], Frame());

        float Frame() => line.Material.TextureOffset("_MainTex").Y * 4;
    }

    [Fact]
    public void AWorldTrailKeepsTheCornersThatAreAddedToIt()
    {
        var line = new SceneObject("Trail").Add<LineRenderer>();
        line.SharedMaterial = new(Shader.Plain);
        var trail = line.Object.Add<BeamTrail1>();
        Vector3 head = new(9, 1, 0), first = new(4, 1, 2), second = new(2, 1, -2);
        trail.Init(Vector3.Zero);
        trail.UpdatePos(head);
        trail.AddPos(first);
        trail.AddPos(second);
        Assert.Equal([head, first, second, second], line.Points);
    }

    [Fact]
    public void AGrenadeFliesOverAWallAndItsBlastSparesFriendsAndTheDead()
    {
        DamageManager.Create();
        Solid("wall", 3);
        Fighter("enemy", camp: 2, x: 10);
        Fighter("mate", camp: 1, x: 11);
        Fighter("dead", camp: 2, x: 12).HandleAction(new AgentActionDeath());
        Fighter("far", camp: 2, x: 15);
        var grenade = Shot(E_ProjectileType.Grenade);
        grenade.effectPerformance = Blast;
        grenade.effectRadius = 2;
        Shots.SpawnProjectile(Shooter, grenade, doVisibleTest: false);
        Run(0.4);
        Assert.Equal(["enemy"], Hits);
        Assert.Equal(0, Vector3.Distance(Shooter.Position + new Vector3(12, 0, 0), Assert.Single(Blasts).Object.Position), 0.01f);
    }

    [Theory]
    [InlineData(0.01)]
    [InlineData(0.05)]
    public void ABallisticGrenadeBurnsItsFuseInGameTime(double frame)
    {
        var grenade = new SceneObject("Grenade").Add<ProjectileGrenade>();
        grenade.Init(Shooter, Vector3.UnitY, Vector3.UnitX, Shot(None, speed: 2), 0, emitLight: false);
        Run(4.9, frame);
        Assert.False(grenade.IsFinished());
        Run(0.2, frame);
        Assert.True(grenade.IsFinished());
        Assert.Equal(10, grenade.Position.X, 0.11f);
    }

    [Fact]
    public void ADelayedPerformanceComesOnceInItsCampsColourAlsoAcrossTheWrapOfTheRoomClock()
    {
        Now = uint.MaxValue - 100;
        Shots.AddDelayCallPerformance(Vector3.One, Now, 250, Blast, isSelf: false, isHostile: true);
        Now += 249;
        Run(0.04);
        Assert.Empty(Blasts);
        Now += 1;
        Run(0.1);
        var blast = Assert.Single(Blasts).Object;
        Assert.Equal(Vector3.One, blast.Position);
        Assert.Equal(Color.Hex("FF0000"), blast.Get<ParticleSystem>()!.Color);
    }

    [Fact]
    public void AimAssistKeepsItsTargetWhileThatStaysInTheSector()
    {
        var assist = Shooter.Object.Add<ComponentAutoDetect>();
        Fighter("mate", camp: 1, x: 3);
        var first = Fighter("first", camp: 2, x: 8, z: 5);
        var second = Fighter("second", camp: 2, x: 8);
        Agent? target = null;
        Assert.Equal(second, Lock());
        first.Object.Position = new(5, 0, 0);
        Assert.Equal(second, Lock());
        second.Object.Position = new(10.1f, 0, 0);
        Assert.Null(Lock());
        Assert.Equal(first, Lock());

        Agent? Lock()
        {
            assist.LockTarget(ref target, Vector3.UnitY, Vector3.UnitX, lockRange: 10, weakLockAngle: 6, projectilePass: 0);
            return target;
        }
    }

    private void LineUp()
    {
        Fighter("dead", camp: 2, x: 1.5f).HandleAction(new AgentActionDeath());
        Fighter("mate", camp: 1, x: 3);
        Fighter("enemy", camp: 2, x: 5);
        Solid("wall", 8);
    }
}

namespace Vyr.Tests;

/// <summary>The real guns, effects and sounds, in the hands of real fighters.</summary>
public sealed class SceneGunTests : FighterStage
{
    private const string Sounds = "Audios/SoundEffect/SceneEntities/";
    private const float WallZ = 3;

    private static readonly Vector3 Stand = new(4, 0, -2);

    [Fact]
    public void EveryOutfitsGunSoundsStrikesAWallAndMakesNoGarbage()
    {
        Wall(new(Stand.X, 2, WallZ + 0.5f), new(6, 4, 1));
        foreach (var skin in SkinCfgMgr.instance.ItemTable.Values)
        {
            var fighter = Shooter(skin.HeroId, skin.Id);
            var weapons = Weapons(fighter);
            var gun = weapons.GetCurrentGun()!;
            weapons.OnFire();
            Assert.True(gun.Get<AudioSource>()!.IsPlaying, $"{gun.Name} is silent");
            Run(0.3);
            var impact = PrefabHelper.GetPrefabNameByPerformanceId(gun.projectileSettings.hitPerformance)!;
            Assert.True(Effects(impact).Any(effect => MathF.Abs(effect.Position.Z - WallZ) < 0.05f), $"{gun.Name} shows no impact");

            var bytes = WarmBurstBytes(weapons.OnFire);
            Assert.True(bytes == 0, $"{gun.Name} allocates {bytes} bytes in a burst");
            fighter.RecycleModel();
            Run(2);
        }
    }

    [Fact]
    public void ATurretFiresAlongItsMuzzleWithoutGarbageAndLobsOntoTheGround()
    {
        const int Turret = 330001;
        var weapon = Machine(Turret, Stand).model!.Get<ComponentTurretWeapon>()!;
        Run(0.1);
        weapon.OnFire();
        var shot = Assert.Single(ProjectileManager.Instance!.ActiveProjectiles);
        Assert.InRange(Mathx.Angle(weapon.ShootDir, shot.Direction), 0, 0.1f);
        Assert.True(weapon.Get<AudioSource>()!.IsPlaying);
        Assert.Equal(0, WarmBurstBytes(weapon.OnFire));

        const int LobbedGrenade = 520001;
        var lob = weapon.ModifyProjectile(LobbedGrenade)!;
        weapon.ModifyLaunchParam(Vector3.UnitZ, ratio: 0.5f);
        var landing = MathLib.ComputeParabolaEnd(lob.launchPos, lob.launchDirection * lob.speed, Physics.Gravity, lob.launchTime);
        Assert.Equal(0, Vector3.Distance(landing, Utils.NewY(lob.launchPos, 0) + Vector3.UnitZ * (lob.attackRange / 2)), 0.02f);
    }

    [Fact]
    public void AShotgunShowsFourOrFivePellets()
    {
        const int Cog = 300004, ItsShotgun = 3000041;
        var gun = Weapons(Shooter(Cog, ItsShotgun)).GetCurrentGun()!;
        var shown = new HashSet<int>();
        for (var shot = 0; shot < 20; shot++)
        {
            gun.SpawnProjectile(gun.ShootPos, gun.ShootDir, 1);
            shown.Add(ProjectileManager.Instance!.ActiveProjectiles.Count);
            Run(2);
        }
        Assert.Equal([4, 5], shown.Order());
    }

    [Fact]
    public void AMuzzleInsideAWallSpendsItsBulletButLaunchesNothing()
    {
        var fighter = Shooter();
        var gun = Weapons(fighter).GetCurrentGun()!;
        var bullets = gun.BulletsRemain;
        Wall(gun.ShootPos, new(0.3f));
        Weapons(fighter).OnFire();
        Assert.Equal(bullets - 1, gun.BulletsRemain);
        Assert.Empty(ProjectileManager.Instance!.ActiveProjectiles);
    }

    [Fact]
    public void GunsThatADeadFighterDroppedAreBackInHandAfterTheRespawn()
    {
        var fighter = Shooter(Juno);
        WeaponBase[] guns = [Weapons(fighter).LeftHandWeapon!, Weapons(fighter).RightHandWeapon!];
        var hands = guns.Select(gun => gun.Object.Parent).ToArray();
        fighter.ActionAdd(AgentActionFactory.Create<AgentActionDeath>());
        Run(1.5);
        Assert.All(guns, gun => Assert.InRange(gun.Position.Y, -0.1f, 0.5f));
        fighter.ActionAdd(AgentActionFactory.Create<AgentActionReborn>());
        Run(1.5);
        Assert.Equal(hands, guns.Select(gun => gun.Object.Parent));
        Assert.All(guns, gun => Assert.True(gun is { IsVisible: true, IsDropped: false }));
    }

    [Fact]
    public void SoundsInViewStartOnePerFrameAndEqualOnesOnlyOnce()
    {
        Run(3);
        var audio = BattleAudioManager.Instance!;
        foreach (var name in new[] { "hit_arc", "hit_fire", "hit_arc" })
            audio.SoundPlay(Sounds + name, Vector3.Zero);
        audio.SoundPlay(Sounds + "hit_flash", new(200, 0, 0));
        foreach (var expected in new[] { 1, 2, 2 })
        {
            Run(FrameSeconds);
            Assert.Equal(expected, audio.Object.GetAllInChildren<AudioSource>().Count(source => source.IsPlaying));
        }
    }

    [Fact]
    public void ARepeatIsHeardOnlyAfterAWhileOrWhenItIsLouder()
    {
        Run(3);
        string[] heard = [PlayFor("hit_arc", 0.6f), PlayFor("hit_arc", 0.6f), PlayFor("hit_arc", 1), PlayFor("hit_arc", 0.6f)];
        Assert.Equal(["hit_arc", "", "hit_arc", ""], heard);
        Run(0.1);
        Assert.Equal("hit_arc", PlayFor("hit_arc", 0.6f));
    }

    /// <returns>The sound that started in the next frame.</returns>
    private static string PlayFor(string name, float volume)
    {
        var audio = BattleAudioManager.Instance!;
        var before = audio.LastAudioSource;
        audio.SoundPlay(Sounds + name, Vector3.Zero, volume);
        return Started(before);
    }

    private static string Started(AudioController? before)
    {
        Run(FrameSeconds);
        var last = BattleAudioManager.Instance!.LastAudioSource;
        return last == before ? "" : Path.GetFileName(last!.Name);
    }

    [Theory]
    [InlineData("SceneEntities/drum", "Metal")]
    [InlineData("SceneEntities/crate", "Board")]
    [InlineData("SceneEntities/box_medkit", "Stone")]
    [InlineData("Monster/boss_crane", "Metal")]
    public void ABulletSoundsOfWhatItStrikes(string template, string surface)
    {
        const int RifleHit = 130114;
        Run(3);
        var struck = Asset.Load<Template>(template)!.Instantiate(null);
        BattleFXMgr.Instance!.RaycastHit(struck, Vector3.Zero, Vector3.UnitZ, 0, 0, E_ProjectileType.Rifle, RifleHit);
        Assert.StartsWith($"sound_Hit_{surface}_", Started(BattleAudioManager.Instance!.LastAudioSource));
    }

    [Theory]
    [InlineData(Nova, "Flesh")]
    [InlineData(Atlas, "Metal")]
    public void AMechaIsNotMadeOfFlesh(int hero, string surface)
    {
        const int RifleHitOnABody = 130117;
        Run(3);
        var fighter = (AgentHuman)Remote(Stand, heroId: hero).agent!;
        PrefabHelper.instance.CastEffectOnAgent(fighter, RifleHitOnABody);
        Assert.StartsWith($"sound_Hit_{surface}_", Started(BattleAudioManager.Instance!.LastAudioSource));
        Assert.NotNull(fighter.Get<ComponentPlayerSound>()!.soundSetup.hitTaken);
    }

    [Fact]
    public void TheShotsOfABurstDifferALittleInPitch()
    {
        var weapons = Weapons(Shooter());
        var source = weapons.GetCurrentGun()!.Get<AudioSource>()!;
        var pitches = new List<float>();
        for (var shot = 0; shot < 8; shot++)
        {
            weapons.OnFire();
            pitches.Add(source.Pitch);
            Run(0.1);
        }
        Assert.All(pitches, pitch => Assert.InRange(pitch, 0.95f, 1.05f));
        Assert.True(pitches.Max() - pitches.Min() > 0.01f, string.Join(", ", pitches));
    }

    [Fact]
    public void TheMusicSettingScalesEachLayerOnce()
    {
        var audio = BattleAudioManager.Instance!;
        audio.BGMPlay("Audios/BGM/bgm_battle", 1);
        audio.BattleBGMPlay("Audios/BGM/bgm_danger", 0);
        audio.setBgmVolume(0.8f);
        Assert.Equal((0.8f, 0), (audio.BGMAudioSource!.Volume, audio.BattleBGMAudioSource!.Volume));
        audio.BattleBGMSetVolume(0.5f);
        Assert.Equal(0.4f, audio.BattleBGMAudioSource.Volume);
    }

    private static ComponentWeaponsProxy Weapons(BaseObject fighter) => fighter.model!.Get<ComponentWeaponsProxy>()!;

    private static IEnumerable<SceneObject> Effects(string name) =>
        Scene.All<EccentricLODFilter>().Select(effect => effect.Object).Where(effect => effect.Name.StartsWith(name));

    /// <summary>Aims along +z; the test pulls its trigger.</summary>
    private static ServerCharacter Shooter(int hero = Nova, int skin = 0)
    {
        var fighter = Remote(Stand, heroId: hero, skinId: skin);
        Run(0.1);
        fighter.IsFiring = true;
        fighter.FireDir = Vector3.UnitZ;
        return fighter;
    }

    /// <summary>The first bursts fill the pools.</summary>
    private static long WarmBurstBytes(Action fire)
    {
        var bytes = BurstBytes(fire);
        for (var burst = 0; burst < 4 && bytes > 0; burst++)
            bytes = BurstBytes(fire);
        return bytes;
    }

    private static long BurstBytes(Action fire)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var shot = 0; shot < 12; shot++)
        {
            fire();
            Run(0.12);
        }
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }
}

namespace Vyr.Tests;

public sealed class GunTests : BattleWorld
{
    [Fact]
    [Logs("Cannot find gun config id 5")]
    public void AGunHasResultsOnceItHasALevel()
    {
        var gun = new GunData(1, GunCfgMgr.instance[RailGun]!);
        Assert.Equal(0f, gun.MaxDamage);
        Assert.Equal(0u, gun.Magazine);
        Assert.Equal(38f, gun.DamBase);
        gun.DamBase = 50; // the room server's word
        gun.level = 1;
        Assert.Equal(50f, gun.MaxDamage);
        Assert.Equal(30u, gun.Magazine);
        Assert.Equal(80f, gun.FireSpeed);
        Assert.Equal(1.8f, gun.ReloadSpeed);
        gun.DamBase = 60;
        gun.level = 1;
        Assert.Equal(50, gun.MaxDamage);

        Assert.Null(GunData.Create(1, 5, 1));
        Assert.Equal(["Cannot find gun config id 5!"], Logged);
    }

    [Theory]
    [InlineData(50, 30, false, true)]
    [InlineData(12, 12, false, false)]
    [InlineData(0, 0, true, false)]
    [InlineData(-1, -1, true, false)]
    public void AMagazineHoldsNoMoreThanFits(int written, int stored, bool empty, bool full)
    {
        var gun = GunData.Create(1, RailGun, 1)!;
        gun.BulletsRemain = written;
        Assert.Equal(stored, gun.BulletsRemain);
        Assert.Equal(empty, gun.IsOutOfBullets);
        Assert.Equal(full, gun.IsBulletsFull);
    }

    /// <summary>A magazine of 30.</summary>
    [Theory]
    [InlineData(10, 50, true, 25)]
    [InlineData(10, 2.5f, true, 11)]
    [InlineData(10, -7.9f, false, 3)]
    [InlineData(5, -7.9f, false, 0)]
    [InlineData(20, 90, false, 30)]
    public void BulletsComeAndGo(int before, float plus, bool isPercent, int after)
    {
        var hero = Hero();
        hero.GetGunInfo()!.BulletsRemain = before;
        hero.EquippedWeapons!.PlusBullets(plus, isPercent);
        Assert.Equal((after, (uint)after), (hero.GetGunInfo()!.BulletsRemain, hero.BulletsRemain));
    }

    [Fact]
    public void ASkinGivesAllGunsItsLook()
    {
        var hero = Hero();
        var second = Arm(hero, Shotgun);
        Assert.Equal(hero.CurrentSkinConfig!.GunEffectId, second.GunEffectId);
        Assert.Equal((uint)RailGun, hero.GetGunInfo()!.Id);

        hero.usedSkinId = 3000002;
        Assert.Equal(113012, hero.EquippedWeapons!.guns[0].GunEffectId);
        Assert.All(hero.SkillList.Values, skill => Assert.Equal(3000002, skill.SkillSkinId));

        Assert.Same(hero.EquippedWeapons.guns, hero.EquippedWeapons.GetGunsByTalentType(E_TalentEffectType.Universal));
        Assert.Equal([second], hero.EquippedWeapons.GetGunsByTalentType(E_TalentEffectType.Shotgun)!);
        Assert.Null(hero.EquippedWeapons.GetGunsByTalentType(E_TalentEffectType.Sniper));
    }

    [Theory]
    [InlineData(0, "")]
    [InlineData(3, "Lens")]
    [InlineData(11, "Funnel")]
    [InlineData(12, "Rifles")]
    public void ClipsAreNamedAfterTheHold(int slot, string prefix) => Assert.Equal(prefix, Weapon.getActionPrexByActionType(slot));

    /// <summary>45 degrees to the same height, and up to where the angle doesn't reach.</summary>
    [Fact]
    [Logs("Failed to calculate duration")]
    public void AGrenadeFliesAnArc()
    {
        using var world = new World();
        var grenade = new SceneObject("Grenade").Add<Grenade>();
        grenade.Throw(new(0, 0, 19), 45);
        Assert.Equal(MathF.Sqrt(2), grenade.totalTime, 1e-5);
        World.Run(7, MathF.Sqrt(2) / 14);
        Assert.True(Vector3.Distance(new(0, 4.75f, 9.5f), grenade.Object.Position) < 0.01f, $"{grenade.Object.Position}");
        World.Run(7, MathF.Sqrt(2) / 14 - 1e-6);
        Assert.True(Vector3.Distance(new(0, 0, 19), grenade.Object.Position) < 0.01f, $"{grenade.Object.Position}");

        grenade.Throw(new(0, 1, 40), 0);
        Assert.False(grenade.Enabled);
        Assert.Single(Logged);
    }

    [Fact]
    public void AGrenadeThatExplodedFliesAgainFromItsPool()
    {
        using var world = new World();
        var pool = new exGameObjectPool();
        pool.Init(new SceneObject("Grenade").Add<Grenade>().Object, 1);
        foreach (var goal in (Vector3[])[new(0, 0, 9.5f), new(-9.5f, 0, 0)])
        {
            var grenade = pool.Request()!.Get<Grenade>()!;
            grenade.AutoReturnTo(pool);
            grenade.Object.Position = Vector3.Zero;
            grenade.Throw(goal, 45);
            World.Run(60, 0.02);
            Assert.InRange(Vector3.Distance(goal, grenade.Object.Position), 0, 0.3f);
            Assert.False(pool.HasMoreObject);
            grenade.Explode();
            Assert.True(pool.HasMoreObject);
        }
    }
}

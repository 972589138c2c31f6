using static Vyr.Battle.SkillEffectType;

namespace Vyr.Tests;

public sealed class BuffTests : BattleWorld
{
    private static void Add(SkillEffectData buff, BattleCharacterBase fighter, params int[] server) =>
        AgentsAttributeManager.UpdateAgentBuffAttribute(null, buff, fighter, [.. server], null);

    private static void Remove(SkillEffectData buff, BattleCharacterBase fighter) =>
        AgentsAttributeManager.RemoveAgentBuffAttribute(buff.Id, fighter, null);

    private static object Read(BattleHero hero, string what) => what switch
    {
        "Def" => hero.CDef,
        "Spd" => hero.CSpd,
        "Hp" => (hero.health, hero.CHp),
        "Shield" => (hero.Shield, hero.MaxShield),
        "Safe" => hero.IsInvincible,
        _ => hero.GetGunInfo()![Enum.Parse<E_GunParamID>(what)],
    };

    /// <summary>Nova with 700 of 1000 health, defence 30, speed 5.2 and a gun of 30 bullets.</summary>
    public static TheoryData<SkillEffectType, float, bool, string, object, object> Effects => new()
    {
        { Defense, 20, true, "Def", 30f, 36f },
        { Defense, 8, false, "Def", 30f, 38f },
        { MoveSpeed, 50, false, "Spd", 5.2f, 6.2f },
        { MoveSpeed, -50, true, "Spd", 5.2f, 2.6f },
        { MaxHpUp, 200, false, "Hp", (700, 1000), (900, 1200) },
        { ShootSpeed, 25, true, "FireSpd", 80f, 100f },
        { Accurate, 5, false, "Accu", 90f, 95f },
        { SkillEffectType.Recoil, -2, false, "Recoil", 82f, 80f },
        { ShootRange, 50, true, "Range", 26f, 39f },
        { ReloadSpeedPlus, 500, false, "Reload", 1.8f, 2.3f },
        { ReloadSpeedPlus, -50, true, "Reload", 1.8f, 0.9f },
        { MagazineCapacityPlus, 50, true, "BoxMagazine", 30u, 45u },
        { SkillEffectType.Shield, 300.9f, false, "Shield", (0, 0), (300, 300) },
        { Invincible, 0, false, "Safe", false, true },
    };

    [Theory]
    [MemberData(nameof(Effects))]
    public void ABuffChangesAndRestores(SkillEffectType type, float amount, bool isPercent, string what, object before, object during)
    {
        var hero = Hero();
        hero.health = 700;
        var buff = Effect(type, amount, isPercent);
        Assert.Equal(before, Read(hero, what));
        Add(buff, hero);
        Assert.Equal(during, Read(hero, what));
        Remove(buff, hero);
        Assert.Equal(before, Read(hero, what));
        Assert.Null(hero.GetBuffList());
    }

    [Fact]
    public void NothingIsLeftAfterAThousandBuffs()
    {
        var hero = Hero();
        var random = new Random(5);
        var kinds = new[] { "Def", "Spd", "FireSpd", "Reload", "BoxMagazine", "Range" };
        var before = kinds.Select(kind => Read(hero, kind)).ToList();
        for (var i = 0; i < 1000; i++)
        {
            var type = random.GetItems([Defense, MoveSpeed, ShootSpeed, ReloadSpeedPlus, MagazineCapacityPlus, ShootRange], 1)[0];
            Add(Effect(type, random.NextSingle() * 37 - 9, random.Next(2) == 0, id: 990020 + i), hero);
            if (i % 3 > 0)
                Remove(random.GetItems(hero.GetBuffList()!.ToArray(), 1)[0], hero);
        }
        Assert.NotEqual(before, kinds.Select(kind => Read(hero, kind)));
        AgentsAttributeManager.RemoveAllBuff(hero, null);
        Assert.Equal(before, kinds.Select(kind => Read(hero, kind)));
    }

    [Fact]
    public void AGunGetsItsOwnBack()
    {
        var hero = new ServerCharacter(1, default, null);
        var (rifle, shotgun) = (Arm(hero, RailGun), Arm(hero, Shotgun));
        var buff = Effect(ShootSpeed, 50, isPercent: true);
        Add(buff, hero);
        hero.SetCurrentWeapon(rifle.Id);
        Remove(buff, hero);
        Assert.Equal((80f, 12f), (rifle.FireSpeed, shotgun.FireSpeed));
    }

    [Fact]
    public void BulletsOfABiggerMagazineStay()
    {
        var hero = Hero();
        var buff = Effect(MagazineCapacityPlus, 10);
        Add(buff, hero);
        Assert.Equal(40u, hero.BulletsRemain);
        Remove(buff, hero);
        Assert.Equal((40, 30u), (hero.GetGunInfo()!.BulletsRemain, hero.GetGunInfo()!.Magazine));
    }

    [Fact]
    public void LosingExtraHealthDoesNotKill()
    {
        var hero = Hero();
        var buff = Effect(MaxHpUp, 200);
        Add(buff, hero);
        hero.health = 150;
        Remove(buff, hero);
        Assert.Equal(1, hero.health);
    }

    /// <summary>Level 2 of an effect meets another one of the same kind.</summary>
    [Theory]
    [InlineData(1, 1, "2", 50)]
    [InlineData(1, 2, "5", 50)]
    [InlineData(1, 3, "5", 60)]
    [InlineData(0, 1, "2 5", 70)]
    public void SomeEffectsAFighterHasOnce(int only, int secondLevel, string left, float defence)
    {
        var hero = Hero();
        foreach (var level in new[] { 1, 2, 3 })
            Effect(Defense, level * 10 + (only > 0 || level > 1 ? 0 : 10), level: level, only: only, id: 990002);
        Add(new(2, 990002, 2), hero);
        Add(new(5, 990002, secondLevel), hero);
        Assert.Equal(left, string.Join(' ', hero.GetBuffList()!.Select(buff => buff.Id)));
        Assert.Equal(defence, hero.CDef);
    }

    [Fact]
    [Logs("Can not find Buff with id :990001 on")]
    public void TheSameBuffAgainCountsOnce()
    {
        var hero = Hero();
        var heard = new List<string>();
        hero.SkillBuffEffectActiveTrigger.Add(_ => heard.Add("on"));
        hero.SkillBuffEffectDeactiveTrigger.Add(_ => heard.Add("off"));
        var buff = Effect(Defense, 8);
        Add(buff, hero);
        Add(Utils.Clone(buff), hero);
        Assert.Equal((38f, "on off on"), (hero.CDef, string.Join(' ', heard)));
        Remove(buff, hero);
        Remove(buff, hero);
        Assert.Equal((30f, "Can not find Buff with id :990001 on Character of id :"), (hero.CDef, Assert.Single(Logged)));
    }

    [Fact]
    public void OneTalentUnderTwoBuffIdsLeavesNoBonusBehind()
    {
        var hero = Hero();
        Effect(Defense, 20);
        var talent = new TalentData(1, new() { Effect1Id = 990001 }, 1);
        foreach (var buffId in (uint[])[7, 8])
        {
            talent.SkillEffectList[0].Id = buffId;
            AgentsAttributeManager.UpdateAgentBuffAttribute(null, talent.SkillEffectList[0], hero, null, talent);
        }
        Assert.Equal(70, hero.CDef);
        AgentsAttributeManager.RemoveAgentBuffAttribute(7, hero, talent);
        AgentsAttributeManager.RemoveAgentBuffAttribute(8, hero, talent);
        Assert.Equal(30, hero.CDef);
    }

    /// <summary>The kinds that a buff forbids are bits, not counts.</summary>
    [Fact]
    public void TheFirstBuffThatEndsFreesTheAction()
    {
        var hero = Hero();
        var (stun, root) = (Effect(Stun, id: 990003), Effect(Constraint, id: 990004));
        root.SkillEffectForbiddens = [33]; // the low five bits count
        Add(stun, hero);
        Add(root, hero);
        Assert.True(hero.CheckForbidden(E_InterruptActionType.BaseAction) && hero.CheckForbidden(E_InterruptActionType.BaseAttack));
        Remove(root, hero);
        Assert.False(hero.CheckForbidden(E_InterruptActionType.BaseAction));
        Assert.True(hero.CheckForbidden(E_InterruptActionType.BaseAttack));
        Remove(stun, hero);
        Assert.Equal(0, hero.MuteStates);
    }

    [Fact]
    public void EffectsTakeTheServersValues()
    {
        var hero = Hero();
        var seen = new List<string>();
        hero.ActionHandler.Add(action => seen.Add(action switch
        {
            AgentActionInjury injury => $"-{injury.damage} {hero.health}",
            AgentActionHeal heal => $"+{heal.HealAmount} {hero.health}",
            _ => action.ToString(),
        }));
        void Act(SkillEffectType type, bool isBuff, params int[] server) =>
            AgentsAttributeManager.UpdateAgentAttribute(null, Effect(type), hero, server.Length > 0 ? [.. server] : null, isBuff, null);

        Act(Damage, false, 600, 400);
        Act(MultiDamage, true, 100, 500); // each of its acts comes on its own
        Act(Heal, false, 650, 50);
        Act(Damage, false);
        Act(Damage, false, 640);
        Act(Transport, false, 1250, -300);
        Assert.Equal(["-400 600", "+50 650"], seen);
        Assert.Equal((640, new Vector3(12.5f, 0, -3)), (hero.health, hero.position));
    }
}

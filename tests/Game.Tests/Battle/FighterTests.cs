using System.Collections;
using System.Reflection;
using static Vyr.Battle.Actors.CHARACTER_ACTION;

namespace Vyr.Tests;

public sealed class FighterTests : BattleWorld
{
    private static void Do<T>(BattleCharacterBase fighter, Action<T>? fill = null) where T : AgentAction, new()
    {
        var action = AgentActionFactory.Create<T>();
        fill?.Invoke(action);
        fighter.ActionAdd(action);
    }

    private static List<string> Listen(BattleCharacterBase fighter)
    {
        var seen = new List<string>();
        fighter.ActionHandler.Add(action => seen.Add(action switch
        {
            AgentActionLevelUpdate level => $"from level {level.CurrentLevel}",
            AgentActionExpUpdate exp => $"exp {exp.CurrentExp}",
            AgentActionInjury injury => $"hit {injury.damage} {injury.isCrit}",
            _ => action.Type.ToString(),
        }));
        return seen;
    }

    [Fact]
    public void AimingSlowsDown()
    {
        var hero = Hero();
        hero.CSpd = 5;
        Do<AgentActionAim>(hero);
        Assert.Equal(3.75f, hero.MaxMoveSpeed);
        Do<AgentActionAimLeave>(hero);
        Assert.Equal((5f, false), (hero.MaxMoveSpeed, hero.IsAiming));

        Do<AgentActionSniperAim>(hero, aim => aim.Dir = Vector3.UnitX);
        Do<AgentActionSniperAim>(hero, aim => aim.Dir = default);
        Assert.Equal(Vector3.UnitX, hero.DestAimDir);
    }

    [Fact]
    public void ARollLastsAsLongAsItsSkill()
    {
        var hero = Hero();
        var roll = hero.SubSkillTwo!;
        var cast = roll!.NewCast();
        void Phase<T>() where T : AgentActionAbility, new() => Do<T>(hero, action => action.CurrentSkillAction = cast);
        Phase<AgentActionAbilityStart>();
        Assert.True(hero.IsActionSkill);
        Assert.False(hero.IsRolling);
        Assert.Equal(roll, hero.CurrentActionSkill);
        Phase<AgentActionAbilityActive>();
        Assert.True(hero.IsRolling);
        Phase<AgentActionAbilityFinish>();
        Assert.False(hero.IsActionSkill);
        Assert.False(hero.IsRolling);
        Assert.Null(hero.CurrentActionSkill);
    }

    [Theory]
    [InlineData(ACTION_REBORN, 250, 250, 30)]
    [InlineData(ACTION_REBORN, 5000, 1000, 30)]
    [InlineData(ACTION_REBORN, null, 1000, 30)]
    [InlineData(ACTION_RESETSTATUS, null, 1000, 30)]
    [InlineData(ACTION_RIDEMECHA, null, 0, 3)]
    public void TheServerBringsAFighterBack(CHARACTER_ACTION action, int? sent, int health, int bullets)
    {
        var hero = Hero();
        hero.position = new(1, 0, 2);
        hero.GetGunInfo()!.BulletsRemain = 3;
        hero.health = 0;
        Do<AgentActionAim>(hero);
        Say(hero, ACTION_DIE);
        Assert.Equal((true, false), (hero.IsDead, hero.IsAiming));
        Say(hero, action, sent);
        Assert.False(hero.IsDead);
        Assert.Equal(health, hero.health);
        Assert.Equal(bullets, hero.GetGunInfo()!.BulletsRemain);
        Assert.Equal(1f, hero.FireReduceRatio);
        Assert.Equal(new(1, 0, 2), hero.position);
    }

    [Fact]
    public void AFallEndsChainsAndAResetBringsGrenades()
    {
        var hero = Hero();
        hero.AddSkill(hero.CurrentSkill!.ConfigData!.SkillId, out var again);
        Assert.Null(again);
        hero.owner!.SetBombInfo(250002, 2, 2);
        hero.CurrentSkill.Cast();
        Say(hero, ACTION_RESETSTATUS, place: new(4, 0, 4));
        Assert.Equal((0, new Vector3(4, 0, 4)), (hero.CurrentSkill.GetCdLeft(Now), hero.position));
        Assert.Equal([(250001, 1)], hero.owner.bombs.Select(bomb => (bomb.BombConfigId, bomb.remained)));
        Assert.True(hero.owner.CurrentBombInfo!.CurrentSkill!.IsItemSkill);
    }

    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(1, 0, 0)]
    [InlineData(1, 1, 1)]
    public void AThrowTakesAGrenade(int left, int brawl, int leftThen)
    {
        BrawlMapCfgMgr.instance.ItemTable[1] = new() { Id = 1, SpLimitType = 1 };
        BattleDataMgr.battleRoomData = new() { BrawlId = brawl };
        var hero = Hero();
        hero.owner!.SetBombInfo(250001, 1, 1);
        var grenade = hero.owner.CurrentBombInfo!;
        grenade.remained = left;
        var cast = grenade.CurrentSkill!.NewCast();
        cast.DestPos = new(3, 0, 0);
        Say(hero, ACTION_ABILITYACTIVE, cast);
        Assert.Equal((leftThen, new Vector3(3, 0, 0)), (grenade.remained, grenade.DestPos));
        Assert.Equal(left == 0 && brawl == 0 ? 1 : 0, Logged.Count);
    }

    [Fact]
    [Logs("Cannot find bomb config id 0")]
    public void GrenadesInHandFollowWhatIsLeft()
    {
        var player = new OtherPlayer { CurrentHero = Hero() };
        var changes = 0;
        player.CurrentItemChangeTrigger.Add(() => changes++);
        player.ClearAllItems();
        player.SetBombInfo(250001, 2, 0);
        player.AddBombRemained(250002, -1);
        Assert.Equal(0, changes);
        Assert.Equal(0, player.CurrentBombEffectId);
        Assert.Null(player.CurrentBombInfo);
        player.AddBombRemained(250001, 2);
        player.AddBombRemained(250003, 1);
        player.SetBombRemained(250003, 0);
        Assert.Equal((2, 250003), (changes, player.CurrentBombEffectId));
        var carried = player.bombs.Select(bomb => (bomb.BombConfigId, bomb.carried, bomb.remained));
        Assert.Equal([(250001, 2, 2), (250002, -1, -1), (250003, 1, 0)], carried);
        player.SetBombInfo(0, 1, 1);
        Assert.Equal((0, "Cannot find bomb config id 0!"), (player.CurrentBombEffectId, Assert.Single(Logged)));
    }

    [Fact]
    public void HitsShowTheirAuthor()
    {
        using var world = new World();
        BattleDataMgr.instance = new() { HeroCampId = 1 };
        var hero = Hero();
        hero.campId = 1;
        hero.health = 900;
        var enemy = new ServerCharacter { campId = 2, agent = new SceneObject("Enemy").Add<AgentHuman>() };
        var seen = Listen(hero);
        World.Run(20);
        enemy.OnDamage(null, enemy, 5, default, "", 1, 0);
        Assert.False(enemy.agent.IsExposed);
        hero.OnDamage(null, enemy, 40, default, "", 2, 0);
        hero.OnDamage(null, enemy, 20, default, "", 1, 0);
        hero.OnDamage(null, enemy, 0, default, "", 1, 0);
        hero.IsInvincible = true;
        hero.OnDamage(null, enemy, 20, default, "", 1, 0);
        Assert.Equal(["hit 40 True", "hit 20 False"], seen);
        Assert.True(enemy.agent.IsExposed);
        Assert.Equal(2f, enemy.agent.LastExposedTime);
        Assert.Equal(900, hero.health);
    }

    [Fact]
    public void LevelsBringTalents()
    {
        var hero = Hero();
        hero.fightId = "nova";
        BattleDataMgr.instance = new() { IOChoiceTalentDic = new() { [7] = [2, 1, 4, 2, 9], [8] = [2, 2] } };
        BattleDataMgr.mapStatsCharacters["nova"] = new(1, "nova");
        var seen = Listen(hero);
        Say(hero, ACTION_EXP_UPDATE, new OutPlayerExpChange { exp = 430, expLv = 4 });
        Assert.Equal(["from level 1", "exp 430"], seen);
        Assert.Equal((640, 430u), (hero.BattleCurrentMaxExp, BattleDataMgr.mapStatsCharacters["nova"].exp));
        Assert.Equal([(400020u, 4)], hero.BattleTalentList!.Values.Select(talent => (talent.Id, talent.Level)));

        Say(hero, ACTION_IOTALENTSEL);
        Say(hero, ACTION_IOTALENTSEL);
        Assert.Equal([(400002u, 1), (400004u, 2)], hero.IOChoiceTalentList!.Values.Select(talent => (talent.Id, talent.Level)));
        Assert.Empty(Logged);
    }

    [Theory]
    [InlineData("400001:2,400002:1", 2, 0)]
    [InlineData("400001:2,nonsense,:,7:x", 1, 3)]
    [InlineData("999:1", 0, 0)]
    [InlineData("", 0, 0)]
    [Logs("is no talent")]
    public void ABrokenCellCostsATalentAndALine(string cell, int talents, int faults)
    {
        FightHeroGrowCfgMgr.instance.ItemTable[9901] = new() { Id = 9901, Level = 99, HeroId = 0, TalentParm = cell };
        var hero = Hero();
        hero.BattleLevel = 99;
        Assert.Equal((talents, faults), (hero.BattleTalentList?.Count ?? 0, Logged.Count));
    }

    /// <summary>Fighters are pooled: whatever the last one left would be there in the next.</summary>
    [Fact]
    public void EveryLifeStartsClean()
    {
        var used = new ServerCharacter();
        used.InitCharacter(9, default, HeroCfgMgr.instance[Juno]);
        SetUp(used);
        used.usedSkinId = 3000052;
        SkillEffectType[] buffs =
            [SkillEffectType.Defense, SkillEffectType.Invincible, SkillEffectType.Stun, SkillEffectType.Shield, SkillEffectType.Blind];
        foreach (var type in buffs)
            AgentsAttributeManager.UpdateAgentBuffAttribute(null, Effect(type, 40, id: 990010 + (int)type), used, null, null);
        foreach (var field in Members(used))
            Scribble(field, used);
        used.HPChangeTrigger.Add(_ => Assert.Fail("a listener of the last life"));
        used.NetInputEvent.Add(_ => Assert.Fail("a listener of the last life"));
        used.BattleLevel = 7;

        var row = HeroCfgMgr.instance[Nova];
        used.InitCharacter(5, new(1, 2, 3), row);
        var fresh = new ServerCharacter(5, new(1, 2, 3), row);
        Assert.Empty(Members(used).Select(member => Show(member, used)).Except(Members(fresh).Select(member => Show(member, fresh))));
        SetUp(used);
        SetUp(fresh);
        Say(used, ACTION_STAND);
        Assert.Empty(Members(used).Select(member => Show(member, used)).Except(Members(fresh).Select(member => Show(member, fresh))));

        static IEnumerable<MemberInfo> Members(object fighter) => fighter.GetType().GetMembers(BindingFlags.Public | BindingFlags.Instance)
            .Where(member => member is FieldInfo
                || member is PropertyInfo { CanRead: true } property && property.GetIndexParameters().Length == 0);

        static void Scribble(MemberInfo member, object fighter)
        {
            object? Dirt(Type type) => type == typeof(bool) ? true : type == typeof(float) ? 3f : type == typeof(Vector3) ? Vector3.One
                : type == typeof(int) ? 3 : type == typeof(uint) ? 3u : type == typeof(string) ? "old" : null;
            if (member is FieldInfo { IsInitOnly: false } field && Dirt(field.FieldType) is { } value)
                field.SetValue(fighter, value);
            if (member is PropertyInfo { SetMethod.IsPublic: true } property && Dirt(property.PropertyType) is { } next)
                property.SetValue(fighter, next);
        }

        static string Show(MemberInfo member, object fighter)
        {
            var value = member is FieldInfo field ? field.GetValue(fighter) : ((PropertyInfo)member).GetValue(fighter);
            return member.Name + " " + value switch
            {
                IDictionary map => string.Join(' ', map.Keys.Cast<object>()),
                ICollection list => $"{list.Count}",
                WeaponData guns => string.Join(' ', guns.guns.Select(gun => gun.Id).Append((uint)guns.CurrentGunEffectId)),
                AttributeBlock block => string.Join(' ', Enum.GetValues<E_CharacterParmID>().Select(id => block.Result((int)id))),
                BaseObject thing => $"{thing.Id}",
                _ when value?.GetType().GetProperty("Count") is { } count => $"{count.GetValue(value)}",
                _ => value?.ToString(),
            };
        }
    }

    [Fact]
    public void ABotFightsWithTheGunOfItsRow()
    {
        var bot = new Npc();
        bot.InitNPC(1, default, NpcHeroCfgMgr.instance.GetConfig(310001, 3)!);
        bot.InitNPC(1, new(1, 0, 0), 90, NpcHeroCfgMgr.instance.GetConfig(310000, 2)!);
        bot.RefreshProperties();
        var gun = Assert.Single(bot.EquippedWeapons!.guns);
        Assert.Same(gun, bot.GetGunInfo());
        Assert.Equal(320012u, gun.Id);
        Assert.Equal(-1, gun.BulletsRemain);
        Assert.True(gun.IsOutOfBullets);
        Assert.False(gun.IsBulletsFull);
        Assert.Equal((5.2f, 90f), (bot.CSpd, bot.rotationAngle));
        Assert.Equal((EAgentType.Robot, 500101), (bot.NpcType, bot.CurrentSkill!.ConfigData!.SkillId));
        bot.usedSkinId = 3000002;
        Assert.Equal((113012, 113012), (gun.GunEffectId, bot.EquippedWeapons.CurrentGunEffectId));
        bot.BattleLevel = 5;
        Assert.Null(bot.BattleTalentList);
    }

    [Fact]
    public void ScriptsReadAndChangeTheRecords()
    {
        using var scripts = ScriptTables.State = new ScriptState();
        Type[] exposed = [typeof(BattleHero), typeof(SkillData), typeof(WeaponData), typeof(GunData), typeof(E_CharacterParmID)];
        foreach (var type in exposed)
            scripts.Register("", type);
        scripts.SetGlobal("hero", Hero());
        scripts.Run("""
            hero.DefBase = 50
            hero:RefreshProperties()
            hero.HPChangeTrigger:Add(function(fighter) heard = fighter.health end)
            hero.health = 70
            local gun = hero.EquippedWeapons.CurrentGunInfo
            gun.DamBasePlus = 2
            gun:RefreshProperties()
            hero.skins[3000001] = 1
            local level = hero.SkillList[500101].Level
            seen = table.concat({ hero[E_CharacterParmID.Def], heard, gun.LuaMaxDamage, level, hero.skins[3000001] }, ' ')
            """, "hero.lua");
        Assert.Equal("50 70 40 1 1", scripts.Find<string>("seen"));
        ScriptTables.State = null;
    }

    /// <summary>Whatever designers write: each hero must come out able to walk, fire, reload and cast.</summary>
    [Fact]
    public void EveryHeroCanFight()
    {
        foreach (var row in HeroCfgMgr.instance.ItemTable.Values)
        {
            var hero = Hero(row.Id);
            Assert.True(hero.health > 0 && hero.MaxMoveSpeed is > 3 and < 8 && hero.DamageReduceRatio is > 0 and < 0.5f, row.Icon);
            Assert.True(hero.CurrentFireSpeed is > 0.02f and < 2 && hero.CurrentRSpd is >= 0.5f and < 5, row.Icon);
            Assert.True(hero.GetGunInfo() is { Magazine: > 0, ProjectileConfig: not null, GunEffectConfig: not null }, row.Icon);
            SkillData?[] skills = [hero.CurrentSkill, hero.SubSkill, hero.SubSkillTwo];
            Assert.All(skills, skill => Assert.True(skill is { SkillActionConfig: not null, CdTime: > 0 }, row.Icon));
        }
        Assert.Empty(Logged);
    }
}

namespace Vyr.Tests;

/// <summary>The tasks and helpers that neither tutorial's script uses, run by scripts of their own on the second tutorial's map.</summary>
public sealed class SpareTaskTests : IDisposable
{
    private readonly WholeGame game = new();
    private readonly BehaviourTree tree;

    public SpareTaskTests()
    {
        game.LogIn();
        game.Play("tutorial 2\ninclude dismiss-dialog.txt");
        tree = NewbieUnitTest.go!.Get<BehaviourTree>()!;
        Assert.Equal(TreeStatus.Succeeded, Run("HideAllEntities"));
    }

    private static BattleHero Hero => WholeGame.Hero;
    private static PlayerNewbieInputLogic Logic => NewbieBehaviourMgr.Instance!.logic!;
    private static IEnumerable<BattleCharacterBase> Bots => WholeGame.Battle.mapCharacters.Values;

    public void Dispose() => game.Dispose();

    [Fact]
    public void EachTaskHasItsEffect()
    {
        const TreeStatus Waits = TreeStatus.Running, Succeeds = TreeStatus.Succeeded, Fails = TreeStatus.Failed;
        const string Bomb = "SpawnBombEntity 40\nObtainBomb\nShowBombOperate\nSetPlayer 41\nInBombArea";
        const string BreakOff = "wait 0.5\npress @Use\nwait 1\nhold A 0.2\nwait 0.3";
        var injuries = 0;
        foreach (var bot in Bots)
            bot.ActionHandler.Add(action => injuries += action is AgentActionInjury ? 1 : 0);

        // Each row goes on from the one before: a script, then the player's steps, then the script's status and what else must hold.
        (string Script, string Steps, TreeStatus Status, Func<bool>? Effect)[] rows =
        [
            ("HandbookShow 1, 5\nHandbookClose", "", Waits, () => CUIGuideHandbook.instance?.nowGuideType == GuideTypeEnum.Grenade),
            ("HandbookClose", "wait 0.5\npress Space\nwait 0.2", Succeeds, () => CUIGuideHandbook.instance == null),
            ("HandbookShow 2, 3", "", Succeeds, () => CUIGuideHandbook.instance!.guideModeContent.PlainText.Contains("bomb")),
            ("HandbookClose", "wait 0.5\npress Space\nwait 0.2", Succeeds, () => !GuideUI.instance!.isOpenHandbook),

            ("RightJoystickStop", "hold @Fire\nwait 0.5", Succeeds, () => !Hero.IsFiring),
            ("RightJoystickStart", "release @Fire\nwait 0.1\nhold @Fire\nwait 0.5", Succeeds, () => Hero.IsFiring),
            ("RightJoystickStop", "wait 0.3", Succeeds, () => !Hero.IsFiring),
            ("RightJoystickStart", "release @Fire\nwait 0.3", Succeeds, () => !Hero.IsFiring),

            // Entity 1 is at (-6.5, -0.5). The sand is 6 m square, and the bramble's radius is 3.5 m.
            ("SetPlayer 28\nCheckSquareTriggerDestination 852005, 1", "walk -10.3 -0.5", Waits, null),
            ("CheckSkillDestination 500701, 1", "", Fails, null),
            ("CheckSquareTriggerDestination 852005, 1", "walk -8.8 -0.5", Succeeds, null),
            ("CheckSkillDestination 500701, 1", "", Succeeds, null),

            ("InitNpc [17, 18]\nNpcDie\nNpcDieScore\nNpcDieScore\nCheckNpcDie", "wait 1", Succeeds,
                () => Bots.All(bot => bot.IsDead) && injuries == 0),
            ("InitNpc [17, 18]", "wait 1", Succeeds, () => Bots.All(bot => bot is { IsDead: false, health: > 0 })),
            ("SetNpcDamage\nNpcDieScore\nNpcDieScore\nCheckNpcDie", "wait 1", Succeeds, () => Bots.All(bot => bot.IsDead) && injuries == 2),

            // A break is reported once.
            (Bomb + "\nCheckPutStatus", BreakOff, Fails, null),
            ("CheckDigStatus", "", Fails, null),
            ("CheckPutStatus", "", Succeeds, null),
            ("CheckPutStatus", "", Fails, null),
            ("SetPlayer 41\nBombPut\nChangeBombCamp\nInBombArea", "wait 0.5\npress @Use\nwait 6\n" + BreakOff, Succeeds, null),
            ("CheckPutStatus", "", Fails, null),
            ("CheckDigStatus", "", Succeeds, null),
            ("CheckDigStatus", "", Fails, null),
        ];
        foreach (var (index, (script, steps, status, effect)) in rows.Index())
        {
            Run(script);
            game.Play(steps);
            Assert.True(tree.Status == status, $"Row {index} is {tree.Status}: {script}");
            Assert.True(effect?.Invoke() != false, $"Row {index} lacks its effect: {script}");
        }
    }

    [Fact]
    public void OnlyShotsAndGrenadesHurtABot()
    {
        Run("InitNpc [17, 18]");
        var bot = Bots.First();
        var before = bot.health;
        Hit<ProjectileLaser>();
        Assert.Equal(before, bot.health);
        Hit<ProjectileRifle>();
        Assert.Equal(before - 100, bot.health);
        Hit<ProjectileBomb>();
        Assert.Equal(0, bot.health);

        void Hit<T>() where T : Projectile, new() => bot.agent!.Object.Send("OnProjectileHit", new SceneObject("shot").Add<T>());
    }

    [Fact]
    public void ACastOfTheCurrentSkillNotesWhoIsAhead_AndBlocksTheNextForTenSeconds()
    {
        Run("SetPlayer 1\nInitNpc [17, 18]");
        var casts = 0;
        Hero.ActionHandler.Add(action => casts += action is AgentActionAbilityActive ? 1 : 0);
        var ahead = Bots.First().agent!;
        var direction = Mathx.Normalize(ahead.Position - Hero.agent!.Position);
        Logic.CastSkill(direction);
        Assert.Same(ahead.Object, Assert.Single(Logic.allEnemies!));

        foreach (var (seconds, expected) in (ReadOnlySpan<(double, int)>)[(8, 1), (2, 2)])
        {
            game.Run(seconds);
            Run("EndSkillCooldown");
            Logic.CastSkill(direction);
            game.Run(0.5);
            Assert.Equal(expected, casts);
        }
    }

    [Fact]
    public void TheSpeedBeam_TheViewTest_ADragWait_AndTheHeroPartWork()
    {
        var speedUp = new SkillData(522010, 522010, 1).SkillEffectList[0];
        Hero.SkillBuffEffectActiveTrigger.Dispatch(speedUp);
        Assert.True(Desktop.Sight.Shows("Guide_Beam_Accelerate"));
        game.Until(() => NewbieBasicData.Instance().CheckFinish(NewbieBasicData.accelerateBuff), seconds: 2);

        Run("InitNpc [17]");
        var view = Bots.First().model!.Add<CheckAIVisible>();
        Assert.False(view.isVisible);
        Run("SetPlayer 1\nwait 1");
        game.Run(1);
        Assert.True(view.isVisible);

        var wait = GuideM.DispatchService(GuideUI.instance!.WaitDrag())!;
        game.Play("mouse 600 300\nwait 0.1\nhold MouseLeft\nwait 0.3");
        Assert.False(wait.IsDone());
        game.Play("mouse 700 360\nwait 0.3\nrelease MouseLeft");
        Assert.True(wait.IsDone());

        var part = Hero.model!.Add<ComponentNewbie>();
        Run("SpawnEntity 29\nSetPlayer 29");
        game.Run(0.5);
        Assert.Same(Logic, part.Logic);
        Assert.NotEmpty(Hero.buffList);
        Logic.Hurt(Hero.health);
        Assert.Empty(Hero.buffList);
    }

    [Fact]
    public void APlacedTriggerLeavesWhenItsTimeIsUp()
    {
        const int Medkit = 850007;
        Run($"SpawnTrigger {Medkit}, 1");
        Assert.True(NewbieBattleDataMgr.Instance.TryGetTrigger(Medkit, out var trigger));
        trigger.survivalTime = 2;
        game.Run(1.9);
        Assert.NotNull(trigger.renderCtrl);
        game.Run(0.2);
        Assert.Null(trigger.renderCtrl);
    }

    private TreeStatus Run(string script)
    {
        tree.Script = new("test", script);
        game.Run(0.3);
        return tree.Status;
    }
}

using System.Text.RegularExpressions;

namespace Vyr.Tests;

/// <summary>Both tutorials through the input road, played well, played badly, and left half way.</summary>
public sealed class TutorialTests : IDisposable
{
    private readonly WholeGame game = new();
    private readonly Func<int> playersLanguage = Language.CurrentLanguageId;

    public TutorialTests() => game.LogIn();

    public void Dispose()
    {
        Language.CurrentLanguageId = playersLanguage;
        game.Dispose();
    }

    private static BattleHero Hero => WholeGame.Hero;
    private static LessonGoal Goal => NewbieBattleShow.instance!.Goal;
    private static bool IsOver => NewbieUnitTest.go!.Get<BehaviourTree>()!.Status == TreeStatus.Succeeded;

    [Theory]
    [InlineData(1, "off", "Press R to reload")]
    [InlineData(1, "on", "Press X to reload")]
    [InlineData(2, "off", "press F to defuse")]
    [InlineData(2, "on", "press Y to defuse")]
    public void APlayerFinishesWithEitherDevice_AndIsToldItsKeys(int tutorial, string controller, string advice)
    {
        HashSet<string> goals = [];
        game.AfterFrame += () => goals.Add(NewbieBattleShow.instance?.Goal.text.PlainText ?? "");
        game.Play($"controller {controller}\ntutorial {tutorial}\n{Steps(tutorial)}");

        game.Until(() => IsOver, seconds: 1);
        Assert.Contains(goals, goal => goal.Contains(advice));
        if (tutorial == 2)
            Assert.InRange(WholeGame.Battle.ResourceModeData!.CampScores[CAMP_ENUM.CAMP_ATTACK], 510u, 900u);
    }

    [Fact]
    public void WastedGrenadesAndSkills_AndWalkingAway_CostOnlyTime()
    {
        var rest = PlayUpTo(1, "walk -3 1.4");

        // The first throw comes before the lesson has asked for it.
        game.Play("walk -3 1.4\nwait Goal/Card/Met\naim floor -10 0\npress @Grenade\nwait 3\ninclude close-handbook.txt");
        for (var throws = 0; throws < 2; throws++)
        {
            game.Until(() => Hero.owner!.CurrentBombInfo!.remained == 1, seconds: 3);
            game.Play("hold @Grenade 0.2");
            game.Until(() => Hero.owner!.CurrentBombInfo!.remained == 0, seconds: 1);
            game.Run(1);
        }
        game.Play("walk -9 0\nwalk -20 0");
        Assert.True(Goal.arrow.ActiveSelf);
        Assert.True(Goal.arrow.LocalPosition.X < 0, "the targets are to the left");

        game.Play("walk -5 0\nwalk -3 1.4\naim floor 2.4 -3.6\nhold @Grenade 0.6\ninclude next-goal.txt");
        game.Play("aim -10 0\nhold @MainSkill 0.3\nwait 3");
        game.Play(rest[rest.IndexOf("walk -2.8 -2.8")..]);
        game.Until(() => IsOver, seconds: 1);
    }

    [Fact]
    public void AGunThatFires_StopsWhenALessonHidesItsStick()
    {
        PlayUpTo(1, "walk -3 1.4");
        game.Play("aim -10 0\nhold @Fire\nwalk -3 1.4\nwait 3");
        Assert.False(Hero.IsFiring || Hero.IsAiming);
    }

    [Fact]
    public void ATriggerThatIsStillHeld_DoesNotPassTheReloadLesson()
    {
        PlayUpTo(1, "until Goal/Card/Met");
        game.Play("""
            hold @Fire
            aim -3.5 0.5
            wait 0.6
            aim -8 -4.8
            wait 0.6
            aim -5.5 3.2
            include next-goal.txt
            wait 4
            """);
        Assert.Contains("reload", Goal.text.PlainText);
        Assert.Equal(0, Hero.GetGunInfo()!.BulletsRemain);

        game.Play("release @Fire\npress @Reload\ninclude next-goal.txt\nwait 1\nhold @Fire 0.5");
        Assert.InRange(Hero.GetGunInfo()!.BulletsRemain, 1, Hero.GetGunInfo()!.BoxMagazineBase - 1);
    }

    [Fact]
    public void TipsOnExperienceTalentsAndBuffs_ShowOnce_AndCountWhenTheirBeamsLand()
    {
        PlayUpTo(1, "walk -9.5");
        var progress = NewbieBasicData.Instance();
        var tips = NewbieBattleShow.instance!.gameObject!.Find("Tips")!;

        Hero.ActionHandler.Dispatch(new AgentActionExpUpdate());
        Assert.True(tips.ActiveSelf);
        Assert.False(progress.CheckFinish(NewbieBasicData.expUpdate));
        game.Until(() => progress.CheckFinish(NewbieBasicData.expUpdate), seconds: 2);
        NewbieBattleShow.instance.HideNewbieTips();
        Hero.ActionHandler.Dispatch(new AgentActionExpUpdate());
        Assert.False(tips.ActiveSelf);

        Hero.ActionHandler.Dispatch(new AgentActionLevelUpdate { CurrentLevel = 3 });
        game.Until(() => tips.ActiveSelf, seconds: 0.2);
        Hero.ActionHandler.Dispatch(new AgentActionIOChoiceTalent());
        game.Until(() => progress.CheckFinish(NewbieBasicData.ioTalent), seconds: 2);
        Assert.False(tips.ActiveSelf);

        Hero.SkillBuffEffectActiveTrigger.Dispatch(new SkillData(522009, 522009, 1).SkillEffectList[0]);
        game.Until(() => progress.CheckFinish(NewbieBasicData.shieldBuff), seconds: 2);
        Assert.False(progress.CheckFinish(NewbieBasicData.accelerateBuff));
    }

    [Fact]
    public void TrapsHurtAndSlow_AndAFallenHeroGoesOn()
    {
        var rest = PlayUpTo(2, "walk -7");
        game.Play("walk -21.5 0\nwalk -20 2.5\nwait dead\nwait fight");
        Assert.InRange(Hero.health, Hero.CHp - 20, Hero.CHp);
        game.Play("walk -19 -0.3\nwalk -16 0");
        Assert.True(Desktop.Sight.Shows("\"A mine! It waits one second. Run.\""));

        var health = Hero.health;
        game.Play("walk -11.5 -0.8\nwait 1.5");
        Assert.Equal(health - 100, Hero.health);

        game.Play(rest[..rest.IndexOf("walk 0 -11.5")]);
        var speed = Hero.CSpd;
        game.Play("walk 0 -11.5\nwalk 4 -14");
        Assert.True(Hero.CSpd < speed);

        // The sand goes with the guard, from under the hero's feet.
        game.Play("walk 7 -14.8\ninclude fight-bots.txt");
        Assert.Equal(speed, Hero.CSpd);

        // The fallen fade with their shadows.
        game.Run(2);
        var fallen = WholeGame.Battle.mapCharacters.Values.Select(bot => bot.model!.GetInChildren<SkinnedRenderer>()!);
        Assert.All(fallen, body => Assert.False(body.CastsShadow));
    }

    [Fact]
    public void TheViewGlidesOn_WhenALessonChangesARunningHero()
    {
        game.Play("tutorial 2\ninclude dismiss-dialog.txt\nhold A");
        var view = GameCamera.Instance!;
        var (last, longest) = (view.CameraPosition, 0f);
        game.AfterFrame += () =>
        {
            longest = Math.Max(longest, Vector3.Distance(view.CameraPosition, last));
            last = view.CameraPosition;
        };
        game.Run(1);
        var whileRunning = longest;
        Assert.True(whileRunning > 0);

        NewbieScene.Instance!.ChangeHero(3);
        game.Run(1);
        Assert.InRange(longest, 0, whileRunning * 1.2f);
    }

    [Fact]
    public void APlantingThatIsBrokenOff_CanBeBegunAgain()
    {
        PlayUpTo(2, "press @Use");
        var bomb = WholeGame.Battle.roomBombData!;
        game.Play("press @Use\nwait 1");
        Assert.Equal(E_Operate.PutEnter, bomb.OperateStatus);

        game.Play("walk 12 -14.8\npress @Use\nwait 5");
        Assert.Equal(E_RoomBombStatus.Equip, bomb.Status);

        game.Play("walk 15.5 -13.5\npress @Use\ninclude next-goal.txt");
        Assert.Equal(E_RoomBombStatus.Put, bomb.Status);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.1)]
    [InlineData(3)]
    public void ASecondStart_WhileTheFirstLoadsOrRuns_ReplacesIt(double secondsBetween)
    {
        NewbieUnitTest.Load(2);
        game.Run(secondsBetween);
        NewbieUnitTest.Load(1);
        game.Until(() => NewbieUnitTest.IsFirstTutorial && !NScene.IsHanding());

        var steps = Steps(1);
        game.Play(steps[..steps.IndexOf("press @Reload")]);
        Assert.Empty(WholeGame.Battle.mapCharacters);
    }

    [Theory]
    [InlineData("wait ui_Guide/Dialog", "off")]
    [InlineData("include dismiss-dialog.txt\nwalk -21.5 0\nwalk -20 2.5\nwait dead", "on")]
    [InlineData("include dismiss-dialog.txt\nhold @Grenade", "off")]
    public void SkippingWorks_InADialog_WhileDead_AndWhileAiming(string steps, string controller)
    {
        game.Play($"controller {controller}\ntutorial 2\n{steps}\nwait 0.3\npress @Settings");
        game.Confirm();
        game.Until(() => WholeGame.IsInLobby);
    }

    [Fact]
    public void LeavingInAFight_LeavesNothingBehindForARealBattle()
    {
        PlayUpTo(2, "include fight-bots.txt");
        game.Play("aim enemy\nhold @Fire\nwait 1");
        NScene.Load<MainScene>();
        game.Until(() => WholeGame.IsInLobby);
        game.Play("release @Fire");
        Assert.Null(NewbieScene.Instance);
        Assert.Null(NewbieUnitTest.parent);

        game.StartBattle();
        game.Play("hold W 1\nhold @Fire 1");
        Assert.Null(Hero.agent!.Get<PlayerNewbieInputLogic>());
        Assert.True(NewbieBasicData.Instance().CheckFinish(NewbieBasicData.expUpdate));
    }

    [Fact]
    public void ALessonSurvivesItsPredecessorsTeardown_AndEndsCleanlyWithTheAccount()
    {
        game.StartBattle(amend: WholeGame.WithoutBots);
        PlayUpTo(1, "walk -9.5");
        Assert.Equal(800001, BattleDataMgr.battleRoomData!.MapId);

        NetController.Instance!.ReturnToLoginScene();
        game.Until(() => WholeGame.IsAtLogin);
        Assert.Null(NewbieBehaviourMgr.Instance);
    }

    [Fact]
    [Logs("can not find character model config id", "Seat 0 can't be played")]
    public void ATutorialThatCannotBeBuilt_EndsInTheLobby()
    {
        var skin = SkinCfgMgr.instance.GetConfig(HeroCfgMgr.instance.GetConfig(300000)!.DefaultSkin)!;
        var shape = skin.ShapeId;
        skin.ShapeId = -1;
        NewbieUnitTest.Load(1);
        Assert.Equal(Language.GetValue("LoadingError_03"), game.Confirm());
        game.Until(() => NScene.GetCurrentScene() is MainScene);
        skin.ShapeId = shape;
        game.Until(() => WholeGame.IsInLobby);
        Assert.Null(BattleDataMgr.instance);
    }

    [Fact]
    public void EveryLanguageNamesTheSameKeys_AndFitsTheGoalsCard()
    {
        game.Play("tutorial 1\ninclude dismiss-dialog.txt\nwait 0.5");
        var trees = Path.Combine(SourceTree.Root, "content", "Battle", "Trees");
        var goals = new[] { "First", "Second" }.Index().SelectMany(tree =>
            Regex.Matches(File.ReadAllText(Path.Combine(trees, tree.Item + "Tutorial.txt")), @"Show\w*Goal (\d+)")
                .Select(goal => $"Lesson{tree.Index + 1}_{int.Parse(goal.Groups[1].Value) + 1}")).ToList();
        Assert.NotEmpty(goals);
        foreach (var goal in goals)
        {
            HashSet<string> keys = [];
            foreach (var language in Enumerable.Range(0, 5))
            {
                Language.CurrentLanguageId = () => language;
                var text = Language.GetValue(goal);
                keys.Add(string.Concat(Regex.Matches(text, @"\{\w+\}").Select(key => key.Value).Order()));
                KeyText.Set(Goal.text, text);
                Assert.DoesNotContain('{', Goal.text.Text);
                Assert.True(Goal.text.FinalFontSize >= 15, $"{goal} shrinks to {Goal.text.FinalFontSize} in language {language}");
            }
            Assert.Single(keys);
        }
    }

    private static string Steps(int tutorial) =>
        File.ReadAllText(Path.Combine(SourceTree.Root, "tests", "Playthroughs", $"{(tutorial == 1 ? "first" : "second")}-tutorial.txt"));

    /// <returns>That step and the ones after it.</returns>
    private string PlayUpTo(int tutorial, string step)
    {
        var steps = Steps(tutorial);
        game.Play($"tutorial {tutorial}\n{steps[..steps.IndexOf(step)]}");
        return steps[steps.IndexOf(step)..];
    }
}

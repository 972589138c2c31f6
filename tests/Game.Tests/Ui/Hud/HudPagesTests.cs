namespace Vyr.Tests;

/// <summary>What holds for all pages of the HUD.</summary>
public sealed class HudPagesTests : HudWorld
{
    private const float SmallestReadableFont = 11;

    [Fact]
    public void PagesFollowANewFighterAndLeaveNoListenerBehind()
    {
        Begin(FreeForAll);
        var first = Hero;
        var second = new BattleHero(77, default, Hero.configData) { fightId = Hero.fightId };
        var before = Listeners(Signals) + Listeners(Stage.Battle);
        var beforeOnHero = Listeners(first);
        ShowAll();
        ShowAll();
        var onHero = Listeners(first) - beforeOnHero;

        Stage.Battle.BattleHero = second;
        Stage.Battle.ChangeHeroTrigger.Dispatch(first);
        Assert.Equal((beforeOnHero, onHero), (Listeners(first), Listeners(second)));

        // The new fighter is gone before the pages hear of it.
        Stage.Battle.BattleHero = null;
        foreach (var page in CUIPage.allPages.Values.Reverse().ToArray())
            CUIPage.ClosePage(page);
        Assert.Equal((before, 0), (Listeners(Signals) + Listeners(Stage.Battle), Listeners(second)));
    }

    [Fact]
    public void NoControlCoversABossEntrance()
    {
        Begin(BossHunt);
        UiRect[] pages = [Show<CUIJoyStickPanel>().Get<UiRect>()!, Show<CUIWeapon>().Get<UiRect>()!];
        var entrance = Asset.Instantiate("SceneEntities/Scene_Boss_Brush_SceneCamera", null)!;
        Run(0.1);
        Assert.All(pages, page => Assert.Equal(0, page.FinalAlpha));

        SceneObject.Destroy(entrance);
        Run(0.1);
        Assert.All(pages, page => Assert.Equal(1, page.FinalAlpha));
    }

    [Fact]
    public void ControlsAndHandbookFollowAWindowThatGetsNarrower()
    {
        Begin(TeamBattle);
        var corner = Show<CUIWeapon>().Find("RightWidget")!;
        CUIGuideHandbook.ShowFrame(null, null, CUIGuideHandbook.ControlsTab, 0);
        Run(0.5);
        var fullSize = corner.LocalScale.X;

        Screen.Width = 1000;
        Run(0.1);

        Assert.Equal(fullSize * 0.8f, corner.LocalScale.X, 3);
        Span<Vector3> edges = stackalloc Vector3[4];
        CUIGuideHandbook.instance!.panelObj.Get<UiRect>()!.GetWorldCorners(edges);
        Assert.InRange(edges[2].X, 1.2f, Screen.Width / 750f);
    }

    [Fact]
    public void EveryTextFitsInEveryLanguage()
    {
        Begin(ThreeCrews);
        HashSet<string> cramped = [];
        for (var id = 0; id < (int)Language.E_LanguageId.MAX_COUNT; id++)
        {
            Language.CurrentLanguageId = () => id;
            var pages = ShowAll();
            var info = (CUIBattleInfo)CUIPage.allPages[nameof(CUIBattleInfo)];
            var card = pages.Select(page => page.GetInChildren<TalentItem>(includeInactive: true)).OfType<TalentItem>().First();
            var bomb = new RoomBombData(1, null, default) { Owner = Hero };
            Check(() => info.handleWarnTrigger(10000));
            Check(() => bomb.Status = E_RoomBombStatus.Put);
            Check(() => bomb.OperateStatus = E_Operate.DigEnter);
            Check(() => bomb.Status = E_RoomBombStatus.Failure);
            Check(() => Signals.BattleRoundEnd.Dispatch(1));
            foreach (var row in FightHeroGrowCfgMgr.instance.ItemTable.Values.DistinctBy(row => row.TalentGrow2))
                Check(() => card.ConfigData = row);
            foreach (var row in FastCommandCfgMgr.instance.ItemTable.Values)
            {
                var bubble = info.gameObject!.GetInChildren<FastCommandItem>()!;
                Check(() => bubble.SetInfo(new() { senderFightId = Hero.fightId, fastCommandInfoTxtId = row.Id }));
            }
            CUIPage.CloseAllPage();
            foreach (var page in pages)
                SceneObject.DestroyNow(page);

            void Check(Action change)
            {
                change();
                foreach (var label in pages.SelectMany(page => page.GetAllInChildren<Label>(includeInactive: true)))
                    if (label.FinalFontSize < SmallestReadableFont)
                        cramped.Add($"{label.Name}: {label.Text}");
            }
        }
        Assert.Empty(cramped);
    }

    /// <summary>With all that can be open at once, in the fight and while a dead player watches the others.</summary>
    [Theory]
    [InlineData(TeamBattle, 1000)]
    [InlineData(TeamBattle, 1750)]
    [InlineData(LastTeam, 1334)]
    [InlineData(Bomb, 1334)]
    [InlineData(Areas, 1000)]
    [InlineData(FreeForAll, 1000)]
    [InlineData(FreeForAll, 1750)]
    [InlineData(ThreeCrews, 1000)]
    [InlineData(ThreeCrews, 1334)]
    [InlineData(ThreeCrews, 1750)]
    public void ThePanelsAtTheEdgesKeepApart(int mapRow, int screenWidth)
    {
        Screen.Width = screenWidth;
        Begin(mapRow);
        var common = Show<CUIBattleCommonInfo>();
        var info = Show<CUIBattleInfo>();
        Hero.BattleLevel = 12;
        List<SceneObject> parts =
        [
            common.Find("Delay")!, common.Find("BattleInfo/ChatContainer")!, info.Find("Score")!, info.Find("ResourceScore")!,
            info.Find("Witness")!, info.Find("TeamFastCommandWord")!,
        ];
        if (HudRoom.IsFreeForAll)
        {
            var player = Show<CUIPlayerInfoPanel>();
            parts.AddRange([player.Find("Info")!, player.Find("Talents")!, Show<CUIRankListPanel>()]);
        }
        AssertApart();

        Hero.IsDead = true;
        Tell(Hero, new AgentActionDeath());
        info.Find("Witness")!.SetActive(true);
        if (HudRoom.IsFreeForAll)
            parts.Add(Show<CUIPlayerDieInfo>().Find("Container")!);
        AssertApart();

        void AssertApart()
        {
            HudStage.Kill(Fighters[8], Fighters[7]);
            Signals.ShowTeamFastCommandTitleWord.Dispatch(1, Fighters[1].fightId);
            Run(0.5);
            var root = CUIRoot.instance!.root;
            var screen = root.Get<UiRoot>()!.ScreenRect;
            var boxes = parts.Where(part => part.ActiveInTree).ToDictionary(part => part.Name, part => UiBounds.Of(part, root));
            foreach (var (name, box) in boxes)
            {
                Assert.True(box.Width > 0 && box.X >= screen.X && box.Right <= screen.Right, $"{name} is not on the screen: {box}");
                foreach (var (other, place) in boxes)
                    Assert.True(name == other || !box.Overlaps(place), $"{name} at {box} covers {other} at {place}");
            }
        }
    }

    [Fact]
    public void AnAreasPanelLeavesTheRideButtonFree()
    {
        Begin(Areas);
        var area = Show<CUIBattleInfo>().Find("ResourceMode")!;
        var ride = Show<CUIJoyStickPanel>().Find("RightControl/RideMechaBtn")!;
        area.SetActive(true);
        ride.SetActive(true);
        Run(0.1);
        var root = CUIRoot.instance!.root;
        Assert.False(UiBounds.Of(area, root).Overlaps(UiBounds.Of(ride, root)));
    }

    [Fact]
    public void ALessonsCardsLeaveTheControlsFreeOnANarrowScreen()
    {
        Screen.Width = 1000;
        Begin(TeamBattle);
        var gun = Show<CUIWeapon>().Find("RightWidget/GunItemRender")!;
        var tip = Show<NewbieBattleShow>().Find("Tips")!;
        tip.SetActive(true);
        GuideUI.ShowFrame();
        var guide = GuideUI.instance!;
        guide.guideHandbookBtn.SetActive(true);
        guide.goal.Show("Walk", static () => null);
        Run(0.5);
        var root = CUIRoot.instance!.root;
        Assert.False(UiBounds.Of(tip, root).Overlaps(UiBounds.Of(gun, root)));
        Assert.False(UiBounds.Of(guide.goal.card, root).Overlaps(UiBounds.Of(guide.guideHandbookBtn, root)));
    }

    private static SceneObject[] ShowAll()
    {
        var life = new OutPlayerStatistInfoExt { survivalTime = 300, dam = 12345, bearDam = 12345, killTimes = 12 };
        CUIPage.ShowPage<CUIPlayerDieInfo>(life);
        Show<CUIBattleCommonInfo>();
        Show<CUIBattleInfo>();
        Show<CUIFloatNumber>();
        Show<CUIRankListPanel>();
        Show<CUIPlayerInfoPanel>();
        Show<CUIBattleStats>();
        Show<CUIBossBattleInfo>();
        Show<CUINewbieBattleInfo>();
        Show<CUITrainingCampInfo>();
        return [.. CUIPage.allPages.Values.Select(page => page.gameObject!)];
    }

    /// <summary>Over all the signals that an object has.</summary>
    private static int Listeners(object owner)
    {
        var fields = owner.GetType().GetFields().Where(field => IsSignal(field.FieldType)).Select(field => field.GetValue(owner));
        var properties =
            owner.GetType().GetProperties().Where(found => IsSignal(found.PropertyType)).Select(found => found.GetValue(owner));
        return fields.Concat(properties).Sum(signal => (int)signal!.GetType().GetProperty(nameof(Signal.Count))!.GetValue(signal)!);

        static bool IsSignal(Type? type) => type != null && (type.Name.StartsWith(nameof(Signal)) || IsSignal(type.BaseType));
    }
}

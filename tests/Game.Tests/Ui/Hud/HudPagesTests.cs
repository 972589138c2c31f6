using Showcase.Scenes;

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
        foreach (var page in CUIPage.allPages.Values.Reverse().ToArray()) CUIPage.ClosePage(page);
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
            foreach (var page in pages) SceneObject.DestroyNow(page);

            void Check(Action change)
            {
                change();
                foreach (var label in pages.SelectMany(page => page.GetAllInChildren<Label>(includeInactive: true)))
                    if (label.FinalFontSize < SmallestReadableFont) cramped.Add($"{label.Name}: {label.Text}");
            }
        }
        Assert.Empty(cramped);
    }

    [Theory]
    [InlineData(1000)]
    [InlineData(1750)]
    public void ThePanelsAtTheEdgesKeepApart(int screenWidth)
    {
        Screen.Width = screenWidth;
        Begin(FreeForAll);
        var common = Show<CUIBattleCommonInfo>();
        var info = Show<CUIBattleInfo>();
        Hero.BattleLevel = 12;
        var player = Show<CUIPlayerInfoPanel>();
        var rank = Show<CUIRankListPanel>();
        info.Find("ResourceScore")!.SetActive(true);
        HudStage.Kill(Fighters[8], Fighters[7]);
        Run(0.5);

        var root = CUIRoot.instance!.root;
        SceneObject?[] parts =
        [
            common.Find("Delay"), common.Find("BattleInfo/ChatContainer"), info.Find("ResourceScore"),
            player.Find("Info"), player.Find("Talents"), rank,
        ];
        var boxes = parts.Select(part => UiBounds.Of(part!, root)).ToArray();
        var screen = root.Get<UiRoot>()!.ScreenRect;
        Assert.All(boxes, box => Assert.True(box.Width > 0 && box.X >= screen.X && box.Right <= screen.Right));
        Assert.All(boxes, box => Assert.Single(boxes, other => box.Overlaps(other)));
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

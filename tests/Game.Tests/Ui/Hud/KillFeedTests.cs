namespace Vyr.Tests;

public sealed class KillFeedTests : HudWorld
{
    [Theory]
    [InlineData("%p")]
    [InlineData("%pbattleHUD$Skull$")]
    [InlineData("[FF0000]x[-]")]
    [InlineData("50%%[")]
    [InlineData("$[FF00")]
    public void HostileNamesShowAsTheyStand(string name)
    {
        Begin(TeamBattle);
        var page = Show<CUIBattleCommonInfo>();
        foreach (var fighter in (BattleCharacterBase[])[Hero, Fighters[5]])
        {
            fighter.owner!.playerName = HudStage.Stats(fighter).playerName = name;
            fighter.updateHpBar();
        }
        HudStage.Kill(Hero, Fighters[5], inARow: 2);
        Run(0.6);

        var line = Assert.Single(Rows<UIEmotionLabel>(page));
        Assert.Equal($"{name} {name}, two in a row", line.PlainText.Replace("\u2002", ""));
        Assert.Equal($"Gun_{Hero.GetGunInfo()!.IconId}", Assert.Single(line.m_spriteList).sprite_name);
        Assert.Equal(name, Text(page, "TitleWord/Victim/Name"));
        Assert.Equal(name, BarOf(Hero).nameLabel.PlainText);
        Assert.Equal(2, Rows<StatsPlayerRender>(Show<CUIBattleStats>()).Count(row => row.playerNameTxt.PlainText == name));
    }

    [Fact]
    public void AGrenadesTakedownIsToldInWords()
    {
        const uint Grenade = 250001;
        Begin(TeamBattle);
        var page = Show<CUIBattleCommonInfo>();
        Signals.ShowBattleMessage.Dispatch(new()
        {
            type = ChatItemRenderData.ChatType.KillInfo,
            eventers = [Hero, Fighters[5], null],
            itemType = SERVER_OBJECT_TYPE.Bomb,
            itemId = Grenade,
        });
        Run(0.6);
        var line = Assert.Single(Rows<UIEmotionLabel>(page));
        Assert.Equal("Marina took out Viper", line.PlainText);
        Assert.Empty(line.m_spriteList);
    }

    [Fact]
    public void ABrawlsBannerNamesIt()
    {
        const int GrenadeDay = 1;
        Begin(TeamBattle);
        BattleDataMgr.battleRoomData!.BrawlId = GrenadeDay;
        var banner = Show<CUIBattleCommonInfo>().Find("BattleStartTips/BattleStartTipsInfo")!;
        Signals.BattleInfo.Dispatch(3, CountDownType.normalCountDown);
        Assert.Equal("Grenade Day", banner.Find("Title")!.Get<Label>()!.PlainText);
    }

    [Fact]
    public void IconsLieOnTheirBlanksAndTallOnesGetRoom()
    {
        Begin(TeamBattle);
        var label = new SceneObject("Line", CUIRoot.instance!.normalRoot).Add<UIEmotionLabel>();
        label.mAtlas = Assets.Find<Atlas>("Atlas/Icons");
        label.Overflow = TextOverflow.Free;

        // The signs are 48 high: three lines of this label.
        label.Text = "[FF5A5A]ab%px$Skull$cd%px$Bomb$%pno$end";
        label.ShowEmotionLabel();

        var blanks = new string('\u2002', 8);
        Assert.Equal($"\n\nab{blanks}cd{blanks}%pno$end", label.PlainText);
        Assert.InRange(label.m_spriteList[0].pos.X, label.PositionOf(4).X, label.PositionOf(12).X - 48);
        Assert.InRange(label.m_spriteList[1].pos.X, label.PositionOf(14).X, label.PositionOf(22).X - 48);
        Assert.NotSame(label.m_spriteList[0].go, label.m_spriteList[1].go);
    }

    [Fact]
    public void ABurstOfLinesLeavesTheNewestThreeOneRowApart()
    {
        Begin(TeamBattle);
        var page = HudStage.Show<CUIBattleCommonInfo>();
        foreach (var line in "abcde")
            page.ShowBattleNormalInfo(line.ToString());
        Run(1.5);

        var rows = Rows<BattleInfoItemRender>(page.gameObject!);
        Assert.Equal(["c", "d", "e"], rows.Select(row => row.ContentTxt));
        Assert.Equal([new(-220, -15, 0), new(-220, -45, 0), new Vector3(-220, -75, 0)], rows.Select(row => row.Object.LocalPosition));
    }

    [Fact]
    public void ATripleKillReplacesTheDoubleAndTheStreakFollowsIt()
    {
        Begin(TeamBattle);
        var page = Show<CUIBattleCommonInfo>();
        for (byte kill = 1; kill <= 3; kill++)
        {
            HudStage.Kill(Hero, Fighters[4 + kill], kill);
            Run(0.3);
        }
        Assert.Null(Title("TitleWord"));
        Run(0.4);
        Assert.Equal(("title_word_3", "title_word_103"), (Title("TitleWord"), Title("KillWord")));
        Run(2);
        Assert.Equal("title_word_30", Title("TitleWord"));

        HudStage.Kill(Fighters[5], Hero);
        Run(2);
        Assert.Equal("title_word_90", Title("TitleWord"));
        Assert.Equal("Viper stopped Marina (Killing Spree)", Rows<UIEmotionLabel>(page)[^1].PlainText);
        Assert.False(HudStage.Stats(Hero).multiKillStatus);

        string? Title(string announcer) =>
            page.Find(announcer)!.Get<UiRect>()!.Alpha > 0 ? page.Find(announcer + "/Word")!.Get<Sprite>()!.SpriteName : null;
    }

    [Fact]
    public void TheModesBannerComesInAShortCountDownToo()
    {
        Begin(TeamBattle);
        var banner = Show<CUIBattleCommonInfo>().Find("BattleStartTips/BattleStartTipsInfo")!;
        Signals.BattleInfo.Dispatch(3, CountDownType.normalCountDown);
        Run(0.5);
        Assert.True(banner.LocalPosition.Y < 0);
        Tell(Hero, new AgentActionRoundStart());
        Run(0.5);
        Assert.True(banner.LocalPosition.Y > 0);
    }

    [Fact]
    public void GoShowsForASecondAlsoWithoutACountDown()
    {
        Begin(TeamBattle);
        var page = Show<CUIBattleCommonInfo>();
        Tell(Hero, new AgentActionRoundStart());
        Run(0.5);
        Assert.True(Shows(page, "Go"));
        Run(0.6);
        Assert.False(Shows(page, "Go"));

        Signals.BattleInfo.Dispatch(2, CountDownType.reliveCountDown);
        Run(1.5);
        Assert.Equal("1", Text(page, "CountDownLabel"));
        Run(0.6);
        Signals.BattleInfo.Dispatch(0, CountDownType.reliveCountDown);
        Assert.True(Shows(page, "Go"));
        Run(1);
        Assert.False(Shows(page, "Go"));
    }
}

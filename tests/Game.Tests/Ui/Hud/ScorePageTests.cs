namespace Vyr.Tests;

public sealed class ScorePageTests : HudWorld
{
    private const string Time = "RoundTime/Time", Tip = "BattleEnd/Count";

    [Fact]
    public void RoundsFillFromTheMiddleAndADrawCountsForBoth()
    {
        Begin(LastTeam);
        var page = Show<CUIBattleInfo>();
        Signals.BattleRoundEnd.Dispatch(0);
        Assert.False(Shows(page, "RoundResult"));
        Signals.BattleRoundEnd.Dispatch(2);

        Assert.Equal("Red Team", Text(page, "RoundResult/CampName"));
        var marks = page.GetAllInChildren<RoundItemRender>().OrderBy(mark => mark.Object.Position.X);
        Assert.Equal("..brr.", string.Concat(marks.Select(mark => mark.blueRound.ActiveSelf ? 'b' : mark.redRound.ActiveSelf ? 'r' : '.')));
        HudStage.Kill(Hero, Fighters[5]);
        Assert.Equal(("1", "0"), (Text(page, "Score/LeftScore"), Text(page, "Score/RightScore")));
    }

    [Fact]
    public void TheKillWarningComesOnceForTheEnemyOnly()
    {
        Begin(TeamBattle);
        var page = Show<CUIBattleInfo>();
        var warnAt = HudRoom.Map!.MatchKNum - GlobalVarCfgMgr.WARNING_KILLMODE;
        for (var i = 0; i < warnAt; i++)
            HudStage.Kill(Hero, Fighters[5]);
        for (var i = 1; i < warnAt; i++)
            HudStage.Kill(Fighters[5], Hero);
        Assert.Equal(($"{warnAt}", $"{warnAt - 1}"), (Text(page, "Score/LeftScore"), Text(page, "Score/RightScore")));
        Assert.Null(Text(page, Tip));

        HudStage.Kill(Fighters[5], Hero);
        HudStage.Kill(Fighters[5], Hero);
        Assert.Equal($"The others need only {GlobalVarCfgMgr.WARNING_KILLMODE} more to win!", Text(page, Tip));
        Run(5.1);
        HudStage.Kill(Hero, Fighters[5]);
        Assert.Null(Text(page, Tip));
    }

    [Fact]
    public void ThePlantedBombTakesTheClockAndDefusingDoesNotRestartIt()
    {
        Begin(Bomb);
        var bomb = Stage.Battle.roomBombData = new(1, null, default) { RoomBombTime = 12000, DigRoomBombTime = 4, Owner = Fighters[1] };
        var page = Show<CUIBattleInfo>();
        bomb.Status = E_RoomBombStatus.Put;
        Assert.Equal("00:12", Text(page, Time));
        Assert.True(Shows(page, "BattleEnd/Calm") && !Shows(page, "BattleEnd/Urgent"));
        Assert.True(Shows(page, "RoomBombMode/RoomBombStatus"));
        Run(2.5);
        bomb.OperateStatus = E_Operate.DigEnter;
        Assert.False(Shows(page, "RoomBombMode/RoomBombStatus") || Shows(page, "RoomBombMode/RoomBombProcess"));

        bomb.OperateStatus = E_Operate.DigLeave;
        bomb.Owner = Hero;
        bomb.OperateStatus = E_Operate.DigEnter;
        Run(1);
        Assert.Equal(0.25, page.Find("RoomBombMode/RoomBombProcess")!.Get<ProgressBar>()!.Value, 0.01);
        Assert.Matches(@"^\[FF5A5A\]00:0[89]", page.Find("RoomBombMode/RoomBombBuff/RoomBombTime")!.Get<Label>()!.Text);
        Assert.True(Shows(page, "BattleEnd/Urgent") && !Shows(page, "BattleEnd/Calm"));

        var spark = page.Find("RoomBombMode/RoomBombProcess/RoomBombProcessThumb")!.Children.Single();
        bomb.OperateStatus = E_Operate.DigLeave;
        Assert.False(spark.ActiveSelf);
    }

    [Fact]
    public void TheDeadWatchALivingTeamMateAndTheArrowsChooseAnother()
    {
        Begin(TeamBattle);
        var page = Show<CUIBattleInfo>();
        HudStage.Stats(Fighters[4]).status = StatsCharacterBase.Away;
        // The room's order: the count-down is there before the death is played.
        Signals.BattleInfo.Dispatch(4, CountDownType.reliveCountDown);
        Tell(Hero, new AgentActionDeath());
        Run(2.9);
        Assert.False(Shows(page, "Witness"));
        Run(0.2);
        Assert.Same(Fighters[1].agent!.Object, GameCamera.Instance!.targetPlayer);
        Fighters[1].IsDead = true;
        Run(2);
        Assert.Equal(Fighters[1].owner!.playerName, Text(page, "Witness/ContentBg/Content"));
        Run(1.1);
        Assert.Equal(Fighters[2].owner!.playerName, Text(page, "Witness/ContentBg/Content"));

        page.Find("Witness/Left")!.Send("OnClick");
        Assert.Equal(Fighters[3].owner!.playerName, Text(page, "Witness/ContentBg/Content"));
        page.Find("Witness/Right")!.Send("OnClick");
        Assert.Equal(Fighters[2].owner!.playerName, Text(page, "Witness/ContentBg/Content"));
        SceneObject.DestroyNow(Fighters[2].agent!.Object);
        Run(0.1);
        Assert.Null(GameCamera.Instance.targetPlayer);

        Tell(Hero, new AgentActionReborn());
        Assert.False(Shows(page, "Witness"));
        Assert.Same(Hero.agent!.Object, GameCamera.Instance.targetPlayer);
    }

    [Fact]
    public void WhileAllMatesAreDeadTheViewWaitsForOneWhoLives()
    {
        Begin(TeamBattle);
        var page = Show<CUIBattleInfo>();
        Array.ForEach(Fighters, static fighter => fighter.IsDead = true);
        Tell(Hero, new AgentActionDeath());
        Run(4);
        Assert.False(Shows(page, "Witness"));
        Fighters[2].IsDead = false;
        Run(0.1);
        Assert.Same(Fighters[2].agent!.Object, GameCamera.Instance!.targetPlayer);
    }

    [Fact]
    public void TheDeadGetTheirViewAndButtonsBackWhenTheRoundEnds()
    {
        Begin(LastTeam);
        var page = Show<CUIBattleInfo>();
        var buttons = Show<CUIWeapon>();
        Tell(Hero, new AgentActionDeath());
        Run(3.1);
        Assert.True(Shows(page, "Witness"));
        Assert.False(buttons.ActiveSelf);

        Signals.BattleRoundEnd.Dispatch(2);
        Run(0.1);
        Assert.False(Shows(page, "Witness"));
        Assert.True(buttons.ActiveSelf);
        Assert.Same(Hero.agent!.Object, GameCamera.Instance!.targetPlayer);

        // The death that has ended a round is played after its end.
        Tell(Hero, new AgentActionDeath());
        Run(3.1);
        Assert.False(Shows(page, "Witness"));

        CUIPage.ClosePage<CUIWeapon>();
        Tell(Hero, new AgentActionResetStatus());
        Assert.False(buttons.ActiveSelf);
    }

    [Fact]
    public void ALaterRoundsCountDownBeginsAtNoKillsAndARejoinWithTheRealTime()
    {
        Begin(LastTeam);
        Stage.Battle.roundTime = 60000;
        Stage.Battle.roundBeginTimeStamp = (uint)Clock.RealTime * 1000;
        var page = Show<CUIBattleInfo>();
        Signals.UpdateRoundTime.Dispatch();
        Assert.Equal(HudText.Clock(HudRoom.RoundLengthMs - 60000), Text(page, Time));

        HudStage.Kill(Hero, Fighters[5]);
        Signals.BattleRoundEnd.Dispatch(1);
        Assert.Equal("1", Text(page, "Score/LeftScore"));
        Signals.BattleInfo.Dispatch(3, CountDownType.normalCountDown);
        Assert.Equal("0", Text(page, "Score/LeftScore"));
    }

    [Fact]
    public void TheBossClockDoesNotJumpBackAtARespawn()
    {
        Begin(BossHunt);
        var page = Show<CUIBossBattleInfo>();
        Run(1);
        Stage.Battle.roundTime = 60000;
        Stage.Battle.roundBeginTimeStamp = (uint)Clock.RealTime * 1000;
        Signals.UpdateRoundTime.Dispatch();
        Tell(Hero, new AgentActionDeath());
        Assert.False(page.ActiveSelf);
        Run(10);
        CUIPage.ActiveNoNeedBackPage();
        Run(1.1);
        Assert.Equal(HudText.Clock(HudRoom.RoundLengthMs - 71000), Text(page, "Info/TimeTxt"));
    }

    [Fact]
    public void TheScoreBoardListsOneselfFirstAndRunawaysLast()
    {
        Begin(TeamBattle);
        Stage.Battle.BattleHero!.fightId = Fighters[3].fightId;
        HudStage.Stats(Fighters[1]).status = StatsCharacterBase.Away;
        HudStage.Stats(Fighters[4]).status = 0;
        Show<CUIBattleStats>();
        var rows = Rows<StatsPlayerRender>(Show<CUIBattleStats>().Find("BluePlayerItemList")!);
        Assert.Equal(["1_4", "1_1", "1_3", "1_2"], rows.Select(row => row.characterData!.fightId));
        Assert.Equal([0, 0, 0, 1], rows.Select(row => row.titleGrid.Object.ChildCount));
    }

    [Fact]
    public void TheScoreBoardHoldsARowForWhoeverStandsIn()
    {
        Begin(TeamBattle);
        HudStage.Stats(Fighters[1]).status = StatsCharacterBase.Away;
        BattleDataMgr.mapStatsCharacters["0_1"] = new(1, "0_1") { campId = 1, status = StatsCharacterBase.Present };
        var page = Show<CUIBattleStats>();
        Run(0.1);
        var rows = Rows<StatsPlayerRender>(page.Find("BluePlayerItemList")!);
        Assert.Equal(6, rows.Length);
        var board = page.Find("Board")!.Get<Sprite>()!;
        var lowest = rows[^1].itemBg.Object;
        Assert.InRange(page.ToLocal(lowest.Position).Y, page.ToLocal(board.Object.Position).Y - board.Height / 2 + 27, 0);
    }

    /// <summary>The room keeps the leaver's experience, too.</summary>
    [Fact]
    public void WhoLeavesAFreeForAllKeepsTheirPlace()
    {
        Begin(FreeForAll);
        for (var i = 0; i < Fighters.Length; i++)
            HudStage.Stats(Fighters[i]).exp = (uint)(100 - i);
        HudStage.Stats(Fighters[1]).status = StatsCharacterBase.Away;
        BattleDataMgr.mapStatsCharacters["0_1"] = new(1, "0_1") { campId = Fighters[1].campId, status = StatsCharacterBase.Present };

        var list = Show<CUIRankListPanel>();
        Assert.Equal($"{Fighters.Length + 1}", Text(list, "RankMain/Rank/Total/Content"));
        Assert.Equal(["1_1", "1_2", "1_3"], Rows<RankRender>(list).Take(3).Select(row => row.StatsData!.fightId));
    }
}

namespace Vyr.Tests;

/// <summary>Whatever the number of the player's camp, it is blue and on the left, and the other one red and on the right.</summary>
public sealed class CampColourTests : HudWorld
{
    [Theory, InlineData(1), InlineData(2)]
    public void TheScoreTheMarksAndTheBoardBeginWithTheOwnCamp(byte ownCamp)
    {
        Begin(LastTeam, ownCamp);
        var enemyCamp = (byte)(3 - ownCamp);
        Stage.Battle.CurrentScores = ownCamp == 1 ? [1, 0] : [0, 1];
        Stage.Battle.CurrentSubScores = ownCamp == 1 ? [2, 0] : [0, 2];
        var page = Show<CUIBattleInfo>();
        Assert.Equal((1, 0), Rounds());
        HudStage.Kill(Hero, Fighters[5]);
        Assert.Equal(("3", "0"), (Text(page, "Score/LeftScore"), Text(page, "Score/RightScore")));

        Signals.BattleRoundEnd.Dispatch(enemyCamp);
        Assert.Equal("Red Team", Text(page, "RoundResult/CampName"));
        Signals.BattleRoundEnd.Dispatch(ownCamp);
        Assert.Equal("Blue Team", Text(page, "RoundResult/CampName"));
        Assert.Equal((2, 1), Rounds());

        var board = Show<CUIBattleStats>();
        Assert.Equal(Fighters[..5].Select(fighter => fighter.fightId).Order(), Ids("Blue"));
        Assert.Equal(Fighters[5..].Select(fighter => fighter.fightId).Order(), Ids("Red"));

        (int Left, int Right) Rounds() => (WonOf("Left"), WonOf("Right"));

        int WonOf(string side) => page.Find($"Score/{side}Round")!.GetAllInChildren<RoundItemRender>().Count(mark => mark.IsScore);

        IEnumerable<string> Ids(string colour) =>
            Rows<StatsPlayerRender>(board.Find(colour + "PlayerItemList")!).Select(row => row.characterData!.fightId).Order();
    }

    [Theory, InlineData(1, 100), InlineData(2, -100)]
    public void AnAreaThatTheOwnCampHoldsIsBlue(uint ownCamp, int ownEnd)
    {
        Begin(Areas, ownCamp);
        var mode = Stage.Battle.ResourceModeData = new();
        mode.CampScores[(CAMP_ENUM)ownCamp] = 300;
        mode.CampScores[(CAMP_ENUM)(3 - ownCamp)] = 20;
        mode.InitTempOccupyAreaTriggers([new() { id = 1, triggerId = 880101, active = 1, process = (short)ownEnd }]);
        var area = mode.OccupyAreaTriggers[1];
        Assert.Equal(OccupyAreaData.E_OccupyAreaStatus.LeftSide, area.OccupyStatus);

        var page = Show<CUIBattleInfo>();
        Assert.StartsWith("300/", Text(page, "ResourceScore/LeftScore"));
        var panel = page.Find("ResourceMode")!.Get<OccupyAreaUICtrl>()!;
        panel.Object.SetActive(true);
        panel.Data = area;
        Run(0.1);
        Assert.True(panel.processIndicator.LocalPosition.X < 0, "The marker stands at the own camp's end.");
        Assert.False(panel.resourceTipsObj.ActiveSelf);
    }

    [Fact]
    public void TheOwnCrewIsTheBlueOne()
    {
        Begin(ThreeCrews, ownCamp: 3);
        var page = Show<CUIRankListPanel>();
        var crews = Rows<TeamRankRender>(page).ToDictionary(row => row.teamName.PlainText, row => row.Data!);
        Assert.Equal(["Blue Whale", "Green Turtle", "Violet Jelly"], crews.Keys.Order());
        Assert.True(crews["Blue Whale"].isIncludeSelf);
    }
}

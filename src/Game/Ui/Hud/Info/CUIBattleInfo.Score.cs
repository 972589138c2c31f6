using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Tables;

namespace Vyr.Ui;

// Kills and rounds won: the own camp's on the left.
public sealed partial class CUIBattleInfo
{
    private const int MaxRoundMarks = 5;

    private readonly List<RoundItemRender> leftRoundItemRenderList = [], rightRoundItemRenderList = [];
    private SceneObject scoreBtn = null!, roundResultObj = null!;
    private Label leftScore = null!, rightScore = null!, roundWinCampName = null!;
    private int totalLeftScore, totalRightScore, roundLeftScore, roundRightScore;

    /// <summary>A side's score is the other side's deaths in this round, whatever caused them.</summary>
    public void UpdateBattleScore(Character? victim, Character? killer)
    {
        if (victim == null)
            return;
        if (!BattleDataMgr.IsEnemyCamp(victim.campId))
            ShowKills(totalLeftScore, totalRightScore + 1);
        else
            ShowKills(totalLeftScore + 1, totalRightScore);
        if (HudRoom.Mode == BattleMode.HeadMode)
            CheckKillWarning(totalRightScore);
    }

    private void FindScoreWidgets()
    {
        scoreBtn = Child("Score");
        scoreBtn.SetActive(false);
        leftScore = Kills("Left");
        rightScore = Kills("Right");
        roundResultObj = Child("RoundResult");
        roundWinCampName = Child<Label>("RoundResult/CampName");
        Translate("RoundResult/Win", "ActivityUI_53");
        if (HudRoom.Mode == BattleMode.TeamMode)
            return;
        LoadRoundScore(HudRoom.RedCamp, Child<Grid>("Score/RightRound/RightRoundGrid"), rightRoundItemRenderList);
        LoadRoundScore(HudRoom.BlueCamp, Child<Grid>("Score/LeftRound/LeftRoundGrid"), leftRoundItemRenderList);

        Label Kills(string side) =>
            Child<Label>(HudRoom.Mode == BattleMode.ResourcesMode ? $"ResourceScore/{side}Round/{side}Round" : $"Score/{side}Score");
    }

    /// <summary>One mark for each round that a side needs to win.</summary>
    private void LoadRoundScore(uint campType_, Grid grid, List<RoundItemRender> marks)
    {
        grid.Object.Parent!.SetActive(true);
        marks.Clear();
        while (marks.Count < Math.Min(HudRoom.RoundsToWin, MaxRoundMarks))
        {
            var mark = GridTools.GetNewItemObj<RoundItemRender>(null, grid.Object, Child("Score/RoundItem"))!;
            mark.CampId = campType_;
            marks.Add(mark);
        }
        grid.Reposition();
    }

    /// <summary>Both rows fill from the middle outwards.</summary>
    private void SetRoundItemSprite()
    {
        foreach (var mark in leftRoundItemRenderList.TakeLast(roundLeftScore).Concat(rightRoundItemRenderList.Take(roundRightScore)))
        {
            mark.IsScore = true;
            mark.ChangeCampSprite();
        }
    }

    private void ShowBattleScore(IReadOnlyList<ushort>? scores, IReadOnlyList<ushort>? subScores)
    {
        roundLeftScore = ScoreOf(scores, HudRoom.BlueCamp);
        roundRightScore = ScoreOf(scores, HudRoom.RedCamp);
        SetRoundItemSprite();
        ShowKills(ScoreOf(subScores, HudRoom.BlueCamp), ScoreOf(subScores, HudRoom.RedCamp));

        static int ScoreOf(IReadOnlyList<ushort>? byCamp, uint seen) => byCamp?.ElementAtOrDefault((int)BattleDataMgr.SeenCamp(seen) - 1) ?? 0;
    }

    private void ShowKills(int left, int right)
    {
        leftScore.Text = (totalLeftScore = left).ToString();
        rightScore.Text = (totalRightScore = right).ToString();
    }

    private void ShowRoundResult(byte winCamp)
    {
        var isBlue = !BattleDataMgr.IsEnemyCamp(winCamp);
        var key = isBlue ? "BattleRoomUI_73" : "BattleRoomUI_72";
        if (HudRoom.Mode == BattleMode.RoomBombMode)
            key = winCamp == BattleDataMgr.instance?.roomBombData?.BombCamp ? "CUIBattleInfo_PutCamp" : "CUIBattleInfo_DigCamp";
        roundWinCampName.Text = Language.GetValue(key);
        roundWinCampName.Color = isBlue ? UiTheme.Ours : UiTheme.Theirs;
        // With a camp for every player, "blue" and "red" would name the wrong winner.
        roundResultObj.SetActive(!HudRoom.IsFreeForAll);
    }
}

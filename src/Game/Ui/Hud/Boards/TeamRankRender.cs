using Vyr.Battle.Flow;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>A crew's row in the live ranking.</summary>
public sealed class TeamRankRender : Component
{
    /// <summary>The background of the local player's crew, and of the others.</summary>
    public Sprite bg = null!, otherBg = null!;

    public Sprite rankImg = null!;
    public SceneObject rankTxtObj = null!;
    public Label rankTxt = null!, teamName = null!, teamData = null!;
    public Grid childGrid = null!;
    public TweenScale tweenScale = null!;

    private bool isShowChild;

    /// <summary>The camp to unfold; 0 to fold.</summary>
    public Signal<int> onClickObjSignal { get; } = new();

    public uint RankNum { get; set; }

    public StatsTeamData? Data
    {
        get;
        set
        {
            field = value;
            CommitData();
        }
    }

    // The rows below make way while the members unfold.
    protected override void EachFrame()
    {
        if (tweenScale.Enabled)
            MakeWay();
    }

    protected override void WhenCreated() => tweenScale.Finished.Add(MakeWay);

    public void OnClick() => onClickObjSignal.Dispatch(isShowChild ? 0 : Data?.campId ?? 0);

    public void PlayForward() => Unfold(true);

    public void PlayReverse() => Unfold(false);

    private void Unfold(bool value)
    {
        if (isShowChild == value)
            return;
        isShowChild = value;
        tweenScale.Play(value);
    }

    private void MakeWay() => Object.Parent?.Get<Table>()?.Reposition();

    private void CommitData()
    {
        if (Data is not { } team)
            return;
        RankRender.ShowRank(RankNum, rankImg, rankTxtObj, rankTxt);
        bg.Object.SetActive(team.isIncludeSelf);
        otherBg.Object.SetActive(!team.isIncludeSelf);
        teamName.Text = Language.GetValue($"CUIBattleRank_Camp{BattleDataMgr.SeenCamp((uint)team.campId)}");
        teamData.Text = team.score.ToString();
    }
}

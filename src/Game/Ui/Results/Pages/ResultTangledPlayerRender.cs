// The game itself never runs this: content/Lua/Results shows its results. See "Names that are fixed" in docs/architecture.md.
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>A player on the result of a free-for-all, in the ranking itself or as a member below a crew's row.</summary>
public sealed class ResultTangledPlayerRender : ResultPlayerRow<PlayerRenderData>
{
    private const int NoMember = -1;

    public SceneObject selfItemBg = null!, rankTxtObj = null!, rankObj = null!;
    public Sprite rankBg = null!;
    public Label rankTxt = null!;
    public Sprite headIcon = null!;
    public Label playerName = null!, battleLvCount = null!;
    public SceneObject info = null!, teamInfo = null!;
    public Label killCount = null!, deathCount = null!, scoreCount = null!;
    public Label teamKillCount = null!, teamDeathCount = null!, teamScoreCount = null!, teamAssistCount = null!;
    public SceneObject addTeamFriendObj = null!;

    /// <summary>A member's place within its crew; set it before the data.</summary>
    public int OrderNum { private get; set; } = NoMember;

    protected override void WhenStarted()
    {
        UiEvents.Of(addFriendObj).Click.Add(AddFriend);
        UiEvents.Of(addTeamFriendObj).Click.Add(AddFriend);
    }

    protected override void commitData(PlayerRenderData data)
    {
        var isMember = OrderNum != NoMember;
        var place = isMember ? OrderNum : data.Rank;
        info.SetActive(!isMember);
        teamInfo.SetActive(isMember);
        rankObj.SetActive(false);
        rankTxtObj.SetActive(false);
        if (!isMember)
            ShowPlace(place, rankObj, rankBg, rankTxtObj, rankTxt);

        var isSelf = data.CheckIsSelfShow();
        if (isSelf)
            CUITangledResult.instance?.selfRankNum = (uint)place;
        selfItemBg.SetActive(isSelf);
        Tint(isSelf, playerName, battleLvCount, scoreCount, killCount, deathCount);

        ShowPlayer(data, headIcon, playerName);
        battleLvCount.Text = Language.GetValue("NewTeamRoomView_03") + data.BattleLv;
        scoreCount.Text = teamScoreCount.Text = $"{data.Exp}";
        killCount.Text = teamKillCount.Text = $"{data.KillNum}";
        deathCount.Text = teamDeathCount.Text = $"{data.DeadNum}";
        teamAssistCount.Text = $"{data.AssistsTimes}";
    }

    protected override void ShowFriendButton(bool shows)
    {
        base.ShowFriendButton(shows);
        addTeamFriendObj.SetActive(shows);
    }
}

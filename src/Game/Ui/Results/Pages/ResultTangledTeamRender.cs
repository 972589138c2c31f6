// The game itself never runs this: content/Lua/Results shows its results. See "Names that are fixed" in docs/architecture.md.
using Vyr.Battle.Flow;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>A crew on the result of a free-for-all. Its button unfolds the members.</summary>
public sealed class ResultTangledTeamRender : ResultRow<StatsTeamData>
{
    /// <summary>Blue, purple, green and red, for the seen camps 1 to 4.</summary>
    private static readonly Color[] CampColors =
        [new(0.204f, 0.506f, 0.663f), new(0.443f, 0.251f, 0.467f), new(0.306f, 0.506f, 0.286f), new(0.722f, 0.188f, 0.145f)];

    public Sprite itemBg = null!;
    public SceneObject selfItemBg = null!, rankTxtObj = null!, rankObj = null!;
    public Sprite rankBg = null!;
    public Label rankTxt = null!;
    public Label teamName = null!, killCount = null!, deathCount = null!, scoreCount = null!, assistCount = null!;
    public Button teamDetailBtn = null!;
    public TweenScale tweenScale = null!;
    public Grid childGrid = null!;
    public SceneObject childItem = null!;

    private bool hasMembers;
    private bool isShowChild;

    /// <summary>The row's height has changed.</summary>
    public Signal onClickDetailSignal { get; } = new();

    /// <summary>The crew's place; set it before the data.</summary>
    public int OrderNum { private get; set; }

    public void RequestDetailItem(SceneObject go)
    {
        if (data == null || CUITangledResult.instance is not { } page || !page.balanceList.Any())
            return;
        if (!hasMembers)
            ShowMembers(page);
        isShowChild = !isShowChild;
        tweenScale.Play(forward: isShowChild);
    }

    protected override void WhenStarted()
    {
        UiEvents.Of(teamDetailBtn.Object).Click.Add(RequestDetailItem);
        tweenScale.Finished.Add(onClickDetailSignal.Raise);
    }

    protected override void commitData(StatsTeamData data)
    {
        ShowPlace(OrderNum, rankObj, rankBg, rankTxtObj, rankTxt);
        var crew = BattleDataMgr.SeenCamp((uint)data.campId);
        teamName.Text = Language.GetValue($"CUIBattleRank_Camp{crew}") ?? "";
        if (crew >= 1 && crew <= CampColors.Length)
            itemBg.Color = CampColors[crew - 1];
        scoreCount.Text = $"{data.score}";
        killCount.Text = $"{data.killsCount}";
        deathCount.Text = $"{data.deathsCount}";
        assistCount.Text = $"{data.assistCount}";
        selfItemBg.SetActive(data.isIncludeSelf);
    }

    private void ShowMembers(CUITangledResult page)
    {
        hasMembers = true;
        var members = page.balanceList.Select(PlayerRenderData.From)
            .Where(player => player.Camp == data!.campId)
            .OrderByDescending(player => player.Score)
            .ThenByDescending(player => player.KillNum)
            .ThenBy(player => player.DeadNum)
            .Take(BattleDataMgr.battleRoomData?.MapConfigData?.CampAmount ?? 0);
        foreach (var (index, member) in members.Index())
        {
            var row = childItem.Clone().Get<ResultTangledPlayerRender>()!;
            PrefabHelper.AddChild(childGrid.Object, row.Object);
            row.Object.SetActive(true);
            row.OrderNum = index + 1;
            row.data = member;
        }
        childGrid.Reposition();
        onClickDetailSignal.Raise();
    }
}

using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Lobby;

namespace Vyr.Ui;

/// <summary>The live ranking of a free-for-all by experience: the best players with the local one among them, or the crews.</summary>
public sealed partial class CUIRankListPanel() : HudPage(UIType.Fixed, UIMode.DoNothing, UICollider.Normal, "UI_BattleRank")
{
    private const int itemNum = 6;

    private RankRender[] playerRows = [];
    private SceneObject rankObj = null!, rankItem = null!, rankArrow = null!, otherRankArrow = null!;
    private Grid rankItemGrid = null!;
    private Label totalContent = null!;
    private bool isRankShow = true, isTeamIOMode;

    public override void Awake(SceneObject go)
    {
        rankObj = Child("RankMain/Rank");
        rankItemGrid = Child<Grid>("RankMain/Rank/RankItemGrid");
        rankItem = Child("RankMain/Rank/RankItemRender");
        totalContent = Child<Label>("RankMain/Rank/Total/Content");
        rankArrow = Child("RankMain/RankBtn/Icon");
        otherRankArrow = Child("RankMain/RankBtn/OtherIcon");
        Translate("RankMain/Rank/Total/Title", "CUIBattleRank_Title");
        playerRows = CreatePool<RankRender>(rankItem, rankItemGrid.Object, itemNum);
        isTeamIOMode = HudRoom.Mode == BattleMode.TeamIOMode;
        if (isTeamIOMode)
            CreateTeamPool();
        rankItemGrid.Object.SetActive(!isTeamIOMode);
        Child("RankMain/Rank/TeamRankItemPanel").SetActive(isTeamIOMode);
        ShowRankList();
    }

    public override void Active()
    {
        base.Active();
        Listen(Child<Button>("RankMain/RankBtn").Clicked, OnClickShowRank);
        Listen(Model.instance().BattleExpUpdate, ShowPlayerRank);
        Listen(Model.instance().ShowBattleMessage, RefreshPlayerRank);
        FollowHero();
    }

    public void ShowRankList() => SetUnfolded(true);

    public void OnClickShowRank() => SetUnfolded(!isRankShow);

    public void ShowPlayerRank()
    {
        var players = RankPlayers();
        if (players.Count == 0)
            return;
        totalContent.Text = players.Count.ToString();
        if (isTeamIOMode)
            TeamRankSort(players);
        else
            ShowRankItem(players);
    }

    protected override void registerHeroRelated(BattleHero hero) => ListenToHero(hero.ActionHandler, handleAction);

    private void handleAction(AgentAction action)
    {
        if (action is AgentActionRefreshStatistic or AgentActionExpUpdate)
            ShowPlayerRank();
    }

    private void RefreshPlayerRank(ChatItemRenderData data)
    {
        if (data.type == ChatItemRenderData.ChatType.JoinInfo)
            ShowPlayerRank();
    }

    private void SetUnfolded(bool value)
    {
        isRankShow = value;
        rankObj.SetActive(value);
        rankArrow.SetActive(value);
        otherRankArrow.SetActive(!value);
        if (value)
            ShowPlayerRank();
    }

    private void ShowRankItem(List<StatsCharacterBase> players)
    {
        var local = players.FindIndex(static entry => HudRoom.IsLocalPlayer(entry.fightId));
        for (var slot = 0; slot < itemNum; slot++)
        {
            // The last row is the local player's own, however far down they are.
            var place = slot == itemNum - 1 ? Math.Max(slot, local) : slot;
            UpdateItem(playerRows[slot], slot, place + 1, players.ElementAtOrDefault(place));
        }
        rankItemGrid.Reposition();
    }

    /// <summary>The best first, with those who have left.</summary>
    private static List<StatsCharacterBase> RankPlayers()
    {
        var players = BattleDataMgr.mapStatsCharacters.Values.Where(static entry => entry.fightId != "").ToList();
        players.Sort(CalcRankItem);
        return players;
    }

    /// <summary>More experience first, then more kills, then fewer deaths.</summary>
    private static int CalcRankItem(StatsCharacterBase a, StatsCharacterBase b) =>
        (b.exp, b.killsCount, a.deathsCount).CompareTo((a.exp, a.killsCount, b.deathsCount));

    private static void UpdateItem(RankRender row, int slot, int rank, StatsCharacterBase? entry)
    {
        row.Object.SetActive(entry != null);
        row.index = slot;
        row.RankNum = (uint)rank;
        row.StatsData = entry;
    }

    private static T[] CreatePool<T>(SceneObject template, SceneObject parent, int count) where T : Component
    {
        var rows = new T[count];
        for (var i = 0; i < count; i++)
        {
            var row = template.Clone(parent);
            row.SetActive(false);
            Utils.ResetTransformation(row);
            rows[i] = row.Get<T>()!;
        }
        return rows;
    }
}

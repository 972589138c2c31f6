using Vyr.Battle.Flow;

namespace Vyr.Ui;

// The ranking of crews. A tap on a crew's row unfolds its members; one set of member rows moves to whichever crew is open.
public sealed partial class CUIRankListPanel
{
    private const int teamItemNum = 4;

    private TeamRankRender[] teamRows = [];
    private RankRender[] memberRows = [];
    private Table teamItemTable = null!;

    /// <summary>The camp of the unfolded crew; 0 for none.</summary>
    private int curChildCampId;

    /// <summary>Unfolds the crew of a camp and folds the others; 0 folds all.</summary>
    public void CalcChildRankItem(int campId)
    {
        curChildCampId = campId;
        TeamRankRender? open = null;
        foreach (var row in teamRows)
        {
            if (row.Data == null)
                continue;
            if (row.Data.campId == campId)
                open = row;
            if (row == open)
                row.PlayForward();
            else
                row.PlayReverse();
        }
        TeamChildRankSort(open);
        teamItemTable.Reposition();
    }

    /// <summary>The order of crews, here and on the result: more experience first, then more kills, then fewer deaths.</summary>
    internal static int CalcRankItem(StatsTeamData a, StatsTeamData b) =>
        (b.score, b.killsCount, a.deathsCount).CompareTo((a.score, a.killsCount, b.deathsCount));

    /// <summary>The crews of these players, the best first.</summary>
    private static List<StatsTeamData> RankCrews(IEnumerable<StatsCharacterBase> entries)
    {
        var crews = new List<StatsTeamData>();
        foreach (var entry in entries)
        {
            var crew = crews.Find(known => known.campId == entry.campId);
            if (crew == null)
                crews.Add(crew = new() { campId = (int)entry.campId });
            crew.score += entry.exp;
            crew.killsCount += entry.killsCount;
            crew.deathsCount += entry.deathsCount;
            crew.isIncludeSelf |= HudRoom.IsLocalPlayer(entry.fightId);
        }
        crews.Sort(CalcRankItem);
        return crews;
    }

    private void CreateTeamPool()
    {
        teamItemTable = Child<Table>("RankMain/Rank/TeamRankItemPanel/Prant/topBtnGird");
        teamRows = CreatePool<TeamRankRender>(Child("RankMain/Rank/TeamItemRender"), teamItemTable.Object, teamItemNum);
        foreach (var row in teamRows)
            row.onClickObjSignal.Add(CalcChildRankItem);
        memberRows = CreatePool<RankRender>(rankItem, rankObj, HudRoom.Map?.CampAmount ?? 0);
    }

    private void TeamRankSort(List<StatsCharacterBase> players)
    {
        foreach (var (slot, crew) in RankCrews(players).Take(teamItemNum).Index())
            UpdateTeamItem(slot, crew);

        // The unfolded crew may stand in another row now.
        CalcChildRankItem(curChildCampId);
    }

    private void UpdateTeamItem(int slot, StatsTeamData team)
    {
        var row = teamRows[slot];
        row.Object.SetActive(true);
        row.RankNum = (uint)slot + 1;
        row.Data = team;
    }

    private void TeamChildRankSort(TeamRankRender? open)
    {
        StatsCharacterBase[] members = open == null ? [] : [.. RankPlayers().Where(entry => entry.campId == curChildCampId)];
        for (var slot = 0; slot < memberRows.Length; slot++)
        {
            var row = memberRows[slot];
            if (open != null && row.Object.Parent != open.childGrid.Object)
                row.Object.SetParent(open.childGrid.Object, keepWorld: false);
            UpdateItem(row, slot, rank: 0, members.ElementAtOrDefault(slot));
        }
        open?.childGrid.Reposition();
    }
}

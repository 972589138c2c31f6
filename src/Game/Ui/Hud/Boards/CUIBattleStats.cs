using Vyr.App;
using Vyr.Battle.Flow;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>The score board, shown while its button is held. It borrows the result page's template and does not update.</summary>
public sealed class CUIBattleStats() : HudPage(UIType.PopUp, UIMode.DoNothing, UICollider.Normal, "UI_Result")
{
    private static readonly string[] ResultOnlyParts =
        ["TitleBg", "Title", "Time", "Score", "ChangeDataShow", "Award", "BtnReturnHall", "BtnShareResult"];

    private static readonly (string Label, string Key)[] Columns =
    [
        ("Name", "NormalResult_PlayerNameTitle"),
        ("Kill", "NormalResult_KillTitle"),
        ("Death", "NormalResult_DeathTitle"),
        ("Assist", "NormalResult_AssistTitle"),
    ];

    /// <summary>Those for whom the template's board is high enough.</summary>
    private const int TeamRows = 5;

    private readonly Dictionary<string, SceneObject> statsPlayerRenderDic = [];
    private Grid statsRedPlayerListGrid = null!, statsBluePlayerListGrid = null!;
    private SceneObject statsPlayerRender = null!;
    private Sprite board = null!;
    private int boardHeight;

    public override void Awake(SceneObject go)
    {
        go.Get<LuaUnit>()?.Enabled = false;
        statsRedPlayerListGrid = Child<Grid>("RedPlayerItemList/ScrollView/Grid");
        statsBluePlayerListGrid = Child<Grid>("BluePlayerItemList/ScrollView/Grid");
        statsPlayerRender = Child("StatsPlayerItem");
        board = Child<Sprite>("Board");
        boardHeight = board.Height;
        NameColumns(go);
        foreach (var part in ResultOnlyParts)
            Child(part).SetActive(false);
    }

    /// <summary>The result page shares the template.</summary>
    internal static void NameColumns(SceneObject page)
    {
        foreach (var (label, key) in Columns)
        {
            page.Find("RedDataIcon/Red" + label)!.Get<Label>()!.Text = Language.GetValue(key);
            page.Find("BlueDataIcon/Blue" + label)!.Get<Label>()!.Text = Language.GetValue(key);
        }
    }

    public override void Active()
    {
        base.Active();
        LoadStatsPlayerRender();
    }

    public override void Hide()
    {
        base.Hide();
        DestroyRows();
    }

    /// <summary>The local player, then those still in the battle, then those who ran away.</summary>
    private void LoadStatsPlayerRender()
    {
        DestroyRows();
        var entries = BattleDataMgr.mapStatsCharacters.Values;
        var ordered = entries.Where(entry => HudRoom.IsLocalPlayer(entry.fightId))
            .Union(entries.Where(entry => entry.status == StatsCharacterBase.Present))
            .Union(entries.Where(entry => entry.status == StatsCharacterBase.Away));
        foreach (var entry in ordered)
            LoadCampGrid(BattleDataMgr.SeenCamp(entry.campId), entry);
        statsBluePlayerListGrid.Reposition();
        statsRedPlayerListGrid.Reposition();
        FitBoard();
    }

    /// <summary>Who ran away keeps a row, and whoever stands in gets another. The board grows by them, and stays in the middle.</summary>
    private void FitBoard()
    {
        var rows = statsPlayerRenderDic.Values.CountBy(row => row.Parent!).Select(side => side.Value).DefaultIfEmpty().Max();
        var growth = Math.Max(rows - TeamRows, 0) * statsBluePlayerListGrid.CellHeight;
        board.Height = boardHeight + (int)growth;
        board.Object.LocalPosition = new(0, -growth / 2, 0);
        gameObject!.LocalPosition = new(0, growth / 2, 0);
    }

    private void LoadCampGrid(uint campType, StatsCharacterBase chara)
    {
        if (campType is not (HudRoom.BlueCamp or HudRoom.RedCamp))
            return;
        var grid = campType == HudRoom.BlueCamp ? statsBluePlayerListGrid : statsRedPlayerListGrid;
        var row = GridTools.GetNewItemObj<StatsPlayerRender>(null, grid.Object, statsPlayerRender)!;
        row.characterData = chara;
        statsPlayerRenderDic[chara.fightId] = row.Object;
    }

    private void DestroyRows()
    {
        foreach (var row in statsPlayerRenderDic.Values)
            SceneObject.Destroy(row);
        statsPlayerRenderDic.Clear();
    }
}

using Vyr.Battle.Flow;

namespace Vyr.Ui;

/// <summary>One player's row on the score board.</summary>
public sealed class StatsPlayerRender : Component
{
    private const string runawayIconPath = "Textures/Title/Title_0";

    private static readonly Color itemRed = Color.FromBytes(184, 48, 37), itemBlue = Color.FromBytes(52, 129, 169);

    public Sprite headIcon = null!, itemBg = null!;
    public Label playerNameTxt = null!, killNumTxt = null!, deathNumTxt = null!, assistNumTxt = null!;
    public Grid titleGrid = null!;

    /// <summary>The template of a badge.</summary>
    public TextureWidget titleIcon = null!;

    public SceneObject normalBg = null!, selfBg = null!;

    public StatsCharacterBase? characterData
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            commitData();
        }
    }

    public void commitData()
    {
        if (characterData is not { } entry)
            return;
        if (HudText.HeroIcon(entry) is { } icon)
            headIcon.SpriteName = "Head_" + icon;
        var isLocal = HudRoom.IsLocalPlayer(entry.fightId);
        ShowFigure(killNumTxt, entry.killsCount, isLocal);
        ShowFigure(deathNumTxt, entry.deathsCount, isLocal);
        ShowFigure(assistNumTxt, entry.assistCount, isLocal);
        normalBg.SetActive(!isLocal);
        selfBg.SetActive(isLocal);
        playerNameTxt.Text = HudText.Name(entry.playerName);
        itemBg.Color = RowColorOf(entry.campId);
        if (entry.status != StatsCharacterBase.Away)
            return;
        EngineUtil.Load(runawayIconPath, GridTools.GetNewItemObj<TextureWidget>(null, titleGrid.Object, titleIcon.Object)!);
        titleGrid.Reposition();
    }

    /// <summary>The result page's rows have the same colours.</summary>
    internal static Color RowColorOf(uint camp) => BattleDataMgr.IsEnemyCamp(camp) ? itemRed : itemBlue;

    private static void ShowFigure(Label label, uint figure, bool isLocal)
    {
        label.Text = figure.ToString();
        label.Color = isLocal ? UIColors.ResultLight_COLOR : UIColors.ResultDark_COLOR;
    }
}

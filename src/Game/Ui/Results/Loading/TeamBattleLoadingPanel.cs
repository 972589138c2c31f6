using Vyr.Battle.Flow;
using Vyr.Content;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>The loading screen of two camps: a row of blue cards and a row of red ones.</summary>
public sealed class TeamBattleLoadingPanel : GridLoadingScreen
{
    public enum LimitUser { eight = 8, sixteen = 16 }

    private const float SixteenScale = 0.7f;

    public Grid m_RedGroup = null!;
    public Grid m_BlueGroup = null!;
    public Label m_RedCampName = null!;
    public Label m_BlueCampName = null!;
    public LimitUser LimitUserEnum = LimitUser.eight;

    protected override float CardScale => LimitUserEnum == LimitUser.sixteen ? SixteenScale : 1;

    public static TeamBattleLoadingPanel? Show() => Show<TeamBattleLoadingPanel>("UIs/GamePlayUI/UI_BattleLoadingPanel");

    public override void commitData()
    {
        if (m_Data == null)
            return;
        foreach (var grid in (ReadOnlySpan<Grid>)[m_BlueGroup, m_RedGroup])
        {
            grid.CellWidth *= CardScale;
            grid.CellHeight *= CardScale;
        }
        base.commitData();
    }

    protected override Grid? GridOf(uint camp) => BattleDataMgr.SeenCamp(camp) switch
    {
        HudRoom.BlueCamp => m_BlueGroup,
        HudRoom.RedCamp => m_RedGroup,
        _ => null,
    };

    protected override void SetUp()
    {
        base.SetUp();
        m_RedCampName.Text = Language.GetValue("BattleRoom_24") ?? "";
        m_BlueCampName.Text = Language.GetValue("BattleRoom_25") ?? "";
        m_Bg.Picture = Asset.Load<Texture>(RoomPicture, dontDestroy: true);
    }
}

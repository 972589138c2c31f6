using Vyr.Battle;
using Vyr.Battle.Flow;
using Vyr.Content;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>The loading screen of boss fights: the boss above one row of cards.</summary>
public sealed class BossBattleLoadingPanel : GridLoadingScreen
{
    public Grid m_PlayerGrid = null!;
    public TextureWidget m_BossBg = null!;
    public Label m_BossNickName = null!;
    public Label m_BossName = null!;

    public static BossBattleLoadingPanel? Show() => Show<BossBattleLoadingPanel>("UIs/GamePlayUI/UI_BossBattleLoadingPanel");

    protected override Grid GridOf(uint camp) => m_PlayerGrid;

    protected override void SetUp()
    {
        base.SetUp();

        // The scene switch that follows unloads every bundle that is not marked to stay.
        m_Bg.Picture = Asset.Load<Texture>(RoomPicture, dontDestroy: true);

        // The guide battle borrows this screen, but has no boss to show.
        var isDuel = BattleDataMgr.battleRoomData?.FightTypeMode == FightMode.NewcomerGuide;
        var boss = Math.Max(BattleDataMgr.battleRoomData?.Boss ?? 0, 1);
        var bossPicture = boss > 1 ? $"Textures/UI/Loading_Boss{boss}" : "Textures/UI/Loading_Boss";
        m_BossBg.Picture = Asset.Load<Texture>(isDuel ? "Textures/UI/newbie_loading" : bossPicture, dontDestroy: true);
        m_BossNickName.Text = Language.GetValue(isDuel ? "Lesson_Text3" : $"BossNickName_{boss:00}") ?? "";
        m_BossName.Text = Language.GetValue(isDuel ? "Lesson_Name3" : $"BossName_{boss:00}") ?? "";
        if (isDuel)
            m_BossNickName.Color = m_BossName.Color;
    }
}

using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Battle;
using Vyr.Battle.Flow;
using Vyr.Content;

namespace Vyr.Ui;

/// <summary>Gives the battle its pages, loading screens and dialogs.</summary>
internal sealed class BattleScreen : IBattleScreen
{
    public void Prepare() => CUIRoot.InitRoot();

    public void OpenPages(BattleRoomData room)
    {
        CUIPage.ShowPage<CUIBattleCommonInfo>();

        // Also after a rejoin in a mecha: this page hands over to the mecha's, and only a page once shown can come back later.
        CUIPage.ShowPage<CUIJoyStickPanel>();
        if (room.FightTypeMode != FightMode.NewcomerGuide)
            CUIPage.ShowPage<CUIOperatePanel>();
        if (room.HasBosses)
            CUIPage.ShowPage<CUIBossBattleInfo>();
        else
        {
            CUIPage.ShowPage<CUIMapPanel>();
            CUIPage.ShowPage<CUIBattleInfo>();
        }
        CUIPage.ShowPage<CUIWeapon>();
        if (room.MapMode == BattleMode.RoomBombMode)
            CUIPage.ShowPage<CUIRoomBombOperatePanel>();
        if (room.IsChaotic)
        {
            CUIPage.ShowPage<CUIRankListPanel>();
            CUIPage.ShowPage<CUIPlayerInfoPanel>();
        }
        else if (!room.HasBosses)
        {
            // Loaded when it is first asked for, the score board would stall the fight.
            CUIPage.ShowPage<CUIBattleStats>();
            CUIPage.ClosePage<CUIBattleStats>();
        }
        CUIPage.ShowPage<CUIFloatNumber>();
    }

    public void ClosePages() => CUIPage.CloseAllPage();

    public void Show(BattlePanel panel, object? data)
    {
        switch (panel)
        {
            case BattlePanel.Bomb: CUIPage.ShowPage<CUIRoomBombOperatePanel>(data); break;
            case BattlePanel.Ranks: CUIPage.ShowPage<CUIRankListPanel>(data); break;
            case BattlePanel.Death: CUIPage.ShowPage<CUIPlayerDieInfo>(data); break;
        }
    }

    public void Close(BattlePanel panel)
    {
        switch (panel)
        {
            case BattlePanel.Bomb: CUIPage.ClosePage<CUIRoomBombOperatePanel>(); break;
            case BattlePanel.Ranks: CUIPage.ClosePage<CUIRankListPanel>(); break;
            case BattlePanel.Death: CUIPage.ClosePage<CUIPlayerDieInfo>(); break;
        }
    }

    public void RestorePages() => CUIPage.ActiveNoNeedBackPage();

    public void SetTouchEnable(bool enabled) => CUIRoot.instance.OrNull()?.SetTouchEnable(enabled);

    public void ShowResult(JObject? result)
    {
        if (CUIRoot.instance is { } root)
            root.popupRoot.Add<ResultUIMgr>().Data = result;
    }

    public ILoadingScreen? ShowLoading(BattleSceneLoader loader, BattleRoomData room)
    {
        switch (BattleSceneLoader.checkLoadingPanelMode(room))
        {
            case BattleSceneLoader.E_LoadingPanel.NormalTeamMode:
                return Fill(TeamBattleLoadingPanel.Show(), loader, room);
            case BattleSceneLoader.E_LoadingPanel.NormalTangleMode:
                var tangle = TangleBattleLoadingPanel.Show();
                tangle?.LoadItem?.SetLoader(loader);
                return tangle;
            case BattleSceneLoader.E_LoadingPanel.TeamTangleMode:
                return Fill(TangleBattleTeamLoadingPanel.Show(), loader, room);
            case BattleSceneLoader.E_LoadingPanel.BossMode:
                return Fill(BossBattleLoadingPanel.Show(), loader, room);
            default:
                return null;
        }
    }

    public ILoadingScreen? ShowLoading(NScene loader, string picture)
    {
        if (TangleBattleLoadingPanel.Show() is not { } panel)
            return null;
        panel.Get<Widget>()?.AnchorTo(LoadPanel.instance?.Object);
        panel.Bg.Picture = Asset.Load<Texture>(picture, dontDestroy: true);
        panel.LoadItem.SetLoader(loader);
        return panel;
    }

    /// <summary>At the login a click would begin another login.</summary>
    public IDisposable ShowWaiting() => LoadingUI.Cover(isMasked: NScene.IsLoaded<StartScene>());

    public void ShowError(string? text, Action confirmed) => PopupM.ShowOneButtonPopup(text, PopupLevel.Error, confirmed);

    public void ClearDialogs() => PopupM.Instance?.Clear();

    public void ClearQuestions()
    {
        if (PopupM.Instance is { } popups && !popups.HasPopupByLevel(PopupLevel.Error))
            popups.Clear();
    }

    public IHealthBar AddHealthBar(SceneObject fighter) => fighter.GetOrAdd<Health>();

    private static SeatsLoadingScreen<TCard>? Fill<TCard>(SeatsLoadingScreen<TCard>? screen, NScene loader, BattleRoomData room)
        where TCard : LoadingCard
    {
        screen?.Data = room.Seats;
        foreach (var card in screen?.LoadItemRenders ?? [])
        {
            if (card.IsHero)
                card.SetLoader(loader);
            else
                card.StartOtherLoading();
        }
        return screen;
    }
}

/*
 * Shows the bomb buttons that fit the local hero's camp, the bomb's status and the hero's place,
 * and passes clicks to the input device. Two levels decide what is visible: updateBombCamp picks
 * the pincers or the explosive group, and the refresh methods then pick the acting, inert or
 * discard button inside it. Active subscribes to status, site and camp events and draws the
 * present state at once; Hide ends the subscriptions and forgets the chosen group. In the newcomer
 * guide a sign and an effect are also attached to the button to press.
 */
using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Map;
using Vyr.Controls;
using Vyr.Lobby;
using Vyr.Tutorial;

namespace Vyr.Ui;

/// <summary>
/// The buttons of bomb mode: the carrier plants or drops the bomb, the defenders defuse it. Outside a bomb site an inert button stands in
/// for the one that acts. A hidden group hides its buttons, whatever their own state.
/// </summary>
public sealed class CUIRoomBombOperatePanel : CUIPage
{
    private readonly Subscriptions listeners = new();

    private SceneObject explosive = null!;
    private SceneObject pincers = null!;
    private SceneObject explosiveUnUseBtn = null!;
    private SceneObject pincersUnUseBtn = null!;

    // In the guide these point at the button to press.
    private SceneObject sign = null!;
    private SceneObject effect = null!;

    /// <summary>A group has been chosen since the page was shown.</summary>
    private bool isInitBombOperator;

    public CUIRoomBombOperatePanel() : base(UIType.Fixed, UIMode.NoNeedBack, UICollider.Normal) =>
        uiPath = "UIs/GamePlayUI/UI_RoomBombOperate";

    public SceneObject explosiveUseBtn { get; private set; } = null!;
    public SceneObject explosiveDiscardBtn { get; private set; } = null!;
    public SceneObject pincersUseBtn { get; private set; } = null!;

    private static RoomBombData? Bomb => BattleDataMgr.instance?.roomBombData;
    private static bool IsAtSite => BattleDataMgr.instance is { IsHeroInBombSetArea: true };
    private static bool IsGuide => BattleDataMgr.battleRoomData?.FightTypeMode == FightMode.NewcomerGuide;
    private static PlayerJoystickInput InputDevice => PlayerInputAdapter.GetInstance().GetJoystickInput();

    public override void Awake(SceneObject go)
    {
        base.Awake(go);
        explosive = go.Find("Explosive")!;
        pincers = go.Find("Pincers")!;
        explosiveUseBtn = explosive.Find("Use")!;
        explosiveUnUseBtn = explosive.Find("UnUse")!;
        explosiveDiscardBtn = explosive.Find("Discard")!;
        pincersUseBtn = pincers.Find("Use")!;
        pincersUnUseBtn = pincers.Find("UnUse")!;
        sign = go.Find("OpereateSign")!;
        effect = go.Find("Guide_Resource_C4_Loop")!;
        foreach (var hidden in new[] { pincers, explosive, effect, sign })
            hidden.SetActive(false);
        // Wired in Awake rather than Active, so showing the page again adds no second handler. The
        // device is looked up at each click.
        UiEvents.Of(pincersUseBtn).Click.Add(static button => InputDevice.digCFourBomb(button));
        UiEvents.Of(explosiveUseBtn).Click.Add(static button => InputDevice.putCFourBomb(button));
        UiEvents.Of(explosiveDiscardBtn).Click.Add(static button => InputDevice.throwCFourBomb(button));
    }

    public override void Active()
    {
        base.Active();
        listeners.Clear();
        listeners.Add(Model.instance().RoomBombStatusUpdate, UpdateRoomBoomOperateStatus);
        if (BattleDataMgr.instance is { } battle)
            listeners.Add(battle.InBombSetAreaHandler, updateCanSetBombStatus);
        // Without bomb data there is nothing to draw yet; a later status event brings the data
        // with it.
        if (Bomb is not { } bomb)
            return;
        listeners.Add(bomb.BombCampChangeTrigger, updateBombCamp);
        UpdateRoomBoomOperateStatus(bomb);
    }

    public override void Hide()
    {
        base.Hide();
        // Makes the next status choose the group anew, since camp or hero may differ by the time
        // the page is shown again.
        isInitBombOperator = false;
        listeners.Clear();
    }

    public void initRoomBombOperator()
    {
        updateBombCamp();
        isInitBombOperator = true;
    }

    /// <summary>
    /// Shows at most one group. The pincers need a bomb, a local hero and differing camps, as with
    /// a hero of camp 1 and BombCamp 2; failing that, the explosive shows if the bomb's owner is a
    /// BattleHero. The buttons inside are left to the refresh methods.
    /// </summary>
    public void updateBombCamp()
    {
        var isDefender = Bomb is { } bomb && BattleDataMgr.GetBattleHero() is { } hero && hero.campId != bomb.BombCamp;
        pincers.SetActive(isDefender);
        explosive.SetActive(!isDefender && Bomb?.Owner is BattleHero);
    }

    public void UpdateRoomBoomOperateStatus(RoomBombData roomBombData)
    {
        // The group is chosen on the first status and again whenever the bomb is carried, since
        // the carrier may have changed. When the status becomes Put the group stays and only its
        // buttons change.
        if (!isInitBombOperator || roomBombData.Status == E_RoomBombStatus.Equip)
            initRoomBombOperator();
        if (pincers.ActiveSelf)
            refreshDigBombCampOperator(roomBombData);
        if (explosive.ActiveSelf)
            refreshBuryBombCampOperator(roomBombData);
    }

    public void refreshDigBombCampOperator(RoomBombData roomBombData)
    {
        // Until the bomb is planted both pincers buttons are hidden; afterwards exactly one is on,
        // the acting one at the site and the inert one elsewhere.
        ShowPincers(roomBombData.Status == E_RoomBombStatus.Put, IsAtSite);
        ShowSignBetweenTries(roomBombData.OperateStatus, E_Operate.DigEnter, E_Operate.DigLeave);
    }

    public void refreshBuryBombCampOperator(RoomBombData roomBombData)
    {
        var isCarried = roomBombData.Status == E_RoomBombStatus.Equip;
        ShowExplosive(isCarried, IsAtSite);
        explosiveDiscardBtn.SetActive(isCarried && !IsGuide);
        ShowSignBetweenTries(roomBombData.OperateStatus, E_Operate.PutEnter, E_Operate.PutLeave);
    }

    /// <summary>The hero entered (true) or left a bomb site.</summary>
    public void updateCanSetBombStatus(bool status)
    {
        if (!status)
            NewbieBattleShow.instance?.HideNewbieTips();
        var isCarried = Bomb?.Status == E_RoomBombStatus.Equip;
        var isPlanted = Bomb?.Status == E_RoomBombStatus.Put;
        // Works from the event's value, so it does not depend on IsAtSite being up to date
        // already.
        ShowPincers(isPlanted, status);
        if (isCarried)
            ShowExplosive(true, status);
        // This runs on leaving as well, but the marks become children of the acting button, which
        // is hidden by then, so they vanish with it.
        if (IsGuide && (isCarried || isPlanted))
            PointAt(isCarried ? explosiveUseBtn : pincersUseBtn);
    }

    private void ShowPincers(bool isShown, bool isAtSite)
    {
        pincersUseBtn.SetActive(isShown && isAtSite);
        pincersUnUseBtn.SetActive(isShown && !isAtSite);
    }

    private void ShowExplosive(bool isShown, bool isAtSite)
    {
        explosiveUseBtn.SetActive(isShown && isAtSite);
        explosiveUnUseBtn.SetActive(isShown && !isAtSite);
    }

    /// <summary>
    /// In the guide, breaking off an attempt brings the sign back and starting one removes it:
    /// PutLeave shows it, PutEnter hides it. Other operations leave it as it is.
    /// </summary>
    private void ShowSignBetweenTries(E_Operate operation, E_Operate entered, E_Operate left)
    {
        if (IsGuide && (operation == entered || operation == left))
            sign.OrNull()?.SetActive(operation == left);
    }

    private void PointAt(SceneObject button)
    {
        sign.SetParent(button);
        effect.SetParent(button);
        // The parent is now the button, so a zero offset puts the effect right on it.
        effect.LocalPosition = default;
        sign.SetActive(true);
        effect.SetActive(true);
    }
}

using Vyr.App;
using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Map;
using Vyr.Controls;
using Vyr.Tutorial;

namespace Vyr.Ui;

/// <summary>The controls of a fighter on foot. It hands over to the mecha's page as soon as it finds the local hero in one.</summary>
public sealed class CUIJoyStickPanel() : JoyStickPage("UIs/GamePlayUI/UI_JoyStick")
{
    /// <summary>Where a lesson's pick-up effect flies to, in the interface's world.</summary>
    private static readonly Vector3 GrenadeButtonPoint = new(1, -0.5f, -100);

    private SceneObject rightWidget = null!;

    /// <summary>The page while it is shown.</summary>
    public static CUIJoyStickPanel? instance { get => field is { gameObject.IsDestroyed: false } ? field : null; private set; }

    /// <summary>The grenade.</summary>
    public SkillBtnItemRender m_ItemSkillCtrl { get; private set; } = null!;

    public Button m_RideMechaBtn { get; private set; } = null!;

    public override void Awake(SceneObject go)
    {
        base.Awake(go);
        rightWidget = go.Find("RightControl/RightWidget")!;
        FindControls(go, rightWidget);
        m_ItemSkillCtrl = FindSkillButton(rightWidget, "ItemSkillItem");
        m_RideMechaBtn = SetUpButton(go.Find("RightControl/RideMechaBtn")!, "Mecha_Ride", onRideMecha);
        m_RideMechaBtn.Object.SetActive(false);
        NewbieBasicData.Instance().ItemSkillPosition = GrenadeButtonPoint;
    }

    public override void Active()
    {
        instance = this;
        base.Active();
        PXNJoystick.instance.OrNull()?.rightJoystick = rightJoystick;
        listeners.Add(SystemSettings.instance.ChangeButtonSizeVolume, onChangeButtonSizeHanler);
        onChangeButtonSizeHanler(SystemSettings.instance.ButtonSizeVolume);
        registerHeroRelated();
    }

    public override void Hide()
    {
        instance = null;
        base.Hide();
    }

    private void registerHeroRelated()
    {
        if (BattleDataMgr.GetBattleHero() is not { } hero)
            return;
        BindHero(hero);
        handleItemChange();
        if (hero.owner is { } player)
            heroListeners.Add(player.CurrentItemChangeTrigger, handleItemChange);
        if (hero.GetGunInfo() is { WeaponType: WeaponType.Lens })
            rightJoystick.IsCancelAreaActive = true;
        if (hero.HeroType != E_HeroType.Mecha)
            return;
        ShowPage<CUIMechaJoyStickPanel>();
        ClosePage<CUIJoyStickPanel>();
    }

    protected override void handleChangeHero(BattleHero? preHero)
    {
        m_RideMechaBtn.Object.SetActive(false);
        registerHeroRelated();
    }

    private void handleItemChange() => m_ItemSkillCtrl.Data = BattleDataMgr.GetBattleHero()?.owner?.CurrentBombInfo?.CurrentSkill;

    protected override void SetMechaTrigger(MapEntityCtrl? trigger)
    {
        base.SetMechaTrigger(trigger);
        m_RideMechaBtn.Object.SetActive(trigger != null);
    }

    private void onRideMecha(SceneObject go)
    {
        if (m_CurMechaTrigger.OrNull()?.logicalEntityData is { } mecha)
            InputDevice.rideMecha((int)mecha.Id);
    }

    protected override void onNewbieAimChangeHandler(bool status)
    {
        base.onNewbieAimChangeHandler(status);
        var mode = BattleDataMgr.battleRoomData?.MapMode;
        if (mode is BattleMode.NewbieGuide or BattleMode.NewbieGuide2)
            rightJoystick.IsNewBieMode = mode == BattleMode.NewbieGuide;
    }

    private void onChangeButtonSizeHanler(float value) => rightWidget.OrNull()?.Get<CornerControls>()!.Size = value;

    // For lessons. Showing the page again does not undo them.

    public void HideAllBtn()
    {
        StopLeftJoystickInput();
        leftJoystick.Object.SetActive(false);
        HideAimStick();
        HideSkillButtons();
    }

    public void ShowLeftJoystick() => leftJoystick.Object.SetActive(true);

    public void ShowRightJoystick()
    {
        rightJoystick.Object.SetActive(true);
        HideSkillButtons();
    }

    public void ShowRollBtn() => m_SubSkillTwoCtrl.Object.SetActive(true);

    public void ShowGrenadeBtn() => ShowOnly(m_ItemSkillCtrl);

    public void ShowSkillBtn() => ShowOnly(m_MainSkillCtrl);

    /// <summary>All but the first sub-skill, which does nothing without a room server.</summary>
    public void ShowAllBtn()
    {
        ShowLeftJoystick();
        rightJoystick.Object.SetActive(true);
        foreach (var button in skillButtons)
            Reveal(button, button != m_SubSkillCtrl);
    }

    public void StartRightJoystickInput()
    {
        if (!rightJoystick.IsAlive())
            return;
        rightJoystick.StartInput();
        WireAimStick();
    }

    public void StopRightJoystickInput()
    {
        if (!rightJoystick.IsAlive())
            return;
        // While the listeners still hear it, or a gun that is firing would never stop.
        rightJoystick.ReleaseThumb();
        rightJoystick.StopInput();
        aimListeners.Clear();
    }

    public void StopLeftJoystickInput()
    {
        if (!leftJoystick.IsAlive() || !leftSpecialJoystick.IsAlive())
            return;
        leftJoystick.ReleaseThumb();
        leftSpecialJoystick.ReleaseThumb();
    }

    private void HideSkillButtons()
    {
        foreach (var button in skillButtons)
            Reveal(button, false);
    }

    private void ShowOnly(SkillBtnItemRender shown)
    {
        ShowLeftJoystick();
        HideAimStick();
        foreach (var button in skillButtons)
            Reveal(button, button == shown);
    }

    // A hidden control hears of no release, and would go on firing or aiming.

    private void HideAimStick()
    {
        rightJoystick.ReleaseThumb();
        rightJoystick.Object.SetActive(false);
    }

    private static void Reveal(SkillBtnItemRender button, bool isShown)
    {
        if (!isShown)
            button.ResetStatus();
        button.Object.SetActive(isShown);
    }
}

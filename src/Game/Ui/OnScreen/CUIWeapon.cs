/*
 * Displays the first gun of the local hero in one of two items, one for heroes on foot and one for
 * mechas, and keeps its values and reload display current. Active and a change of hero both run
 * registerHeroRelated, which hides both items, moves the hero subscriptions to the present hero
 * and calls Refresh to fill the right item. From then on, bullet and buff events update the item's
 * properties, and the hero's actions drive the reload display. Hide ends the subscriptions.
 */
using Vyr.App;
using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Skills;
using Vyr.Controls;

namespace Vyr.Ui;

/// <summary>The page that shows the local hero's gun, or its mecha's. A click on the gun reloads.</summary>
public sealed class CUIWeapon : CUIPage
{
    private readonly Subscriptions listeners = new();
    /// <summary>
    /// Kept apart so that a change of hero can drop the old hero's events without ending the
    /// subscription that reports the change.
    /// </summary>
    private readonly Subscriptions heroListeners = new();

    private SceneObject weaponWidget = null!;
    private SceneObject gunItemRender = null!;
    private SceneObject mechaGunItemRender = null!;

    public CUIWeapon() : base(UIType.Fixed, UIMode.NoNeedBack, UICollider.None) => uiPath = "UIs/GamePlayUI/UI_Weapon";

    /// <summary>The item in use; null until a hero with a gun has been shown.</summary>
    public SwitchWeaponRender? switchWeaponRender { get; private set; }

    private static bool IsInMecha => BattleDataMgr.GetBattleHero()?.HeroType == E_HeroType.Mecha;

    public override void Awake(SceneObject go)
    {
        base.Awake(go);
        weaponWidget = go.Find("RightWidget")!;
        gunItemRender = go.Find("RightWidget/GunItemRender")!;
        mechaGunItemRender = go.Find("MechaGunItemRender")!;
    }

    public override void Refresh()
    {
        base.Refresh();
        if (IsInMecha)
            RefreshMechaGuns();
        else
            RefreshGuns();
    }

    public override void Active()
    {
        base.Active();
        registerHeroRelated();
        // The event reports only later changes, so the present size is applied by hand.
        OnButtonSizeChangeHandler(SystemSettings.instance.ButtonSizeVolume);
        listeners.Clear();
        listeners.Add(SystemSettings.instance.ChangeButtonSizeVolume, OnButtonSizeChangeHandler);
        if (BattleDataMgr.instance is { } battle)
            listeners.Add(battle.ChangeHeroTrigger, handleChangeHero);
    }

    public override void Hide()
    {
        base.Hide();
        listeners.Clear();
        heroListeners.Clear();
    }

    public void RefreshGuns() => ShowGun(gunItemRender);
    public void RefreshMechaGuns() => ShowGun(mechaGunItemRender);

    private void ShowGun(SceneObject item)
    {
        item.SetActive(true);
        // A missing or empty list ends here: the item is already visible, but its data and
        // switchWeaponRender stay as they were.
        if (BattleDataMgr.GetBattleHero()?.EquippedWeapons?.guns is not [var gun, ..])
            return;
        switchWeaponRender = item.Get<SwitchWeaponRender>()!;
        switchWeaponRender.data = gun;
        // Set rather than Add, because each Refresh comes through here again for the same item.
        switchWeaponRender.onReloadGunSignal.Set(PlayerInputAdapter.GetInstance().GetJoystickInput().ReloadGunHandler);
    }

    private void registerHeroRelated()
    {
        // Both are hidden first, since the new hero may need the other one; Refresh then shows one
        // of them.
        gunItemRender.SetActive(false);
        mechaGunItemRender.SetActive(false);
        heroListeners.Clear();
        if (BattleDataMgr.GetBattleHero() is not { } hero)
            return;
        heroListeners.Add(hero.BulletsChangeTrigger, onBulletsChangeHandler);
        heroListeners.Add(hero.SkillBuffEffectActiveTrigger, handleSkillBuffEffectActive);
        heroListeners.Add(hero.ActionHandler, HandleAction);
        Refresh();
    }

    private void handleChangeHero(BattleHero? preHero)
    {
        registerHeroRelated();
        // A reload begun by the former hero must not run on for the new one.
        switchWeaponRender?.ResetReloadTime();
    }

    private void HandleAction(AgentAction action)
    {
        // Until a first gun has been shown there is no reload display to drive.
        if (switchWeaponRender is not { } item)
            return;
        switch (action)
        {
            case AgentActionReload:
                item.UpdateReloadValue();
                break;
            case AgentActionReloadLeave:
                item.CancelReloadTime();
                break;
            case AgentActionResetStatus or AgentActionReborn:
                item.UpdateProperty();
                item.ResetReloadTime();
                break;
        }
    }

    private void onBulletsChangeHandler(uint bullets) => UpdateItem();

    /// <summary>A buff may change the magazine.</summary>
    private void handleSkillBuffEffectActive(SkillEffectData buff) => UpdateItem();

    /// <summary>
    /// Picks the item by the hero's type at the time of the event and does not rely on
    /// switchWeaponRender, which may still be null.
    /// </summary>
    private void UpdateItem() => (IsInMecha ? mechaGunItemRender : gunItemRender).Get<SwitchWeaponRender>()!.UpdateProperty();

    /// <summary>
    /// The mecha's item lies outside this widget, so the setting does not reach it.
    /// </summary>
    private void OnButtonSizeChangeHandler(float value) => weaponWidget.OrNull()?.Get<CornerControls>()!.Size = value;
}

/*
 * Setting the data fills in the icon and the count, then compares the grenade with the hero's
 * current one to mark or unmark the entry. A click only dispatches the grenade; the marks change
 * when a caller sets the data or calls the show methods.
 */
using Vyr.Battle.Flow;
using Vyr.Battle.Weapons;

namespace Vyr.Ui;

/// <summary>One kind of grenade in a list to choose from. The one in hand is marked and takes no clicks.</summary>
public sealed class SwitchGrenadeRender : Component
{
    public Sprite iconSpt = null!;
    public Label grenadeCount = null!;
    public SceneObject grenadeSelected = null!;
    public TouchArea changeGrenadeBtn = null!;

    private GrenadeData? weapon;

    public Signal<GrenadeData> onSelectSignal { get; } = new();

    public GrenadeData? data
    {
        set
        {
            weapon = value;
            CommitData();
        }
    }

    public void OnClick()
    {
        if (weapon != null)
            onSelectSignal.Dispatch(weapon);
    }

    public void CommitData()
    {
        // With null the old icon and count stay on screen, but OnClick dispatches nothing.
        if (weapon == null)
            return;
        iconSpt.SpriteName = weapon.ItemConfig.ImgId;
        grenadeCount.Text = $"{weapon.remained}";
        if (weapon.BombConfigId == BattleDataMgr.GetBattleHero()?.owner?.CurrentBombEffectId)
            OnSelectShow();
        else
            OnUnselectShow();
    }

    public void OnSelectShow()
    {
        grenadeSelected.SetActive(true);
        BattleUIEffectManager.Play(ResBattleUIEffectConst.BattleUIEffectEnum.SelGrenade, grenadeSelected);
        changeGrenadeBtn.Enabled = false;
    }

    public void OnUnselectShow()
    {
        grenadeSelected.SetActive(false);
        // Needed when the entry was marked before, since marking switched its touch area off.
        changeGrenadeBtn.Enabled = true;
    }
}

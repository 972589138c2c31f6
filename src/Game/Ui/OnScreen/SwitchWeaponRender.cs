/*
 * Draws the bullets of a gun and animates the bar over a reload. Setting the data calls
 * CommitData, which also stores the hero that the reload methods read, so it has to come before
 * UpdateReloadValue. From then on EachFrame moves the bar, until the time is up, a caller ends the
 * reload, or the hero is no longer allowed to reload.
 */
using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Weapons;

namespace Vyr.Ui;

/// <summary>A gun on the weapon page: its bullets as a number and a bar, which fills up during a reload.</summary>
public sealed class SwitchWeaponRender : Component
{
    public Label bulletCount = null!;

    /// <summary>The count's frame.</summary>
    public SceneObject bulletCountObj = null!;

    /// <summary>Optional: the magazine's size beside the count.</summary>
    public Label? magazineSize;

    public ProgressBar bulletSld = null!;
    public Sprite bulletIcon = null!;
    public string bulletImg = "Main_bg_bullet";
    public string fireImg = "Main_bg_fire";

    private GunData? weapon;
    private BattleHero? hero;

    // Seconds; both 0 unless a reload is shown.
    private float reloadTotalTime;
    private float reloadTime;

    /// <summary>The bar when the reload began.</summary>
    private float bulletSldValue;

    public Signal<GunData?> onReloadGunSignal { get; } = new();

    public GunData? data
    {
        set
        {
            weapon = value;
            CommitData();
        }
    }

    public void OnClick() => onReloadGunSignal.Dispatch(weapon);

    public void CommitData()
    {
        if (weapon == null)
            return;
        hero = BattleDataMgr.GetBattleHero();
        // Writes the limit into the gun's own data, not just into the text: 35 bullets in a
        // magazine of 30 become 30.
        if (weapon.BulletsRemain > weapon.Magazine)
            weapon.BulletsRemain = (int)weapon.Magazine;
        bulletCount.Text = $"{weapon.BulletsRemain}";
        magazineSize?.Text = $"/ {weapon.Magazine}";
        // During a reload the bar belongs to EachFrame; setting it here would make it jump and
        // change its starting value.
        if (reloadTotalTime == 0)
            ShowBullets();
        // Without a hero, or with a mecha, the icon and the count's visibility stay as they were.
        if (hero is not { IsMecha: false })
            return;
        var isFlame = hero.GetGunInfo()?.WeaponType == WeaponType.FlameProjector;
        bulletIcon.SpriteName = isFlame ? fireImg : bulletImg;
        bulletCount.Object.SetActive(!isFlame);
        bulletCountObj.SetActive(!isFlame);
    }

    /// <summary>Follows the gun in hand.</summary>
    public void UpdateProperty()
    {
        hero = BattleDataMgr.GetBattleHero();
        if (hero != null && weapon != null)
            data = hero.GetGunInfo();
    }

    /// <summary>A reload begins.</summary>
    public void UpdateReloadValue()
    {
        // Without a hero this is 0, which EachFrame takes as no reload.
        reloadTotalTime = hero?.CurrentRSpd ?? 0;
        reloadTime = 0;
    }

    public void CancelReloadTime()
    {
        reloadTotalTime = reloadTime = 0;
        ShowBullets();
    }

    /// <summary>The magazine is full.</summary>
    public void ResetReloadTime()
    {
        reloadTotalTime = reloadTime = 0;
        bulletSld.Value = 1;
    }

    public bool CheckForbidden() => hero != null && hero.CheckForbidden(E_InterruptActionType.Reload);

    protected override void EachFrame()
    {
        if (hero is { IsReloading: true } && CheckForbidden())
            CancelReloadTime();
        if (reloadTotalTime <= 0)
            return;
        reloadTime += Clock.FrameTime;
        // Runs from the bar's last resting value to full: with 10 of 40 bullets it starts at 0.25,
        // and 1 second into a reload of 2 it stands at 0.625.
        bulletSld.Value = Mathx.Lerp(bulletSldValue, 1, reloadTime / reloadTotalTime);
        if (reloadTime > reloadTotalTime)
            ResetReloadTime();
    }

    private void ShowBullets()
    {
        // The starting value is kept along with the bar, ready for the next reload. A magazine of
        // 0 gives an empty bar instead of a division by zero.
        if (weapon != null)
            bulletSld.Value = bulletSldValue = weapon.Magazine > 0 ? (float)weapon.BulletsRemain / weapon.Magazine : 0;
    }
}

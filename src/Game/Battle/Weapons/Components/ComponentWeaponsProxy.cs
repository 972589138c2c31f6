using Vyr.Rendering;

namespace Vyr.Battle.Weapons;

/// <summary>
/// The weapons of a fighter whose shots are replayed: they fire along the direction that the room server gave, and send nothing.
/// </summary>
public sealed class ComponentWeaponsProxy : ComponentWeapons
{
    protected override void EachFrame()
    {
        if (Owner.logicalData is { IsAiming: true } fighter)
            updateAiming(fighter.DestAimDir, isUpdateIndicator: false);
    }

    // Animation events.
    public void OnFire() => handleWeaponShoot(m_RightWeapon);
    public void OnLeftFire() => handleWeaponShoot(m_LeftWeapon);
    public void OnRightFire() => handleWeaponShoot(m_RightWeapon);

    /// <summary>The animation event of a melee blow, which shows nothing of its own.</summary>
    public void OnAttack() { }

    private void handleWeaponShoot(WeaponBase? weapon)
    {
        if (weapon == null || Owner.logicalData is not { UnseenShots: null or > 0 } fighter)
            return;
        fighter.UnseenShots--;
        if (weapon.Fire(fighter.FireDir, fighter.AnimDistance) && weapon is WeaponGun gun)
            BattleFXMgr.Instance?.PlayMuzzleFX(gun, isOwner: false);
    }
}

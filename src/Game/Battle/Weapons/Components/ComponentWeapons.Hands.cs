namespace Vyr.Battle.Weapons;

/// <summary>Operations on both hands at once.</summary>
public partial class ComponentWeapons
{
    public void startAiming(Vector3 dir)
    {
        isAiming = true;
        foreach (var weapon in held)
        {
            weapon.ShowAimming(true);
            weapon.Aim(dir);
        }
    }

    public void updateAiming(Vector3 dir, Vector3 assistDir, bool isUpdateIndicator)
    {
        if (Utils.IsTooSmall(dir))
            return;
        foreach (var weapon in held)
        {
            weapon.Aim(dir);
            if (!isUpdateIndicator)
                continue;
            weapon.ShowIndicator(true, dir);
            weapon.IndicatorAim(dir, assistDir);
        }
    }

    /// <summary>Points an indicator that is already shown, but does not show it.</summary>
    public void updateAiming(Vector3 dir, bool isUpdateIndicator)
    {
        foreach (var weapon in held)
        {
            weapon.Aim(dir);
            if (isUpdateIndicator)
                weapon.IndicatorAim(dir);
        }
    }

    public void leaveAiming()
    {
        isAiming = false;
        foreach (var weapon in held)
        {
            weapon.ShowAimming(false);
            weapon.ShowIndicator(false);
        }
    }

    public void stopAutoFire()
    {
        foreach (var weapon in held)
            weapon.StopAutoFire();
    }

    public void reload()
    {
        foreach (var weapon in held)
            (weapon as WeaponGun)?.Reload();
    }

    public void ShowWeaponModel(bool visible)
    {
        foreach (var weapon in held)
            weapon.ShowWeapon(visible);
    }

    public void FadeOutCurrentWeapon(float timeOffs, float invert, float duration)
    {
        foreach (var weapon in held)
            weapon.Fadeout(timeOffs, invert, duration);
    }

    public void SemivisibleCurrentWeapon(bool on)
    {
        foreach (var weapon in held)
            weapon.SetSemivisible(on);
    }

    public void HighlightCurrentWeapon(bool on)
    {
        foreach (var weapon in held)
            weapon.Highlight(on);
    }

    public void DefaultStatus(bool isSemivisible)
    {
        foreach (var weapon in held)
            weapon.SetDefault(isSemivisible);
    }

    public void DropWeapon()
    {
        foreach (var weapon in held)
            weapon.Drop();
    }
}

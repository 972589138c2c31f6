using Vyr.Battle.Skills;

namespace Vyr.Battle.Weapons;

/// <summary>A scoped gun: while its aim line has locked a target, the shot follows the line instead of the muzzle.</summary>
public sealed class WeaponSniper : WeaponGun
{
    public override bool Fire(ref Vector3 dir)
    {
        if (WeaponIndicator is not SightguidLine line)
            return false;
        dir = Owner?.Target.OrNull() != null ? line.WeakLockDirection : LevelShootDir();
        line.Show(false);
        return Fire(dir, 0);
    }
}

using Vyr.Tables;

namespace Vyr.Battle.Weapons;

/// <summary>A gun whose spread grows through a burst. The spread is in the fighter's aim, so shots follow the muzzle exactly.</summary>
public sealed class WeaponMachinegun : WeaponGun
{
    // Shots since the burst began.
    private int cockings;

    public override float Dispersion => Math.Min(dispersion + recoilDispersion * cockings, GlobalVarCfgMgr.WEAPON_RECOIL_MAX);

    public override Vector3 RandomizedShootDir => ShootDir;

    public override void SpawnProjectile(Vector3 fromPos, Vector3 direction, float directionMagnitude)
    {
        base.SpawnProjectile(fromPos, direction, 0);
        cockings++;
    }

    public override void ShowAimming(bool show)
    {
        if (!show)
            cockings = 0;
    }

    public override void StopAutoFire() => cockings = 0;

    public override void Recycle() => cockings = 0;
}

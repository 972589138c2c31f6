using Vyr.Battle.Actors;
using Vyr.Tables;

namespace Vyr.Battle.Weapons;

/// <summary>A gun that fans several pellets over its dispersion.</summary>
public sealed class WeaponShotgun : WeaponGun
{
    public int shootProjectilesMin = 4;

    /// <summary>Exclusive; 1 fires a single slug.</summary>
    public int shootProjectilesMax = 6;

    /// <summary>Seconds over which the pellets' tracers appear.</summary>
    public float shootMaxDelay = 0.1f;

    public override Vector3 RandomizedShootDir => ShootDir;

    private bool IsSlug => shootProjectilesMax == 1;

    /// <summary>As many pellets as the room counts.</summary>
    public override void Initialize(AgentHuman? actor, Weapon weaponData)
    {
        base.Initialize(actor, weaponData);
        if (IsSlug)
            return;
        shootProjectilesMin = GlobalVarCfgMgr.SHOTGUN_PELLETS;
        shootProjectilesMax = shootProjectilesMin + 1;
    }

    protected override void WhenCreated()
    {
        base.WhenCreated();
        if (shootProjectilesMax < shootProjectilesMin)
            (shootProjectilesMin, shootProjectilesMax) = (shootProjectilesMax, shootProjectilesMin);
    }

    public override void SpawnProjectile(Vector3 fromPos, Vector3 direction, float directionMagnitude)
    {
        direction = OrShootDir(direction);
        ModifyLaunchParam(direction);
        projectileSettings.projectilesNum = IsSlug ? 0 : Rand.Range(shootProjectilesMin, shootProjectilesMax);
        projectileSettings.spawnDelay = IsSlug ? 0 : shootMaxDelay;
        projectileSettings.dispersion = dispersion;
        // A slug is culled along this direction.
        projectileSettings.horizontalDirection = Utils.NewY(direction, 0);
        ProjectileManager.Instance?.SpawnProjectile(Owner, projectileSettings, doVisibleTest: true);
    }
}

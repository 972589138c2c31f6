namespace Vyr.Battle.Weapons;

/// <summary>A gun that fans several pellets over its dispersion. They are for show: the room counts its own.</summary>
public sealed class WeaponShotgun : WeaponGun
{
    public int shootProjectilesMin = 4;

    /// <summary>Exclusive; 1 fires a single slug.</summary>
    public int shootProjectilesMax = 6;

    /// <summary>Seconds over which the pellets' tracers appear.</summary>
    public float shootMaxDelay = 0.1f;

    public override Vector3 RandomizedShootDir => ShootDir;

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
        var isSlug = shootProjectilesMax == 1;
        projectileSettings.projectilesNum = isSlug ? 0 : Rand.Range(shootProjectilesMin, shootProjectilesMax);
        projectileSettings.spawnDelay = isSlug ? 0 : shootMaxDelay;
        projectileSettings.dispersion = dispersion;
        // A slug is culled along this direction.
        projectileSettings.horizontalDirection = Utils.NewY(direction, 0);
        ProjectileManager.Instance?.SpawnProjectile(Owner, projectileSettings, doVisibleTest: true);
    }
}

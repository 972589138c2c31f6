using Vyr.Battle.Actors;

namespace Vyr.Battle.Weapons;

public partial class WeaponGun
{
    /// <summary>The muzzle's axis, turned sideways by up to half the dispersion.</summary>
    public virtual Vector3 RandomizedShootDir => MathLib.RandomRotateVector(ShootDir, Dispersion * 0.5f);

    /// <summary>The local player's shot. It follows the muzzle, and <paramref name="dir"/> becomes the direction that it took.</summary>
    public virtual bool Fire(ref Vector3 dir)
    {
        testDir = dir = LevelShootDir();
        return Fire(dir, 0);
    }

    /// <summary>A shot into an obstacle at the muzzle launches nothing, but still sounds and spends its bullet.</summary>
    public override bool Fire(Vector3 direction, float directionMagnitude)
    {
        PlaySoundFire(soundsInfo.soundFire);
        if (!CheckMuzzleInBarriers())
            SpawnProjectile(ShootPos, direction, directionMagnitude);
        SpendBullet();
        return true;
    }

    public override void SpawnProjectile(Vector3 fromPos, Vector3 direction, float directionMagnitude)
    {
        direction = OrShootDir(direction);
        if (IsOutOfView(fromPos, direction))
            return;
        ModifyLaunchParam(direction);
        ProjectileManager.Instance?.SpawnProjectile(Owner, projectileSettings, doVisibleTest: false);
    }

    /// <summary>At the muzzle's height: the room lets shots pass over low cover, also over that which the fighter touches.</summary>
    public bool CheckMuzzleInBarriers() =>
        Owner is { } owner && Physics.LineCast(Utils.NewY(owner.Position, ShootPos.Y), ShootPos, CollisionUtil.GunShootCheck);

    /// <summary>The free distance in front of the muzzle, up to the gun's range.</summary>
    public float GetMaxPanning()
    {
        if (CheckMuzzleInBarriers())
            return 0;
        foreach (var hit in ShotCast.AllAlongRay(ShootPos, Utils.NewY(ShootDir, 0), FireRange, CollisionUtil.RaycastProjectile))
            if (!hit.IsTrigger && ShotCast.IsOpponentOrScenery<AgentHuman>(hit.Object, Owner) && ShotCast.StopsBullets(hit.Object))
                return hit.Distance;
        return FireRange;
    }

    protected Vector3 LevelShootDir() => Mathx.Normalize(Utils.NewY(RandomizedShootDir, 0));

    protected Vector3 OrShootDir(Vector3 direction) => direction == Vector3.Zero ? ShootDir : direction;

    /// <summary>Other fighters' shots that the camera would not see at all are not launched.</summary>
    protected bool IsOutOfView(Vector3 fromPos, Vector3 direction) =>
        Owner is not { IsOwner: true } && EngineUtil.OutOfCamera(fromPos, direction, FireRange);

    protected void SpendBullet() => gunInfo?.BulletsRemain = Math.Max(gunInfo.BulletsRemain - 1, 0);
}

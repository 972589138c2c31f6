using Vyr.Battle.Flow;
using Vyr.Battle.Weapons;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Battle.Skills;

/// <summary>A scoped gun's aim line. Its weak lock bends the line onto an enemy near the aim, and the shot follows the line.</summary>
public sealed class SightguidLine : LaserIndicator
{
    public Material? material;

    /// <summary>Degrees.</summary>
    private float maxWeaklockAngle;

    private float aimDistance;

    public Vector3 WeakLockDirection { get; private set; }

    protected override void WhenCreated()
    {
        FXRendererUtil.CreateLineRenderer(Object, material, out lineRenderer, useWorldSpace: true);
        maxWeaklockAngle = BattleDataMgr.NewbieEnemyLockUsed
            ? GlobalVarCfgMgr.NEWBIE_WEAK_LOCK_ANGLE_SNIPER
            : GlobalVarCfgMgr.WEAK_LOCK_ANGLE_SNIPER;
    }

    protected override void AfterFrame()
    {
        if (parent is not WeaponSniper gun || lineRenderer == null)
            return;
        WeakLock();
        Animate(lineRenderer);
        TileTextures(lineRenderer, aimDistance);
        lineRenderer.SetPoints([gun.ShootPos, gun.ShootPos + WeakLockDirection * aimDistance]);
    }

    public void WeakLock()
    {
        if (parent is not WeaponSniper { LogicalData: GunData data, Owner: { TargetLockComponent: { } targetLock } owner } gun)
            return;
        var target = owner.Target;
        WeakLockDirection = gun.ShootDir with { Y = 0 };
        aimDistance = gun.FireRange;
        targetLock.LockTarget(ref target, gun.ShootPos, WeakLockDirection, gun.FireRange, maxWeaklockAngle, data.MaxPassDamage);
        if (target != null)
        {
            var way = (target.Position - gun.ShootPos) with { Y = 0 };
            aimDistance = way.Length();
            WeakLockDirection = Mathx.Normalize(way);
        }
        owner.Target = target;
    }
}

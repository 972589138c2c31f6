using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Rendering;

namespace Vyr.Battle.Weapons;

/// <summary>Turns a launch record into one pooled projectile, or into a fan of them.</summary>
public sealed class ComponentProjectileLauncher : CBehaviourBase
{
    // A grenade's blast is measured at chest height.
    private static readonly Vector3 GrenadeBlastOffset = new(0, 1, 0);

    public Projectile? Spawn(Agent? inActor, ProjectileSettings inSettings, List<Projectile> projectiles)
    {
        if (BattleDataMgr.instance?.cache?.GetSceneEffect(inSettings.entityPath) is not { } instance)
            return null;
        // The record's type decides how the instance flies, and the manager alone returns it.
        instance.GetInChildren<Projectile>()?.Enabled = false;
        var recycler = instance.GetInChildren<PoolableParticleRecycle>();
        recycler?.Enabled = false;
        var projectile = FlightModel(instance, inSettings.projectileType);
        projectile.Enabled = true;
        projectile.Init(inActor, inSettings.launchPos, inSettings.launchDirection, inSettings, inSettings.launchTime, inSettings.emitLight);
        projectiles.Add(projectile);
        recycler?.ReturnTime = inSettings.launchTime;
        return projectile;
    }

    /// <summary>Only the middle projectile of a fan carries the light.</summary>
    public void SpawnMulti(Agent? inActor, ProjectileSettings inSettings, List<Projectile> projectiles)
    {
        CalcMultiSubDirection(inActor, inSettings);
        var directions = inSettings.multiLaunchDirection!;
        var lightIndex = inSettings.emitLight ? (directions.Count - 1) / 2 : -1;
        for (var i = 0; i < directions.Count; i++)
        {
            inSettings.launchDirection = directions[i];
            inSettings.emitLight = i == lightIndex;
            if (!Utils.IsTooSmall(directions[i]))
                Spawn(inActor, inSettings, projectiles);
        }
    }

    /// <summary>Cuts the dispersion into equal slots with one random direction in each, so that pellets never bunch up.</summary>
    public void CalcMultiSubDirection(Agent? inActor, ProjectileSettings inSettings)
    {
        var directions = inSettings.multiLaunchDirection ??= [];
        directions.Clear();
        var slot = inSettings.dispersion / inSettings.projectilesNum;
        for (var i = 0; i < inSettings.projectilesNum; i++)
        {
            var from = slot * i - inSettings.dispersion / 2;
            var direction = MathLib.RotateVector(inSettings.launchDirection, Rand.Range(from, from + slot));
            if (inActor is { IsOwner: true } || !EngineUtil.OutOfCamera(inSettings.launchPos, direction, inSettings.attackRange))
                directions.Add(direction);
        }
    }

    private static Projectile FlightModel(SceneObject instance, E_ProjectileType type) => type switch
    {
        E_ProjectileType.Rifle or E_ProjectileType.Machinegun or E_ProjectileType.Shotgun or E_ProjectileType.Sniper =>
            instance.GetOrAdd<ProjectileContrail>(),
        E_ProjectileType.Grenade or E_ProjectileType.FlashBang => AsGrenade(instance.GetOrAdd<ProjectileBomb>()),
        E_ProjectileType.NormalParabola => instance.GetOrAdd<ProjectileBomb>(),
        E_ProjectileType.MissileNav => instance.GetOrAdd<ProjectileMissile>(),
        E_ProjectileType.StraightFlyBack => instance.GetOrAdd<ProjectileTargetBack>(),
        E_ProjectileType.TargetTracer => instance.GetOrAdd<ProjectileTargetTracer>(),
        _ => instance.GetOrAdd<ProjectileNormalStraight>(),
    };

    private static ProjectileBomb AsGrenade(ProjectileBomb bomb)
    {
        bomb.explosionOffset = GrenadeBlastOffset;
        return bomb;
    }
}

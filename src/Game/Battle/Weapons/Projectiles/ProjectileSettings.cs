using Vyr.Battle.Actors;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Battle.Weapons;

/// <summary>The launch record of one shot. A gun or skill reuses its record; every projectile takes a copy at launch.</summary>
public sealed class ProjectileSettings
{
    /// <summary>Units a second.</summary>
    public float speed;

    /// <summary>The longest flight of a straight shot.</summary>
    public float attackRange;

    public float impulse;
    public float shakeAmplitude, shakeDuration;

    /// <summary>The projectile's template.</summary>
    public string entityPath = "";

    public CHARACTER_HOOK_TRANSFORM hook;
    public E_ProjectileType projectileType;
    public Vector3 launchPos;

    /// <summary>Elevation in degrees; already part of <see cref="launchDirection"/>.</summary>
    public float launchAngle;

    public Vector3 launchDirection;

    /// <summary>A skill's aim on the ground plane, for the visibility test at launch.</summary>
    public Vector3 horizontalDirection;

    /// <summary>The distance to the aimed destination, and the planned seconds for it.</summary>
    public float launchDistance, launchTime;

    /// <summary>A skill's targets; a tracer chases the first.</summary>
    public List<BaseObject>? targets;

    public E_SkillTargetCamp skillTargetCamp;

    /// <summary>1 or more launches a fan of <see cref="dispersion"/> degrees.</summary>
    public int projectilesNum;

    public float dispersion;
    public List<Vector3>? multiLaunchDirection;
    public int hitPerformance;

    /// <summary>The explosion, or what else shows where a skill's projectile ends.</summary>
    public int effectPerformance;

    public float effectRadius;

    /// <summary>The layers that stop the shot, and those that it passes with an effect.</summary>
    public int colliderMask, triggerMask;

    /// <summary>At the end of a shot that struck nothing.</summary>
    public int projectileEndPerformance;

    public int projectilePassPerformance;

    /// <summary>Attached to a fighter that is struck or passed.</summary>
    public int projectilePassCharacterPerformance;

    /// <summary>Of the swept box; below 1 the shot is a ray.</summary>
    public int projectileWidth;

    /// <summary>Penetration against map entities.</summary>
    public float projectilePass;

    public bool emitLight;

    /// <summary>The longest random delay, in seconds, before a pellet's tracer shows.</summary>
    public float spawnDelay;

    // Parsing the layer lists allocates, and turrets and skills refill their record for every launch.
    private ProjectileVo? parsedRow;
    private int parsedColliderMask, parsedTriggerMask;

    /// <summary>Null, with an error in the log, for an id that the table lacks.</summary>
    public static ProjectileVo? FindRow(int projectileID)
    {
        if (projectileID > 0 && ProjectileCfgMgr.instance.GetConfig(projectileID) is { } row)
            return row;
        Log.Write(LogLevel.ERROR, "Cannot find projectile Id {0}!", projectileID);
        return null;
    }

    /// <summary>The horizontal part of a direction, raised by an angle in degrees.</summary>
    public static Vector3 Elevate(Vector3 direction, float degrees) =>
        Mathx.Euler(-degrees, MathF.Atan2(direction.X, direction.Z) * Mathx.Rad2Deg, 0).Rotate(Mathx.Forward);

    /// <summary>Fills in the fields that come from a projectile row, for guns and skills alike.</summary>
    public void TakeRow(ProjectileVo row)
    {
        if (parsedRow != row)
        {
            parsedRow = row;
            parsedColliderMask = SceneLayer.GetColliderMask(EngineUtil.ParseStringToInt(row.CollisionType, ','));
            parsedTriggerMask = SceneLayer.GetColliderMask(EngineUtil.ParseStringToInt(row.TriggerType, ','));
        }
        var performance = PerformanceCfgMgr.instance.GetConfig(row.Performance);
        speed = row.Speed;
        shakeAmplitude = performance?.ShakeFactor ?? 0;
        shakeDuration = performance?.ShakeTime ?? 0;
        impulse = row.Impulse;
        entityPath = PrefabHelper.EffectPath(PrefabHelper.GetPrefabNameByPerformanceId(row.Performance));
        projectileType = (E_ProjectileType)row.ProjectileType;
        hook = (CHARACTER_HOOK_TRANSFORM)row.Dummy;
        launchAngle = row.ProjectLaunchAngle;
        hitPerformance = row.HitPerformance;
        projectileEndPerformance = row.EndPerformance;
        projectilePassPerformance = row.ThroughPerformance;
        projectilePassCharacterPerformance = row.HitRolePerformance;
        colliderMask = parsedColliderMask;
        triggerMask = parsedTriggerMask;
        projectileWidth = row.ProjectWidth;
    }

    /// <summary>Fills in everything for a gun that fires this row from a muzzle position.</summary>
    public void TakeGun(GunData gun, ProjectileVo row, Vector3 muzzle)
    {
        TakeRow(row);
        attackRange = gun.Range;
        launchPos = muzzle;
        launchDistance = gun.Range;
        launchTime = FlightTime(launchDistance);
        skillTargetCamp = E_SkillTargetCamp.Enemy;
        effectPerformance = row.EndPerformance;
        projectilePass = gun.MaxPassDamage;
    }

    /// <summary>Seconds for a distance. A shot without speed arrives at once instead of never.</summary>
    public float FlightTime(float distance) => speed > 0 ? distance / speed : 0;

    /// <summary>The lists are copied by element, never shared.</summary>
    public void Copy(ProjectileSettings setting)
    {
        speed = setting.speed;
        attackRange = setting.attackRange;
        impulse = setting.impulse;
        shakeAmplitude = setting.shakeAmplitude;
        shakeDuration = setting.shakeDuration;
        entityPath = setting.entityPath;
        hook = setting.hook;
        projectileType = setting.projectileType;
        launchPos = setting.launchPos;
        launchAngle = setting.launchAngle;
        launchDirection = setting.launchDirection;
        horizontalDirection = setting.horizontalDirection;
        launchDistance = setting.launchDistance;
        launchTime = setting.launchTime;
        CopyList(setting.targets, ref targets);
        skillTargetCamp = setting.skillTargetCamp;
        projectilesNum = setting.projectilesNum;
        dispersion = setting.dispersion;
        CopyList(setting.multiLaunchDirection, ref multiLaunchDirection);
        hitPerformance = setting.hitPerformance;
        effectPerformance = setting.effectPerformance;
        effectRadius = setting.effectRadius;
        colliderMask = setting.colliderMask;
        triggerMask = setting.triggerMask;
        projectileEndPerformance = setting.projectileEndPerformance;
        projectilePassPerformance = setting.projectilePassPerformance;
        projectilePassCharacterPerformance = setting.projectilePassCharacterPerformance;
        projectileWidth = setting.projectileWidth;
        projectilePass = setting.projectilePass;
        emitLight = setting.emitLight;
        spawnDelay = setting.spawnDelay;
    }

    /// <summary>Also dumps the record to the engine's log.</summary>
    public override string? ToString()
    {
        EngineLog.Info(
            $"speed == {speed}\nattackRange == {attackRange}\nimpulse == {impulse}\nshakeAmplitude == {shakeAmplitude}" +
            $"\nshakeDuration == {shakeDuration}\nprojectileType == {projectileType}\nentityPath === {entityPath}" +
            $"\nlaunchPos == {launchPos}\nlaunchAngle == {launchAngle}\nlaunchDirection == {launchDirection}" +
            $"\nlaunchDistance == {launchDistance}\nlaunchTime == {launchTime}\nhook == {hook}");
        return base.ToString();
    }

    private static void CopyList<T>(List<T>? from, ref List<T>? to)
    {
        to?.Clear();
        if (from != null)
            (to ??= []).AddRange(from);
    }
}

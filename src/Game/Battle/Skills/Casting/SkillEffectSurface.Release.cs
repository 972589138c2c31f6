/*
 * Carries a cast from its preparation to the release. CastSkill calls PrepareProjectile at
 * start-up, or fixes the landing point of a skill without a projectile. Later an animation event
 * calls OnActionCast or OnActionThrow, which work out position and direction again, as the caster
 * may have moved, and spawn the projectile. OnActionCast also plays or schedules the ground effect
 * and then reports the release to the caster as an action.
 */
using Vyr.Battle.Actors;
using Vyr.Battle.Net;
using Vyr.Battle.Weapons;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Battle.Skills;

/// <summary>The moment at which the skill leaves the hand: its projectile flies, or its effect is scheduled on the ground.</summary>
public partial class SkillEffectSurface
{
    /// <summary>A direction whose squared length is below this counts as none.</summary>
    private const float ZeroLengthSquared = 1e-10f;

    /// <summary>Where a skill without a projectile lands; fixed at start-up.</summary>
    private Vector3 m_TargetDelayEffectPos;

    /// <summary>The settings belong to this cast, not to an earlier one of the pooled surface.</summary>
    private bool launchesProjectile;

    /// <summary>
    /// Cast from the number in the projectile row, so the order is part of the data: 0, 1, 2.
    /// </summary>
    public enum E_ProjectileLaunchDirection
    {
        SkillAimDir,
        WeaponAimDir,
        TargetDir,
    }

    /// <summary>
    /// Created once and refilled by later casts of this surface, so a value here may be an old one;
    /// launchesProjectile tells whether this cast uses it.
    /// </summary>
    public ProjectileSettings? projectileSettings { get; private set; }

    public void OnActionCast()
    {
        if (skillData.SkillPerformance is not { } look)
            return;
        OnActionThrow();
        if (!skillData.IsProjectileSkill && look.DelayPerformance > 0)
            PlayOnGround(look);

        var action = AgentActionFactory.Create<AgentActionAbilityPerCast>();
        action.CurrentSkillAction = cast;
        // Read after OnActionThrow has refreshed it; with a launch angle above zero this is the
        // elevated direction.
        action.Dir = launchesProjectile ? projectileSettings!.launchDirection : cast.StartDir;
        caster.ActionAdd(action);
    }

    public void OnLeftWeaponCast() => CastFrom(CHARACTER_HOOK_TRANSFORM.LeftWeaponMuzzle, insteadOf: CHARACTER_HOOK_TRANSFORM.WeaponMuzzle);

    public void OnRightWeaponCast() =>
        CastFrom(CHARACTER_HOOK_TRANSFORM.WeaponMuzzle, insteadOf: CHARACTER_HOOK_TRANSFORM.LeftWeaponMuzzle);

    /// <summary>A release without a ground effect, which raises no action on the caster.</summary>
    public void OnActionThrow()
    {
        // Comes before the check, so the cast effect also plays for a skill that launches nothing.
        ModifyLaunchEffect();
        if (!launchesProjectile)
            return;
        ModifyLaunchParam();
        GenerateProjectile();
    }

    public void ModifyLaunchEffect() => Play(skillData.SkillPerformance?.CastPerformance ?? 0, caster.agentLogicData);

    /// <summary>
    /// Needs filled settings, which OnActionThrow ensures by checking launchesProjectile first.
    /// </summary>
    public void GenerateProjectile() => ProjectileManager.Instance?.SpawnProjectile(caster, projectileSettings!, true);

    public ProjectileSettings? ModifyWeaponProjectile(WeaponBase weapon) =>
        skillData.ProjectileConfig is { } row ? weapon.ModifyProjectile(row) : null;

    /// <summary>Fills the launch settings; null when the row shows no projectile.</summary>
    public ProjectileSettings? ModifyProjectile(ProjectileVo? row)
    {
        // Returns before the settings are touched, so those of an earlier cast stay in place.
        if (row is not { Performance: > 0 } || !PerformanceCfgMgr.instance.Has(row.Performance))
            return null;
        var settings = projectileSettings ??= new();
        settings.TakeRow(row);
        settings.launchPos = LaunchHook()?.Position ?? caster.Position;
        settings.attackRange = skillData.TargetRange;
        settings.skillTargetCamp = skillData.TargetCamp;
        settings.effectPerformance = skillData.SkillPerformance?.DelayPerformance ?? 0;
        settings.effectRadius = skillData.EffectArea;
        // A copy, so later changes to the cast's target list do not reach the projectile; null
        // stands for no targets.
        settings.targets = cast.targets.Count > 0 ? [.. cast.targets] : null;
        // Without a start direction the distance runs to DestPos. Otherwise the length of StartDir
        // scales the range: length 0.5 with range 10 gives 5.
        settings.launchDistance = Utils.IsTooSmall(cast.StartDir)
            ? Utils.ToVec2(cast.DestPos - caster.Position).Length()
            : skillData.TargetRange * cast.StartDir.Length();
        settings.launchTime = settings.FlightTime(settings.launchDistance);
        return settings;
    }

    /// <summary>Where the projectile starts and which way it goes, as the caster stands now.</summary>
    public void ModifyLaunchParam()
    {
        if (projectileSettings is not { } settings)
            return;
        var hook = LaunchHook();
        settings.launchPos = hook?.Position ?? caster.Position;
        var direction = LaunchDirection(settings, hook);
        if (IsZero(direction))
            Log.Write(LogLevel.ERROR, "Error: skill launch direction is zero!");
        // The direction before elevation; for TargetDir it can still point up or down.
        settings.horizontalDirection = direction;
        settings.launchDirection = settings.launchAngle > 0 ? ProjectileSettings.Elevate(direction, settings.launchAngle) : direction;
    }

    private static bool IsZero(Vector3 vector) => vector.LengthSquared() < ZeroLengthSquared;

    /// <summary>
    /// Decides once per cast whether a projectile flies; the release only reads the flag.
    /// </summary>
    private void PrepareProjectile()
    {
        launchesProjectile = ModifyProjectile(skillData.ProjectileConfig) != null;
        if (launchesProjectile)
            ModifyLaunchParam();
    }

    /// <summary>
    /// Callers must have set projectileSettings. A missing hook gives null, and they start from the
    /// caster's position instead.
    /// </summary>
    private SceneObject? LaunchHook() => caster.hookTransformDic.GetValueOrDefault(projectileSettings!.hook).OrNull();

    private Vector3 LaunchDirection(ProjectileSettings settings, SceneObject? hook)
    {
        // A missing row counts as 0, SkillAimDir. With a usable StartDir that value matches no
        // case and ends at the last return.
        switch ((E_ProjectileLaunchDirection)(skillData.ProjectileConfig?.ProjectileLaunchDirection ?? 0))
        {
            case E_ProjectileLaunchDirection.SkillAimDir when IsZero(cast.StartDir):
                // A DestPos near the origin counts as unset, so the caster's forward direction is
                // used.
                return IsZero(cast.DestPos) ? caster.Forward : Mathx.Normalize(cast.DestPos - caster.Position);
            case E_ProjectileLaunchDirection.WeaponAimDir when hook != null:
                return hook.Forward with { Y = 0 };
            case E_ProjectileLaunchDirection.WeaponAimDir:
                Log.Write(LogLevel.ERROR, "can't launch projectile from hook id {0}!", settings.hook);
                break;
            case E_ProjectileLaunchDirection.TargetDir:
                // Measured from launchPos, which ModifyLaunchParam therefore sets before it asks
                // for the direction.
                return Mathx.Normalize(cast.DestPos - settings.launchPos);
        }
        return cast.StartDir;
    }

    private void CastFrom(CHARACTER_HOOK_TRANSFORM muzzle, CHARACTER_HOOK_TRANSFORM insteadOf)
    {
        // Swaps only the opposite muzzle: on a left-hand event WeaponMuzzle becomes
        // LeftWeaponMuzzle, while RightHand stays. It must precede OnActionCast, which reads the
        // hook.
        if (projectileSettings?.hook == insteadOf)
            projectileSettings.hook = muzzle;
        OnActionCast();
    }

    private void PlayOnGround(SkillPerformanceVo look)
    {
        var at = m_TargetDelayEffectPos;
        // Bosses have no clock of their own.
        var now = caster.Timer?.GetCurrentTime() ?? RakNetManager.currentTime;
        var (isOwn, isHostile) = (caster.IsOwner, caster.LooksHostile);
        // A delay below 1 plays at once; from 1 on the effect is scheduled, counted from now.
        if (look.DelayTime < 1)
            PrefabHelper.instance.CastPerformanceEffect(look.DelayPerformance, at, isOwn, isHostile);
        else
            ProjectileManager.Instance?.AddDelayCallPerformance(at, now, look.DelayTime, look.DelayPerformance, isOwn, isHostile);
    }
}

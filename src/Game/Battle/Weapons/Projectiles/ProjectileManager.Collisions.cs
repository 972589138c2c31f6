using Vyr.Battle.Actors;
using Vyr.Battle.Map;

namespace Vyr.Battle.Weapons;

/// <summary>Sorts the hits of a cast into those that a shot passes and the one that stops it.</summary>
public sealed partial class ProjectileManager
{
    private readonly List<RayHit> sweepPasses = [];
    private readonly List<SweepHit> sweepHits = [];

    /// <summary>Whether a shot at a camp flies through a fighter.</summary>
    public bool checkProjectilePassByTarget(E_SkillTargetCamp targetCamp, AgentHuman? hitActor, Agent? owner)
    {
        if (!Agent.IsValidTarget(hitActor) || hitActor == owner)
            return true;
        return targetCamp switch
        {
            E_SkillTargetCamp.Enemy => !hitActor!.IsEnemy(owner),
            E_SkillTargetCamp.Friend => hitActor!.IsEnemy(owner),
            _ => false,
        };
    }

    /// <summary>For a predicted shot. <paramref name="finalHit"/> is null when nothing stops it.</summary>
    public void ProjectileCollisionDetect(Agent? owner, Projectile projectile, RaycastHits caster, E_SkillTargetCamp targetCamp,
        float projectilePass, out RayHit? finalHit, List<RayHit> passThroughHits) =>
        finalHit = Classify(owner, projectile.settings, caster, targetCamp, projectilePass, passThroughHits);

    /// <summary>For a hitscan. Each effect shows when a projectile at the settings' speed would have got there.</summary>
    public void ProjectileCollisionDetect(Agent? owner, ProjectileSettings settings, RaycastHits caster, E_SkillTargetCamp targetCamp,
        float projectilePass)
    {
        var finalHit = Classify(owner, settings, caster, targetCamp, projectilePass, sweepPasses);
        if (settings.projectilePassPerformance >= 1)
            foreach (var hit in sweepPasses)
                CoDelaySpawnPerformace(hit, settings, owner);
        if (finalHit is { } stop && settings.hitPerformance >= 1)
            coDelaySpawnHitPerformance(stop, settings, owner);
    }

    public void CoDelaySpawnPerformace(RayHit hit, ProjectileSettings settings, Agent? owner) =>
        Queue(hit, settings, owner, isFinal: false);

    public void coDelaySpawnHitPerformance(RayHit hit, ProjectileSettings settings, Agent? owner) =>
        Queue(hit, settings, owner, isFinal: true);

    protected override void EachFrame()
    {
        for (var i = sweepHits.Count - 1; i >= 0; i--)
        {
            var (due, hit, effects, isFinal) = sweepHits[i];
            if (Clock.PreciseGameTime < due)
                continue;
            sweepHits.RemoveAt(i);
            if (!isFinal)
                effects.ShowPass(hit.Object, hit.Point);
            else if (hit.Object.IsAlive())
                effects.ShowImpact(hit.Object, hit.Point, hit.Normal);
        }
    }

    // A list instead of a routine for each hit: a flame gun sweeps a dozen times a second, and routines allocate.
    private void Queue(RayHit hit, ProjectileSettings settings, Agent? owner, bool isFinal) =>
        sweepHits.Add(new(Clock.PreciseGameTime + settings.FlightTime(hit.Distance), hit, new(settings, owner), isFinal));

    private RayHit? Classify(Agent? owner, ProjectileSettings settings, RaycastHits caster, E_SkillTargetCamp targetCamp,
        float projectilePass, List<RayHit> passed)
    {
        passed.Clear();
        for (var i = 0; i < caster.Count; i++)
        {
            var hit = caster[i];
            if (hit.IsTrigger)
                continue;
            if (hit.Object.GetInParents<AgentHuman>() is { } fighter && checkProjectilePassByTarget(targetCamp, fighter, owner))
                continue;
            var layer = 1 << hit.Layer;
            var isPenetrated = hit.Object.GetInParents<MapEntityCtrl>() is { } view && ShotCast.Penetrates(view, projectilePass);
            if ((settings.colliderMask & layer) != 0 && !isPenetrated)
                return hit;
            if ((settings.triggerMask & layer) != 0)
                passed.Add(hit);
        }
        return null;
    }

    private readonly record struct SweepHit(double Due, RayHit Hit, ShotEffects Effects, bool IsFinal);
}

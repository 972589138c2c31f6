using Vyr.Battle;

namespace Vyr.Servers.Battle;

/// <summary>Aims, fires and reloads for a bot. It fires real shots, and misses because its aim wanders.</summary>
internal sealed class BotGunner(Room room, Fighter self, BotSenses senses, BotSkill skill)
{
    private const int WanderIntervalMs = 240;
    private const int TurnNoticeMs = 200;

    /// <summary>From raising the gun to the first shot, as on a client.</summary>
    private const int RaiseMs = 100;

    /// <summary>It keeps the gun up this long after losing its target.</summary>
    private const int LingerMs = 400;

    /// <summary>With no enemy about, it reloads a magazine that is emptier than this.</summary>
    private const float TopUpShare = 0.6f;

    /// <summary>The firing time after which a mode may make it pause.</summary>
    private const int BurstMs = 900;

    private float wanderDegrees;
    private int wanderAtMs;
    private int turnAtMs;
    private int lastEngagedMs = Fighter.LongAgoMs;
    private double nextShotAtMs;
    private int burstMsFired;
    private int restsUntilMs;

    /// <summary>The distance from which its gun works best.</summary>
    public float PreferredDistance => self.Body.Gun is { } gun ? gun.Reach * (gun.IsScoped && skill.SnipesFromAfar ? 0.75f : 0.55f) : 0;

    public bool CanEngage(Sighting? target) => target is { IsInSight: true, Enemy.IsAlive: true } && !target.Enemy.Is(Condition.Invincible)
        && room.NowMs - target.FirstSeenMs >= skill.ReactionMs
        && self.Position.DistanceTo(target.Position) <= self.Body.Gun!.Reach * 0.95f + target.Enemy.Radius && senses.IsFairToShoot(target);

    /// <summary>How long the mode makes it rest for the time that it fights.</summary>
    public float RestShare => (float)room.Mode.BurstPauseMs(self) / BurstMs;

    /// <summary>It can hit the target, and isn't between two bursts.</summary>
    public bool IsFiringAt(Sighting target) => CanEngage(target) && room.NowMs >= restsUntilMs;

    /// <summary>The direction to where the target will be, give or take the wander.</summary>
    public Vector2 AimAt(Sighting target, float projectileSpeed)
    {
        if (room.NowMs >= wanderAtMs)
        {
            wanderAtMs = room.NowMs + WanderIntervalMs;
            wanderDegrees = room.Random.Between(-skill.WanderDegrees, skill.WanderDegrees);
        }
        var flightMs = skill.LeadsTargets ? 1000 * self.Position.DistanceTo(target.Position) / projectileSpeed : 0;
        return self.Position.DirectionTo(target.ExpectedAt(room.NowMs + flightMs)).Turned(wanderDegrees);
    }

    public void Step(Sighting? target)
    {
        var gun = self.Body.Gun!;
        if (self.Cast != null || self.ReloadDoneAtMs != null || !self.May(E_InterruptActionType.BaseAttack))
            return;
        if (gun.Bullets == 0 || senses.Sightings.Count == 0 && gun.Bullets < gun.MagazineSize * TopUpShare)
        {
            room.Guns.Reload(self);
            return;
        }
        if (!CanEngage(target))
        {
            if (self.IsAiming && room.NowMs - lastEngagedMs > LingerMs)
                room.Guns.Lower(self);
            return;
        }

        lastEngagedMs = room.NowMs;
        if (!self.IsAiming)
            nextShotAtMs = Math.Max(nextShotAtMs, room.NowMs + RaiseMs);
        if (!self.IsAiming || room.NowMs >= turnAtMs)
        {
            turnAtMs = room.NowMs + TurnNoticeMs;
            room.Guns.Aim(self, AimAt(target!, gun.BulletSpeed).Degrees());
        }
        if (room.NowMs < nextShotAtMs || gun.IsScoped && !room.Guns.IsAimFull(self))
            return;
        if (!room.Guns.Shoot(self, AimAt(target!, gun.BulletSpeed).Degrees()))
            return;
        nextShotAtMs = Math.Max(nextShotAtMs, room.NowMs - RoomHost.TickMs) + gun.ShotIntervalMs;

        // Counted in firing time, so that slow and fast guns lose the same share of their damage. A scope's aim has to fill again, too.
        var aimMs = gun.IsScoped ? room.Tables.Settings.SniperAimMs : 0;
        burstMsFired += (int)gun.ShotIntervalMs + aimMs;
        var restMs = burstMsFired / BurstMs * room.Mode.BurstPauseMs(self);
        if (restMs > 0)
            nextShotAtMs += aimMs + restMs;
        restsUntilMs = room.NowMs + restMs;
        burstMsFired %= BurstMs;
    }
}

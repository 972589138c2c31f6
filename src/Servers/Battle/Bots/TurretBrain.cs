using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>
/// A turret locks on the nearest enemy that it sees and hits at its gun's rate. Clients draw the shots from the lock alone.
/// </summary>
internal sealed class TurretBrain(Room room, Fighter turret, NpcHeroVo row) : IBrain
{
    private const int ScanIntervalMs = 200;

    /// <summary>Time for its head to swing round.</summary>
    private const int SwingMs = 400;

    private readonly int hitPercent = room.Tables.NpcGuns[row.UseWeapon1].AiHitRate;

    public Fighter? Target { get; private set; }

    public void Step()
    {
        if (room.NowMs - turret.BodySinceMs >= turret.Body.LifetimeMs)
        {
            room.Turrets.Destroy(turret);
            return;
        }
        if (room.NowMs % ScanIntervalMs == 0 || Target is { IsAlive: false })
            Scan();

        var gun = turret.Body.Gun!;
        if (Target == null || room.NowMs < gun.NextShotAtMs)
            return;
        gun.NextShotAtMs = room.NowMs + gun.ShotIntervalMs;
        if (room.Random.Next(100) < hitPercent)
            room.Shots.HitAtOnce(turret, gun, Target);
    }

    private bool Sees(Fighter enemy) => BotSenses.CanSee(room, turret, enemy, Math.Min(row.SpyRange, turret.Body.Gun!.Reach));

    private void Scan()
    {
        if (Target != null && Sees(Target))
            return;
        Fighter? nearest = null;
        foreach (var enemy in room.Fighters)
            if (Sees(enemy)
                && (nearest == null || enemy.Position.DistanceTo(turret.Position) < nearest.Position.DistanceTo(turret.Position)))
                nearest = enemy;
        if (nearest == Target)
            return;

        Target = nearest;
        turret.Body.Gun!.NextShotAtMs = room.NowMs + SwingMs;
        if (nearest == null)
            room.Send(new OutWeaponUnLock { playerId = turret.Id });
        else
            room.Send(new OutWeaponLockAt { playerId = turret.Id, dstId = nearest.Id });
    }
}

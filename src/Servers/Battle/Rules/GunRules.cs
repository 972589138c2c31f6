using Vyr.Battle;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>Aiming, pulling the trigger, reloading and switching guns. <see cref="ShotRules"/> flies what leaves the muzzle.</summary>
internal sealed class GunRules(Room room)
{
    /// <summary>Packets that bunch up may bring two shots at once, but no slow gun gets a free one.</summary>
    private const int SlackShots = 2, MaxSlackMs = 300;

    private const int FiringPauseMs = 200;
    private const float MaxMuzzleOffset = 0.8f;

    /// <summary>A scoped shot's share of its damage before the aim is full.</summary>
    private const float HastyShotShare = 0.5f;

    public void Aim(Fighter fighter, int degrees)
    {
        if (!room.IsFighting || !fighter.May(E_InterruptActionType.BaseAttack))
            return;
        fighter.Facing = Ground.Direction(degrees);
        if (!fighter.IsAiming)
        {
            fighter.IsAiming = true;
            fighter.AimSinceMs = room.NowMs;
            room.SendToOthers(fighter, new OutWeaponLiftUp { playerId = fighter.Id, angle = fighter.Facing.Degrees() });
        }
        else if (room.Audience.Count > 0)
        {
            room.SendToOthers(fighter, new OutWeaponMove { playerId = fighter.Id, angle = fighter.Facing.Degrees() });
        }
    }

    /// <summary>Fighters' records don't say whose gun is raised.</summary>
    public void Describe(RoomConnection client)
    {
        foreach (var other in room.Fighters)
            if (other.IsAiming && other != client.Fighter)
                client.Send(new OutWeaponLiftUp { playerId = other.Id, angle = other.Facing.Degrees() });
    }

    public void Lower(Fighter fighter)
    {
        CeaseFire(fighter);
        if (!fighter.IsAiming)
            return;
        fighter.IsAiming = false;
        room.SendToOthers(fighter, new OutWeaponPutDown { playerId = fighter.Id });
    }

    /// <summary>A scope's aim begins to fill when the gun is raised, but not before the last shot's interval is over.</summary>
    public bool IsAimFull(Fighter fighter)
    {
        var sinceMs = Math.Max(fighter.AimSinceMs, fighter.LastShotMs + fighter.Body.Gun!.ShotIntervalMs);
        return fighter.IsAiming && room.NowMs + RoomLink.JitterSlackMs - sinceMs >= room.Tables.Settings.SniperAimMs;
    }

    /// <param name="degrees">Includes the gun's spread.</param>
    /// <param name="muzzle">From the fighter's position.</param>
    public bool Shoot(Fighter fighter, int degrees, Vector2 muzzle = default)
    {
        if (!room.IsFighting || !fighter.May(E_InterruptActionType.BaseAttack) || fighter.ReloadDoneAtMs != null)
            return false;
        if (fighter.Body.Gun is not { Bullets: > 0 } gun || gun.NextShotAtMs > room.NowMs || !room.Casts.TryFree(fighter))
            return false;

        var slackMs = Math.Min(SlackShots * gun.ShotIntervalMs, MaxSlackMs);
        gun.NextShotAtMs = Math.Max(gun.NextShotAtMs, room.NowMs - slackMs) + gun.ShotIntervalMs;
        gun.Bullets--;
        var damage = gun[E_GunParamID.Dam] * Room.Share(room.Brawl?.AtkDmgCoefficient);
        if (gun.IsScoped && !IsAimFull(fighter))
            damage *= HastyShotShare;

        // A client's last shot may leave after it has lowered the gun; the others still need to see it raised.
        var wasAiming = fighter.IsAiming;
        if (!wasAiming)
            Aim(fighter, degrees);
        fighter.Facing = Ground.Direction(degrees);
        fighter.LastShotMs = room.NowMs;
        room.Effects.End(fighter, SkillEffectType.Invisible);
        Announce(fighter, gun);
        Fire(fighter, gun, damage, muzzle);
        if (!wasAiming)
            Lower(fighter);
        return true;
    }

    /// <summary>The client has already taken a refused shot's bullet out of its magazine.</summary>
    public void CorrectMagazine(Fighter fighter)
    {
        if (fighter.Body.Gun is { } gun)
            room.SendTo(fighter, DescribeShot(fighter, gun));
    }

    /// <summary>Always answers in the end: a client's gun hangs until it hears of success or failure.</summary>
    public void Reload(Fighter fighter)
    {
        if (fighter.ReloadDoneAtMs != null || fighter.Body.Gun is not { } gun)
            return;
        if (!room.IsFighting || !fighter.May(E_InterruptActionType.Reload))
        {
            room.SendTo(fighter, new OutReloadGunFail { playerId = fighter.Id, gunId = gun.Id });
            return;
        }
        Lower(fighter);
        fighter.ReloadDoneAtMs = room.NowMs + (gun.Bullets < gun.MagazineSize ? gun.ReloadMs : 0);
        room.SendToOthers(fighter, new OutReloadGun { playerId = fighter.Id, gunId = gun.Id });
    }

    public void CancelReload(Fighter fighter)
    {
        if (fighter.ReloadDoneAtMs == null)
            return;
        fighter.ReloadDoneAtMs = null;
        room.Send(new OutReloadGunFail { playerId = fighter.Id, gunId = fighter.Body.Gun!.Id });
    }

    /// <summary>Fills the magazines, and ends a running reload with success.</summary>
    public void Refill(Fighter fighter)
    {
        foreach (var gun in fighter.Body.Guns)
            gun.Refill();
        if (fighter.ReloadDoneAtMs == null)
            return;
        fighter.ReloadDoneAtMs = null;
        room.Send(new OutReloadGunDoneExt { playerId = fighter.Id, gunId = fighter.Body.Gun!.Id });
    }

    /// <returns>False if the fighter has no such gun.</returns>
    public bool Switch(Fighter fighter, uint gunId)
    {
        if (fighter.Body.Guns.Find(gun => gun.Id == gunId) is not { } gun)
            return false;
        if (!fighter.IsAlive || gun == fighter.Body.Gun)
            return true;
        Lower(fighter);
        CancelReload(fighter);
        fighter.Body.Gun = gun;
        gun.NextShotAtMs = Math.Max(gun.NextShotAtMs, room.NowMs + room.Tables.Settings.GunSwitchMs - RoomLink.JitterSlackMs);
        room.SendToOthers(fighter, new OutChangeWeapon { playerId = fighter.Id, weaponId = gunId });
        return true;
    }

    public void Step(Fighter fighter)
    {
        if (room.NowMs >= fighter.ReloadDoneAtMs)
            Refill(fighter);
        if (fighter.IsFiring && room.NowMs - fighter.LastShotMs > FiringPauseMs)
            CeaseFire(fighter);
    }

    private void CeaseFire(Fighter fighter)
    {
        if (!fighter.IsFiring)
            return;
        fighter.IsFiring = false;
        room.SendToOthers(fighter, new OutShootStop { playerId = fighter.Id });
    }

    private void Announce(Fighter fighter, Gun gun)
    {
        var wasFiring = fighter.IsFiring;
        fighter.IsFiring = true;
        if (room.Audience.Count == 0)
            return;
        var angle = fighter.Facing.Degrees();
        if (!wasFiring)
            room.SendToOthers(fighter, new OutShootStart { playerId = fighter.Id, gunId = gun.Id, angle = angle });
        room.Send(DescribeShot(fighter, gun));
    }

    private static OutShoot DescribeShot(Fighter fighter, Gun gun) =>
        new() { playerId = fighter.Id, angle = (short)fighter.Facing.Degrees(), bulletRemain = (ushort)gun.Bullets };

    private void Fire(Fighter fighter, Gun gun, float damage, Vector2 muzzle)
    {
        // Only the sideways part counts: starting ahead of the body would miss an enemy at arm's length.
        var side = fighter.Facing.Left();
        var origin = fighter.Position + side * Math.Clamp(Vector2.Dot(muzzle, side), -MaxMuzzleOffset, MaxMuzzleOffset);
        if (origin != fighter.Position && !room.Field.IsExposed(fighter.Position, origin))
            origin = fighter.Position;

        var pellets = gun.Model.Type == WeaponType.ShotGun ? room.Tables.Settings.ShotgunPellets : 1;
        for (var pellet = 0; pellet < pellets; pellet++)
        {
            var turn = pellets == 1 ? 0 : gun.SpreadDegrees * ((float)pellet / (pellets - 1) - 0.5f);
            room.Shots.Fire(fighter, gun, origin, fighter.Facing.Turned(turn), damage / pellets);
        }
    }
}

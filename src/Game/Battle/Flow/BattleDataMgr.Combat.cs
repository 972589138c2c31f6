/*
 * Replays the server's combat messages on the fighters. Actions that the local player has already
 * carried out, such as aiming or firing, go through FindRemote and reach the others; results that
 * the server decides, such as bullets left, damage or a finished reload, go through FindFighter.
 * Most of them become an input through GiveInput, the rest set values directly. Messages about
 * unknown fighters change nothing.
 */
using Vyr.Lobby;
using Vyr.Protocol;
using static Vyr.Battle.Actors.CHARACTER_ACTION;

namespace Vyr.Battle.Flow;

/// <summary>Aiming, shots, reloads, hits, summons and experience.</summary>
public sealed partial class BattleDataMgr
{
    /// <summary>
    /// Handed to OnDamage as a scale, with 1 for a normal hit; the damage itself is passed as the
    /// server sent it.
    /// </summary>
    private const float CriticalScale = 2;

    /// <summary>The server's bullet count holds for the local fighter too.</summary>
    public void UpdatePlayerShoot(OutShoot data)
    {
        if (FindRemote(data.playerId) is { } shooter)
        {
            // Null counts as 0, so the first shot makes it 1. UpdateShootStop sets it back to 0.
            shooter.UnseenShots = (shooter.UnseenShots ?? 0) + 1;
            GiveInput(shooter, ACTION_FIREDOWN, dir: Direction(data.angle));
        }
        if (FindFighter(data.playerId)?.EquippedWeapons is { CurrentGunEffectId: >= 1 } guns)
            guns.SetCurrentBulletsRemain(data.bulletRemain);
    }

    /// <summary>
    /// Starts the firing without counting a shot; UpdatePlayerShoot counts them one by one.
    /// </summary>
    public void UpdateShootStart(OutShootStart data) => GiveInput(FindRemote(data.playerId), ACTION_FIREDOWN, dir: Direction(data.angle));

    public void UpdateShootStop(OutShootStop data)
    {
        if (FindRemote(data.playerId) is not { } shooter)
            return;
        shooter.UnseenShots = 0;
        GiveInput(shooter, ACTION_FIREUP);
    }

    public void UpdateWeaponAiming(OutWeaponMove data) => GiveInput(FindRemote(data.playerId), ACTION_AIM, dir: Direction(data.angle));

    public void LiftUpWeapon(OutWeaponLiftUp data) => GiveInput(FindRemote(data.playerId), ACTION_LIFTUP, dir: Direction(data.angle));

    public void PutDownWeapon(OutWeaponPutDown data) => GiveInput(FindRemote(data.playerId), ACTION_PUTDOWN);

    public void UpdateSwitchWeapon(OutChangeWeapon data) => GiveInput(FindRemote(data.playerId), ACTION_SWITCH, data: data.weaponId);

    public void updateReloadWeapon(OutReloadGun data) => GiveInput(FindRemote(data.playerId), ACTION_RELOAD);

    /// <summary>
    /// The local fighter is included here and in the failure below, while the start of a reload is
    /// replayed for remote fighters.
    /// </summary>
    public void updateReloadWeaponDone(OutReloadGunDoneExt data) => GiveInput(FindFighter(data.playerId), ACTION_RELOADDONE);

    public void UpdateRleloadWeaponFailed(OutReloadGunFail data) => GiveInput(FindFighter(data.playerId), ACTION_RELOADFAILED);

    public void UpdatePlayerShooted(OutShooted data)
    {
        if (BattleHero == null || FindFighter(data.actPlayerId) is not { } shooter || FindFighter(data.playerId) is not { } target)
            return;
        GiveInput(shooter, ACTION_AIM, data: target);
        target.OnDamage(null, shooter, (int)data.dam, default, "", data.isCrit != 0 ? CriticalScale : 1, 0);
        // The server's value is set last and overrides whatever OnDamage made of it: if the server
        // says 65, the target has 65.
        target.health = (int)data.hp;
    }

    public void UpdatePlayerShieldDamage(OutShieldReduceDam data) => FindFighter(data.playerId)?.Shield -= data.dam;

    public void UpdatePlayerExp(OutPlayerExpChange data)
    {
        if (BattleHero == null)
        {
            Log.Write(LogLevel.ERROR, "Have not Received OutPlayerInfo Data!");
            return;
        }
        if (FindFighter(data.playerId) is not { } fighter)
            return;
        GetCharacterStats(fighter.fightId)?.exp = data.exp;
        // Raised after the new value is stored, so that listeners read the current experience.
        Model.instance().BattleExpUpdate.Raise();
        GiveInput(fighter, ACTION_EXP_UPDATE, data: data);
    }

    private void OnWeaponLockAt(OutWeaponLockAt data)
    {
        // An unknown target leaves the previous lock in place.
        if (ExpectRemote(data.playerId) is { } fighter && FindFighter(data.dstId) is { } target)
            fighter.lockedTarget = target;
    }

    private void OnWeaponUnlock(OutWeaponUnLock data) => ExpectRemote(data.playerId)?.lockedTarget = null;

    private void OnSummonNewNPC(OutSummonNewNPC data)
    {
        // IsLocal is asked first, so ExpectRemote isn't called for the local player's own id.
        if (IsLocal(data.playerId) || ExpectRemote(data.playerId) is not { } summon)
            return;
        summon.IsSummoned = true;
        summon.unitId = data.playerId;
        // After a reconnect the summon is marked, but its height and model are left alone here.
        if (summon.IsReconnect)
            return;
        // Takes the height from the summoner's agent, if that still exists, and must come before
        // InitModel so that the model starts at the right place.
        if (summon.Summoner?.agent is { IsDestroyed: false } master)
            summon.position = Utils.NewY(summon.position, master.Position.Y);
        summon.InitModel();
    }
}

using Vyr.Battle;
using Vyr.Protocol;

namespace Vyr.Servers.Battle;

/// <summary>Boarding and leaving a mecha. Time, wish or lost health end the ride; the driver lives.</summary>
internal sealed class MechaRules(Room room)
{
    /// <summary>The client may be this much nearer to the mecha than the server believes.</summary>
    private const float ReachSlack = 1;

    /// <summary>A mecha that a fighter has called is for that fighter's camp.</summary>
    public bool MayBoard(Fighter fighter, MapObject mecha) =>
        mecha is { IsMecha: true, IsGone: false } && (mecha.Camp == 0 || mecha.Camp == fighter.Camp) && fighter.Driver == null
        && fighter.May(E_InterruptActionType.BaseAction);

    public void Board(Fighter fighter, uint objectId)
    {
        var mecha = room.Triggers.All.Find(thing => thing.Id == objectId);
        if (mecha == null || !MayBoard(fighter, mecha) || !mecha.Touches(fighter.Position, fighter.Radius + ReachSlack))
            return;

        // The driver keeps the health that it had with its lasting buffs, which come back with it.
        var health = fighter.Body.Health;
        room.Respawns.Halt(fighter);
        fighter.Body.Health = health;
        fighter.Driver = fighter.Body;
        fighter.Body = room.Bodies.Mecha(mecha.Row.ParaId, fighter.Seat, mecha.Owner?.Body);
        fighter.BodySinceMs = room.NowMs;
        room.Movement.Place(fighter, room.Field.NearestFree(mecha.Position, fighter.Radius));

        // Clients look the object up, so it goes only afterwards.
        room.Send(new OutDriveMecha
        {
            playerId = fighter.Id,
            triggerId = mecha.Id,
            heroInfo = FighterRecords.DescribeBody(fighter, null, room.NowMs),
        });
        room.Triggers.Remove(mecha);
    }

    public void RequestLeave(Fighter fighter)
    {
        var riddenMs = room.NowMs + RoomLink.JitterSlackMs - fighter.BodySinceMs;
        if (fighter.Driver != null && riddenMs >= room.Tables.Settings.MechaLeaveDelayMs)
            Leave(fighter);
    }

    public void Leave(Fighter fighter)
    {
        room.Respawns.Halt(fighter);
        var driver = fighter.Driver!;
        var health = driver.Health;
        fighter.Body = driver;
        fighter.Driver = null;
        room.Talents.ApplyGrowth(fighter, isAnnounced: false);
        driver.Health = Math.Min(health, driver.MaxHealth);
        room.Movement.Place(fighter, fighter.Position);
        foreach (var client in room.Audience)
        {
            client.Send(new OutDiscardMecha { playerId = fighter.Id, heroInfo = FighterRecords.DescribeBody(fighter, client, room.NowMs) });
            room.Talents.Describe(fighter, client);
        }
        room.Talents.On(TraitOccasion.MechaLeft, fighter);
    }

    public void Step(Fighter fighter)
    {
        if (fighter.Driver != null && room.NowMs - fighter.BodySinceMs >= fighter.Body.LifetimeMs)
            Leave(fighter);
    }
}

using Vyr.Battle;
using Vyr.Protocol;

namespace Vyr.Servers.Battle;

/// <summary>
/// Walking. A client reports only starts, turns and stops, and the server walks on between them. It adopts a reported place as far as a
/// budget covers it, so that an honest client never snaps back and a lying one gains next to nothing.
/// </summary>
internal sealed class MovementRules(Room room)
{
    private const int PositionsIntervalMs = 200;

    /// <summary>The budget grows this much faster than walking spends it.</summary>
    private const float SpeedTolerance = 1.15f;

    private const float MaxBudgetSeconds = 1;

    /// <summary>
    /// A report is measured from where the fighter was this long ago, so that lagging behind refunds what getting ahead costs.
    /// </summary>
    private const float RefundSeconds = 0.3f;

    public float SpeedOf(Fighter fighter) =>
        Math.Clamp(fighter.Body[E_CharacterParmID.Spd], 0, room.Tables.Settings.MaxSpeed)
            * (fighter.IsAiming ? fighter.Body.AimingSpeedShare : 1);

    public void Walk(Fighter fighter, int degrees)
    {
        if (!room.IsFighting || !fighter.May(E_InterruptActionType.BaseAction))
            return;
        if (fighter.Cast is { IsModeSkill: true })
            room.Casts.Cancel(fighter);
        fighter.MoveDirection = Ground.Direction(degrees);
        fighter.MoveDegrees = fighter.MoveDirection.Degrees();
        if (!fighter.IsAiming)
            fighter.Facing = fighter.MoveDirection;
        SendMove(fighter);
    }

    /// <param name="isReported">A client's stop is always answered, since its place may have changed.</param>
    public void Stop(Fighter fighter, bool isReported = false)
    {
        if (fighter.MoveDegrees == 0 && !isReported)
            return;
        fighter.MoveDegrees = 0;
        fighter.Velocity = Vector2.Zero;
        if (room.Audience.Count == 0 || !fighter.IsAlive)
            return;
        var place = fighter.Position;
        room.Send(new OutMoveStop { playerId = fighter.Id, indexId = fighter.MoveIndex, locX = place.X, locY = place.Y });
    }

    /// <summary>Takes the place that a client reports, unless it lies behind an obstacle or beyond the budget.</summary>
    public void Adopt(Fighter fighter, Vector2 place)
    {
        if (!room.IsFighting || !fighter.IsAlive)
            return;
        var walkedBack = Math.Min(fighter.WalkedSinceReport, SpeedOf(fighter) * RefundSeconds);
        var cost = place.DistanceTo(fighter.Position - fighter.MoveDirection * walkedBack) - walkedBack;
        if (cost > fighter.MoveBudget || !room.Field.IsUnobstructed(fighter.Position, place))
            return;

        fighter.MoveBudget -= cost;
        fighter.WalkedSinceReport = 0;
        fighter.Position = Vector2.Clamp(place, room.Field.Arena.Min, room.Field.Arena.Max);
    }

    /// <summary>Puts a fighter somewhere else at once. The caller tells the clients.</summary>
    public void Place(Fighter fighter, Vector2 place)
    {
        // To a client, (0, 0) means to stay where it is.
        fighter.Position = place.Length() < 0.02f ? new(0.02f, 0) : place;
        fighter.Velocity = Vector2.Zero;
        fighter.WalkedSinceReport = 0;
        fighter.MoveBudget = Math.Min(fighter.MoveBudget, 0.5f);
        fighter.ForgetPositions();
    }

    public void Step(Fighter fighter)
    {
        var speed = SpeedOf(fighter);
        var walked = 0f;
        if (fighter.MoveDegrees != 0 && fighter.Cast is not { Action.ActiveMove: 0 })
            walked = Advance(fighter, speed);
        else
            fighter.Velocity = Vector2.Zero;

        var allowed = fighter.May(E_InterruptActionType.BaseAction) ? speed * SpeedTolerance * Room.TickSeconds : 0;
        var maxBudget = fighter.Body[E_CharacterParmID.Spd] * SpeedTolerance * MaxBudgetSeconds;
        fighter.MoveBudget = Math.Min(fighter.MoveBudget + allowed - walked, maxBudget);
        fighter.RememberPosition();
    }

    /// <summary>Every fighter's place, by which clients notice that they have drifted.</summary>
    public void SendPositions()
    {
        if (room.Audience.Count == 0 || room.NowMs % PositionsIntervalMs != 0 || room.Phase == RoomPhase.Loading)
            return;
        foreach (var fighter in room.Fighters)
            if (fighter.IsAlive && fighter.IsPlayer)
                room.Send(DescribePosition(fighter));
    }

    /// <summary>A client that has just taken over stands where its fighter was when it began to set up. This makes it ask.</summary>
    public void Correct(RoomConnection client) => client.Send(DescribePosition(client.Fighter));

    private static OutPlayerSimpleInfo DescribePosition(Fighter fighter) => new()
    {
        playerId = fighter.Id,
        indexId = fighter.MoveIndex,
        locX = (short)MathF.Round(fighter.Position.X * 10),
        locY = (short)MathF.Round(fighter.Position.Y * 10),
    };

    private float Advance(Fighter fighter, float speed)
    {
        var from = fighter.Position;
        var wanted = from + fighter.MoveDirection * (speed * Room.TickSeconds);
        fighter.Position = room.Field.Resolve(wanted, fighter.Radius);
        fighter.Velocity = (fighter.Position - from) / Room.TickSeconds;
        var walked = Math.Min(from.DistanceTo(fighter.Position), speed * Room.TickSeconds);
        fighter.WalkedSinceReport += walked;
        if (room.NowMs < fighter.NextMoveNoticeMs || room.Audience.Count == 0)
            return walked;

        SendMove(fighter);
        if (fighter.Position != wanted)
            room.SendToOthers(fighter, new OutMoveCollide
            {
                playerId = fighter.Id,
                locX = fighter.Position.X,
                locY = fighter.Position.Y,
                speedX = fighter.Velocity.X,
                speedY = fighter.Velocity.Y,
            });
        return walked;
    }

    private void SendMove(Fighter fighter)
    {
        fighter.NextMoveNoticeMs = room.NowMs + RoomLink.MoveIntervalMs;
        if (room.Audience.Count == 0)
            return;
        room.Send(new OutMove
        {
            playerId = fighter.Id,
            indexId = fighter.MoveIndex,
            angle = fighter.MoveDegrees,
            locX = fighter.Position.X,
            locY = fighter.Position.Y,
        });
    }
}

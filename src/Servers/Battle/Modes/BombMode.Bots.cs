using Vyr.Battle;

namespace Vyr.Servers.Battle;

/// <summary>Bots carry, escort, guard and defuse.</summary>
internal sealed partial class BombMode
{
    private const float GuardRadius = 6;

    /// <summary>This near to their start, attackers without the bomb roam in lanes. Otherwise all would come by the shortest way.</summary>
    private const float LaneDistance = 18;

    /// <summary>With this little time to spare, a bot plants or defuses under fire.</summary>
    private const int LastChanceMs = 12_000;

    /// <summary>A person who has stood this near for this long is asking for the bomb.</summary>
    private const float AskingDistance = 2.5f;
    private const int AskingMs = 1500;

    private const int AlarmMs = 15_000;

    /// <summary>Defenders who outnumber the attackers by this factor leave their posts and hunt.</summary>
    private const int HuntingOdds = 2;
    private const float HuntRadius = 2.5f;

    private Vector2 lastThreat;
    private Vector2 alarmedSite;
    private int alarmEndsAtMs;
    private int targetSite;
    private int askedSinceMs;

    public override BotGoal? Direct(Bot bot) => bot.Fighter.Camp == Attackers ? DirectAttacker(bot) : DirectDefender(bot);

    private static Vector2 CenterOf(Vector2[] site) => (site.Aggregate(Vector2.Min) + site.Aggregate(Vector2.Max)) / 2;

    private BotGoal? DirectAttacker(Bot bot)
    {
        var fighter = bot.Fighter;
        if (state == E_RoomBombStatus.Put)
            return new(place, GuardRadius);
        if (state == E_RoomBombStatus.Idle)
            return IsNearestToBomb(fighter) ? new(place, 0.5f) : new(place, GuardRadius);
        if (carrier is { Client: not null, Position: var escorted })
        {
            // Half of them stay with the person; the others clear the site that the person is nearest to.
            var ahead = sites.Select(CenterOf).MinBy(site => site.DistanceTo(escorted));
            return new(NumberOf(fighter) % 2 == 0 ? escorted : ahead, GuardRadius);
        }
        if (fighter != carrier)
            return fighter.Position.DistanceTo(home) < LaneDistance ? null : new(CenterOf(sites[targetSite]), GuardRadius);

        var isLate = RoundLengthMs - Room.RoundTimeMs < 2 * LastChanceMs;
        if (SiteAt(fighter.Position, 0) != null && (bot.Target == null || isLate) && fighter.Cast == null)
            Plant(fighter);
        else
            HandOverIfAsked(fighter);
        return new(CenterOf(sites[targetSite]), 1.2f) { IsUrgent = isLate, IsOnFoot = true };
    }

    private BotGoal DirectDefender(Bot bot)
    {
        var fighter = bot.Fighter;
        if (state != E_RoomBombStatus.Put)
        {
            // The first to see an attacker calls the others over to that site.
            if ((bot.Target?.Position ?? bot.FindFriendInTrouble()) is { } threat)
            {
                lastThreat = threat;
                alarmedSite = sites.Select(CenterOf).MinBy(site => site.DistanceTo(threat));
                alarmEndsAtMs = Room.NowMs + AlarmMs;
            }
            if (Room.NowMs >= alarmEndsAtMs)
                return new(CenterOf(sites[NumberOf(fighter) % sites.Length]), GuardRadius);
            var outnumbers = Survivors(Defenders) >= HuntingOdds * Survivors(Attackers);
            return outnumbers ? new(lastThreat, HuntRadius) : new(alarmedSite, GuardRadius);
        }
        if (Defuser() is { } defuser && defuser != fighter)
            return new(place, GuardRadius);

        var isLate = Room.Tables.Settings.BombFuseMs - (Room.NowMs - sinceMs) < LastChanceMs;
        if ((bot.Target == null || isLate) && fighter.Position.DistanceTo(place) <= DefuseDistance && fighter.Cast == null)
            Defuse(fighter);
        return new(place, 1.2f) { IsUrgent = isLate, IsOnFoot = true };
    }

    private bool IsNearestToBomb(Fighter fighter) => fighter == Room.Players
        .Where(other => other.Camp == Attackers && other.IsAlive && other.Client == null)
        .MinBy(other => other.Position.DistanceTo(place));

    private void HandOverIfAsked(Fighter fighter)
    {
        var asker = Room.Fighters.Find(other => other is { Client: not null, IsAlive: true } && other.Camp == Attackers && other != thrower
            && other.Position.DistanceTo(fighter.Position) <= AskingDistance);
        if (asker == null || askedSinceMs < sinceMs)
            askedSinceMs = Room.NowMs;
        else if (Room.NowMs - askedSinceMs >= AskingMs)
            Throw(fighter, asker.Position);
    }
}

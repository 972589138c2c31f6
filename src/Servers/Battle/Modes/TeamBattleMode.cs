using Vyr.Battle;

namespace Vyr.Servers.Battle;

/// <summary>Two camps fight for kills. Without respawn it is Last Team: a round ends when a camp is wiped out.</summary>
internal sealed class TeamBattleMode(Room room) : RoomMode(room)
{
    // Rubber-banding in newcomers' battles: the bots' pause between bursts at an even score, and its change for each kill of lead.
    private const int EvenPauseMs = 700, PausePerKillMs = 400, MaxPauseMs = 3000;

    /// <summary>The lead, in kills, at which a newcomer's team mates hold back as much as the other camp does.</summary>
    private const int NewcomerLead = 2;

    private bool HasOneLife => RespawnDelayMs == 0;

    public override IReadOnlyList<int> Scores => Room.Map.MatchRound > 1 ? Room.RoundsWon : Room.RoundKills;

    public override void Step()
    {
        if (HasOneLife && (Survivors(1) == 0 || Survivors(2) == 0))
            Room.Decide(Room.Leader(Survivors));
        if (!HasOneLife && Math.Max(Room.RoundKills[0], Room.RoundKills[1]) >= Room.Map.MatchKNum)
            Room.Decide(KillLeader());
    }

    public override void OnTimeUp() => Room.Decide(HasOneLife ? Room.Leader(camp => (Survivors(camp), HealthOf(camp))) : KillLeader());

    /// <summary>In a newcomer's battle the leading camp's bots hold back, so that it stays close and the player decides it.</summary>
    public override int BurstPauseMs(Fighter bot)
    {
        if (Room.Map.FightType != (int)FightMode.NewbieTeamBattle || !bot.Seat.IsBot)
            return 0;
        var other = OtherCamp(bot.Camp);
        var wantedLead = (HasPerson(bot.Camp) ? NewcomerLead : 0) - (HasPerson(other) ? NewcomerLead : 0);
        var lead = Room.RoundKills[bot.Camp - 1] - Room.RoundKills[other - 1];
        return Math.Clamp(EvenPauseMs + (lead - wantedLead) * PausePerKillMs, 0, MaxPauseMs);
    }

    private bool HasPerson(int camp) => Room.Players.Any(player => player.Camp == camp && !player.Seat.IsBot);

    private int KillLeader() => Room.Leader(camp => Room.RoundKills[camp - 1]);

    private float HealthOf(int camp) =>
        Room.Players.Where(player => player.Camp == camp && player.IsAlive).Sum(player => (player.Driver ?? player.Body).HealthShare);
}

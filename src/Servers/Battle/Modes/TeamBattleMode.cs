using Vyr.Battle;

namespace Vyr.Servers.Battle;

/// <summary>Two camps fight for kills. Without respawn it is Last Team: a round ends when a camp is wiped out.</summary>
internal sealed class TeamBattleMode(Room room) : RoomMode(room)
{
    private const int NewcomersPauseMs = 400;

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

    /// <summary>A small advantage that makes up for a beginner's aim, but not for one who does nothing.</summary>
    public override int BurstPauseMs(Fighter bot) =>
        Room.Map.FightType == (int)FightMode.NewbieTeamBattle && bot.Seat.IsBot ? NewcomersPauseMs : 0;

    private int KillLeader() => Room.Leader(camp => Room.RoundKills[camp - 1]);

    private float HealthOf(int camp) =>
        Room.Players.Where(player => player.Camp == camp && player.IsAlive).Sum(player => (player.Driver ?? player.Body).HealthShare);
}

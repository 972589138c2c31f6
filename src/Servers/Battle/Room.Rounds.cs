using Vyr.Battle;
using Vyr.Protocol;

namespace Vyr.Servers.Battle;

internal enum RoomPhase
{
    /// <summary>Waits for the players to load the scene.</summary>
    Loading,
    CountDown,
    Fight,
    RoundBreak,
    Over,
}

/// <summary>The course of a battle: loading, rounds and the result.</summary>
internal sealed partial class Room
{
    private const int LoadingTimeoutMs = 30_000;
    private const int CountDownMs = 3000;
    private const int RoundBreakMs = 4000;
    private const int AbandonAfterMs = 60_000;

    private int phaseSinceMs;
    private int? battleSinceMs;
    private int lastAttendedMs;
    private int? decidedWinner;

    public RoomPhase Phase { get; private set; }
    public bool IsFighting => Phase == RoomPhase.Fight;
    public bool IsOver => Phase == RoomPhase.Over;

    /// <summary>From 1.</summary>
    public int Round { get; private set; } = 1;

    public int RoundTimeMs => IsFighting ? NowMs - phaseSinceMs : 0;

    /// <summary>By camp, from camp 1.</summary>
    public int[] RoundsWon { get; }
    public int[] RoundKills { get; }

    /// <summary>Ends the round when this tick is through. The first decision stands.</summary>
    /// <param name="winCamp">0 for a draw.</param>
    public void Decide(int winCamp) => decidedWinner ??= winCamp;

    /// <summary>The camp with the highest value; 0 when several share it.</summary>
    public int Leader<T>(Func<int, T> valueOfCamp) where T : IComparable<T>
    {
        var camps = Enumerable.Range(1, RoundsWon.Length).OrderByDescending(valueOfCamp).ToArray();
        return valueOfCamp(camps[0]).CompareTo(valueOfCamp(camps[1])) > 0 ? camps[0] : 0;
    }

    /// <summary>Ends a room whose state can no longer be trusted.</summary>
    public void Fail()
    {
        if (!IsOver)
            Close(new(Id, 0, NowMs - (battleSinceMs ?? NowMs), RoundsWon, results) { Ending = BattleEnding.Failed });
    }

    /// <summary>Ends the battle as it stands.</summary>
    public void Interrupt()
    {
        if (!IsOver)
            Finish(Mode.Leader, BattleEnding.Interrupted);
    }

    private void StepPhase()
    {
        var elapsedMs = NowMs - phaseSinceMs;
        if (clients.Count > 0 || !hasSeatsForPeople)
            lastAttendedMs = NowMs;
        if (NowMs - lastAttendedMs >= AbandonAfterMs)
        {
            Finish(winCamp: 0, BattleEnding.Abandoned);
            return;
        }

        switch (Phase)
        {
            case RoomPhase.Loading when elapsedMs >= LoadingTimeoutMs || Fighters.TrueForAll(IsReady):
                BeginCountDown();
                break;
            case RoomPhase.Loading when elapsedMs % 1000 == 0:
                Send(new OutBattleCountDown { timeStamp = (short)(LoadingTimeoutMs - elapsedMs) });
                break;
            case RoomPhase.CountDown when elapsedMs >= CountDownMs:
                BeginFight();
                break;
            case RoomPhase.Fight:
                if (elapsedMs >= Mode.RoundLengthMs)
                    Mode.OnTimeUp();
                if (decidedWinner is { } winner)
                    EndRound(winner);
                break;
            case RoomPhase.RoundBreak when elapsedMs >= RoundBreakMs:
                BeginNextRound();
                break;
        }

        static bool IsReady(Fighter fighter) => !fighter.Seat.AdmitsClient || fighter.Client?.Stage == ClientStage.Playing;
    }

    private void Enter(RoomPhase phase)
    {
        Phase = phase;
        phaseSinceMs = NowMs;
    }

    private void BeginCountDown()
    {
        Enter(RoomPhase.CountDown);
        Mode.PrepareRound();
        Send(DescribeRoundStart(CountDownMs));
        Send(DescribeRoom());
        Mode.BeginCountDown();
    }

    private void BeginFight()
    {
        Enter(RoomPhase.Fight);
        battleSinceMs ??= NowMs;
        Send(DescribeRoundStart(0));
        Send(DescribeRoom());
        foreach (var player in Players)
            Respawns.EnterFight(player);
        Mode.BeginFight();
    }

    private void EndRound(int winCamp)
    {
        decidedWinner = null;
        for (var camp = 1; camp <= RoundsWon.Length; camp++)
            if (winCamp == camp || winCamp == 0)
                RoundsWon[camp - 1]++;

        // Clients destroy every summon and map object at a round's end, so nothing may refer to one afterwards.
        foreach (var fighter in Fighters)
            Respawns.StandDown(fighter);
        Shots.Clear();
        Impacts.Clear();
        Triggers.Clear();
        Send(new OutRoundEnd { winCamp = (byte)winCamp });
        // What stands on the map comes back at once, or it would be missing while the winner is announced.
        Triggers.PlaceMapObjects();
        Enter(RoomPhase.RoundBreak);
        if (RoundsWon.Max() > Map.MatchRound / 2)
            Finish(Leader(camp => RoundsWon[camp - 1]), BattleEnding.Played);
    }

    private void BeginNextRound()
    {
        Round++;
        Array.Clear(RoundKills);
        foreach (var player in Players)
            Respawns.ResetForRound(player);
        BeginCountDown();
    }

    private void Finish(int winCamp, BattleEnding ending)
    {
        Mode.Rank(results);
        Close(new(Id, winCamp, NowMs - (battleSinceMs ?? NowMs), Mode.Scores, results)
        {
            Ending = ending,
            Progress = ending == BattleEnding.Played ? 1 : Progress,
        });
    }

    /// <summary>The nearer end counts: that of the time, or that of the kills.</summary>
    private float Progress
    {
        get
        {
            var roundsToWin = Map.MatchRound / 2 + 1;
            var byTime = (NowMs - (battleSinceMs ?? NowMs)) / ((float)Mode.RoundLengthMs * roundsToWin);
            var byKills = roundsToWin == 1 && Map.MatchKNum > 0 ? (float)RoundKills.Max() / Map.MatchKNum : 0;
            return Math.Min(Math.Max(byTime, byKills), 1);
        }
    }

    private void Close(BattleEnded result)
    {
        Enter(RoomPhase.Over);
        foreach (var client in clients.ToArray())
        {
            if (client.Stage >= ClientStage.Informed)
                client.Send(new OutBattleEnd { winCamp = (byte)result.WinCamp });
            else
                client.Send(new OutError { errorId = RoomConnection.BattleFinish });
            client.Dismiss();
        }
        report(result);
    }

    private OutRoundStart DescribeRoundStart(int countDownMs) => new()
    {
        roundId = (byte)Round,
        timeStamp = (short)countDownMs,
        players =
        [
            .. Players.Select(each => new OutRoundPlayerInfo { playerId = each.Id, locX = each.Position.X, locY = each.Position.Y }),
        ],
    };

    private OutRoomInfo DescribeRoom()
    {
        var info = new OutRoomInfo
        {
            status = (byte)(IsFighting ? BattleStatus.Status_Fight
                : battleSinceMs == null ? BattleStatus.Status_Prepare : BattleStatus.Status_RoundBreak),
            roundTime = (uint)RoundTimeMs,
            battleTime = (uint)(NowMs - (battleSinceMs ?? NowMs)),
        };
        info.scores.AddRange(RoundsWon.Select(won => (ushort)won));
        info.roundKillNum.AddRange(RoundKills.Select(kills => (ushort)kills));
        info.subScores.AddRange(info.roundKillNum);
        return info;
    }
}

using System.Diagnostics;
using Vyr.Servers.Battle;

namespace Showcase.Benchmarks;

/// <summary>
/// A Team Battle at full length and in real time, over real UDP sockets that lose a tenth of the datagrams (--count gives the percentage).
/// It fails on a broken link, a desync, an error line or a missing result.
/// </summary>
public sealed class LossyUdp : Strain
{
    protected override IEnumerable<string> Apply()
    {
        var servers = Game.Servers;
        using var server = new RoomServer(servers.Rooms, port: 0, keepsTime: false);
        using var relay = new LossyRelay(server.Port, (Count ?? 10) / 100.0);
        servers.Lobby.UseRooms(servers.Rooms, $"127.0.0.1:{relay.Port}");
        RakNetManager.CreateTransport = null;

        // The rooms tick through their socket instead, once a frame and no faster than the wall clock.
        Game.ServersAreStalled = true;
        Game.FrameSeconds = RoomHost.TickMs / 1000.0;
        var frameTime = Stopwatch.StartNew();
        Game.AfterFrame += () =>
        {
            server.Tick();
            servers.Lobby.Step();
            Thread.Sleep((int)Math.Max(RoomHost.TickMs - frameTime.ElapsedMilliseconds, 0));
            frameTime.Restart();
            Require(WholeGame.Dialog == null, $"The client says: {WholeGame.Dialog}");
        };

        using var audit = new RoomAudit(Game);
        Game.StartBattle();
        var room = Room!;
        var roundTripsMs = MeasureRoundTrips();
        new Monkey(Game).PlayUntil(() => Room == null, LongestBattleSeconds);
        LeaveResult();

        Require(roundTripsMs.Count > 0, "No request was answered");
        roundTripsMs.Sort();
        yield return $"{room.NowMs / 1000} s of battle to the score {string.Join(':', room.Mode.Scores)}, without a desync";
        yield return $"{relay.Lost} of {relay.Datagrams} datagrams lost";
        yield return $"{roundTripsMs.Count} round trips: median {roundTripsMs[roundTripsMs.Count / 2]} ms, "
            + $"99th percentile {roundTripsMs[roundTripsMs.Count * 99 / 100]} ms, worst {roundTripsMs[^1]} ms";
    }

    /// <summary>Asks for the round's time over and over. The client's own rare requests for it may shorten a sample.</summary>
    private List<uint> MeasureRoundTrips()
    {
        var roundTripsMs = new List<uint>();
        var answers = Game.Record(BaseMessage.OutGetRoomRoundTimeSignal, _ => RakNetManager.currentTime);
        uint? sentAt = null;
        Game.AfterFrame += () =>
        {
            if (sentAt != null && answers.Count == 0)
                return;
            if (sentAt is { } start)
                roundTripsMs.Add(answers[0] - start);
            answers.Clear();
            sentAt = RakNetManager.currentTime;
            RakNetManager.instance.SendServerPackage(new InGetRoomRoundTime());
        };
        return roundTripsMs;
    }
}

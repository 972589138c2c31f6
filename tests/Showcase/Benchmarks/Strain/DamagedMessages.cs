using Engine.Tests;

namespace Showcase.Benchmarks;

/// <summary>
/// A million damaged frames into the client, in the middle of battles of all modes. Many are still readable, and the client believes
/// its room, so it may show nonsense and log errors meanwhile. It must throw no exception, go on hearing the room, reach the lobby,
/// keep nothing, and play a clean battle afterwards.
/// </summary>
public sealed class DamagedMessages : Strain
{
    private const int Battles = 10;

    /// <summary>For each frame of a tenth of a second; less than the client executes in that time.</summary>
    private const int Burst = 200;

    private readonly FrameCodec codec = new();
    private readonly FrameSpoiler spoiler =
        new(message => message is OutLogin or OutError or OutLogout or OutBattleEnd or OutGetRoomDetailInfo);
    private bool isDamaged;

    protected override IEnumerable<string> Apply()
    {
        var framesEach = (Count ?? 1_000_000) / Battles;
        var rows = BattleRows;
        var monkey = new Monkey(Game);
        var pongs = Game.Record(BaseMessage.OutPongSignal, _ => 0);
        ErrorLog.Expect(line => isDamaged && !line.Contains("Exception", StringComparison.Ordinal));
        Game.OnLink = link => link.TamperToClient = spoiler.Learn;

        HeapCensus? baseline = null;
        for (var battle = 1; battle <= Battles; battle++)
        {
            RoundMs = null;
            Game.StartBattle(rows[battle * 7 % rows.Length], FirstHero + battle % Heroes);
            var room = Room!;
            monkey.PlayUntil(() => room.NowMs > 20_000, LongestBattleSeconds);

            isDamaged = true;
            Flood(framesEach, monkey);
            Game.Run(2);
            pongs.Clear();
            WholeGame.Battle.SendPing();
            Game.Until(() => pongs.Count > 0, seconds: 2, "the client hears its room again");
            RoundMs = 0;
            Game.Until(() => Room == null, LongestBattleSeconds);
            LeaveResult();
            isDamaged = false;

            if (battle is not (Battles / 2 or Battles))
                continue;
            var census = TakeCensusAtRest();
            baseline ??= census;
            yield return $"after {battle * framesEach} frames: {census}";
            if (battle < Battles)
                continue;
            yield return $"{spoiler.Kinds} kinds of message; {spoiler.Readable} frames were still readable";
            foreach (var line in census.DescribeDestroyed().Concat(census.DescribeGrowth(baseline)))
                yield return line;
            census.RequireNoLeakSince(baseline);
        }

        using var audit = new RoomAudit(Game);
        RoundMs = 30_000;
        Game.StartBattle();
        monkey.PlayUntil(() => Room == null, LongestBattleSeconds);
        LeaveResult();
        yield return "The next battle ran without an error or a desync";
    }

    /// <summary>The room waits meanwhile, so that the battle lasts for all the frames.</summary>
    private void Flood(int frames, Monkey monkey)
    {
        Game.ServersAreStalled = true;
        Game.Link.TamperToRoom = _ => null; // or the requests of all that time would arrive as a flood
        Game.AfterFrame += SendBurst;
        monkey.PlayUntil(() => frames == 0, LongestBattleSeconds);
        Game.AfterFrame -= SendBurst;
        Game.Link.TamperToRoom = null;
        Game.ServersAreStalled = false;

        void SendBurst()
        {
            for (var i = 0; i < Burst && frames > 0; i++, frames--)
                BaseMessage.DecodePacket(codec, spoiler.NextPacket());
        }
    }
}

using Vyr.Servers.Battle;

namespace Showcase.Benchmarks;

/// <summary>
/// A million damaged frames into rooms of all modes, from seated players who stay just below the flood limit. The real client plays
/// among them. It must keep its link, stay in sync and see no error, and no room may fail.
/// </summary>
public sealed class DamagedRequests : Strain
{
    /// <summary>For each sender, in a frame of a tenth of a second.</summary>
    private const int Burst = 18;

    private readonly FrameSpoiler spoiler = new(message => message is InLogout);
    private int sent;

    protected override IEnumerable<string> Apply()
    {
        var frames = Count ?? 1_000_000;
        var rows = BattleRows;
        var monkey = new Monkey(Game);
        using var audit = new RoomAudit(Game);
        RoundMs = 40_000;
        Game.Expect(": dropped ");
        Game.OnLink = link => link.TamperToRoom = spoiler.Learn;
        Game.AfterFrame += SendBursts;
        LearnEveryRequest();

        HeapCensus? baseline = null;
        var battles = 0;
        while (sent < frames || baseline == null)
        {
            var row = rows[battles * 7 % rows.Length];
            var hero = FirstHero + battles % Heroes;
            Game.StartBattle(row, people: MapCfgMgr.instance.GetConfig(row)!.LimitUsers, amend: order => order with
            {
                // With the client's hero, they own the skills that its requests name.
                Seats = [.. order.Seats.Select(seat => seat with { HeroId = hero, SkinId = 0 })],
                HasDeveloperCommands = false,
            });
            monkey.PlayUntil(() => Room == null || !Game.Link.IsOpen, LongestBattleSeconds);
            Require(Room == null, $"The honest player has lost the link on map {row}");
            LeaveResult();
            if (++battles != 5)
                continue;
            baseline = TakeCensusAtRest();
            yield return $"after {sent} frames: {baseline}";
        }

        var census = TakeCensusAtRest();
        yield return $"after {sent} frames: {census}";
        yield return $"{battles} battles, {spoiler.Kinds} kinds of request; {spoiler.Readable} frames were still readable";
        census.RequireNoLeakSince(baseline);
    }

    /// <summary>Also those that the monkey never makes.</summary>
    private void LearnEveryRequest()
    {
        foreach (var message in Enumerable.Range(0, ushort.MaxValue).Select(MessageTypes.New))
            if (message != null && message.GetType().Name.StartsWith("In", StringComparison.Ordinal))
                spoiler.Learn(message);
    }

    private void SendBursts()
    {
        foreach (var sender in Game.Others)
        {
            sender.Heard.Clear();
            if (Room is not { Phase: not RoomPhase.Loading })
                continue;
            Require(sender.Link.IsOpen, "A sender's link is closed, so its frames would prove nothing");
            for (var i = 0; i < Burst; i++)
                sender.Link.SendToRoom(spoiler.NextText());
            sent += Burst;
        }
    }
}

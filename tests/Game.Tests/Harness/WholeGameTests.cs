namespace Vyr.Tests;

public sealed class WholeGameTests
{
    /// <summary>A test that fails must fail again. The second game also starts from whatever statics the first has left behind.</summary>
    [Fact]
    public void TheSameSeedPlaysTheSameBattle() => Assert.Equal(PlayAndTrace(), PlayAndTrace());

    private static List<string> PlayAndTrace()
    {
        using var game = WholeGame.InBattle(seed: 7);
        game.FrameSeconds = 0.05;
        game.Link.DelayMs = 40;
        game.Link.JitterMs = 30;
        var packets = new List<string>();
        game.Link.TamperToRoom = game.Link.TamperToClient = packet =>
        {
            packets.Add(packet);
            return packet;
        };
        new Monkey(game).PlayUntil(() => game.Room!.RoundTimeMs > 20_000, 30);
        Assert.Contains(game.Room!.Fighters, fighter => fighter.Result.Deaths > 0);
        return packets;
    }
}

/*
 * Plays a scripted tour of walking, shooting and dodging in a whole game and compares the local
 * hero's position with the server's after each frame. It runs with and without network delay, and
 * fails if the server corrects the hero even once.
 */
using Vyr.Servers.Battle;

namespace Vyr.Tests;

/// <summary>The client's capsules against the server's circles, in a real room.</summary>
public sealed class DriftTests
{
    /// <summary>
    /// The closing wait gives the server time to catch up, which the last and tightest gap check
    /// needs.
    /// </summary>
    private const string Tour = """
        hold A 2.5
        hold W+A 2
        press Space
        hold S+D 1.5
        hold MouseLeft
        hold S 3
        hold S+A 2
        release MouseLeft
        press G
        hold W 1
        press Space
        hold D+W 4
        wait 0.6
        """;

    [Theory]
    [InlineData(300007, 0)]
    [InlineData(300001, 75)]
    public void TheLocalFighterIsNeverPulledBack(int hero, int delayMs)
    {
        using var game = WholeGame.InBattle(hero: hero, people: 2, amend: WholeGame.WithoutBots);
        game.FrameSeconds = 1 / 60.0;
        game.Link.DelayMs = delayMs;
        game.Link.JitterMs = delayMs / 3;
        var corrections = 0;
        WholeGame.Hero.PosChangeTrigger.Add(_ => corrections++);
        var onServer = game.Servers.Rooms.FindRoom(game.Order.RoomId)!.Fighters[0];
        var widestGap = 0f;
        // Frames in which the hero rolls count as no gap, so the limit below holds for the other
        // movement only.
        game.AfterFrame += () => widestGap = Math.Max(widestGap, WholeGame.Hero.IsRolling ? 0 : Gap(onServer));

        game.Play(Tour);
        Assert.Equal(0, corrections);
        // The lower bound proves that the hero really moved ahead of the server and that the gap
        // was measured.
        Assert.InRange(widestGap, 0.05f, 1.3f);
        Assert.InRange(Gap(onServer), 0, 0.02f);
    }

    private static float Gap(Fighter onServer) => Vector2.Distance(Utils.ToVec2(WholeGame.Hero.agent!.Position), onServer.Position);
}

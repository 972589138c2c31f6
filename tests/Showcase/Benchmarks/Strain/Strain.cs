using System.Diagnostics.CodeAnalysis;
using Vyr.Servers.Battle;

namespace Showcase.Benchmarks;

/// <summary>
/// A soak test of the whole game. It takes minutes, so it runs only when it is named, and it throws at the first thing that is wrong.
/// </summary>
public abstract class Strain : IBenchmark
{
    protected const int FirstHero = 300000, Heroes = 8;
    protected const double LongestBattleSeconds = 1200;

    /// <summary>Overrides the number of battles, frames or cuts.</summary>
    public int? Count { get; set; }

    protected WholeGame Game { get; private set; } = null!;

    /// <summary>The server's side of the running battle; null once it is over.</summary>
    private protected Room? Room => Game.Servers.Rooms.FindRoom(Game.Order?.RoomId ?? 0);

    /// <summary>Rounds end after this time; null leaves them their full length.</summary>
    protected int? RoundMs { get; set; }

    protected static int[] BattleRows =>
    [
        .. MapCfgMgr.instance.ItemTable.Values
            .Where(row => (FightMode)row.FightType is not (FightMode.None or FightMode.NewcomerGuide))
            .Select(row => row.Id),
    ];

    public IEnumerable<string> Run()
    {
        Host.Stop();
        GameWindow.IsDrawing = false;
        Input.Device = null; // or the window would take the pointer and the focus from the scripted hands
        using var game = Game = new() { FrameSeconds = 0.1 };
        game.AfterFrame += () =>
        {
            if (Room is { } room && room.RoundTimeMs >= RoundMs)
                room.Mode.OnTimeUp();
        };
        game.LogIn();
        foreach (var line in Apply())
            yield return line;
    }

    /// <summary>Starts in the lobby.</summary>
    protected abstract IEnumerable<string> Apply();

    protected static void Require([DoesNotReturnIf(false)] bool isSo, string otherwise)
    {
        if (!isSo)
            throw new InvalidOperationException(otherwise);
    }

    protected void LeaveResult()
    {
        for (var end = Clock.PreciseRealTime + 30; !WholeGame.IsInLobby; ClickThroughResult())
            Require(Clock.PreciseRealTime < end, $"The result doesn't lead into the lobby. Dialog: {WholeGame.Dialog}");
    }

    protected void ClickThroughResult() => Game.Play("try click RankChange/Next\n try click Back\n wait 0.3");

    /// <summary>Waits until what a battle releases late is gone.</summary>
    private protected HeapCensus TakeCensusAtRest()
    {
        const double RestSeconds = 15;
        Game.Run(RestSeconds);
        return HeapCensus.Take();
    }
}

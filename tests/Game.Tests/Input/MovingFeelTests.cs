using Xunit.Abstractions;

namespace Vyr.Tests;

/// <summary>How soon the feet follow the keys.</summary>
public sealed class MovingFeelTests(ITestOutputHelper output)
{
    private const int LastTeam = 801013;

    [Fact]
    public void WalkingStartsAndStopsAtOnce()
    {
        using var desk = new Desk();
        // Six frames hold five physics steps: the key comes in each place of that pattern.
        for (var shift = 0; shift < 6; shift++)
        {
            var key = shift % 2 == 0 ? Key.W : Key.S;
            desk.Game.Until(() => Clock.FrameNumber % 6 == shift);
            InputFeed.Press(key);
            Within(70, desk.MillisecondsUntilWalking(), "start");
            desk.Game.Run(0.2);
            InputFeed.Release(key);
            Within(70, desk.MillisecondsUntilWalking(false), "stop");
            desk.Game.Run(0.2);
        }
    }

    [Fact]
    public void HeldKeysWalkOnAfterEveryInterruption()
    {
        using var desk = new Desk();
        desk.Play("hold W\nwait 0.1\npress Space");
        Resumes(desk, "a roll", () => Desk.Hero.IsRolling);

        desk.Play("release W\nhold S");
        desk.Stun();
        Resumes(desk, "a stun", () => Desk.Hero.CheckForbidden(E_InterruptActionType.BaseAction));

        desk.Play("release S\nhold W\npress M\nwait 0.3");
        Assert.False(Desk.Hero.IsMoving);
        InputFeed.Press(Key.M);
        Resumes(desk, "the map", () => MiniMapCtr.instance!.isWorldMapShow);

        desk.Kill();
        Resumes(desk, "rebirth", () => Desk.Hero.IsDead);
    }

    [Fact]
    public void HeldKeysWalkOnInTheNextRound()
    {
        using var desk = new Desk(mapRow: LastTeam, people: 2);
        desk.Play("hold W\nwait 0.1");
        desk.Room.Decide(winCamp: 1);

        desk.Game.UntilRoundStarts();

        Within(100, desk.MillisecondsUntilWalking(), "the round's start");
    }

    [Theory]
    [InlineData("hold W+D\nwait 0.2", 1, 1)]
    [InlineData("mouse 667 100\nhold S+MouseLeft\nwait 0.3", 0, -1)]
    [InlineData("hold A", -1, 0)]
    [InlineData("mouse 667 100\nwait 0.1", 0, 1)]
    public void ARollGoesTheWayOfTheKeysElseToTheCursor(string before, float right, float up)
    {
        using var desk = new Desk();
        desk.Play(before);
        InputFeed.Press(Key.Space);

        Within(100, desk.MillisecondsUntil(() => Desk.Hero.IsRolling), "roll");
        var start = Desk.Position;
        desk.Game.Run(0.15);

        Assert.InRange(Mathx.Angle(Desk.Position - start, Desk.OnScreen(right, up)), 0, 5);
        desk.Play("release W+A+S+D+MouseLeft\nwait 1");
        Assert.InRange(Vector2.Distance(Utils.ToVec2(Desk.Position), desk.Fighter.Position), 0, 0.3f);
    }

    /// <summary>The two keys come down a frame apart, and their fingers' requests meet in one physics step.</summary>
    [Fact]
    public void AWalkingKeyRightAfterSpaceDoesNotSwallowTheRoll()
    {
        using var desk = new Desk();
        for (var shift = 0; shift < 2; shift++)
        {
            desk.Play(shift == 0 ? "hold Space\nwait 0\nhold W\nwait 1" : "hold Space\nwait 0\nwait 0\nhold S\nwait 1");
            desk.Play("release Space+W+S\nwait 0.2");
            Assert.Equal(shift + 1, desk.Casts);
        }
    }

    private void Resumes(Desk desk, string interruption, Func<bool> lasts)
    {
        desk.Game.Until(lasts);
        desk.Game.Until(() => !lasts());
        Within(100, desk.MillisecondsUntilWalking(), interruption);
    }

    private void Within(double mostMs, double ms, string what)
    {
        output.WriteLine($"{what}: {ms:0} ms");
        Assert.True(ms <= mostMs + 0.1, $"{what}: {ms:0} ms");
    }
}

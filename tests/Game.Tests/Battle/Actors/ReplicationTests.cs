/*
 * Tests how a remote fighter follows what the server reports. Inputs sent with Tell wait in a
 * queue and are replayed when a frame runs, so the number of frames between two calls decides
 * whether an input is still waiting or already at work. Setting a fighter's position directly
 * bypasses that queue. Many tests let an old order and a newer event collide, by a respawn, a
 * pull, a change of model or the battle's end, and check that the old order does not win.
 */
using static Vyr.Battle.Actors.CHARACTER_ACTION;

namespace Vyr.Tests;

public sealed class ReplicationTests : FighterStage
{
    private static readonly Vector3 Start = new(2, 0, -3);

    [Fact]
    public void AWalkerMovesEvenlyAndStopsWhereTheServerDid()
    {
        var fighter = Remote(Start);
        // This stands for the fighter's true place on the server, which moves on at full speed in
        // each frame.
        var place = Start;
        List<float> steps = [];
        for (var frame = 0; frame < 96; frame++)
        {
            // A report goes out every 8 frames, that is every 0.16 seconds; between reports the
            // fighter has to keep walking unaided.
            if (frame % 8 == 0)
                Tell(fighter, ACTION_WALK, -Mathx.Right, place);
            var before = fighter.agent!.Position.X;
            Run(FrameSeconds);
            place.X -= fighter.CSpd * (float)FrameSeconds;
            // A share of 1 is exactly the fighter's full speed, so jerks show as values far from
            // 1.
            steps.Add((before - fighter.agent.Position.X) / (float)FrameSeconds / fighter.CSpd);
        }
        // The first 40 frames, 0.8 seconds, are left out because the fighter is still getting
        // under way.
        Assert.All(steps.Skip(40), share => Assert.InRange(share, 0.75f, 1.25f));
        Assert.InRange(Mathx.Angle(fighter.agent!.Forward, -Mathx.Right), 0, 1);

        Tell(fighter, ACTION_STAND, place: place);
        Run(0.5);
        AssertAt(place, fighter, 0.2f);
        Assert.False(fighter.IsMoving);
    }

    /// <summary>
    /// A drift of 0.3 is left alone, 3 is chased over several frames, and 5 is jumped at once. The
    /// same 3 is also jumped if the report is 300 late.
    /// </summary>
    [Theory]
    [InlineData(0.3f, 0, 0, 0)]
    [InlineData(3, 0, 0.6f, 3)]
    [InlineData(5, 0, 5, 5)]
    [InlineData(3, 300, 3, 3)]
    public void AStopIsIgnoredChasedOrSnappedTo(float drift, int delay, float mostAtOnce, float atLast)
    {
        var fighter = Remote(Start);
        Tell(fighter, ACTION_STAND, place: Start + Mathx.Right * drift, delay: delay);
        Run(FrameSeconds);
        var moved = fighter.agent!.Position.X - Start.X;
        // Where both expected values are equal, the first frame must already reach the end. For
        // the chase of 3 it may cover anything from 0 to 0.61.
        Assert.InRange(moved, mostAtOnce == atLast ? atLast - 0.01f : 0, mostAtOnce + 0.01f);
        Run(0.14);
        AssertAt(Start + Mathx.Right * atLast, fighter, 0.15f);
    }

    [Fact]
    public void AStopBehindAnObstacleIsReachedAnyway()
    {
        var fighter = Remote(Start);
        // The wall blocks the direct way, so walking alone could never bring the fighter to the
        // reported place.
        Wall(Start + new Vector3(1, 1, 0), new(0.2f, 2, 10));
        Tell(fighter, ACTION_STAND, place: Start + Mathx.Right * 3);
        Run(0.3);
        AssertAt(Start + Mathx.Right * 3, fighter);
    }

    [Fact]
    public void RunsOfMovesCollapseAndAFrameReplaysFiveInputs()
    {
        var fighter = Remote(Start);
        var replayed = 0;
        fighter.ActionHandler.Add(_ => replayed++);
        // Nine inputs become seven: the two leading stands merge into one, and so do the walk and
        // the stand after it, while the reload and the four failures all stay. With five replayed
        // in a frame, two are left for the next.
        CHARACTER_ACTION[] burst =
            [ACTION_STAND, ACTION_STAND, ACTION_RELOAD, ACTION_WALK, ACTION_STAND, .. Enumerable.Repeat(ACTION_RELOADFAILED, 4)];
        foreach (var action in burst)
            Tell(fighter, action, place: Start);
        Run(FrameSeconds);
        Assert.Equal(5, replayed);
        Run(FrameSeconds);
        Assert.Equal(7, replayed);
    }

    [Fact]
    public void AGunStopsByItselfWhenNoMoreShotsAreReported()
    {
        var fighter = Remote(Start);
        Tell(fighter, ACTION_LIFTUP, Mathx.Right);
        Tell(fighter, ACTION_FIREDOWN, Mathx.Right);
        // One shot interval after the last report the gun must still fire, or steady shooting
        // would stutter; shortly after that it must give up.
        Run(fighter.CurrentFireSpeed);
        Assert.True(fighter.AgentHumanCtrl!.AnimComponent.animCtrl.isFiring);
        Run(0.16);
        Assert.False(fighter.AgentHumanCtrl.AnimComponent.animCtrl.isFiring);
    }

    [Theory]
    [InlineData(ACTION_RESETSTATUS)]
    [InlineData(ACTION_REBORN)]
    public void ARunningChaseDoesNotDragAFighterBackFromItsSpawn(CHARACTER_ACTION respawn)
    {
        var fighter = Remote(Start);
        var spawn = new Vector3(-20, 0, 5);
        Tell(fighter, ACTION_WALK, Mathx.Right, Start + Mathx.Right);
        // Three frames are enough for the chase to begin but not to finish, so it is still running
        // when the respawn arrives.
        Run(0.06);
        Tell(fighter, respawn, place: spawn);
        Run(1);
        AssertAt(spawn, fighter);
    }

    /// <summary>
    /// With no frame between, the stop is still queued when the pull comes; with one frame, it is
    /// already being chased.
    /// </summary>
    [Theory]
    [InlineData(0, 3)]
    [InlineData(0, 8)]
    [InlineData(1, 1)]
    [InlineData(1, 3)]
    public void AStopThatIsQueuedOrBeingChasedDoesNotUndoALaterPull(int framesBetween, float pullMetres)
    {
        var fighter = Remote(Start);
        var pulledTo = Start + Mathx.Forward * pullMetres;
        Tell(fighter, ACTION_STAND, place: Start + Mathx.Right);
        Run(framesBetween * FrameSeconds);
        fighter.position = pulledTo;
        Run(1);
        AssertAt(pulledTo, fighter, 0.1f);
    }

    [Fact]
    public void ADriverWhoBoardedInMidCastStandsStillAfterLeavingTheMecha()
    {
        var driver = Remote(Start);
        // Only a skill that moves its caster will do, since the leftover movement is what could
        // carry the driver away later.
        var cast = driver.SkillList.Values.First(skill => skill.SkillActionConfig?.ActiveMove > 0).NewCast();
        driver.HandleInputs(new(Now, default, default, ACTION_ABILITYSTART, 0, cast));
        Tell(driver, ACTION_WALK, Mathx.Right, Start);
        Run(0.06);
        Assert.True(cast.IsMoving);

        driver.HandleInputs(new(Now, default, default, ACTION_ABILITYCANCEL, 0, cast));
        Tell(driver, ACTION_RIDEMECHA);
        // The model goes before a frame has replayed the cancel and the boarding, so these are
        // still waiting at that moment.
        driver.RecycleModel();
        Run(FrameSeconds);
        driver.position = Start;
        driver.InitModel();
        Run(1);
        // A cast or walk that outlived the old model would have carried the new one away from the
        // start.
        AssertAt(Start, driver);
    }

    /// <summary>
    /// Five earlier inputs can use up a whole frame's replay, which leaves the stop and the reset
    /// waiting while the clock stands still.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    public void TheBattlesEndHaltsAFighterAlthoughTheRoomClockStops(int earlierInputs)
    {
        var fighter = Remote(Start);
        for (var i = 0; i < earlierInputs; i++)
            Tell(fighter, ACTION_LIFTUP, Mathx.Right);
        Tell(fighter, ACTION_STAND, place: Start + Mathx.Right);
        Tell(fighter, ACTION_RESETSTATUS);
        RakNetManager.RoomTime = Now + 1;
        Run(1);
        // The fighter may halt anywhere between its start and the ordered stop one metre away,
        // hence the wide tolerance.
        AssertAt(Start, fighter, 1);
        Assert.False(fighter.IsMoving || fighter.IsAiming);
    }

    [Fact]
    public void APooledModelBringsNothingOfItsLastFighter()
    {
        var first = Remote(Start);
        var model = first.model;
        Tell(first, ACTION_LIFTUP, Mathx.Right);
        Tell(first, ACTION_WALK, Mathx.Right, Start + Mathx.Right);
        Run(0.06);
        first.agent!.IsExposed = true;
        first.agent.AlphaAgent();
        first.RecycleModel();

        // The pool need not hand out the used model first, so two fighters are made and the one
        // that received it is picked.
        var next = Enumerable.Range(0, 2).Select(_ => Remote(-Start)).Single(fighter => fighter.model == model);
        Run(0.5);
        AssertAt(-Start, next);
        Assert.False(next.AgentHumanCtrl!.Renderer!.isSemivisible);
        Assert.False(next.agent!.IsExposed || next.AgentHumanCtrl!.AnimComponent.animCtrl.IsAiming);

        // Its role parts are its own, not the ones that died in the same frame.
        Tell(first, ACTION_STAND, place: Start * 2);
        // The first fighter was just sent elsewhere; if the model still listened to it, it would
        // not end up here.
        Tell(next, ACTION_STAND, place: Start);
        Run(0.1);
        AssertAt(Start, next);
        Assert.True(next.AgentHumanCtrl!.WeaponComponent!.GetCurrentWeapon()!.IsVisible);
    }
}

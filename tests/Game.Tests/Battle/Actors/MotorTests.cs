/*
 * Tests how fighters and extras aim, fire, dodge, walk and stop, mostly by calling the local
 * hero's motor directly instead of sending inputs. Several cases repeat a movement at different
 * frame rates, because the distance covered must not depend on the length of a frame. Walls are
 * placed where a movement should be blocked, and positions are read from the model.
 */
namespace Vyr.Tests;

public sealed class MotorTests : FighterStage
{
    private SimActor Motor => Local.AgentHumanCtrl!.AnimComponent.animCtrl;

    /// <summary>The server walks a circle of the table's radius; a capsule much unlike it would drift from it along walls.</summary>
    [Fact]
    public void EveryOutfitHasItsHerosRadiusAndFiresWhereItAims()
    {
        foreach (var skin in SkinCfgMgr.instance.ItemTable.Values)
        {
            var fighter = Remote(new(0, 0, -4), heroId: skin.HeroId, skinId: skin.Id);
            var aim = Mathx.Euler(0, 130, 0).Rotate(Mathx.Forward);
            Tell(fighter, CHARACTER_ACTION.ACTION_LIFTUP, aim);
            Run(0.7);
            var body = fighter.AgentHumanCtrl!;
            var muzzle = body.WeaponComponent!.GetCurrentGun()!.Shoot!;
            // The capsule must be 1 to 3 centimetres thinner than the table's circle, never wider.
            Assert.InRange(fighter.configData!.BodyRadius - body.BodyController.Radius, 0.01f, 0.03f);
            Assert.True(Mathx.Angle(muzzle.Forward, aim) < 2.5f, $"{body.Name} aims along {muzzle.Forward}");
            // Shots fly level and parallel to the aim: over low cover, into tall cover, and into the target.
            Assert.InRange(muzzle.Position.Y, 1.15f, 1.65f);
            // The aim has length 1, so the Y of this product is the muzzle's sideways distance
            // from the line through the body; height does not enter. An offset of (0.2, 1.4, 0.5)
            // with an aim of (0, 0, 1) gives -0.2.
            Assert.InRange(Vector3.Cross(muzzle.Position - body.Position, aim).Y, -0.35f, 0.35f);
            // The next outfit is spawned on the same spot, so this one has to go first.
            fighter.Destroy();
        }
        Assert.Empty(Logged);
    }

    [Theory]
    [InlineData(179)]
    [InlineData(-100)]
    [InlineData(40)]
    public void TheLocalGunWaitsForTheAimAndStaysOnItWhileTheFeetStepRound(float degrees)
    {
        var aim = Mathx.Euler(0, degrees, 0).Rotate(Mathx.Forward);
        Local.DestAimDir = aim;
        Local.agent!.AddAim(aim);
        Motor.AutoFire(aim);
        // AutoFire only asks for fire; shooting begins some frames later, once the gun has come
        // round.
        Assert.False(Motor.isFiring);
        Run(0.1);
        Assert.True(Motor.isFiring);

        Motor.StopFire();
        Run(0.14);
        var muzzle = Local.AgentHumanCtrl!.WeaponComponent!.GetCurrentGun()!.Shoot!;
        for (var frame = 0; frame < 30; frame++)
        {
            Run(FrameSeconds);
            Assert.InRange(Mathx.Angle(muzzle.Forward, aim), 0, 2.5f);
        }
        // The body may trail the aim by up to 55 degrees while the muzzle stays within 2.5, since
        // the upper body makes up the difference.
        Assert.InRange(Mathx.Angle(Local.agent.Forward, aim), 0, 55);
    }

    /// <summary>
    /// A dodge of zero seconds must cover no ground and still end. The others must cover exactly 5,
    /// although their duration is not a whole number of frames.
    /// </summary>
    [Theory]
    [InlineData(1 / 30.0, 0.26f, 5)]
    [InlineData(1 / 144.0, 0.42f, 5)]
    [InlineData(1 / 60.0, 0, 0)]
    public void ADodgeCoversItsWayAtAnyFrameRate(double frame, float seconds, float expected)
    {
        Motor.StartDisplace(Mathx.Right, 5, seconds);
        World.Run((int)(0.6 / frame), frame);
        AssertAt(Mathx.Right * expected, Local);
        Assert.False(Local.IsDisplace);
    }

    /// <summary>
    /// The wall's near face is at 0.9, so a correction to 1.9 is stopped at 0.5 by the capsule's
    /// own width. One to 2.1 is long enough to jump past the wall. No frame runs in between:
    /// setting the position acts at once.
    /// </summary>
    [Theory]
    [InlineData(1.9f, 0.5f)]
    [InlineData(2.1f, 2.1f)]
    public void AShortCorrectionRespectsWallsAndALongOneTeleports(float sent, float reached)
    {
        Wall(new(1, 1, 0), new(0.2f, 2, 10));
        Local.position = Mathx.Right * sent;
        AssertAt(Mathx.Right * reached, Local);
    }

    [Fact]
    public void WalkingDuringACastIsNoFasterThanRunning()
    {
        Motor.MoveTowards(Mathx.Right);
        // Both kinds of movement are now requested together. If their speeds were added, the hero
        // would be further than one second's run.
        Motor.SkillActionMoveTowards(Mathx.Right, separateLowerBody: true);
        Run(1);
        AssertAt(Mathx.Right * Local.CSpd, Local);
    }

    /// <summary>The order only steers: it takes over a run, and does not start one.</summary>
    [Theory]
    [InlineData(1 / 30.0)]
    [InlineData(1 / 144.0)]
    public void ARunningFighterSentToAPointStopsThere(double frame)
    {
        var goal = new Vector3(3, 0, -2.02f);
        Motor.MoveTowards(Mathx.Forward);
        Local.ActionAdd(new AgentActionMoveto { targetPos = goal });
        World.Run((int)(2 / frame), frame);
        // The order still counts as active after arrival; only the movement action shows that the
        // fighter has come to rest.
        Assert.True(Local.IsMoveto);
        AssertAt(goal, Local, tolerance: 0.1f);
        Assert.Equal(E_MovementActionID.idle, Motor.GetCurrentMoveAction());
    }

    [Fact]
    public void AnExtraBrakesAfterItIsStopped()
    {
        var extra = new SceneObject("Extra").Add<SimpleActorCtrl>();
        extra.MoveTo(new(100, 0, 0));
        Run(1);
        extra.StopMove();
        // Read before another frame runs, so that the whole braking distance is measured.
        var stopped = extra.Position.X;
        Run(1);
        Assert.InRange(extra.Position.X - stopped, 0.5f, 0.65f);
    }
}

/*
 * Checks how a transform is smoothed between timed states from the network, and how a fighter's
 * controller follows such states. States are added with a time, a position, a velocity and a
 * rotation; the clock is then set by hand or run on, and the resulting pose is read.
 */
using static Vyr.Battle.Actors.SmoothTransform.EProxySimulationType;

namespace Vyr.Tests;

public sealed class SmoothingTests : FighterStage
{
    private static readonly Quaternion Turned = Mathx.Euler(0, 90, 0);

    /// <summary>
    /// The states put x at 1 at time 1000 and at 2 at time 1100, with a speed of 10 per second.
    /// Interpolation shows the pose of 50 earlier: 1125 looks at 1075 and gives 1.75, and 1020
    /// falls before the oldest state and gives 1. At 1160 the states have run out, so 60 of travel
    /// is added: 2.6. At 1201 the newest state is too old for that, and x stays at 2.
    /// </summary>
    [Theory]
    [InlineData(PrefferInterpolation, 1125, 1.75f)]
    [InlineData(PrefferInterpolation, 1020, 1)]
    [InlineData(PrefferInterpolation, 1160, 2.6f)]
    [InlineData(PrefferInterpolation, 1201, 2)]
    [InlineData(RawData, 1125, 2.25f)]
    [InlineData(ForceExtrapolation, 1201, 0)]
    public void ThePoseFollowsTheModeAndTheAgeOfTheStates(SmoothTransform.EProxySimulationType mode, uint now, float x)
    {
        var smooth = new SceneObject().Add<SmoothTransform>();
        smooth.SimulationType = mode;
        smooth.AddState(1000, Mathx.Right, Mathx.Right * 10, Turned);
        smooth.AddState(1100, Mathx.Right * 2, Mathx.Right * 10, Turned);
        Now = now;
        Assert.False(smooth.UpdateCustom());
        Assert.True(smooth.UpdateCustom());
        Assert.Equal(x, smooth.Position.X, 0.001f);
    }

    [Fact]
    public void TheControllerFollowsTheStatesUpToAWall()
    {
        var fighter = Remote(new(0, 0, -3));
        Wall(new(2, 1, -3), new(0.2f, 2, 4));
        var smooth = fighter.model!.Add<SmoothTransform>();
        fighter.model.Add<StrictCharacterProxy>();
        Run(0.1);
        // Without any state yet, the proxy must leave the fighter where it stands.
        AssertAt(fighter.position, fighter);

        smooth.AddState(Now, new(5, 0, -3), Vector3.Zero, Turned);
        Run(0.06);
        // The state lies behind the wall, whose near face is at 1.9; the capsule's width stops the
        // fighter at 1.5.
        AssertAt(new(1.5f, 0, -3), fighter);
        Assert.InRange(Mathx.Angle(fighter.agent!.Forward, Mathx.Right), 0, 0.1f);
    }
}

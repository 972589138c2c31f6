namespace Vyr.Tests;

public sealed class AimSteeringTests : FighterStage
{
    /// <summary>The aim is 30° off the forward sector, which shortens the shift of the steering that has sectors.</summary>
    [Theory]
    [InlineData(typeof(TargetCameraCtrl), 1.299f)]
    [InlineData(typeof(PveTargetCameraCtrl), 1.5f)]
    public void TheZoomRigMovesAheadOfASteadyRifleAndBack(Type steering, float metres)
    {
        var fighter = Remote(new(0, 0, -4));
        var pivot = new SceneObject("pivot");
        pivot.SetActive(false);
        var rig = pivot.Add<GameCameraCtrl>();
        rig.cam = new SceneObject("eye", pivot).Add<Camera>();
        rig.traceTarget = fighter.agent!.Object;
        rig.offset = Mathx.Up;
        ((AimSteering)pivot.Add(steering)).player = fighter.AgentHumanCtrl;
        pivot.SetActive(true);

        var aim = Mathx.Euler(0, 30, 0).Rotate(Mathx.Forward);
        Tell(fighter, CHARACTER_ACTION.ACTION_LIFTUP, aim);
        fighter.DestAimDir = aim * 8; // as when it has locked a target 8 m away
        Run(1.9);
        Assert.Equal(Mathx.Up, rig.offset);
        Run(4.5);
        BattleRig.AssertNear(Mathx.Up + aim * metres, rig.offset);

        Tell(fighter, CHARACTER_ACTION.ACTION_PUTDOWN, aim);
        Run(2);
        Assert.Equal(Mathx.Up, rig.offset);
    }
}

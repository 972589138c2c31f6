namespace Showcase.Scenes;

/// <summary>The simple follow rig. Its fighter aims for four seconds out of six, each time another way, and the view moves ahead.</summary>
public sealed class ZoomRig : IShowcaseScene
{
    public string About => "the zoom rig (mouse wheel) with aim steering";

    public void Open()
    {
        Fighters.Ground();
        var fighter = Fighters.Add(0, false, Vector3.Zero, 0, Fighters.Battle(0));
        var pivot = new SceneObject("Rig") { Euler = new(45, 0, 0) };
        pivot.SetActive(false);
        var rig = pivot.Add<GameCameraCtrl>();
        rig.cam = new SceneObject("Eye", pivot) { Tag = "MainCamera", LocalPosition = new(0, 0, -6) }.Add<Camera>();
        rig.traceTarget = fighter.Object;
        rig.offset = Mathx.Up;
        rig.debug = true;
        var steering = pivot.Add<ScriptedSteering>();
        steering.Fighter = fighter;
        steering.startDelay = 0.5f;
        steering.tracingSpeed = 40;
        pivot.SetActive(true);
        rig.OnEnabled();
        SceneView.Add(new(8, 5, -4));
    }

    private sealed class ScriptedSteering : TargetCameraCtrl
    {
        private const float Round = 6, Aiming = 4;

        public Animator Fighter = null!;

        public override bool shouldMove => Clock.GameTime % Round < Aiming;

        protected override bool HasPlayer => true;

        protected override Vector3 AimDirection => Fighter.Object.Forward;

        protected override void EachFrame()
        {
            var heading = Mathx.Euler(0, 90 + MathF.Floor(Clock.GameTime / Round) * 110, 0);
            Fighter.Object.Rotation = Mathx.RotateTowards(Fighter.Object.Rotation, heading, 540 * Clock.FrameTime);
            Fighter.SetInt("action_move", shouldMove ? 5 : 6);
        }
    }
}

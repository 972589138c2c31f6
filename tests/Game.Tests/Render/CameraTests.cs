namespace Vyr.Tests;

public sealed class CameraTests : IDisposable
{
    private const double Frame = 0.02;

    private readonly World world = new();
    private readonly SceneObject fighter = new("fighter");
    private readonly GameCamera rig = BattleRig.Make();

    public CameraTests() => rig.targetPlayer = fighter;

    private Vector3 PanningOffset => rig.GetLookAtPoint() - fighter.Position - rig.targetOffset;

    public void Dispose() => world.Dispose();

    [Fact]
    public void TheCameraFollowsItsTargetAndHoldsStillWhenThatIsGone()
    {
        fighter.Position = new(8, 0, -3);
        World.Run(100, Frame);
        var onScreen = rig.MainCamera.WorldToViewport(fighter.Position + rig.targetOffset);
        BattleRig.AssertNear(new(0.5f, 0.5f, rig.desiredDistance), onScreen);
        BattleRig.AssertNear(-Vector3.UnitZ, rig.DirectionVectors[0]);
        BattleRig.AssertNear(Vector3.UnitX, rig.DirectionVectors[2]);

        SceneObject.DestroyNow(fighter);
        World.Run(20, Frame);
        BattleRig.AssertNear(new(8, 1, -3), rig.Object.Position);

        rig.Panning(Vector3.One);
        Assert.Equal(Vector3.One, rig.GetLookAtPoint());
        Assert.Equal(rig.Object.Position, rig.GetLookAtPoint());
    }

    [Theory]
    [InlineData(5)]
    [InlineData(37)] // A step longer than the distance that counts as returned.
    public void PanningWaitsForASteadyAimGoesNoFurtherThanAskedAndReturns(float returnSpeed)
    {
        for (var i = 0; i < 40; i++)
            Aim(Mathx.Euler(0, i * 4, 0).Rotate(Mathx.Forward), 1);
        Aim(Vector3.UnitX, 13);
        Assert.Equal(Vector3.Zero, PanningOffset);

        Aim(Vector3.UnitX, 80);
        BattleRig.AssertNear(new(3, 0, 0), PanningOffset);

        rig.StopPanning();
        World.Run(40, Frame);
        Assert.Equal(Vector3.Zero, PanningOffset);
        Aim(Vector3.UnitX, 10);
        Assert.Equal(Vector3.Zero, PanningOffset);

        void Aim(Vector3 direction, int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                rig.StartPanning(angleTolerance: 10, panningDelay: 0.3f, tracingSpeed: 8, returnSpeed, direction, panningDist: 3);
                World.Run(1, Frame);
                Assert.True(PanningOffset.Length() < 3.001f);
            }
        }
    }

    [Fact]
    public void AShakeLastsEightFramesAndLeavesTheCameraAsItWas()
    {
        var forward = rig.CameraForward;
        for (var i = 0; i < 7; i++)
        {
            rig.Shake(1, 1);
            World.Run(1, Frame);
            Assert.NotEqual(Vector3.Zero, PanningOffset);
        }
        World.Run(1, Frame);
        Assert.Equal(Vector3.Zero, PanningOffset);
        Assert.True(Vector3.Distance(forward, rig.CameraForward) < 1e-5f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ABossEntranceGivesTheInputBackHoweverItEnds(bool isCutShort)
    {
        Assets.Add("Animations/BOSS_Camera_Anim", ClipText.Read("intro", BattleRig.Read("Animations/BOSS_Camera_Anim.clip")));
        Assets.Add("Controllers/BossCamera", new AnimatorController("intro", BattleRig.Read("Controllers/BossCamera.controller")));
        var input = PlayerInputAdapter.GetInstance();
        input.Pause(true);
        fighter.Position = new(-18, 0, 2);
        World.Run(100, Frame);
        var view = rig.CameraPosition;

        var intro = BattleRig.Instantiate("SceneEntities/Scene_Boss_Brush_SceneCamera");
        var start = intro.Position;
        World.Run(90, Frame);
        Assert.True(input.isPaused);
        Assert.Same(intro, Camera.Main!.Object);
        Assert.NotEqual(start, intro.Position);
        if (isCutShort)
            SceneObject.Destroy(intro);
        World.Run(100, Frame);

        Assert.False(intro.IsAlive());
        Assert.False(input.isPaused);
        Assert.Same(rig.MainCamera, Camera.Main);
        BattleRig.AssertNear(view, rig.CameraPosition);
    }

    [Fact]
    public void OrbitRigsKeepTheirLimitsAndCanLookUp()
    {
        var orbit = new SceneObject("pivot").Add<OrbitCameraCtrl>();
        orbit.cam = new SceneObject("eye", orbit.Object).Add<Camera>();
        orbit.traceTarget = fighter;
        orbit.MoveTo(new(0, -2, -4));
        World.Run(200, Frame);
        BattleRig.AssertNear(new(0, -2, -4), orbit.cam.Object.Position);

        orbit.Roll(500);
        orbit.Zoom(50);
        World.Run(200, Frame);
        Assert.Equal(80, orbit.Object.Euler.X, 0.1f);
        Assert.Equal(10, orbit.cam.Object.Position.Length(), 0.01f);
    }

    [Fact]
    public void TheSimpleOrbitRigKeepsTheViewThatItWasPlacedWith()
    {
        var orbit = new SceneObject("eye") { Position = new(3, -2, -4) }.Add<SimpleOrbitCameraCtrl>();
        orbit.traceTarget = fighter;
        World.Run(1);
        fighter.Position = new(10, 0, 0);
        World.Run(30);
        BattleRig.AssertNear(new(13, -2, -4), orbit.Object.Position);
    }

    [Fact]
    public void TheModelCameraGlidesToKnownViewpointsOnly()
    {
        var eye = new SceneObject("ModelCamera");
        var director = fighter.Add<CameraTransformCtr>();
        director.byUINames = ["Hall", "Shop"];
        director.cameraPoss = [Vector3.One, new(4, 5, 6)];
        director.cameraRots = [Vector3.Zero, new(0, 90, 0)];
        director.Move("Shop", isMain: true);
        director.Move("Cellar", isMain: true);
        World.Run(2);
        Assert.InRange(eye.Position.X, 0.1f, 3.9f);
        World.Run(4);
        Assert.Equal(new(4, 5, 6), eye.Position);
        BattleRig.AssertNear(Vector3.UnitX, eye.Forward);
    }

    [Theory]
    [InlineData(1000, 32.51f)]
    [InlineData(1500, 36)]
    public void OnlyNarrowScreensChangeTheFieldOfView(int width, float degrees)
    {
        var before = (Screen.Width, Screen.Height);
        Screen.Width = width;
        Screen.Height = 750;
        rig.MainCamera.Object.Add<CaramResolutionChange>();
        (Screen.Width, Screen.Height) = before;
        Assert.Equal(degrees, rig.Fov, 0.01f);
    }

    [Fact]
    public void ATableDrivenCameraSnapsToItsRowAndKeepsWhatIsLocked()
    {
        string[] columns = ["name", "position", "posLerp", "rotation", "rotationLerp", "fieldView"];
        object[] cells = ["Eye", "{2,-1,5}", 1, "30,-1,0", 1, 42];
        var table = new Csv("cameraPosition") { primaryKey = "name", columns = columns.Index().ToDictionary(c => c.Item, c => c.Index) };
        var row = new CsvRow(table);
        foreach (var (column, cell) in cells.Index())
            row.Add(column, LPCValue.Create(cell));
        table.AddRow(row);
        Csv.mCsvs["cameraPosition"] = table;

        var eye = new SceneObject("Eye") { Position = new(0, 7, 0), Euler = new(0, 90, 0) }.Add<Camera>();
        eye.Object.Add<CameraPlugin>()._bStart = true;
        CameraPlugin.mTargetPosition = fighter;
        World.Run(1);
        Csv.mCsvs.Remove("cameraPosition");

        Assert.Equal(42, eye.FieldOfView);
        BattleRig.AssertNear(new(-5, 7, -2), eye.Object.Position);
        Assert.True(Mathx.Angle(Mathx.Euler(30, 90, 0), eye.Object.Rotation) < 0.1f);
    }

    [Fact]
    public void TheItemCullerShowsOnlyWhatIsNearTheView()
    {
        var culler = new ItemCuller();
        culler.Start();
        var near = Item(new(2, 0, 1));
        var far = Item(new(90, 0, 1));
        rig.StartRoutine(culler.UpdateVisibility());
        Assert.False(near.Enabled);

        World.Run(33);
        Assert.Equal((true, false), (near.Enabled, far.Enabled));
        fighter.Position = far.Object.Position;
        World.Run(33);
        Assert.Equal((false, true), (near.Enabled, far.Enabled));

        MeshRenderer Item(Vector3 at)
        {
            var renderer = new SceneObject("item") { Position = at }.Add<MeshRenderer>();
            culler.Register(new MapBaseEntity(1) { position = at, model = renderer.Object });
            renderer.Object.Position = at;
            return renderer;
        }
    }
}

/*
 * Two scenes about following a moving fighter. CameraRigs splits the screen into quarters, gives
 * three of them to rigs that trace the same runner, and fills the last with a view from outside.
 * ItemCulling lays out a grid of markers, registers them with a culler and then runs the culler's
 * routine on the game camera while a fighter tours the arena.
 */
namespace Showcase.Scenes;

/// <summary>The camera rigs that no battle uses, side by side, all following one runner.</summary>
public sealed class CameraRigs : IShowcaseScene
{
    private const int Columns = 2, Rows = 2;
    private const float YawStepDegrees = 45;

    public string About => "the two orbit rigs (right button, wheel) and the fixed-offset camera, and their gizmos from afar";

    public void Open()
    {
        Fighters.Ground();
        Squad.Run();
        // Squad.Run has to come first, since the runner is looked up in the scene.
        var target = Scene.First<Runner>()!.Object;
        AddSimpleOrbit(target);
        AddOrbit(target);
        AddFixedOffset(target);
        SceneView.Add(new(9, 11, -12), size: 1f / Columns);
    }

    private static void AddSimpleOrbit(SceneObject target)
    {
        var eye = AddCamera(0, null).Object;
        eye.Position = new(0, 3, -6);
        var rig = eye.Add<SimpleOrbitCameraCtrl>();
        rig.traceTarget = target;
        rig.lookAtOffset = Mathx.Up;
        rig.debug = true;
    }

    private static void AddOrbit(SceneObject target)
    {
        // The rig sits on the pivot and the camera hangs 8 metres behind it as a child, so turning
        // the pivot swings the camera around.
        var pivot = new SceneObject("Pivot");
        var rig = pivot.Add<OrbitCameraCtrl>();
        rig.cam = AddCamera(1, pivot);
        rig.cam.Object.LocalPosition = new(0, 0, -8);
        rig.cam.Object.Add<CaramResolutionChange>();
        rig.traceTarget = target;
        rig.offset = Mathx.Up;
        rig.debug = true;
        // Turns by itself as well, an eighth of a circle at a time, so that the orbit shows
        // without a mouse.
        rig.CallEvery(1, 2, () => rig.Yaw(YawStepDegrees));
    }

    private static void AddFixedOffset(SceneObject target)
    {
        var follower = AddCamera(2, null).Object.Add<CameraPlugin>();
        follower.lockPosition = new(0, 0.5f, 7);
        follower.lockRotation = new(60, 0, 0);
        follower.lockPositionLerp = 8;
        follower._bStart = true;
        // The target is static, unlike the settings above: it belongs to the class and not to this
        // follower.
        CameraPlugin.mTargetPosition = target;
    }

    private static Camera AddCamera(int place, SceneObject? parent)
    {
        var camera = new SceneObject($"Eye {place}", parent).Add<Camera>();
        // Places count from the lower left, along the row and then up: place 2 is row 1, column 0,
        // and gets the area from (0, 0.5), half as wide and high as the screen.
        var (row, column) = Math.DivRem(place, Columns);
        camera.Area = new((float)column / Columns, (float)row / Rows, 1f / Columns, 1f / Rows);
        return camera;
    }
}

/// <summary>The culler's first pass comes after three seconds, and each later one trails the running fighter.</summary>
public sealed class ItemCulling : IShowcaseScene
{
    private const int Spacing = 3;

    public string About => "the map item culler: markers appear cell by cell around a running fighter";

    public void Open()
    {
        Arena.Tour(Arena.OldHarbour, new(-27, 0), new(-9, 0), new(-3, 3), new(3, 3), new(9, 0), new(27, 0), new(9, 0), new(-9, 0));
        // Read after the tour has opened the arena; the rig only lends itself as the owner of the
        // culler's routine.
        var rig = GameCamera.Instance!;
        var culler = new ItemCuller();
        culler.Start();
        var mesh = new Mesh(Shapes.Sphere(0.25f, Color.Hex("FFB826")));
        // 21 columns by 11 rows make 231 markers, which share one mesh and one material.
        for (var x = -30; x <= 30; x += Spacing)
        {
            for (var z = -15; z <= 15; z += Spacing)
            {
                var marker = new SceneObject("Marker").Add<MeshRenderer>();
                marker.Mesh = mesh;
                marker.SharedMaterial = Assets.Find<Material>("Materials/Solid");
                // The entity carries a position of its own beside the model's, so both must be
                // given the same place.
                culler.Register(new MapBaseEntity(1) { model = marker.Object, position = new(x, 0.25f, z) });
                marker.Object.Position = new(x, 0.25f, z);
            }
        }
        // Started last, when the markers are all registered.
        rig.StartRoutine(culler.UpdateVisibility());
    }
}

// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>A follow rig with a clamped zoom, for scenes that need less than <see cref="GameCamera"/>. It never turns.</summary>
public class GameCameraCtrl : CameraCtrl, IGizmoSource
{
    public SceneObject? traceTarget;

    /// <summary>From the target to the look-at point; the steering components shift it.</summary>
    public Vector3 offset;
    public float minDistance = 2, maxDistance = 10;
    public float moveDampingDuration = 0.1f, zoomDampingDuration = 0.3f;
    public float destDistance;

    private Vector3 curVel;
    private float curZoomVel;

    public static GameCameraCtrl? instance { get => field.OrNull(); private set; }

    protected override void WhenCreated()
    {
        instance = this;
        cam.NeedsDepth = true;
    }

    protected override void WhenStarted()
    {
        if (!traceTarget.IsAlive())
            Enabled = false;
    }

    protected override void EachFrame()
    {
        if (debug)
            destDistance = ZoomedByWheel(destDistance);
    }

    protected override void AfterFrame()
    {
        Set(destDistance);
        Object.Position = Mathx.SmoothDamp(Object.Position, GetLookAtPoint(), ref curVel, moveDampingDuration, Clock.FrameTime);
        CameraMath.Dolly(cam.Object, destDistance, ref curZoomVel, zoomDampingDuration);
    }

    void IGizmoSource.DrawGizmos(Gizmos gizmos) => gizmos.DrawView(cam.Object.Position, GetLookAtPoint());

    public void OnEnabled()
    {
        if (!traceTarget.IsAlive())
        {
            Enabled = false;
            return;
        }
        cam.Object.LocalRotation = Quaternion.Identity;
        Set(Vector3.Distance(traceTarget.Position, cam.Object.Position));
    }

    public override void Zoom(float _delta) => destDistance = Zoomed(destDistance, _delta);

    public Vector3 GetLookAtPoint() => traceTarget.IsAlive() ? traceTarget.Position + offset : Object.Position;

    public void MoveTo(Vector3 _pos) => Set(Vector3.Distance(_pos, GetLookAtPoint()));

    public void Set(float _distance) => destDistance = Math.Clamp(_distance, minDistance, maxDistance);
}

// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>What both orbit cameras share: a goal pitch, yaw and distance within limits, and the smoothed turn towards them.</summary>
public abstract class OrbitRig : CameraCtrl
{
    private const float DegreesPerMouseUnit = 5;

    public SceneObject? traceTarget;
    public float minDistance = 2, maxDistance = 10;
    public float minCameraRotUp = -50, maxCameraRotUp = 80;
    public float moveDampingDuration = 0.1f, rotDampingDuration = 0.1f, zoomDampingDuration = 0.3f;
    public float destDistance, destCameraRotUp, destCameraRotSide;

    protected Vector3 curVel;
    protected float curZoomVel;

    private float curCameraRotUpVel, curCameraRotSideVel;

    protected override void EachFrame()
    {
        if (!debug)
            return;
        if (Input.IsHeld(Key.MouseRight))
        {
            destCameraRotSide += Input.Axis("Mouse X") * DegreesPerMouseUnit;
            destCameraRotUp -= Input.Axis("Mouse Y") * DegreesPerMouseUnit;
        }
        destDistance = ZoomedByWheel(destDistance);
    }

    protected void ClampGoals()
    {
        destDistance = Math.Clamp(destDistance, minDistance, maxDistance);
        destCameraRotUp = Math.Clamp(destCameraRotUp, minCameraRotUp, maxCameraRotUp);
    }

    protected void TurnToGoal()
    {
        ClampGoals();
        var now = Object.Euler;
        var pitch = Turn(now.X, destCameraRotUp, ref curCameraRotUpVel);
        var yaw = Turn(now.Y, destCameraRotSide, ref curCameraRotSideVel);
        Object.Euler = new(pitch, yaw, 0);
    }

    protected void DrawOrbit(Gizmos gizmos, Vector3 camera, Vector3 lookAt)
    {
        gizmos.DrawView(camera, lookAt);
        gizmos.DrawGoal(lookAt - Mathx.Euler(destCameraRotUp, destCameraRotSide, 0).Rotate(Mathx.Forward) * destDistance, lookAt);
    }

    /// <summary>Pitch and yaw of a direction. Looking up is a negative pitch, as the limits expect, not one near 360°.</summary>
    protected static (float Pitch, float Yaw) AnglesOf(Vector3 direction)
    {
        var euler = Mathx.ToEuler(Mathx.LookRotation(direction));
        return (Mathx.DeltaAngle(0, euler.X), euler.Y);
    }

    private float Turn(float angle, float goal, ref float velocity)
    {
        if (float.IsNaN(velocity))
            velocity = 0;
        return Mathx.SmoothDampAngle(angle, goal, ref velocity, rotDampingDuration, Clock.FrameTime);
    }
}

/// <summary>Orbits a target; the object that carries it is the camera itself. It starts from where it was placed.</summary>
public class SimpleOrbitCameraCtrl : OrbitRig, IGizmoSource
{
    public Vector3 lookAtOffset;

    private float curDistance;
    private Vector3 curLookAtPoint;

    protected override void WhenStarted()
    {
        curLookAtPoint = GetLookAtPoint();
        Object.LookAt(curLookAtPoint);
        (destCameraRotUp, destCameraRotSide) = AnglesOf(Object.Forward);
        destDistance = Vector3.Distance(traceTarget.OrNull()?.Position ?? Vector3.Zero, Object.Position);
        ClampGoals();
        curDistance = destDistance;
    }

    protected override void AfterFrame()
    {
        TurnToGoal();
        curDistance = Mathx.SmoothDamp(curDistance, destDistance, ref curZoomVel, zoomDampingDuration, Clock.FrameTime);
        curLookAtPoint = Mathx.SmoothDamp(curLookAtPoint, GetLookAtPoint(), ref curVel, moveDampingDuration, Clock.FrameTime);
        Object.Position = curLookAtPoint - Object.Forward * curDistance;
    }

    void IGizmoSource.DrawGizmos(Gizmos gizmos)
    {
        DrawOrbit(gizmos, Object.Position, GetLookAtPoint());
        gizmos.DrawAxes(Object);
    }

    public Vector3 GetLookAtPoint() => traceTarget.IsAlive() ? traceTarget.Position + lookAtOffset : Vector3.Zero;

    /// <summary>Ignored: only the mouse moves this rig.</summary>
    public void MoveTo(Vector3 _pos) { }

    /// <inheritdoc cref="MoveTo"/>
    public void Set(float _cameraRotUp, float _cameraRotSide, float _distance) { }
}

/// <summary>Orbits a target with a pivot whose child is the camera; code can turn, zoom and place it.</summary>
public class OrbitCameraCtrl : OrbitRig, IGizmoSource
{
    public Vector3 offset;

    public OrbitCameraCtrl()
    {
        destDistance = 10;
        destCameraRotUp = 40;
    }

    protected override void WhenStarted()
    {
        Object.Rotation = Mathx.LookRotation(GetLookAtPoint() - cam.Object.Position);
        cam.Object.LocalRotation = Quaternion.Identity;
    }

    protected override void AfterFrame()
    {
        TurnToGoal();
        Object.Position = Mathx.SmoothDamp(Object.Position, GetLookAtPoint(), ref curVel, moveDampingDuration, Clock.FrameTime);
        CameraMath.Dolly(cam.Object, destDistance, ref curZoomVel, zoomDampingDuration);
    }

    void IGizmoSource.DrawGizmos(Gizmos gizmos) => DrawOrbit(gizmos, cam.Object.Position, GetLookAtPoint());

    public override void Yaw(float _delta) => destCameraRotSide += _delta;
    public override void Roll(float _delta) => destCameraRotUp += _delta;
    public override void Zoom(float _delta) => destDistance = Zoomed(destDistance, _delta);

    public Vector3 GetLookAtPoint() => traceTarget.IsAlive() ? traceTarget.Position + offset : Object.Position;

    /// <summary>Looks at the target from a position, as far as the limits allow.</summary>
    public void MoveTo(Vector3 _pos)
    {
        var view = GetLookAtPoint() - _pos;
        var (pitch, yaw) = AnglesOf(view);
        Set(pitch, yaw, view.Length());
    }

    public void Set(float _cameraRotUp, float _cameraRotSide, float _distance)
    {
        destCameraRotUp = _cameraRotUp;
        destCameraRotSide = _cameraRotSide;
        destDistance = _distance;
        ClampGoals();
    }
}

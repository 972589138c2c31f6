using Vyr.App;

namespace Vyr.Rendering;

/// <summary>
/// The battle's follow camera: a pivot that trails one fighter, with the main camera as its first child. The rest of the battle
/// reads the camera's pose and projection from here.
/// </summary>
[Rank(AfterFrame = AfterFrameRank.Camera)]
public partial class GameCamera : Component
{
    private const string StormShader = "Dravlen/Environment/Scroll 2 Layers Sine AlphaBlended";
    private const int NoTimer = -1;

    /// <summary>Null leaves the camera where it is.</summary>
    public SceneObject? targetPlayer;
    public Vector3 targetOffset;

    /// <summary>Euler angles that the pivot turns to; at first its authored rotation.</summary>
    public Vector3 targetRotation;

    /// <summary>Up, down, left and right on the screen, as level directions of the world.</summary>
    [NotAuthored] public Vector3[] DirectionVectors = new Vector3[4];

    public float desiredDistance;
    public float moveDampingDuration;
    public float zoomDampingDuration;

    /// <summary>How far <see cref="LookAt"/> lies beyond the pivot.</summary>
    public float compensate = 1;
    public float rotateSpeed = 5;

    private SceneObject cameraTransform = null!;
    private Vector3 dampVelocity;
    private float dampZooming;
    private bool hasTarget;
    private Vector3 targetPos;

    /// <summary>Null outside battles.</summary>
    public static GameCamera? Instance { get => field.OrNull(); set; }

    public Camera MainCamera { get; set; } = null!;

    public float Fov => MainCamera.FieldOfView;
    public float Aspect => MainCamera.Aspect;
    public float Near => MainCamera.Near;
    public float Far => MainCamera.Far;
    public Vector3 CameraPosition => cameraTransform.Position;
    public Vector3 CameraForward => cameraTransform.Forward;
    public Vector3 CameraRight => cameraTransform.Right;
    public Vector3 CameraUp => cameraTransform.Up;
    public Vector3 LookAt => CameraPosition + CameraForward * (desiredDistance + compensate);

    protected override void WhenCreated()
    {
        Instance = this;
        // Its own camera comes first: while scenes change, the lobby's main camera may still be there.
        MainCamera = Object.GetInChildren<Camera>() ?? Camera.Main!;
        MainCamera.NeedsDepth = false;
        cameraTransform = MainCamera.Object;
        Object.GetAllInChildren<MeshRenderer>().Find(IsStorm)?.Object.SetActive(GameSettings.EnableStorm);

        var heading = Mathx.LookRotation(CameraForward with { Y = 0 });
        DirectionVectors = Array.ConvertAll([Mathx.Forward, -Mathx.Forward, -Mathx.Right, Mathx.Right], way => heading.Rotate(way));
        targetPlayer = null;
        targetRotation = Object.LocalEuler;

        static bool IsStorm(MeshRenderer renderer) => renderer.SharedMaterial?.Shader.Name.EndsWith(StormShader) == true;
    }

    protected override void AfterFrame() => UpdateTransform();

    protected override void WhenDestroyed()
    {
        RemoveTimer(ref m_PanningTimerID);
        RemoveTimer(ref shakeTimerID);
    }

    public void OnEnabled()
    {
        if (!targetPlayer.IsAlive())
            Enabled = false;
        cameraTransform.LocalRotation = Quaternion.Identity;
    }

    /// <summary>Opens a battle at its hero, instead of flying there from the middle of the map.</summary>
    public void StartAt(SceneObject? hero)
    {
        targetPlayer = hero;
        Enabled = true;
        Object.Position = GetLookAtPoint();
        dampVelocity = Vector3.Zero;
    }

    public Vector3 GetProjectorCenter() => CameraPosition + CameraForward * (desiredDistance + 1);

    /// <summary>What the pivot follows. Reading it consumes a position given to <see cref="Panning"/>.</summary>
    public Vector3 GetLookAtPoint()
    {
        if (targetPlayer.IsAlive())
            return targetPlayer.Position + targetOffset + shakeOffset + targetPanningOffset;
        if (!hasTarget)
            return Object.Position;
        hasTarget = false;
        return targetPos;
    }

    /// <summary>Without a target, looks at a position for one frame. A cutscene calls it every frame.</summary>
    public void Panning(Vector3 pos)
    {
        hasTarget = true;
        targetPos = pos;
    }

    public void UpdateTransform()
    {
        Object.Position = Mathx.SmoothDamp(Object.Position, GetLookAtPoint(), ref dampVelocity, moveDampingDuration, Clock.FrameTime);
        PannedBy = Mathx.SmoothDamp(PannedBy, targetPanningOffset, ref panVelocity, moveDampingDuration, Clock.FrameTime);
        CameraMath.Dolly(cameraTransform, desiredDistance, ref dampZooming, zoomDampingDuration);
        Object.LocalRotation = Mathx.Slerp(Object.LocalRotation, Mathx.Euler(targetRotation), rotateSpeed * Clock.FrameTime);
    }

    private static void RemoveTimer(ref int id)
    {
        if (id != NoTimer)
            ActionTimer.timer.RemoveTimer(id);
        id = NoTimer;
    }
}

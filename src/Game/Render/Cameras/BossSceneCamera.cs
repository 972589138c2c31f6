using Vyr.Controls;

namespace Vyr.Rendering;

/// <summary>A boss's entrance: plays an animated shot, glides to where the follow camera takes over, and gives the input back.</summary>
[Rank(AfterFrame = AfterFrameRank.Camera)]
public class BossSceneCamera : Component
{
    private const float IntroEndsAt = 0.98f;
    private const float GlideSeconds = 1;

    public string animName = "BOSS_Camera_Anim";

    /// <summary>Time scales of the two glide curves.</summary>
    public float scenceCameraMoveSpeed = 5, scenceCameraRotationSpeed = 5;
    public Curve scenceCameraMoveCurve = Curve.EaseInOut(0, 0, 1, 1);
    public Curve scenceCameraRotationCurve = Curve.EaseInOut(0, 0, 1, 1);

    // What the follow camera is set to.
    public Vector3 targetOffset = new(0, 1, 0);
    public Vector3 targetRotation = new(45, 180, 0);
    public float rotationSpeed = 5;
    public float desiredDistance = 14;
    public float moveDampingDuration = 0.1f;
    public float zoomDampingDuration = 0.3f;
    public float MaxAngleVelocity = 25;
    public float PanningToDestTime = 3;

    private Animator animator = null!;
    private Camera cam = null!;
    private bool isStop, isArrive, hasHandedOver;
    private Vector3 startPos, lookAtPosition;
    private Quaternion startRotation, lookAtRoation;
    private float percent;

    /// <summary>The entrance that is playing in place of the follow camera, if any.</summary>
    public static BossSceneCamera? Playing { get => field.OrNull(); private set; }

    protected override void WhenCreated()
    {
        Playing = this;
        animator = Get<Animator>()!;
        cam = Get<Camera>()!;
        // This is the main camera meanwhile: the world is drawn once, and HP bars follow this view.
        GameCamera.Instance?.MainCamera.Enabled = false;
    }

    protected override void EachFrame()
    {
        if (!isStop && animator.CurrentState().Time > IntroEndsAt && GameCamera.Instance is { } rig)
            BeginGlide(rig);
    }

    protected override void AfterFrame()
    {
        if (isArrive)
            HandOver();
        else if (isStop)
            Glide();
    }

    // An entrance that is cut short must not leave the player frozen and blind.
    protected override void WhenDestroyed()
    {
        if (!hasHandedOver)
            GiveControlBack();
        Playing = Playing == this ? null : Playing;
    }

    private void GiveControlBack()
    {
        hasHandedOver = true;
        Scene.First<PlayerInputAdapter>()?.Pause(false);
        GameCamera.Instance?.MainCamera.OrNull()?.Enabled = true;
    }

    private void BeginGlide(GameCamera rig)
    {
        animator.Enabled = false;
        isStop = true;
        startPos = Object.Position;
        startRotation = Object.Rotation;

        rig.targetOffset = targetOffset;
        rig.desiredDistance = desiredDistance;
        rig.moveDampingDuration = moveDampingDuration;
        rig.zoomDampingDuration = zoomDampingDuration;
        rig.MaxAngleVelocity = MaxAngleVelocity;
        rig.PanningToDestTime = PanningToDestTime;
        rig.targetRotation = targetRotation;
        rig.rotateSpeed = rotationSpeed;

        lookAtRoation = Mathx.Euler(targetRotation);
        lookAtPosition = rig.GetLookAtPoint() - lookAtRoation.Rotate(Mathx.Forward) * desiredDistance;
        percent = 0;
    }

    private void Glide()
    {
        Object.Position = Mathx.Lerp(startPos, lookAtPosition, scenceCameraMoveCurve.Evaluate(scenceCameraMoveSpeed * percent));
        var turned = scenceCameraRotationCurve.Evaluate(scenceCameraRotationSpeed * percent);
        Object.Rotation = Mathx.Slerp(startRotation, lookAtRoation, turned);
        percent += Clock.FrameTime;
        isArrive = percent >= GlideSeconds;
    }

    private void HandOver()
    {
        GiveControlBack();
        if (GameCamera.Instance?.Object is { } pivot)
        {
            pivot.Parent?.LocalPosition = Vector3.Zero;
            pivot.Children[0].LocalPosition = new(0, 0, -desiredDistance);
            pivot.SetPose(Object.Position + Object.Forward * desiredDistance, Object.Rotation);
        }
        cam.Enabled = false;
        SceneObject.Destroy(Object);
    }
}

namespace Vyr.Rendering;

/// <summary>The rig that carries a battle's camera, and the one place where the battle asks what the player sees from where.</summary>
public partial class GameCamera : Component
{
    /// <summary>The battle at hand has one; elsewhere there is none.</summary>
    public static GameCamera? Instance { get => field.OrNull(); set; }

    public Camera MainCamera { get; set; } = null!;

    public float Fov => MainCamera.FieldOfView;
    public float Aspect => MainCamera.Aspect;
    public float Near => MainCamera.Near;
    public float Far => MainCamera.Far;
    public Vector3 CameraPosition => MainCamera.Object.Position;
    public Vector3 CameraForward => MainCamera.Object.Forward;
    public Vector3 CameraRight => MainCamera.Object.Right;
    public Vector3 CameraUp => MainCamera.Object.Up;

    protected override void WhenCreated()
    {
        Instance = this;
        MainCamera = Object.GetInChildren<Camera>()!;
    }
}

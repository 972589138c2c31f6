// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>Base of the camera rigs that can be turned and zoomed.</summary>
[Rank(AfterFrame = AfterFrameRank.Camera)]
public class CameraCtrl : Component
{
    private const float OctavesPerZoomStep = 0.2f;
    private const float WheelDeadZone = 0.01f;

    /// <summary>Lets the mouse steer the rig.</summary>
    public bool debug;
    public Camera cam = null!;

    public virtual void Yaw(float _delta) { }
    public virtual void Roll(float _delta) { }
    public virtual void Zoom(float _delta) { }

    /// <summary>Positive steps zoom out.</summary>
    protected static float Zoomed(float distance, float steps) => distance * MathF.Pow(2, OctavesPerZoomStep * steps);

    protected static float ZoomedByWheel(float distance)
    {
        var wheel = Input.Axis("Mouse ScrollWheel");
        return MathF.Abs(wheel) >= WheelDeadZone ? Zoomed(distance, -wheel) : distance;
    }
}

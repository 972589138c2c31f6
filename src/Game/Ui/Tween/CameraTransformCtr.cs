/*
 * Looks a viewpoint up by name and sends the camera to the position and rotation stored at the
 * same index. Move stops running tweens, then either sets both values at once or starts one tween
 * for each. MoveOut only turns the camera.
 */
namespace Vyr.Ui;

/// <summary>Moves the lobby's camera between named viewpoints, for its scripts.</summary>
public class CameraTransformCtr : Component
{
    private static readonly Vector3 OutEuler = new(0, 10, 0);

    public SceneObject? camera;
    public int count = 3;

    // One viewpoint at each index.
    public List<Vector3> cameraPoss = [];
    public List<Vector3> cameraRots = [];
    public List<string> byUINames = [];

    public float mainTime = 0.4f, otherTime = 0.8f;
    public gLisk.EaseType mainEaseType = gLisk.EaseType.easeOutQuad;
    public gLisk.EaseType otherEaseType = gLisk.EaseType.easeInOutCubic;

    /// <summary>An unknown viewpoint leaves the camera where it is.</summary>
    public void Move(string uiname, bool isMain)
    {
        var index = byUINames.IndexOf(uiname);
        if (FindCamera() is not { } eye || index < 0)
            return;
        var (seconds, ease) = isMain ? (mainTime, mainEaseType) : (otherTime, otherEaseType);
        // Comes before the branch, as a tween still running would pull the camera off a pose set
        // at once.
        GliskUtils.Stop(eye);
        if (seconds <= 0)
        {
            eye.LocalPosition = cameraPoss[index];
            eye.LocalEuler = cameraRots[index];
            return;
        }
        GliskUtils.MoveTo(eye, cameraPoss[index], ease, seconds);
        gLisk.RotateTo(eye, gLisk.Hash("rotation", cameraRots[index], "time", seconds, "easeType", ease));
    }

    public void MoveOut()
    {
        if (FindCamera() is not { } eye)
            return;
        GliskUtils.Stop(eye);
        eye.Euler = OutEuler;
    }

    /// <summary>
    /// Keeps the found camera, and searches the scene again while there is none.
    /// </summary>
    private SceneObject? FindCamera() => camera = camera.OrNull() ?? Scene.Find("ModelCamera");
}

namespace Vyr.Ui;

/// <summary>Lets the lobby's scripts cut the model camera to named viewpoints.</summary>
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
        eye.LocalPosition = cameraPoss[index];
        if ((isMain ? mainTime : otherTime) <= 0)
            eye.LocalEuler = cameraRots[index];
        else
            eye.Euler = cameraRots[index];
    }

    public void MoveOut() => FindCamera()?.Euler = OutEuler;

    private SceneObject? FindCamera() => camera = camera.OrNull() ?? Scene.Find("ModelCamera");
}

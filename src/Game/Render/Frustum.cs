namespace Vyr.Rendering;

/// <summary>
/// What the battle's camera sees, for whoever is about to spend work on something that may be out of view. All share it and it
/// doesn't follow the camera: set it up right before asking.
/// </summary>
public static class Frustum
{
    /// <summary>For <see cref="SetupCamera"/>: as far as the camera itself sees.</summary>
    public const float CameraFar = -1;

    private static Vector3 position, forward, right, up;
    private static float near, far, ratio, tan;

    public enum E_Location
    {
        Outside,
        Intersect,
        Inside,
    }

    /// <summary>Without a camera everything stays as it was.</summary>
    public static void SetupCamera(GameCamera? camera, float far)
    {
        if (!camera.IsAlive()) return;
        SetCameraInternals(camera.Fov, camera.Aspect, camera.Near, far == CameraFar ? camera.Far : far);
        SetCameraTransform(camera.CameraPosition, camera.CameraForward, camera.CameraRight, camera.CameraUp);
    }

    public static void SetCameraInternals(float inFov, float inRatio, float inNear, float inFar)
    {
        tan = MathF.Tan(inFov * Mathx.Deg2Rad * 0.5f);
        ratio = inRatio;
        near = inNear;
        far = inFar;
    }

    public static void SetCameraTransform(Vector3 inPos, Vector3 inForward, Vector3 inRight, Vector3 inUp)
    {
        position = inPos;
        forward = inForward;
        right = inRight;
        up = inUp;
    }

    public static E_Location PointInFrustum(Vector3 p)
    {
        var way = p - position;
        var depth = Vector3.Dot(way, forward);
        var height = depth * tan;
        return depth >= near && depth <= far && MathF.Abs(Vector3.Dot(way, up)) <= height && MathF.Abs(Vector3.Dot(way, right)) <= height * ratio
            ? E_Location.Inside : E_Location.Outside;
    }

    /// <summary>
    /// Judged by its ends and by the point nearest to the middle of the view, so one that only cuts a corner may count as outside.
    /// </summary>
    public static E_Location LineInFrustumFast(Vector3 lineStart, Vector3 lineEnd) =>
        PointInFrustum(lineStart) != E_Location.Outside || PointInFrustum(lineEnd) != E_Location.Outside
            ? E_Location.Inside
            : PointInFrustum(PointOfTwoLines(lineStart, lineEnd, position, position + forward * far));

    /// <summary>A square on the ground, judged by the two lines through its middle.</summary>
    public static E_Location SquareInFrustumFast(Vector3 inCenter, float inRadius)
    {
        var (x, z) = (new Vector3(inRadius, 0, 0), new Vector3(0, 0, inRadius));
        var location = LineInFrustumFast(inCenter - x, inCenter + x);
        return location != E_Location.Outside ? location : LineInFrustumFast(inCenter - z, inCenter + z);
    }

    /// <summary>The point of the first line that is nearest to the second one, which goes on beyond its ends.</summary>
    public static Vector3 PointOfTwoLines(Vector3 start1, Vector3 end1, Vector3 start2, Vector3 end2)
    {
        var (first, second, between) = (end1 - start1, end2 - start2, start1 - start2);
        var along = Vector3.Dot(first, second);
        var length = second.LengthSquared();
        var parting = first.LengthSquared() * length - along * along;
        if (parting <= 0) return start1;
        var share = (along * Vector3.Dot(second, between) - length * Vector3.Dot(first, between)) / parting;
        return start1 + first * Math.Clamp(share, 0, 1);
    }
}

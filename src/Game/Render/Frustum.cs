namespace Vyr.Rendering;

/// <summary>
/// The battle camera's view frustum, for culling effects, sounds and HP bars. It is shared and does not follow the camera, so call
/// <see cref="SetupCamera"/> right before testing.
/// </summary>
public static class Frustum
{
    /// <summary>For <see cref="SetupCamera"/>: use the camera's own far plane.</summary>
    public const float CameraFar = -1;

    private static Vector3 position, forward, right, up;
    private static float near, far, ratio, tan;

    public enum E_Location
    {
        Outside,
        Intersect,
        Inside,
    }

    /// <summary>Without a camera the previous frustum is kept.</summary>
    public static void SetupCamera(GameCamera? camera, float far)
    {
        if (!camera.IsAlive())
            return;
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
        var offset = p - position;
        var depth = Vector3.Dot(offset, forward);
        if (depth < near || depth > far)
            return E_Location.Outside;
        var halfHeight = depth * tan;
        var isInside = MathF.Abs(Vector3.Dot(offset, up)) <= halfHeight && MathF.Abs(Vector3.Dot(offset, right)) <= halfHeight * ratio;
        return isInside ? E_Location.Inside : E_Location.Outside;
    }

    /// <summary>Tests both ends and the point nearest to the view axis, so a segment that only cuts a corner may be missed.</summary>
    public static E_Location LineInFrustumFast(Vector3 lineStart, Vector3 lineEnd) =>
        PointInFrustum(lineStart) != E_Location.Outside || PointInFrustum(lineEnd) != E_Location.Outside
            ? E_Location.Inside
            : PointInFrustum(PointOfTwoLines(lineStart, lineEnd, position, position + forward * far));

    /// <summary>Tests a square on the ground by its two centre lines.</summary>
    public static E_Location SquareInFrustumFast(Vector3 inCenter, float inRadius)
    {
        var x = new Vector3(inRadius, 0, 0);
        var z = new Vector3(0, 0, inRadius);
        var location = LineInFrustumFast(inCenter - x, inCenter + x);
        return location != E_Location.Outside ? location : LineInFrustumFast(inCenter - z, inCenter + z);
    }

    /// <summary>The point of the first segment that is closest to the infinite line through the second.</summary>
    public static Vector3 PointOfTwoLines(Vector3 start1, Vector3 end1, Vector3 start2, Vector3 end2)
    {
        var first = end1 - start1;
        var second = end2 - start2;
        var between = start1 - start2;
        var along = Vector3.Dot(first, second);
        var length = second.LengthSquared();
        var denominator = first.LengthSquared() * length - along * along;
        if (denominator <= 0)
            return start1;
        var t = (along * Vector3.Dot(second, between) - length * Vector3.Dot(first, between)) / denominator;
        return start1 + first * Math.Clamp(t, 0, 1);
    }
}

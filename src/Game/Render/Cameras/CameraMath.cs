namespace Vyr.Rendering;

/// <summary>Geometry that camera rigs, shadows and culling share.</summary>
internal static class CameraMath
{
    /// <summary>Smooths a camera that sits on its pivot's −z axis towards a distance.</summary>
    public static void Dolly(SceneObject camera, float distance, ref float velocity, float smoothTime) =>
        camera.LocalPosition = new(0, 0, -Mathx.SmoothDamp(-camera.LocalPosition.Z, distance, ref velocity, smoothTime, Clock.FrameTime));

    /// <summary>Where the view's corners meet a level plane below the camera: bottom left, bottom right, top left, top right.</summary>
    public static void GroundCorners(Camera camera, float groundHeight, Span<Vector3> corners)
    {
        for (var i = 0; i < 4; i++)
        {
            var near = camera.ViewportToWorld(new(i % 2, i / 2, camera.Near));
            var direction = Mathx.Normalize(camera.ViewportToWorld(new(i % 2, i / 2, camera.Far)) - near);
            corners[i] = near + direction * (MathF.Abs(near.Y - groundHeight) / -direction.Y);
        }
    }

    /// <summary>The flat, axis-aligned box around the ground that the battle camera sees.</summary>
    public static Bounds VisibleGround(GameCamera rig)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        GroundCorners(rig.MainCamera, rig.LookAt.Y, corners);
        return Bounds.Of(corners);
    }
}

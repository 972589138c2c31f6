// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Ui;

// Conversions between world positions and a layout of 960 × 640 units that is measured from an anchor of the screen.
public static partial class GliskUtils
{
    private static float scale;

    /// <summary>Pixels per unit, so that the layout fits into the screen. Cached at the first call.</summary>
    public static float GetScale() => scale != 0 ? scale : scale = Math.Min(Screen.Height / 640f, Screen.Width / 960f);

    /// <summary>Re-anchors a point, in pixels, from the top centre to a corner.</summary>
    public static Vector3 TopToTopRight(Vector3 point) => new(point.X - Middle.X, point.Y, 0);
    public static Vector3 TopToBottomLeft(Vector3 point) => new(point.X + Middle.X, point.Y + Screen.Height, 0);

    public static Vector3 WorldToLeftBottom(Vector3 position, Camera camera) => ToLayout(position, camera, 0, 0);
    public static Vector3 WorldToCenter(Vector3 position, Camera camera) => ToLayout(position, camera, Middle.X, Middle.Y);
    public static Vector3 WorldToTop(Vector3 position, Camera camera) => ToLayout(position, camera, Middle.X, Screen.Height);
    public static Vector3 WorldToRightTop(Vector3 position, Camera camera) => ToLayout(position, camera, Screen.Width, Screen.Height);

    // A point's z is its distance from the camera. The left and right anchors measure y from the bottom edge.
    public static Vector3 LeftBottomToWorld(Vector3 point, Camera camera) => ToWorld(point, camera, 0, 0);
    public static Vector3 LeftToWorld(Vector3 point, Camera camera) => ToWorld(point, camera, 0, 0);
    public static Vector3 BottomToWorld(Vector3 point, Camera camera) => ToWorld(point, camera, Middle.X, 0);
    public static Vector3 LeftTopToWorld(Vector3 point, Camera camera) => ToWorld(point, camera, 0, Screen.Height);
    public static Vector3 CenterToWorld(Vector3 point, Camera camera) => ToWorld(point, camera, Middle.X, Middle.Y);
    public static Vector3 RightTopToWorld(Vector3 point, Camera camera) => ToWorld(point, camera, Screen.Width, Screen.Height);
    public static Vector3 RightToWorld(Vector3 point, Camera camera) => ToWorld(point, camera, Screen.Width, 0);

    private static (int X, int Y) Middle => (Screen.Width / 2, Screen.Height / 2);

    private static Vector3 ToLayout(Vector3 position, Camera camera, int x, int y)
    {
        var pixel = camera.WorldToScreen(position);
        return new((pixel.X - x) / GetScale(), (pixel.Y - y) / GetScale(), 0);
    }

    private static Vector3 ToWorld(Vector3 point, Camera camera, int x, int y) =>
        camera.ScreenToWorld(new(point.X * GetScale() + x, point.Y * GetScale() + y, point.Z));

    /// <summary>Creates the waypoints "point0", "point1" and so on under a new object "path".</summary>
    public static SceneObject[] CreatePath(int length, SceneObject? parent)
    {
        var points = new SceneObject[length];
        var path = CreateEmpty("path", parent);
        for (var i = 0; i < length; i++)
            points[i] = CreateEmpty("point" + i, path);
        return points;
    }

    internal static SceneObject CreateEmpty(string name, SceneObject? parent) => new(name, parent);

    /// <summary>Destroys the waypoints and their parent.</summary>
    public static void DestroyPath(SceneObject[] path) =>
        SceneObject.Destroy(path[0].Parent ?? throw new ArgumentException("The path has no parent", nameof(path)));
}

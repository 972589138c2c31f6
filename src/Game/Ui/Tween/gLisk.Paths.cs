/*
 * Lays smooth curves through the points of a path, then measures or samples them. ControlPoints
 * first adds one point at each end, and the CRSpline built from the result gives a position for a
 * fraction from 0 to 1.
 */
namespace Vyr.Ui;

public sealed partial class gLisk
{
    private const int SamplesPerPoint = 20;

    /// <summary>A Catmull-Rom spline from its second point to the last but one; the outer two only shape the ends.</summary>
    public sealed class CRSpline(params Vector3[] pts)
    {
        public readonly Vector3[] pts = [.. pts];

        public Vector3 Interp(float t)
        {
            var sections = pts.Length - 3;
            // The clamp keeps t = 1 in the last section, with u = 1. Five points give two
            // sections, so t = 0.75 yields i = 1 and u = 0.5. Sections get equal shares of t,
            // whatever their length.
            var i = Math.Clamp((int)MathF.Floor(t * sections), 0, sections - 1);
            var u = t * sections - i;
            var a = pts[i];
            var b = pts[i + 1];
            var c = pts[i + 2];
            var d = pts[i + 3];
            return 0.5f * ((-a + 3 * b - 3 * c + d) * (u * u * u) + (2 * a - 5 * b + 4 * c - d) * (u * u) + (-a + c) * u + 2 * b);
        }
    }

    public static float PathLength(Vector3[] path)
    {
        var curve = new CRSpline(ControlPoints(path));
        var length = 0f;
        var last = curve.Interp(0);
        // Three points give 60 straight pieces, whose sum falls slightly short of a bend's true
        // length.
        var samples = path.Length * SamplesPerPoint;
        for (var i = 1; i <= samples; i++)
        {
            var next = curve.Interp((float)i / samples);
            length += Vector3.Distance(last, next);
            last = next;
        }
        return length;
    }

    public static float PathLength(SceneObject[] path) => PathLength(PointsOf(path));

    public static Vector3 PointOnPath(Vector3[] path, float percent) => new CRSpline(ControlPoints(path)).Interp(percent);
    public static Vector3 PointOnPath(SceneObject[] path, float percent) => PointOnPath(PointsOf(path), percent);

    public static void PutOnPath(SceneObject target, Vector3[] path, float percent) => target.Position = PointOnPath(path, percent);
    public static void PutOnPath(SceneObject target, SceneObject[] path, float percent) => target.Position = PointOnPath(path, percent);

    /// <summary>
    /// A Vector3 array is returned itself, not copied, so callers must not write to it.
    /// </summary>
    private static Vector3[] PointsOf(object path) => path as Vector3[] ?? [.. ((SceneObject[])path).Select(point => point.Position)];

    private static Vector3? PointOf(object? target) => target is SceneObject ob ? ob.OrNull()?.Position : (Vector3?)target;

    /// <summary>The ends are mirrored; a closed path stays smooth at its seam.</summary>
    private static Vector3[] ControlPoints(Vector3[] path)
    {
        if (path.Length < 2)
            throw new ArgumentException("A path needs at least two points", nameof(path));
        // Open 0, 10, 30 becomes -10, 0, 10, 30, 50; closed A, B, C, A becomes C, A, B, C, A, B.
        return path[0] == path[^1] && path.Length > 2
            ? [path[^2], .. path, path[1]]
            : [2 * path[0] - path[1], .. path, 2 * path[^1] - path[^2]];
    }
}

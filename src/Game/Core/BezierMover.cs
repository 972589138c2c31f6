namespace Vyr;

/// <summary>Moves its object at constant speed along a closed Bézier path.</summary>
public class BezierMover : Component
{
    public SceneObject[] points = [];

    /// <summary>The length of the tangents at each control point.</summary>
    public float tangentLengths = 5;
    public float speed = 1;

    /// <summary>The current segment: from this point to the next.</summary>
    public int pt { get; set; }

    /// <summary>The position along the path; whole numbers are control points.</summary>
    public float time { get; set; }

    protected override void EachFrame() => Move(0);

    public void Move(float _)
    {
        var step = speed * Clock.FrameTime;
        var (low, high) = (time, time + 1);
        var middle = (low + high) * 0.5f;
        while (high - low > 0.0001f)
        {
            if (Vector3.DistanceSquared(Object.Position, Plot(middle)) > step * step)
                high = middle;
            else
                low = middle;
            middle = (low + high) * 0.5f;
        }
        time = middle;
        var place = Plot(time);
        Object.SetPose(place, Mathx.LookRotation(Plot(time + 0.001f) - place));
    }

    public Vector3 Plot(float t)
    {
        pt = (int)MathF.Floor(t);
        var (from, to) = (PointAt(pt), PointAt(pt + 1));
        return MathLib.BezierCurvePaths(Math.Clamp(t - pt, 0, 1),
            [from, from + Tangent(pt) * tangentLengths, to - Tangent(pt + 1) * tangentLengths, to]);
    }

    private Vector3 PointAt(int index) => points[index % points.Length].Position;

    private Vector3 Tangent(int index)
    {
        var here = PointAt(index);
        return Mathx.Normalize(Mathx.Normalize(PointAt(index + 1) - here) - Mathx.Normalize(PointAt(index + points.Length - 1) - here));
    }
}

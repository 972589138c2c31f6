using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>The narrow phase: distances and sweeps between convex shapes.</summary>
internal static class Closest
{
    /// <summary>Shapes closer than this count as touching.</summary>
    public const float Epsilon = 1e-4f;

    /// <summary>
    /// The signed distance between two surfaces, negative on penetration. The normal points from b to a; the point lies on b.
    /// </summary>
    public static float Between(in Shape a, in Shape b, out Vector3 normal, out Vector3 point)
    {
        float distance;
        if (a.IsRound)
        {
            distance = LineToBox(a, b, out normal, out point);
        }
        else if (b.IsRound)
        {
            distance = LineToBox(b, a, out normal, out point);
            point += normal * distance;
            normal = -normal;
        }
        else
        {
            var coreDistance = Cores(new Box(a.HalfExtents), a, new Box(b.HalfExtents), b.Center, b.Rotation, out normal, out point);
            distance = coreDistance - a.Radius - b.Radius;
            point += normal * b.Radius;
        }
        return distance;
    }

    public static float Between(in Shape a, in Triangle b, out Vector3 normal, out Vector3 point)
    {
        if (a.HalfExtents == Vector3.Zero)
        {
            point = b.Nearest(a.Center);
            var outward = a.Center - point;
            var length = outward.Length();
            normal = length > 1e-6f ? outward / length : b.Normal;
            return length - a.Radius;
        }
        // Relative to the shape's centre, because large coordinates cost precision.
        var near = new Triangle(b.A - a.Center, b.B - a.Center, b.C - a.Center);
        var distance = Cores(new Box(a.HalfExtents), a, near, a.Center, Quaternion.Identity, out normal, out point);
        return distance - a.Radius;
    }

    /// <summary>
    /// Sweeps a shape along a unit direction by conservative advancement. The distance between convex shapes is convex along the sweep, so
    /// Newton steps converge quickly and never overshoot. Shapes that already touch hit at zero if the direction points inwards.
    /// </summary>
    public static bool Sweep<T>(in Shape a, Vector3 direction, float limit, in T b, out float travel, out Vector3 normal, out Vector3 point)
        where T : struct, ITarget
    {
        travel = 0;
        for (var iteration = 0; ; iteration++)
        {
            var distance = b.Distance(a.MovedBy(direction * travel), out normal, out point);
            var speed = -Vector3.Dot(direction, normal);
            if (speed <= 1e-6f)
                return false;
            if (distance <= Epsilon || iteration == 32)
                return distance <= 10 * Epsilon;
            travel += distance / speed;
            if (travel > limit)
                return false;
        }
    }

    /// <summary>A shape that can be swept against.</summary>
    public interface ITarget
    {
        float Distance(in Shape from, out Vector3 normal, out Vector3 point);
    }

    public readonly struct Solid(Shape shape) : ITarget
    {
        public float Distance(in Shape from, out Vector3 normal, out Vector3 point) => Between(from, shape, out normal, out point);
    }

    public readonly struct Face(Triangle triangle) : ITarget
    {
        public float Distance(in Shape from, out Vector3 normal, out Vector3 point) => Between(from, triangle, out normal, out point);
    }

    // The exact distance from a point or segment to a box. Along the segment, the derivative of the squared distance is piecewise linear
    // and monotonic, so its zero crossing gives the closest point.
    private static float LineToBox(in Shape line, in Shape box, out Vector3 normal, out Vector3 point)
    {
        var middle = box.ToLocal(line.Center);
        var halfLength = line.HalfExtents.Y;
        var along = halfLength == 0 ? Vector3.Zero : Quaternion.Conjugate(box.Rotation).Rotate(line.Rotation.Rotate(new(0, halfLength, 0)));
        var t = line.HalfExtents.Y == 0 ? 0 : NearestOnLine(middle, along, box.HalfExtents);
        var p = middle + along * t;
        var onBox = Vector3.Clamp(p, -box.HalfExtents, box.HalfExtents);
        var away = p - onBox;
        var length = away.Length();
        if (length > 1e-6f)
        {
            normal = away / length;
        }
        else
        {
            // The segment penetrates the box: push out through the face of least penetration.
            var reach = Vector3.Abs(along);
            var up = box.HalfExtents - middle + reach;
            var down = box.HalfExtents + middle + reach;
            length = float.PositiveInfinity;
            normal = Mathx.Up;
            for (var i = 0; i < 3; i++)
            {
                var depth = Math.Min(up[i], down[i]);
                if (depth >= length)
                    continue;
                length = depth;
                normal = Vector3.Zero;
                normal[i] = up[i] <= down[i] ? 1 : -1;
            }
            length = -length;
        }
        normal = box.Rotation.IsIdentity ? normal : box.Rotation.Rotate(normal);
        point = box.Center + box.Rotation.Rotate(onBox) + normal * box.Radius;
        return length - line.Radius - box.Radius;
    }

    private static float NearestOnLine(Vector3 middle, Vector3 along, Vector3 half)
    {
        if (Slope(0) == 0)
            return 0;
        float low = -1, high = 1;
        float atLow = Slope(low), atHigh = Slope(high);
        if (atLow >= 0)
            return low;
        if (atHigh <= 0)
            return high;
        for (var i = 0; i < 6; i++)
        {
            var axis = i >> 1;
            var bend = ((i & 1) == 0 ? half[axis] - middle[axis] : -half[axis] - middle[axis]) / along[axis];
            if (!(bend > low && bend < high))
                continue;
            var here = Slope(bend);
            if (here < 0)
            {
                low = bend;
                atLow = here;
            }
            else
            {
                high = bend;
                atHigh = here;
            }
        }
        return low + (high - low) * atLow / (atLow - atHigh);

        float Slope(float t)
        {
            var p = middle + along * t;
            return Vector3.Dot(along, p - Vector3.Clamp(p, -half, half));
        }
    }

    private static float Cores<T>(
        in Box a, in Shape pose, in T b, Vector3 center, Quaternion rotation, out Vector3 normal, out Vector3 point)
        where T : struct, ISupportMappable
    {
        JQuaternion rotationA = pose.Rotation, rotationB = rotation;
        // Relative to the first shape: large coordinates cost precision.
        JVector centerA = default, centerB = center - pose.Center;
        NarrowPhase.Collision(a, b, rotationA, rotationB, centerA, centerB, out _, out var onB, out var fromAToB, out var depth);
        normal = -(Vector3)fromAToB;
        point = (Vector3)onB + pose.Center;
        return -depth;
    }

    private readonly struct Box(Vector3 half) : ISupportMappable
    {
        public void SupportMap(in JVector direction, out JVector result) => result = new(
            direction.X < 0 ? -half.X : half.X,
            direction.Y < 0 ? -half.Y : half.Y,
            direction.Z < 0 ? -half.Z : half.Z);

        public void GetCenter(out JVector point) => point = default;
    }
}

internal readonly struct Triangle(Vector3 a, Vector3 b, Vector3 c) : ISupportMappable
{
    public readonly Vector3 A = a, B = b, C = c;

    /// <summary>Points to the front side, from which the vertices wind clockwise.</summary>
    public Vector3 Normal => Mathx.Normalize(Vector3.Cross(B - A, C - A));

    public Vector3 Nearest(Vector3 p)
    {
        Vector3 ab = B - A, ac = C - A, ap = p - A;
        float d1 = Vector3.Dot(ab, ap), d2 = Vector3.Dot(ac, ap);
        if (d1 <= 0 && d2 <= 0)
            return A;
        var bp = p - B;
        float d3 = Vector3.Dot(ab, bp), d4 = Vector3.Dot(ac, bp);
        if (d3 >= 0 && d4 <= d3)
            return B;
        var vc = d1 * d4 - d3 * d2;
        if (vc <= 0 && d1 >= 0 && d3 <= 0)
            return A + ab * (d1 / (d1 - d3));
        var cp = p - C;
        float d5 = Vector3.Dot(ab, cp), d6 = Vector3.Dot(ac, cp);
        if (d6 >= 0 && d5 <= d6)
            return C;
        var vb = d5 * d2 - d1 * d6;
        if (vb <= 0 && d2 >= 0 && d6 <= 0)
            return A + ac * (d2 / (d2 - d6));
        var va = d3 * d6 - d5 * d4;
        if (va <= 0 && d4 - d3 >= 0 && d5 - d6 >= 0)
            return B + (C - B) * ((d4 - d3) / (d4 - d3 + (d5 - d6)));
        var all = 1 / (va + vb + vc);
        return A + ab * (vb * all) + ac * (vc * all);
    }

    public void SupportMap(in JVector direction, out JVector result)
    {
        Vector3 d = direction;
        float a = Vector3.Dot(A, d), b = Vector3.Dot(B, d), c = Vector3.Dot(C, d);
        result = a >= b && a >= c ? A : b >= c ? B : C;
    }

    public void GetCenter(out JVector point) => point = (A + B + C) / 3;
}

namespace Packer;

/// <summary>
/// A superelliptic cross-section of a loft: half its width, and its extents to the front and back. Square is the exponent: 2 gives an
/// ellipse, 4 a rounded box.
/// </summary>
public readonly record struct Ring(Vector3 Center, float Width, float Front, float Back, float Square = 2)
{
    public Ring(float y, float width, float front, float back, float square = 2, float z = 0)
        : this(new(0, y, z), width, front, back, square) { }

    public static Ring Round(Vector3 center, float radius) => new(center, radius, radius, radius);

    public Ring Grow(float by) => this with { Width = Width + by, Front = Front + by, Back = Back + by };
}

/// <summary>
/// A smooth surface through cross-sections, for bodies and limbs. Its coordinates are turns around it (0 front, 0.25 right, 0.5 back) and
/// the ring index along it; plates and trim are placed in them.
/// </summary>
public sealed class Loft(params Ring[] rings)
{
    /// <summary>The direction of each ring's front, projected onto the ring's plane.</summary>
    public Vector3 Front { get; init; } = Vector3.UnitZ;

    public int Last => rings.Length - 1;

    public Loft Grow(float by) => new([.. rings.Select(ring => ring.Grow(by))]) { Front = Front };

    /// <summary>A section of the loft, offset outwards: for belts, cuffs and collars.</summary>
    public Loft Part(float from, float to, float height, int count = 3) =>
        new([.. Enumerable.Range(0, count).Select(i => RingAt(from + (to - from) * i / (count - 1)).Grow(height))]) { Front = Front };

    public Vector3 At(float around, float along, float height = 0)
    {
        var point = Surface(around, along);
        return height == 0 ? point : point + Normal(around, along) * height;
    }

    public Vector3 Normal(float around, float along)
    {
        const float step = 0.01f;
        float low = Math.Max(along - step, 0), high = Math.Min(along + step, Last);
        var right = Surface(around + step, along) - Surface(around - step, along);
        var up = Surface(around, high) - Surface(around, low);
        return Vector3.Normalize(Vector3.Cross(right, up));
    }

    private Vector3 Surface(float around, float along)
    {
        var ring = RingAt(along);
        var axis = Vector3.Normalize(RingAt(Math.Min(along + 0.05f, Last)).Center - RingAt(Math.Max(along - 0.05f, 0)).Center);
        var right = Vector3.Normalize(Vector3.Cross(axis, Front));
        var front = Vector3.Cross(right, axis);
        var (sin, cos) = MathF.SinCos(around * MathF.Tau);
        var x = MathF.CopySign(MathF.Pow(Math.Abs(sin), 2 / ring.Square), sin) * ring.Width;
        var z = MathF.CopySign(MathF.Pow(Math.Abs(cos), 2 / ring.Square), cos) * (cos > 0 ? ring.Front : ring.Back);
        return ring.Center + right * x + front * z;
    }

    /// <summary>Interpolates the rings with a monotone cubic, which does not overshoot between unevenly spaced ones.</summary>
    public Ring RingAt(float along)
    {
        var i = Math.Clamp((int)along, 0, Last - 1);
        var t = along - i;
        var a = rings[Math.Max(i - 1, 0)];
        var b = rings[i];
        var c = rings[i + 1];
        var d = rings[Math.Min(i + 2, Last)];
        return new(
            new(Mix(a.Center.X, b.Center.X, c.Center.X, d.Center.X), Mix(a.Center.Y, b.Center.Y, c.Center.Y, d.Center.Y),
                Mix(a.Center.Z, b.Center.Z, c.Center.Z, d.Center.Z)),
            Mix(a.Width, b.Width, c.Width, d.Width), Mix(a.Front, b.Front, c.Front, d.Front),
            Mix(a.Back, b.Back, c.Back, d.Back), b.Square + (c.Square - b.Square) * t);

        float Mix(float p, float q, float r, float s)
        {
            float into = Slope(q - p, r - q), from = Slope(r - q, s - r);
            float t2 = t * t, t3 = t2 * t;
            return (2 * t3 - 3 * t2 + 1) * q + (t3 - 2 * t2 + t) * into + (3 * t2 - 2 * t3) * r + (t3 - t2) * from;
        }

        static float Slope(float before, float after) => before * after <= 0 ? 0 : 2 * before * after / (before + after);
    }
}

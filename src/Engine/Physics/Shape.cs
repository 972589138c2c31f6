namespace Engine;

/// <summary>
/// A turned box with its edges rounded off by a radius. Every convex shape is one: a sphere has no box left,
/// a capsule only its height, a box has no radius.
/// </summary>
internal readonly struct Shape(Vector3 center, Quaternion turn, Vector3 half, float radius)
{
    public readonly Vector3 Center = center;
    public readonly float Radius = radius;
    public readonly Vector3 Half = half;
    public readonly Quaternion Turn = turn;

    public static Shape Sphere(Vector3 center, float radius) => new(center, Quaternion.Identity, Vector3.Zero, radius);

    /// <summary>A capsule around the line between the centres of its two ends.</summary>
    public static Shape Capsule(Vector3 from, Vector3 to, float radius) =>
        new((from + to) / 2, Mathx.FromTo(Mathx.Up, to - from), new(0, Vector3.Distance(from, to) / 2, 0), radius);

    /// <summary>Whether the core is a point or a line.</summary>
    public bool IsRound => Half.X == 0 && Half.Z == 0;

    public Shape MovedBy(Vector3 way) => new(Center + way, Turn, Half, Radius);

    /// <summary>Half the size of the upright box around it.</summary>
    public Vector3 Extents
    {
        get
        {
            if (Turn.IsIdentity)
                return Half + new Vector3(Radius);
            var x = Vector3.Abs(Turn.Rotate(new(Half.X, 0, 0)));
            var y = Vector3.Abs(Turn.Rotate(new(0, Half.Y, 0)));
            var z = Vector3.Abs(Turn.Rotate(new(0, 0, Half.Z)));
            return x + y + z + new Vector3(Radius);
        }
    }

    public Vector3 ToLocal(Vector3 point) => Turn.IsIdentity ? point - Center : Quaternion.Conjugate(Turn).Rotate(point - Center);

    /// <summary>From a point to the surface; negative inside. The normal leads from the shape to the point.</summary>
    public float DistanceTo(Vector3 point, out Vector3 normal)
    {
        var p = ToLocal(point);
        var away = p - Vector3.Clamp(p, -Half, Half);
        var length = away.Length();
        if (length > 1e-6f)
        {
            normal = Turn.Rotate(away / length);
            return length - Radius;
        }
        // Inside the core: the nearest face shows the way out.
        var room = Half - Vector3.Abs(p);
        var (axis, least) = room.X <= room.Y && room.X <= room.Z ? (0, room.X) : room.Y <= room.Z ? (1, room.Y) : (2, room.Z);
        var way = Vector3.Zero;
        way[axis] = p[axis] < 0 ? -1 : 1;
        normal = Turn.Rotate(way);
        return -least - Radius;
    }

    /// <summary>Where a ray of unit direction enters. False when it starts on or inside the shape.</summary>
    public bool Ray(Vector3 origin, Vector3 direction, float limit, out float distance, out Vector3 normal)
    {
        if (Radius == 0)
            return RayBox(origin, direction, limit, out distance, out normal);
        if (Half == Vector3.Zero)
            return RaySphere(origin - Center, direction, limit, out distance, out normal);
        return RayCapsule(origin, direction, limit, out distance, out normal);
    }

    private bool RayBox(Vector3 origin, Vector3 direction, float limit, out float distance, out Vector3 normal)
    {
        var o = ToLocal(origin);
        var d = Turn.IsIdentity ? direction : Quaternion.Conjugate(Turn).Rotate(direction);
        distance = 0;
        normal = default;
        float enter = float.NegativeInfinity, leave = limit;
        var face = -1;
        for (var i = 0; i < 3; i++)
        {
            if (Math.Abs(d[i]) < 1e-9f)
            {
                if (Math.Abs(o[i]) > Half[i])
                    return false;
                continue;
            }
            var inverse = 1 / d[i];
            var near = (-Half[i] * Math.Sign(d[i]) - o[i]) * inverse;
            var far = (Half[i] * Math.Sign(d[i]) - o[i]) * inverse;
            if (near > enter)
            {
                enter = near;
                face = i;
            }
            leave = Math.Min(leave, far);
        }
        if (face < 0 || enter <= Closest.Touch || enter > leave)
            return false;
        distance = enter;
        var way = Vector3.Zero;
        way[face] = -Math.Sign(d[face]);
        normal = Turn.IsIdentity ? way : Turn.Rotate(way);
        return true;
    }

    private bool RaySphere(Vector3 o, Vector3 direction, float limit, out float distance, out Vector3 normal)
    {
        distance = 0;
        normal = default;
        // Measuring from the point nearest to the centre keeps far rays exact.
        var along = -Vector3.Dot(o, direction);
        var nearest = o + direction * along;
        var inside = Radius * Radius - nearest.LengthSquared();
        if (inside < 0)
            return false;
        distance = along - MathF.Sqrt(inside);
        if (distance <= Closest.Touch || distance > limit)
            return false;
        normal = (o + direction * distance) / Radius;
        return true;
    }

    private bool RayCapsule(Vector3 origin, Vector3 direction, float limit, out float distance, out Vector3 normal)
    {
        var o = ToLocal(origin);
        var d = Quaternion.Conjugate(Turn).Rotate(direction);
        distance = 0;
        normal = default;
        if (DistanceTo(origin, out _) <= Closest.Touch)
            return false;
        // Against the endless cylinder first; beyond its ends the sphere there decides.
        var end = Math.Sign(o.Y) * Half.Y;
        var a = d.X * d.X + d.Z * d.Z;
        if (a > 1e-9f)
        {
            var b = o.X * d.X + o.Z * d.Z;
            var c = o.X * o.X + o.Z * o.Z - Radius * Radius;
            var root = b * b - a * c;
            if (root < 0)
                return false;
            distance = (-b - MathF.Sqrt(root)) / a;
            var y = o.Y + d.Y * distance;
            if (Math.Abs(y) <= Half.Y && c > 0)
            {
                if (distance <= Closest.Touch || distance > limit)
                    return false;
                normal = Turn.Rotate(new Vector3(o.X + d.X * distance, 0, o.Z + d.Z * distance) / Radius);
                return true;
            }
            if (c > 0)
                end = Math.Sign(y) * Half.Y;
        }
        if (!RaySphere(o - new Vector3(0, end, 0), d, limit, out distance, out normal))
            return false;
        normal = Turn.Rotate(normal);
        return true;
    }
}

namespace Engine;

/// <summary>
/// An oriented box rounded by a radius, which covers all convex colliders: a sphere has no extents, a capsule only a height, a box no
/// radius.
/// </summary>
internal readonly struct Shape(Vector3 center, Quaternion rotation, Vector3 halfExtents, float radius)
{
    public readonly Vector3 Center = center;
    public readonly float Radius = radius;
    public readonly Vector3 HalfExtents = halfExtents;
    public readonly Quaternion Rotation = rotation;

    public static Shape Sphere(Vector3 center, float radius) => new(center, Quaternion.Identity, Vector3.Zero, radius);

    /// <summary>A capsule around the line between the centres of its two ends.</summary>
    public static Shape Capsule(Vector3 from, Vector3 to, float radius) =>
        new((from + to) / 2, Mathx.FromTo(Mathx.Up, to - from), new(0, Vector3.Distance(from, to) / 2, 0), radius);

    /// <summary>True for spheres and capsules, whose core is a point or a segment.</summary>
    public bool IsRound => HalfExtents.X == 0 && HalfExtents.Z == 0;

    public Shape MovedBy(Vector3 offset) => new(Center + offset, Rotation, HalfExtents, Radius);

    /// <summary>The half size of its AABB.</summary>
    public Vector3 Extents
    {
        get
        {
            if (Rotation.IsIdentity)
                return HalfExtents + new Vector3(Radius);
            var x = Vector3.Abs(Rotation.Rotate(new(HalfExtents.X, 0, 0)));
            var y = Vector3.Abs(Rotation.Rotate(new(0, HalfExtents.Y, 0)));
            var z = Vector3.Abs(Rotation.Rotate(new(0, 0, HalfExtents.Z)));
            return x + y + z + new Vector3(Radius);
        }
    }

    public Vector3 ToLocal(Vector3 point) => Rotation.IsIdentity ? point - Center : Quaternion.Conjugate(Rotation).Rotate(point - Center);

    /// <summary>The signed distance from a point to the surface. The normal points from the shape to the point.</summary>
    public float DistanceTo(Vector3 point, out Vector3 normal)
    {
        var p = ToLocal(point);
        var away = p - Vector3.Clamp(p, -HalfExtents, HalfExtents);
        var length = away.Length();
        if (length > 1e-6f)
        {
            normal = Rotation.Rotate(away / length);
            return length - Radius;
        }
        // Inside the core, the nearest face gives the normal.
        var clearance = HalfExtents - Vector3.Abs(p);
        var axis = clearance.X <= clearance.Y && clearance.X <= clearance.Z ? 0 : clearance.Y <= clearance.Z ? 1 : 2;
        var offset = Vector3.Zero;
        offset[axis] = p[axis] < 0 ? -1 : 1;
        normal = Rotation.Rotate(offset);
        return -clearance[axis] - Radius;
    }

    /// <summary>Where a ray of unit direction enters. False when it starts on or inside the shape.</summary>
    public bool Ray(Vector3 origin, Vector3 direction, float limit, out float distance, out Vector3 normal)
    {
        if (Radius == 0)
            return RayBox(origin, direction, limit, out distance, out normal);
        if (HalfExtents == Vector3.Zero)
            return RaySphere(origin - Center, direction, limit, out distance, out normal);
        return RayCapsule(origin, direction, limit, out distance, out normal);
    }

    private bool RayBox(Vector3 origin, Vector3 direction, float limit, out float distance, out Vector3 normal)
    {
        var o = ToLocal(origin);
        var d = Rotation.IsIdentity ? direction : Quaternion.Conjugate(Rotation).Rotate(direction);
        distance = 0;
        normal = default;
        float enter = float.NegativeInfinity, leave = limit;
        var face = -1;
        for (var i = 0; i < 3; i++)
        {
            if (Math.Abs(d[i]) < 1e-9f)
            {
                if (Math.Abs(o[i]) > HalfExtents[i])
                    return false;
                continue;
            }
            var inverse = 1 / d[i];
            var near = (-HalfExtents[i] * Math.Sign(d[i]) - o[i]) * inverse;
            var far = (HalfExtents[i] * Math.Sign(d[i]) - o[i]) * inverse;
            if (near > enter)
            {
                enter = near;
                face = i;
            }
            leave = Math.Min(leave, far);
        }
        if (face < 0 || enter <= Closest.Epsilon || enter > leave)
            return false;
        distance = enter;
        var offset = Vector3.Zero;
        offset[face] = -Math.Sign(d[face]);
        normal = Rotation.IsIdentity ? offset : Rotation.Rotate(offset);
        return true;
    }

    private bool RaySphere(Vector3 o, Vector3 direction, float limit, out float distance, out Vector3 normal)
    {
        distance = 0;
        normal = default;
        // Solving from the ray's closest point to the centre keeps precision for distant origins.
        var along = -Vector3.Dot(o, direction);
        var nearest = o + direction * along;
        var inside = Radius * Radius - nearest.LengthSquared();
        if (inside < 0)
            return false;
        distance = along - MathF.Sqrt(inside);
        if (distance <= Closest.Epsilon || distance > limit)
            return false;
        normal = (o + direction * distance) / Radius;
        return true;
    }

    private bool RayCapsule(Vector3 origin, Vector3 direction, float limit, out float distance, out Vector3 normal)
    {
        var o = ToLocal(origin);
        var d = Quaternion.Conjugate(Rotation).Rotate(direction);
        distance = 0;
        normal = default;
        if (DistanceTo(origin, out _) <= Closest.Epsilon)
            return false;
        // Test the infinite cylinder first; a hit beyond its ends falls to that end's sphere.
        var end = Math.Sign(o.Y) * HalfExtents.Y;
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
            if (Math.Abs(y) <= HalfExtents.Y && c > 0)
            {
                if (distance <= Closest.Epsilon || distance > limit)
                    return false;
                normal = Rotation.Rotate(new Vector3(o.X + d.X * distance, 0, o.Z + d.Z * distance) / Radius);
                return true;
            }
            if (c > 0)
                end = Math.Sign(y) * HalfExtents.Y;
        }
        if (!RaySphere(o - new Vector3(0, end, 0), d, limit, out distance, out normal))
            return false;
        normal = Rotation.Rotate(normal);
        return true;
    }
}

using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>Geometry on the ground plane, where a vector's Y is the world's z. The protocol knows no height.</summary>
internal static class Ground
{
    /// <summary>The direction of a protocol angle: degrees from +x towards +z.</summary>
    public static Vector2 Direction(float degrees) => new(MathF.Cos(degrees * Mathx.Deg2Rad), MathF.Sin(degrees * Mathx.Deg2Rad));

    /// <summary>The protocol angle of a direction, from 1 to 360; 0 would mean none.</summary>
    public static ushort Degrees(this Vector2 direction)
    {
        var degrees = (int)MathF.Round(MathF.Atan2(direction.Y, direction.X) * Mathx.Rad2Deg);
        return (ushort)(degrees <= 0 ? degrees + 360 : degrees);
    }

    /// <summary>The direction of a yaw, as tables and hero records give it: degrees from +z towards −x.</summary>
    public static Vector2 FromYaw(float degrees) => Direction(degrees + 90);

    public static float Yaw(this Vector2 direction) => (direction.Degrees() + 270) % 360;

    public static Vector2 Turned(this Vector2 direction, float degrees)
    {
        var turn = Direction(degrees);
        return direction * turn.X + direction.Left() * turn.Y;
    }

    public static Vector2 Left(this Vector2 direction) => new(-direction.Y, direction.X);

    public static float DistanceTo(this Vector2 from, Vector2 to) => Vector2.Distance(from, to);

    /// <summary>A unit vector; +x for two points that coincide.</summary>
    public static Vector2 DirectionTo(this Vector2 from, Vector2 to)
    {
        var length = from.DistanceTo(to);
        return length > 1e-4f ? (to - from) / length : Vector2.UnitX;
    }

    public static Vector2 Towards(this Vector2 from, Vector2 to, float maxDistance) =>
        from.DistanceTo(to) <= maxDistance ? to : from + from.DirectionTo(to) * maxDistance;

    /// <summary>How far a ray runs until it meets a circle; infinity for a miss, 0 from inside when the centre lies ahead.</summary>
    public static float RaycastCircle(Vector2 origin, Vector2 direction, Vector2 center, float radius)
    {
        var along = Vector2.Dot(center - origin, direction);
        var halfChordSquared = radius * radius - ((center - origin).LengthSquared() - along * along);
        return along < 0 || halfChordSquared < 0 ? float.PositiveInfinity : Math.Max(along - MathF.Sqrt(halfChordSquared), 0);
    }

    public static bool Contains(this Vector2[] polygon, Vector2 point, float margin)
    {
        var isInside = false;
        for (var i = 0; i < polygon.Length; i++)
        {
            var a = polygon[i];
            var b = polygon[(i + 1) % polygon.Length];
            var edge = a.DirectionTo(b);
            if (point.DistanceTo(a + edge * Math.Clamp(Vector2.Dot(point - a, edge), 0, a.DistanceTo(b))) <= margin)
                return true;
            if (a.Y > point.Y != b.Y > point.Y && point.X < a.X + (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y))
                isInside = !isInside;
        }
        return isInside;
    }

    public static Vector2 Place(this MapEntitiesVo spot) => new(spot.PosX, spot.PosZ);

    public static float Between(this Random random, float from, float to) => from + (to - from) * random.NextSingle();

    public static T Pick<T>(this Random random, IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];

    public static T PickWeighted<T>(this Random random, IEnumerable<T> choices, Func<T, float> weight)
    {
        var roll = random.NextSingle() * choices.Sum(weight);
        return choices.FirstOrDefault(choice => (roll -= weight(choice)) < 0, choices.Last());
    }
}

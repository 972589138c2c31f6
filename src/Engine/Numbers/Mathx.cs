namespace Engine;

/// <summary>
/// Vectors and rotations in the engine's space: left-handed, x right, y up, z forward.
/// Positive yaw turns forward to the right, positive pitch looks down. Angles are in degrees.
/// </summary>
public static class Mathx
{
    public const float Deg2Rad = MathF.PI / 180, Rad2Deg = 180 / MathF.PI;

    public static readonly Vector3 Right = Vector3.UnitX, Up = Vector3.UnitY, Forward = Vector3.UnitZ;

    public static float Lerp(float a, float b, float t) => a + (b - a) * Math.Clamp(t, 0, 1);
    public static Vector2 Lerp(Vector2 a, Vector2 b, float t) => Vector2.Lerp(a, b, Math.Clamp(t, 0, 1));
    public static Vector3 Lerp(Vector3 a, Vector3 b, float t) => Vector3.Lerp(a, b, Math.Clamp(t, 0, 1));
    public static Quaternion Lerp(Quaternion a, Quaternion b, float t) => Quaternion.Lerp(a, b, Math.Clamp(t, 0, 1));
    public static Quaternion Slerp(Quaternion a, Quaternion b, float t) => Quaternion.Slerp(a, b, Math.Clamp(t, 0, 1));
    public static float InverseLerp(float a, float b, float x) => a == b ? 0 : Math.Clamp((x - a) / (b - a), 0, 1);

    /// <summary>Unit length, or zero for a vector too short to have a direction.</summary>
    public static Vector3 Normalize(Vector3 v)
    {
        var length = v.Length();
        return length > 1e-5f ? v / length : Vector3.Zero;
    }

    public static Vector2 Normalize(Vector2 v)
    {
        var length = v.Length();
        return length > 1e-5f ? v / length : Vector2.Zero;
    }

    /// <summary>The unsigned angle between two directions; 90 if either is zero.</summary>
    public static float Angle(Vector3 a, Vector3 b) =>
        MathF.Acos(Math.Clamp(Vector3.Dot(Normalize(a), Normalize(b)), -1, 1)) * Rad2Deg;

    public static float Angle(Quaternion a, Quaternion b) =>
        2 * MathF.Acos(Math.Min(Math.Abs(Quaternion.Dot(a, b)), 1)) * Rad2Deg;

    /// <summary>Wraps to 0 (included) up to 360 (excluded).</summary>
    public static float Wrap360(float degrees)
    {
        var wrapped = degrees % 360;
        if (wrapped < 0)
            wrapped += 360;
        return wrapped >= 360 ? 0 : wrapped;
    }

    /// <summary>The shortest signed turn from one heading to another, −180 to 180.</summary>
    public static float DeltaAngle(float from, float to)
    {
        var delta = Wrap360(to - from);
        return delta > 180 ? delta - 360 : delta;
    }

    public static float MoveTowards(float from, float to, float maxDelta) =>
        Math.Abs(to - from) <= maxDelta ? to : from + Math.Sign(to - from) * maxDelta;

    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float maxDelta)
    {
        var offset = to - from;
        var length = offset.Length();
        return length <= maxDelta || length == 0 ? to : from + offset / length * maxDelta;
    }

    /// <summary>Roll about z first, then pitch about x, then yaw about y.</summary>
    public static Quaternion Euler(float pitch, float yaw, float roll) =>
        Quaternion.CreateFromYawPitchRoll(yaw * Deg2Rad, pitch * Deg2Rad, roll * Deg2Rad);

    public static Quaternion Euler(Vector3 degrees) => Euler(degrees.X, degrees.Y, degrees.Z);

    /// <summary>Pitch, yaw and roll, each 0 to 360.</summary>
    public static Vector3 ToEuler(Quaternion q)
    {
        var sinPitch = 2 * (q.W * q.X - q.Y * q.Z);
        float pitch, yaw, roll;
        if (Math.Abs(sinPitch) > 0.99999f)
        {
            // Gimbal lock: yaw and roll share an axis, so the whole turn counts as yaw.
            pitch = MathF.CopySign(90, sinPitch);
            yaw = 2 * MathF.Atan2(q.Y, q.W) * Rad2Deg;
            roll = 0;
        }
        else
        {
            pitch = MathF.Asin(sinPitch) * Rad2Deg;
            yaw = MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)) * Rad2Deg;
            roll = MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)) * Rad2Deg;
        }
        return new(Wrap360(pitch), Wrap360(yaw), Wrap360(roll));
    }

    public static Quaternion AngleAxis(float degrees, Vector3 axis)
    {
        axis = Normalize(axis);
        return axis == Vector3.Zero ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(axis, degrees * Deg2Rad);
    }

    public static Quaternion LookRotation(Vector3 forward) => LookRotation(forward, Up);

    /// <summary>The rotation that points +z along a direction; the identity for a zero vector.</summary>
    public static Quaternion LookRotation(Vector3 forward, Vector3 up)
    {
        var z = Normalize(forward);
        if (z == Vector3.Zero)
            return Quaternion.Identity;
        var x = Normalize(Vector3.Cross(up, z));
        if (x == Vector3.Zero)
            x = Normalize(Vector3.Cross(Math.Abs(z.Y) > 0.9f ? -Forward * MathF.Sign(z.Y) : Up, z));
        var y = Vector3.Cross(z, x);
        return Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            x.X, x.Y, x.Z, 0,
            y.X, y.Y, y.Z, 0,
            z.X, z.Y, z.Z, 0,
            0, 0, 0, 1)));
    }

    /// <summary>The shortest rotation that brings one direction onto another.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        from = Normalize(from);
        to = Normalize(to);
        if (from == Vector3.Zero || to == Vector3.Zero)
            return Quaternion.Identity;
        var dot = Vector3.Dot(from, to);
        if (dot < -0.99999f)
            return AngleAxis(180, Math.Abs(from.X) < 0.9f ? Vector3.Cross(from, Right) : Vector3.Cross(from, Up));
        var axis = Vector3.Cross(from, to);
        return Quaternion.Normalize(new(axis, 1 + dot));
    }

    public static Quaternion RotateTowards(Quaternion from, Quaternion to, float maxDegrees)
    {
        var angle = Angle(from, to);
        return angle <= maxDegrees || angle == 0 ? to : Quaternion.Slerp(from, to, maxDegrees / angle);
    }

    public static Vector3 Rotate(this Quaternion q, Vector3 v) => Vector3.Transform(v, q);

    /// <summary>A critically damped step towards a goal that never overshoots.</summary>
    public static float SmoothDamp(
        float x, float goal, ref float velocity, float time, float delta, float maxSpeed = float.PositiveInfinity)
    {
        Damping(ref time, delta, out var omega, out var ease);
        var change = Math.Clamp(x - goal, -maxSpeed * time, maxSpeed * time);
        var target = x - change;
        var temp = (velocity + omega * change) * delta;
        var result = target + (change + temp) * ease;
        var damped = (velocity - omega * temp) * ease;
        if (goal - x > 0 == result > goal)
        {
            velocity = 0;
            return goal;
        }
        velocity = damped;
        return result;
    }

    public static Vector3 SmoothDamp(
        Vector3 x, Vector3 goal, ref Vector3 velocity, float time, float delta, float maxSpeed = float.PositiveInfinity)
    {
        Damping(ref time, delta, out var omega, out var ease);
        var change = x - goal;
        var length = change.Length();
        if (length > maxSpeed * time)
            change *= maxSpeed * time / length;
        var target = x - change;
        var temp = (velocity + omega * change) * delta;
        var result = target + (change + temp) * ease;
        var damped = (velocity - omega * temp) * ease;
        if (Vector3.Dot(goal - x, result - goal) > 0)
        {
            velocity = Vector3.Zero;
            return goal;
        }
        velocity = damped;
        return result;
    }

    /// <summary>Smooths an angle in degrees, the short way round.</summary>
    public static float SmoothDampAngle(
        float x, float goal, ref float velocity, float time, float delta, float maxSpeed = float.PositiveInfinity) =>
        SmoothDamp(x, x + DeltaAngle(x, goal), ref velocity, time, delta, maxSpeed);

    private static void Damping(ref float time, float delta, out float omega, out float ease)
    {
        time = Math.Max(time, 0.0001f);
        omega = 2 / time;
        var k = omega * delta;
        ease = 1 / (1 + k + 0.48f * k * k + 0.235f * k * k * k);
    }
}

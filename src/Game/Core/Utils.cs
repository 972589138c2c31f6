namespace Vyr;

/// <summary>Small vector and transform helpers. The ground is the XZ plane: (x, y, z) projects to (x, z).</summary>
public static partial class Utils
{
    /// <summary>True for vectors that are zero within rounding error.</summary>
    public static bool IsTooSmall(Vector3 vector) => IsZero(vector.X) && IsZero(vector.Y) && IsZero(vector.Z);
    public static bool IsTooSmall(Vector2 vector) => IsZero(vector.X) && IsZero(vector.Y);

    private static bool IsZero(float value) => MathF.Abs(value) < MathF.Max(0.000001f * MathF.Abs(value), 8 * float.Epsilon);

    public static Vector3 NewX(Vector3 vector, float x) => vector with { X = x };
    public static Vector3 NewY(Vector3 vector, float y) => vector with { Y = y };
    public static Vector3 NewZ(Vector3 vector, float z) => vector with { Z = z };
    public static Vector2 NewX(Vector2 vector, float x) => vector with { X = x };
    public static void NewX(SceneObject transform, float x) => transform.Position = transform.Position with { X = x };
    public static void NewY(SceneObject transform, float y) => transform.Position = transform.Position with { Y = y };
    public static void NewZ(SceneObject transform, float z) => transform.Position = transform.Position with { Z = z };
    public static Color NewAlpha(Color color, float alpha) => color.WithAlpha(alpha);

    public static Vector2 ToVec2(Vector3 vector) => new(vector.X, vector.Z);
    public static Vector3 toVec3(Vector2 vector, float y = 0) => new(vector.X, y, vector.Y);

    public static T[] SubArray<T>(T[] data, int index, int length) => data.AsSpan(index, length).ToArray();

    public static void ResetTransformation(SceneObject trans) => trans.SetLocalPose(Vector3.Zero, Quaternion.Identity, Vector3.One);

    public static T? GetSafeComponent<T>(SceneObject obj) where T : Component
    {
        var component = obj.Get<T>();
        if (component == null)
            EngineLog.Error($"{obj.Path}: Expected to find component of type {typeof(T).Name} but found none");
        return component;
    }

    /// <summary>The bounds of all renderers of the object and its active descendants.</summary>
    public static Bounds GetBoundsByRender(SceneObject go)
    {
        var renderers = go.GetAllInChildren<Renderer>();
        if (renderers.Count == 0)
            return new(go.Position, Vector3.Zero);
        return renderers.Select(renderer => renderer.WorldBounds).Aggregate((a, b) => a.Union(b));
    }

    /// <summary>The signed angle about an axis, −180 to 180; seen from above, clockwise is positive.</summary>
    public static float AngleAroundAxis(Vector3 dirA, Vector3 dirB, Vector3 axis)
    {
        var (a, b) = (Flatten(dirA, axis), Flatten(dirB, axis));
        if (Mathx.Normalize(a) == Vector3.Zero || Mathx.Normalize(b) == Vector3.Zero)
            return 0;
        // Atan2 is precise for small angles, where the cosine hardly changes.
        var across = Vector3.Cross(a, b);
        var angle = MathF.Atan2(across.Length(), Vector3.Dot(a, b)) * Mathx.Rad2Deg;
        return Vector3.Dot(axis, across) < 0 ? -angle : angle;

        static Vector3 Flatten(Vector3 direction, Vector3 axis) =>
            axis.LengthSquared() < float.Epsilon ? direction : direction - axis * (Vector3.Dot(direction, axis) / axis.LengthSquared());
    }

    /// <summary>
    /// The same in whole degrees from 1 to 360, as messages carry it. It round-trips with the direction, so fighters don't drift by a
    /// degree with every message.
    /// </summary>
    public static ushort AngleAroundAxisRange360(Vector3 dirA, Vector3 dirB, Vector3 axis)
    {
        var exact = AngleAroundAxis(dirA, dirB, axis);
        var angle = (int)(exact + MathF.CopySign(0.001f, exact));
        return (ushort)(angle > 0 ? angle : angle + 360);
    }

    /// <summary>Works for either winding order.</summary>
    public static bool PointInPolygon(Vector2[] polygon, Vector2 point)
    {
        var inside = false;
        for (var (i, j) = (0, polygon.Length - 1); i < polygon.Length; j = i++)
        {
            var (a, b) = (polygon[i], polygon[j]);
            if (a.Y > point.Y != b.Y > point.Y && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X)
                inside = !inside;
        }
        return inside;
    }
}

namespace Vyr;

/// <summary>The maths of throws, shot spread and curves.</summary>
public static class MathLib
{
    public const float Half_PI = MathF.PI / 2;
    public const float Gravity_Magnitude = 19.6f;
    public const float Throw_Angle = 30;
    public const float Throw_Cosine = 0.8660254f;

    public static readonly Vector3 Gravity = new(0, -Gravity_Magnitude, 0);
    public static readonly float Throw_Tangent = MathF.Tan(Throw_Angle * Mathx.Deg2Rad);

    /// <summary>A direction turned about its own up axis; the result has unit length.</summary>
    public static Vector3 RotateVector(Vector3 inAxis, float inAngle) => RotateVectorInRadian(inAxis, inAngle * Mathx.Deg2Rad);

    public static Vector3 RotateVectorInRadian(Vector3 inAxis, float inRad) =>
        Mathx.LookRotation(inAxis).Rotate(new(MathF.Sin(inRad), 0, MathF.Cos(inRad)));

    public static Vector3 RandomRotateVector(Vector3 axis, float angle) => RotateVector(axis, Rand.Range(-angle, angle));

    /// <summary>The directions cluster towards the cone's axis.</summary>
    public static Vector3 RandomVectorInsideCone(Vector3 coneAxis, float coneAngle)
    {
        var around = Rand.Range(0, MathF.Tau);
        var off = Rand.Range(0, coneAngle * Mathx.Deg2Rad);
        var direction = new Vector3(MathF.Sin(off) * MathF.Sin(around), MathF.Sin(off) * MathF.Cos(around), MathF.Cos(off));
        return Mathx.LookRotation(coneAxis).Rotate(direction);
    }

    public static Vector3 ComputeParabolaEnd(Vector3 srcPos, Vector3 velocity, Vector3 gravity, float elapsedTime) =>
        srcPos + velocity * elapsedTime + gravity * (elapsedTime * elapsedTime) * 0.5f;

    /// <summary>Not clamped: extrapolates beyond both ends.</summary>
    public static Vector3 LinearBezierCurve(Vector3 p0, Vector3 p1, float t) => (1 - t) * p0 + t * p1;

    public static Vector3 QuadraticBezierCurves(float t, ReadOnlySpan<Vector3> points) =>
        points.Length == 3 ? BezierCurvePaths(t, points) : Vector3.Zero;

    public static Vector3 BezierCurvePaths(float t, ReadOnlySpan<Vector3> points)
    {
        if (points.Length < 2)
            return Vector3.Zero;
        var line = points.Length <= 16 ? stackalloc Vector3[points.Length] : new Vector3[points.Length];
        points.CopyTo(line);
        for (var count = line.Length; count > 1; count--)
            for (var i = 1; i < count; i++)
                line[i - 1] = LinearBezierCurve(line[i - 1], line[i], t);
        return line[0];
    }

    /// <summary>XOR-obfuscates a number; the same mask restores it.</summary>
    public static float CipherValue(float value, uint xor) => BitConverter.UInt32BitsToSingle(BitConverter.SingleToUInt32Bits(value) ^ xor);

    public static uint CipherValue(uint value, uint xor) => value ^ xor;
}

public static class ColorConst
{
    public static readonly Color NormalTxt_LightGreen = new(145 / 255f, 1, 176 / 255f);
    public static readonly Color BattleGreen = new(0.125f, 0.82f, 0.6f);
    public static readonly Color BattleBlack = new(0.008f, 0.016f, 0.012f);
}

public struct Point(float x, float y)
{
    public float x = x, y = y;
}

/// <summary>Three whole numbers as one text, "3-0-12".</summary>
public static class POS
{
    public static string Make(int x, int y, int z) => $"{x}-{y}-{z}";

    public static bool Read(string pos, out int x, out int y, out int z)
    {
        x = 0;
        y = 0;
        z = 0;
        if (pos.Split('-') is not [var first, var second, var third])
            return false;
        x = short.Parse(first);
        y = short.Parse(second);
        z = short.Parse(third);
        return true;
    }
}

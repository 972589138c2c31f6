// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr;

/// <summary>What a moving value does at its end.</summary>
public enum WrapMode
{
    Once,
    Loop,
    PingPong,
}

/// <summary>Wrapping, springs, and unclamped interpolations.</summary>
public static class exMath
{
    public static float Wrap(float value, float length, WrapMode mode)
    {
        value = MathF.Abs(value);
        var rest = value % length;
        return mode switch
        {
            WrapMode.Loop => rest,
            WrapMode.PingPong => (long)(value / length) % 2 == 1 ? length - rest : rest,
            _ => Math.Clamp(value, 0, length),
        };
    }

    /// <summary>A loop passes through <paramref name="maxValue"/> itself.</summary>
    public static int Wrap(int value, int maxValue, WrapMode mode)
    {
        if (maxValue == 0)
            return 0;
        value = Math.Abs(value);
        var rest = value % maxValue;
        return mode switch
        {
            WrapMode.Loop => value % (maxValue + 1),
            WrapMode.PingPong => value / maxValue % 2 == 1 ? maxValue - rest : rest,
            _ => Math.Clamp(value, 0, maxValue),
        };
    }

    /// <summary>The fraction of the distance that a spring covers, integrated in steps of a millisecond.</summary>
    public static float SpringLerp(float strength, float deltaTime) => SpringLerp(0f, 1f, strength, deltaTime);

    public static float SpringLerp(float from, float to, float strength, float deltaTime)
    {
        var milliseconds = (int)MathF.Round(Math.Min(deltaTime, 1) * 1000);
        for (var i = 0; i < milliseconds; i++)
            from = Mathx.Lerp(from, to, strength * 0.001f);
        return from;
    }

    public static Vector2 SpringLerp(Vector2 from, Vector2 to, float strength, float deltaTime) =>
        Mathx.Lerp(from, to, SpringLerp(strength, deltaTime));
    public static Vector3 SpringLerp(Vector3 from, Vector3 to, float strength, float deltaTime) =>
        Mathx.Lerp(from, to, SpringLerp(strength, deltaTime));

    public static float Lerp(float from, float to, float v) => to * v + (1 - v) * from;
    public static Vector2 Lerp(Vector2 from, Vector2 to, float v) => from * (1 - v) + to * v;
    public static Vector3 Lerp(Vector3 from, Vector3 to, float v) => from * (1 - v) + to * v;
    public static Color Lerp(Color from, Color to, float v) => from * (1 - v) + to * v;
    public static Rect Lerp(Rect from, Rect to, float v) =>
        new(Lerp(from.X, to.X, v), Lerp(from.Y, to.Y, v), Lerp(from.Width, to.Width, v), Lerp(from.Height, to.Height, v));
}

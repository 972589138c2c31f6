namespace Vyr;

/// <summary>Easing curves from 0 to 1, in the game's own tuning: some constants differ a little from the usual ones.</summary>
public static class exEase
{
    public enum Type
    {
        Linear,
        QuadIn, QuadOut, QuadInOut, QuadOutIn,
        CubicIn, CubicOut, CubicInOut, CubicOutIn,
        QuartIn, QuartOut, QuartInOut, QuartOutIn,
        QuintIn, QuintOut, QuintInOut, QuintOutIn,
        SineIn, SineOut, SineInOut, SineOutIn,
        ExpoIn, ExpoOut, ExpoInOut, ExpoOutIn,
        CircIn, CircOut, CircInOut, CircOutIn,
        ElasticIn, ElasticOut, ElasticInOut, ElasticOutIn,
        BackIn, BackOut, BackInOut, BackOutIn,
        BounceIn, BounceOut, BounceInOut, BounceOutIn,
        Smooth,
        Fade,
        Spring,
    }

    // In the order of the types.
    private static readonly Func<float, float>[] easeFunctions =
    [
        Linear,
        QuadIn, QuadOut, QuadInOut, QuadOutIn,
        CubicIn, CubicOut, CubicInOut, CubicOutIn,
        QuartIn, QuartOut, QuartInOut, QuartOutIn,
        QuintIn, QuintOut, QuintInOut, QuintOutIn,
        SineIn, SineOut, SineInOut, SineOutIn,
        ExpoIn, ExpoOut, ExpoInOut, ExpoOutIn,
        CircIn, CircOut, CircInOut, CircOutIn,
        ElasticIn_Simple, ElasticOut_Simple, ElasticInOut_Simple, ElasticOutIn_Simple,
        BackIn_Simple, BackOut_Simple, BackInOut_Simple, BackOutIn_Simple,
        BounceIn_Simple, BounceOut_Simple, BounceInOut_Simple, BounceOutIn_Simple,
        Smooth,
        Fade,
        Spring,
    ];

    public static Func<float, float> GetEaseFunc(Type type) => easeFunctions[(int)type];

    private static float Pow(float value, int power) => power == 1 ? value : value * Pow(value, power - 1);

    private static float In(float t, int power) => Pow(t, power);
    private static float Out(float t, int power) => 1 - Pow(1 - t, power);
    private static float InOut(float t, int power) => t < 0.5f ? In(2 * t, power) / 2 : Out(2 * t - 1, power) / 2 + 0.5f;
    private static float OutIn(float t, int power) => t < 0.5f ? Out(2 * t, power) / 2 : In(2 * t - 1, power) / 2 + 0.5f;
    private static float OutIn(float t, Func<float, float> first, Func<float, float> second) =>
        t < 0.5f ? first(2 * t) / 2 : second(2 * t - 1) / 2 + 0.5f;

    public static float Linear(float t) => t;

    public static float QuadIn(float t) => In(t, 2);
    public static float QuadOut(float t) => Out(t, 2);
    public static float QuadInOut(float t) => InOut(t, 2);
    public static float QuadOutIn(float t) => OutIn(t, 2);

    public static float CubicIn(float t) => In(t, 3);
    public static float CubicOut(float t) => Out(t, 3);
    public static float CubicInOut(float t) => InOut(t, 3);
    public static float CubicOutIn(float t) => OutIn(t, 3);

    public static float QuartIn(float t) => In(t, 4);
    public static float QuartOut(float t) => Out(t, 4);
    public static float QuartInOut(float t) => InOut(t, 4);
    public static float QuartOutIn(float t) => OutIn(t, 4);

    public static float QuintIn(float t) => In(t, 5);
    public static float QuintOut(float t) => Out(t, 5);
    public static float QuintInOut(float t) => InOut(t, 5);
    public static float QuintOutIn(float t) => OutIn(t, 5);

    public static float SineIn(float t) => t == 1 ? 1 : 1 - MathF.Cos(MathF.PI * t / 2);
    public static float SineOut(float t) => MathF.Sin(MathF.PI * t / 2);
    public static float SineInOut(float t) => (1 - MathF.Cos(MathF.PI * t)) / 2;
    public static float SineOutIn(float t) => OutIn(t, SineOut, SineIn);

    public static float ExpoIn(float t) => t is 0 or 1 ? t : MathF.Pow(2, 10 * (t - 1)) - 0.001f;
    public static float ExpoOut(float t) => t == 1 ? 1 : 1.001f * (1 - MathF.Pow(2, -10 * t));
    public static float ExpoInOut(float t) => t switch
    {
        0 or 1 => t,
        < 0.5f => MathF.Pow(2, 10 * (2 * t - 1)) / 2 - 0.005f,
        _ => 0.5025f * (2 - MathF.Pow(2, -10 * (2 * t - 1))),
    };
    public static float ExpoOutIn(float t) => OutIn(t, ExpoOut, ExpoIn);

    public static float CircIn(float t) => 1 - MathF.Sqrt(1 - t * t);
    public static float CircOut(float t) => MathF.Sqrt(1 - (t - 1) * (t - 1));
    public static float CircInOut(float t) => t < 0.5f ? CircIn(2 * t) / 2 : CircOut(2 * t - 1) / 2 + 0.5f;
    public static float CircOutIn(float t) => OutIn(t, CircOut, CircIn);

    public static float ElasticIn(float t, float amplitude, float period) => ElasticInHelper(t, 0, 1, 1, amplitude, period);
    public static float ElasticOut(float t, float amplitude, float period) => ElasticOutHelper(t, 0, 1, 1, amplitude, period);

    public static float ElasticInOut(float t, float amplitude, float period)
    {
        if (t is 0 or 1)
            return t;
        var shift = Shift(1, ref amplitude, period);
        var v = 2 * t - 1;
        var wave = amplitude * MathF.Pow(2, -10 * MathF.Abs(v)) * MathF.Sin((v - shift) * MathF.Tau / period) / 2;
        return v < 0 ? -wave : wave + 1;
    }

    public static float ElasticOutIn(float t, float amplitude, float period) => t < 0.5f
        ? ElasticOutHelper(2 * t, 0, 0.5f, 1, amplitude, period)
        : ElasticInHelper(2 * t - 1, 0.5f, 0.5f, 1, amplitude, period);

    public static float ElasticIn_Simple(float t) => ElasticIn(t, 0.1f, 0.05f);
    public static float ElasticOut_Simple(float t) => ElasticOut(t, 0.1f, 0.05f);
    public static float ElasticInOut_Simple(float t) => ElasticInOut(t, 0.1f, 0.05f);
    public static float ElasticOutIn_Simple(float t) => ElasticOutIn(t, 0.1f, 0.05f);

    public static float ElasticInHelper(float t, float b, float c, float d, float amplitude, float period)
    {
        if (t == 0)
            return b;
        if (t / d == 1)
            return b + c;
        var shift = Shift(c, ref amplitude, period);
        var v = t / d - 1;
        return b - amplitude * MathF.Pow(2, 10 * v) * MathF.Sin((v * d - shift) * MathF.Tau / period);
    }

    public static float ElasticOutHelper(float t, float _, float c, float __, float amplitude, float period)
    {
        if (t == 0)
            return 0;
        if (t == 1)
            return c;
        var shift = Shift(c, ref amplitude, period);
        return amplitude * MathF.Pow(2, -10 * t) * MathF.Sin((t - shift) * MathF.Tau / period) + c;
    }

    /// <summary>The wave's phase shift, so that the curve starts and ends in place.</summary>
    private static float Shift(float change, ref float amplitude, float period)
    {
        if (amplitude >= MathF.Abs(change))
            return period * 0.5f * MathF.PI * MathF.Asin(change / amplitude);
        amplitude = change;
        return period / 4;
    }

    public static float BackIn(float t, float overshoot) => t * t * ((overshoot + 1) * t - overshoot);
    public static float BackOut(float t, float overshoot) => 1 - BackIn(1 - t, overshoot);
    public static float BackInOut(float t, float overshoot) => t < 0.5f
        ? BackIn(2 * t, overshoot * 1.55f) / 2
        : BackOut(2 * t - 1, overshoot * 1.55f) / 2 + 0.5f;
    public static float BackOutIn(float t, float overshoot) =>
        t < 0.5f ? BackOut(2 * t, overshoot) / 2 : BackIn(2 * t - 1, overshoot) / 2 + 0.5f;

    public static float BackIn_Simple(float t) => BackIn(t, 2);
    public static float BackOut_Simple(float t) => BackOut(t, 2);
    public static float BackInOut_Simple(float t) => BackInOut(t, 2);
    public static float BackOutIn_Simple(float t) => BackOutIn(t, 2);

    public static float BounceOutHelper(float t, float c, float amplitude)
    {
        return t switch
        {
            1 => c,
            < 4 / 11f => 7.565f * t * t * c,
            < 8 / 11f => Arc(6 / 11f, 0.5f),
            < 10 / 11f => Arc(9 / 11f, 0.935f),
            _ => Arc(21 / 22f, 0.98435f),
        };

        float Arc(float middle, float height) => c - amplitude * (1 - (7.565f * (t - middle) * (t - middle) + height));
    }

    public static float BounceIn(float t, float amplitude) => 1 - BounceOutHelper(1 - t, 1, amplitude);
    public static float BounceOut(float t, float amplitude) => BounceOutHelper(t, 1, amplitude);
    public static float BounceInOut(float t, float amplitude) => t switch
    {
        < 0.5f => BounceIn(2 * t, amplitude) / 2,
        1 => 1,
        _ => BounceOut(2 * t - 1, amplitude) / 2 + 0.5f,
    };
    public static float BounceOutIn(float t, float amplitude) => t < 0.5f
        ? BounceOutHelper(2 * t, 0.5f, amplitude)
        : 1 - BounceOutHelper(2 - 2 * t, 0.5f, amplitude);

    public static float BounceIn_Simple(float t) => BounceIn(t, 2);
    public static float BounceOut_Simple(float t) => BounceOut(t, 2);
    public static float BounceInOut_Simple(float t) => BounceInOut(t, 2);
    public static float BounceOutIn_Simple(float t) => BounceOutIn(t, 2);

    public static float Smooth(float t)
    {
        t = Math.Clamp(t, 0, 1);
        return t * t * (3 - 2 * t);
    }

    public static float Fade(float t)
    {
        t = Math.Clamp(t, 0, 1);
        return t * t * t * (t * (6 * t - 15) + 10);
    }

    public static float Spring(float t)
    {
        t = Math.Clamp(t, 0, 1);
        return (t + MathF.Sin(t * MathF.PI * (0.2f + 2.5f * t * t * t)) * MathF.Pow(1 - t, 2.2f)) * (1 + 1.2f * (1 - t));
    }

    /// <summary>Swings out and back to 0.</summary>
    public static float Punch(float amplitude, float t) =>
        t is 0 or 1 ? 0 : amplitude * MathF.Pow(2, -10 * t) * MathF.Sin(t * MathF.Tau / 0.3f);

    /// <summary>The curve there and back within each unit of time.</summary>
    public static float PingPong(float t, Func<float, float> ease) => ease(2 * (0.5f - MathF.Abs(t - MathF.Floor(t) - 0.5f)));
}

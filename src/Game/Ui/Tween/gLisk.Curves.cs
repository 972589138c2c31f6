namespace Vyr.Ui;

public sealed partial class gLisk
{
    /// <summary>Maps normalised time to progress. Both run from 0 to 1, but some curves overshoot.</summary>
    public delegate float EasingFunction(float value);

    private const float Overshoot = 1.70158f, WideOvershoot = Overshoot * 1.525f, Period = 0.3f;

    // In the order of the ease types.
    private static readonly EasingFunction[] curves =
    [
        exEase.QuadIn, exEase.QuadOut, exEase.QuadInOut,
        exEase.CubicIn, exEase.CubicOut, exEase.CubicInOut,
        exEase.QuartIn, exEase.QuartOut, exEase.QuartInOut,
        exEase.QuintIn, exEase.QuintOut, exEase.QuintInOut,
        exEase.SineIn, exEase.SineOut, exEase.SineInOut,
        ExpoIn, t => 1 - ExpoIn(1 - t), t => InOut(t, ExpoIn),
        exEase.CircIn, exEase.CircOut, exEase.CircInOut,
        t => Math.Clamp(t, 0, 1),
        exEase.Spring,
        BounceIn, t => 1 - BounceIn(1 - t), t => InOut(t, BounceIn),
        t => exEase.BackIn(t, Overshoot), t => exEase.BackOut(t, Overshoot), t => InOut(t, half => exEase.BackIn(half, WideOvershoot)),
        ElasticIn, t => 1 - ElasticIn(1 - t), t => InOut(t, ElasticIn),
    ];

    /// <summary>Punch and unknown types have no curve of their own and fall back to linear.</summary>
    public static EasingFunction GetEasingFunction(EaseType type) => curves[(uint)type < curves.Length ? (int)type : (int)EaseType.linear];

    /// <summary>The curve in the first half, and its mirror image in the second.</summary>
    private static float InOut(float t, EasingFunction curve) => t < 0.5f ? curve(2 * t) / 2 : 1 - curve(2 - 2 * t) / 2;

    private static float ExpoIn(float t) => MathF.Pow(2, 10 * (t - 1));

    private static float BounceIn(float t) => 1 - Tween.Eased(1 - t, TweenEase.OutBounce);

    private static float ElasticIn(float t) =>
        t is 0 or 1 ? t : -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1 - Period / 4) * MathF.Tau / Period);

    /// <summary>Between two angles of 0 to 360, the short way round.</summary>
    public static float clerp(float start, float end, float value) => (end - start) switch
    {
        < -180 => start + (360 - start + end) * value,
        > 180 => start - (360 - end + start) * value,
        _ => start + (end - start) * value,
    };

    private static Vector3 clerp(Vector3 start, Vector3 end) =>
        new(clerp(start.X, end.X, 1), clerp(start.Y, end.Y, 1), clerp(start.Z, end.Z, 1));
}

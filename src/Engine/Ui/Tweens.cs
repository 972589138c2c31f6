/*
 * Concrete tweens that each write one property of their object as From + (To - From) * fraction,
 * or the colour equivalent. The base class advances time and calls Apply with the eased fraction.
 * Each Start gets its tween from Begin, which reuses a live one of the same type and group, then
 * takes the current value as From, so an interrupted animation continues from where it stands. A
 * reused tween keeps its Ease, Curve and Finished listeners, but loses its one-shot callbacks.
 */
namespace Engine;

/// <summary>Tweens the alpha of the widget or panel on its object.</summary>
public sealed class TweenAlpha : Tween
{
    [Authored] public float From { get; set; } = 1;
    [Authored] public float To { get; set; } = 1;

    /// <summary>
    /// The fraction can leave 0 to 1: OutBack gives about 1.09 at half time, so a tween from 0 to 1
    /// passes its end before settling.
    /// </summary>
    protected override void Apply(float fraction)
    {
        if (Object.Get<UiRect>() is { } rect)
            rect.Alpha = From + (To - From) * fraction;
    }

    public static TweenAlpha Start(SceneObject o, float alpha, float seconds, int group = 0)
    {
        var tween = Begin<TweenAlpha>(o, seconds, group);
        // Begin has already enabled the tween but applies nothing itself, so the ends can still be
        // set here before the first frame samples them.
        tween.From = o.Get<UiRect>()?.Alpha ?? 1;
        tween.To = alpha;
        return tween;
    }
}

public sealed class TweenColor : Tween
{
    [Authored] public Color From { get; set; } = Color.White;
    [Authored] public Color To { get; set; } = Color.White;

    protected override void Apply(float fraction)
    {
        if (Object.Get<Widget>() is { } widget)
            widget.Color = Color.Lerp(From, To, fraction);
    }

    public static TweenColor Start(SceneObject o, Color color, float seconds, int group = 0)
    {
        var tween = Begin<TweenColor>(o, seconds, group);
        // Without a widget both ends are the same colour, and Apply does nothing.
        tween.From = o.Get<Widget>()?.Color ?? color;
        tween.To = color;
        return tween;
    }
}

public sealed class TweenScale : Tween
{
    [Authored] public Vector3 From { get; set; } = Vector3.One;
    [Authored] public Vector3 To { get; set; } = Vector3.One;

    protected override void Apply(float fraction) => Object.LocalScale = From + (To - From) * fraction;

    public static TweenScale Start(SceneObject o, Vector3 scale, float seconds, int group = 0)
    {
        var tween = Begin<TweenScale>(o, seconds, group);
        tween.From = o.LocalScale;
        tween.To = scale;
        return tween;
    }
}

public sealed class TweenPosition : Tween
{
    [Authored] public Vector3 From { get; set; }
    [Authored] public Vector3 To { get; set; }

    protected override void Apply(float fraction) => Object.LocalPosition = From + (To - From) * fraction;

    public static TweenPosition Start(SceneObject o, Vector3 position, float seconds, int group = 0)
    {
        var tween = Begin<TweenPosition>(o, seconds, group);
        tween.From = o.LocalPosition;
        tween.To = position;
        return tween;
    }
}

/// <summary>Tweens Euler angles, so that it can span more than one turn.</summary>
public sealed class TweenRotation : Tween
{
    [Authored] public Vector3 From { get; set; }
    [Authored] public Vector3 To { get; set; }

    protected override void Apply(float fraction) => Object.LocalEuler = From + (To - From) * fraction;

    public static TweenRotation Start(SceneObject o, Vector3 degrees, float seconds, int group = 0)
    {
        var tween = Begin<TweenRotation>(o, seconds, group);
        var now = o.LocalEuler;
        // The short way round.
        tween.From = now;
        // To is counted from the current angle and may lie outside 0 to 360: from 350 to 10 the
        // difference is +20, so it ends at 370 rather than turning back through 180.
        tween.To =
            now + new Vector3(Mathx.DeltaAngle(now.X, degrees.X), Mathx.DeltaAngle(now.Y, degrees.Y), Mathx.DeltaAngle(now.Z, degrees.Z));
        return tween;
    }
}

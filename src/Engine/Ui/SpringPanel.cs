/*
 * Begin reuses or adds the spring on the view, and AfterFrame then moves the view each frame until
 * it is less than one unit away, passes the last offset whole, switches off and raises Finished.
 */
namespace Engine;

/// <summary>Eases a scroll view to a position, without overshoot.</summary>
public sealed class SpringPanel : Component
{
    private Vector2 target;
    private float strength;

    public Signal Finished { get; } = new();

    /// <param name="target">The local position for the scroll view's object.</param>
    public static SpringPanel Begin(SceneObject view, Vector3 target, float strength = 8)
    {
        var spring = view.GetOrAdd<SpringPanel>();
        spring.target = new(target.X, target.Y);
        spring.strength = strength;
        spring.Enabled = true;
        return spring;
    }

    public void Stop() => Enabled = false;

    protected internal override void AfterFrame()
    {
        var at = Object.LocalPosition;
        var offset = target - new Vector2(at.X, at.Y);
        var arrives = offset.LengthSquared() < 1;
        // The exponential makes the pace independent of frame rate: strength 8 at 1/60 s covers
        // about 12.5% of the remaining way.
        Object.Get<ScrollView>()?.MoveBy(arrives ? offset : offset * (1 - MathF.Exp(-strength * Clock.RealFrameTime)));
        if (!arrives)
            return;
        Enabled = false;
        Finished.Raise();
    }
}

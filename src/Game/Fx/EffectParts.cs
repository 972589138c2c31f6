namespace Vyr.Rendering;

/// <summary>A line behind a flying body that is never longer than the way flown, so that it doesn't stick out behind the shooter.</summary>
internal sealed class FlownStreak : Component
{
    private Vector3? start;
    private float length;

    protected override void WhenCreated() => length = -Get<LineRenderer>()!.Points.Min(point => point.Z);

    protected override void WhenEnabled() => start = null;

    protected override void AfterFrame()
    {
        start ??= Object.Position;
        Object.LocalScale = new(1, 1, Math.Min(Vector3.Distance(start.Value, Object.Position) / length, 1));
    }
}

/// <summary>A slow spin about the vertical axis while a camera sees the object.</summary>
public sealed class Rotate : Component
{
    /// <summary>Degrees a second, but applied for only one frame's time at each tick.</summary>
    public float ry;

    private const float frameStep = 0.1f;

    private float delta;
    private DelayedCall? timer;

    protected override void WhenStarted()
    {
        delta = Rand.Cosmetic.Range(0f, 360f);
        Turn();
    }

    protected override void WhenSeen() => timer ??= CallEvery(frameStep, frameStep, UpdateRotate);

    protected override void WhenUnseen()
    {
        timer?.Cancel();
        timer = null;
    }

    public void UpdateRotate()
    {
        delta += ry * Clock.FrameTime;
        Turn();
    }

    private void Turn() => Object.LocalEuler = new(-90, delta, 0);
}

/// <summary>Tints a renderer along a colour gradient.</summary>
public class materialGradient : Component
{
    public Gradient Gradient = new();
    public float timeMultiplier = 1;

    private Material? material;
    private Color curColor;
    private float time;

    protected override void WhenStarted()
    {
        material = Get<Renderer>()?.Material;
        Tint(default);
    }

    protected override void EachFrame()
    {
        time += Clock.FrameTime * timeMultiplier;
        Tint(Gradient.Evaluate(time));
    }

    private void Tint(Color color) => material?.Set(ShaderParamIDs._TintColor, curColor = color);

    /// <summary>A hook for subclasses; the gradient needs no set-up of its own.</summary>
    public virtual void Main() { }
}

/// <summary>A ring that grows and fades, again and again.</summary>
public sealed class PulseCircle : Component
{
    public Vector3 waveScale = Vector3.One;
    public float scalingSpeed = 1, fadeSpeed = 1;

    /// <summary>Seconds from the start of a pulse.</summary>
    public float FadeOutDelay = 1;

    private Material? material;
    private Color color, defaultColor;
    private bool fadingOut, isUpdating;
    private DelayedCall? timer;

    public Vector3 Position { set => Object.Position = value; }

    protected override void WhenCreated()
    {
        FXRendererUtil.GetUnlitMeshRenderer(Object, out var ring, searchChild: false);
        material = ring?.Material;
        defaultColor = material?.GetColor(ShaderParamIDs._TintColor) ?? Color.White;
    }

    public void Spawn()
    {
        Object.LocalScale = Vector3.Zero;
        fadingOut = false;
        isUpdating = true;
        timer ??= CallEvery(FadeOutDelay, FadeOutDelay, OnFadeOut);
        Tint(defaultColor);
    }

    public void OnFadeOut() => fadingOut = true;

    public void Despawn()
    {
        timer?.Cancel();
        timer = null;
    }

    protected override void AfterFrame()
    {
        if (!isUpdating)
            return;
        Object.LocalScale = Vector3.Lerp(Object.LocalScale, waveScale, Math.Clamp(scalingSpeed * Clock.FrameTime, 0, 1));
        if (!fadingOut)
            return;
        // The target alpha is below zero, which the interpolation would otherwise never reach.
        Tint(Color.Lerp(color, new(0, 0, 0, -0.1f), Math.Clamp(Clock.FrameTime * fadeSpeed, 0, 1)));
        if (color.A > 0)
            return;
        Despawn();
        Spawn();
    }

    private void Tint(Color to) => material?.Set(ShaderParamIDs._TintColor, color = to);
}

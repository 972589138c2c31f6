// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr;

/// <summary>How a value moves over time; edited as data.</summary>
[Authored]
public class exTimebasedCurveInfo
{
    public WrapMode wrapMode;
    public float length = 1;
    public bool useEaseCurve = true;
    public exEase.Type easeCurveType;

    /// <summary>Used when <see cref="useEaseCurve"/> is off.</summary>
    public Curve animationCurve = Curve.Linear(0, 0, 1, 1);

    public static float WrapSeconds(float seconds, float length, WrapMode wrapMode) => exMath.Wrap(seconds, length, wrapMode);
}

/// <summary>Plays a curve, one step a frame.</summary>
public class exTimebasedCurve
{
    public exTimebasedCurveInfo data = new();

    /// <summary>Below 0 it plays backwards.</summary>
    public float speed = 1;

    private float timer, duration;
    private Func<float, float> callback = exEase.Linear;
    private bool timeup, started;

    public bool IsTimeUp() => timeup;
    public bool IsPlaying() => started;

    public void Inverse(bool inverse) => speed = inverse ? -MathF.Abs(speed) : MathF.Abs(speed);

    /// <summary>A curve that is playing goes on from where it is unless it is rewound.</summary>
    public void Start(bool rewind = false, float duration = -1)
    {
        this.duration = duration > 0 ? duration : data.length;
        callback = data.useEaseCurve ? exEase.GetEaseFunc(data.easeCurveType) : data.animationCurve.Evaluate;
        if (rewind || !started)
            timer = speed < 0 ? this.duration : 0;
        timeup = false;
        started = true;
    }

    public float Step()
    {
        if (!timeup)
        {
            if (!started)
            {
                EngineLog.Warn("the curve didn't started, please call curve.Start() first");
                return callback(0);
            }
            timer += Clock.FrameTime * speed;
            timeup = data.wrapMode == WrapMode.Once && (speed < 0 ? timer <= 0 : timer >= duration);
        }
        if (!timeup)
            return callback(exTimebasedCurveInfo.WrapSeconds(timer, duration, data.wrapMode) / duration);
        started = false;
        timer = speed < 0 ? 0 : duration;
        return callback(speed < 0 ? 0 : 1);
    }
}

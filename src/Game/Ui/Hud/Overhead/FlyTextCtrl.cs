using Vyr.Battle.Flow;

namespace Vyr.Ui;

/// <summary>One pooled fly text: it rises, fades and returns to the scene cache.</summary>
public sealed class FlyTextCtrl : Component
{
    private const float FlightSeconds = 0.6f, FadeSeconds = 0.2f, ScaleDelaySeconds = 0.2f, ScaleSeconds = 0.05f;
    private const int StraightRise = 70, MaxScatter = 120;

    /// <summary>The range to which a direction's small components are pushed out.</summary>
    private const float MinLean = 0.3f, MaxLean = 0.8f;

    public Label flyText = null!;
    public PlayTween playTween = null!;
    public SceneObject critBg = null!;

    /// <summary>How far a text with a direction flies.</summary>
    public int tweenMoveOffset = 100;

    private Vector3 oldPosition, newPosition;
    private float screenX, screenY = 1;
    private bool isDirOffset;

    public E_FlyTextType flyTextType { get; private set; }

    private TweenPosition tp => field ??= Get<TweenPosition>()!;
    private TweenScale ts => field ??= Get<TweenScale>()!;
    private TweenAlpha ta => field ??= Get<TweenAlpha>()!;

    public void FlyTo(Vector3 position, Vector3 dir, E_FlyTextType type)
    {
        var scatter = Vector3.Zero;
        isDirOffset = dir != Vector3.Zero;
        if (isDirOffset)
        {
            var way = Vector3.Normalize(dir);
            screenX = way.Z;
            screenY = way.X;
            CorrectScreenPos();
            scatter = new(screenX * Rand.Cosmetic.Range(-MaxScatter, 0), screenY * Rand.Cosmetic.Range(-MaxScatter, 0), 0);
        }
        else
        {
            screenX = 0;
            screenY = 1;
            tweenMoveOffset = StraightRise;
        }
        oldPosition = position;
        newPosition = position + new Vector3(-screenX, screenY, 0) * tweenMoveOffset + scatter;
        flyTextType = type;
        // Its bar may have taken it back in mid-flight.
        ResetObjStatus();
        Object.SetActive(true);
        playTween.Play();
        OnTweenFirstPosition();
        OnTweenScale();
    }

    public void ResetObjStatus()
    {
        foreach (var tween in (ReadOnlySpan<Tween>)[tp, ts, ta])
        {
            tween.SetFinished(null);
            tween.ResetToBeginning();
            tween.Enabled = false;
        }
        critBg.SetActive(false);
        Get<Widget>()!.Alpha = 1;
        Object.SetLocalPose(oldPosition, Quaternion.Identity, Vector3.One);
    }

    private void CorrectScreenPos()
    {
        screenY = PushOut(screenY);
        screenX = PushOut(screenX);

        static float PushOut(float value) =>
            Math.Abs(value) >= MinLean ? value : Rand.Cosmetic.Range(MinLean, MaxLean) * (value < 0 ? -1 : 1);
    }

    private void OnTweenFirstPosition()
    {
        tp.From = oldPosition;
        tp.To = newPosition;
        Run(tp, delay: 0, FlightSeconds, TweenEase.Out);
        if (!isDirOffset)
            OnTweenAlphaAfterReverseScale();
    }

    private void OnTweenScale()
    {
        ts.From = Vector3.One;
        ts.To = Vector3.One;
        Run(ts, ScaleDelaySeconds, ScaleSeconds, TweenEase.Out);
    }

    private void OnTweenAlphaAfterReverseScale()
    {
        ta.From = 1;
        ta.To = 0;
        ta.SetFinished(OnTweenSecondPositionFinish);
        Run(ta, FlightSeconds - FadeSeconds, FadeSeconds, TweenEase.In);
    }

    private void OnTweenSecondPositionFinish()
    {
        ResetObjStatus();
        BattleDataMgr.instance?.cache?.ReturnFlyText(Object);
    }

    private static void Run(Tween tween, float delay, float seconds, TweenEase ease)
    {
        tween.Delay = delay;
        tween.Duration = seconds;
        tween.Ease = ease;
        tween.Restart();
    }
}

/*
 * The line lies in the trail's own space, with point 0 at the projectile and the last point
 * beamLength behind it. Spawn resets it and starts up to two timers, one stepping texture frames
 * and one redrawing the jitter, while UpdateLength adds the distance flown and the base class
 * handles the fade. The timers live in the shared ActionTimer, so Despawn has to remove them
 * before the trail is reused or destroyed.
 */
namespace Vyr.Battle.Weapons;

/// <summary>A trail that grows behind a bullet, with an animated texture and, for lightning, jittering points.</summary>
public sealed class BeamTrail : FadingTrail
{
    private const int NoTimer = -1;

    /// <summary>Seconds.</summary>
    public float beamNoFadeDuration, beamFadeDuration;

    /// <summary>Frames stacked vertically in the texture, and the seconds for each.</summary>
    public int animFrames;

    public float frameStep;
    public bool randomFrames;

    /// <summary>
    /// Jitter: <see cref="oscillatePoints"/> points per <see cref="oscillateLength"/>, moved every <see cref="oscillateTime"/> seconds.
    /// </summary>
    public bool oscillate;

    public float oscillateLength, oscillateAmplitude, oscillateTime;
    public int oscillatePoints;

    private Vector2 textureScale;
    private float beamLength;
    private int frameNo;
    private int frameTimerID = NoTimer, oscillateTimerID = NoTimer;

    protected override float NoFadeDuration => beamNoFadeDuration;
    protected override float FadeDuration => beamFadeDuration;

    protected override void WhenCreated()
    {
        base.WhenCreated();
        textureScale = lineRenderer.Material.TextureScale(MainTexture);
    }

    protected override void WhenDestroyed() => Despawn();

    public void Spawn()
    {
        Despawn();
        Restart();
        beamLength = 0;
        lineRenderer.SetPoints([Vector3.Zero, Vector3.Zero]);
        // Jitter divides by oscillateLength, so a zero length gets no timer and the line grows
        // straight through UpdateLength instead.
        if (oscillate && oscillateLength > 0 && oscillatePoints > 0)
            oscillateTimerID = ActionTimer.timer.AddTimer(oscillateTime, Jitter);
        if (animFrames <= 1)
            return;
        lineRenderer.Material.SetTextureScale(MainTexture, textureScale);
        ShowFrame(RandomFrame());
        frameTimerID = ActionTimer.timer.AddTimer(frameStep, StepFrame);
    }

    /// <summary>A jittering line follows at its next jitter.</summary>
    public void UpdateLength(float delta)
    {
        beamLength += delta;
        // While jitter runs, point 1 may be an inner point, and writing the tail there would fold
        // the line.
        if (oscillateTimerID == NoTimer)
            lineRenderer.SetPoint(1, Behind(beamLength));
    }

    public void Despawn()
    {
        if (frameTimerID != NoTimer)
            ActionTimer.timer.RemoveTimer(frameTimerID);
        if (oscillateTimerID != NoTimer)
            ActionTimer.timer.RemoveTimer(oscillateTimerID);
        frameTimerID = oscillateTimerID = NoTimer;
    }

    public float GetRandomNoise() => Rand.Cosmetic.Range(-oscillateAmplitude, oscillateAmplitude);

    private int RandomFrame() => Rand.Cosmetic.Range(0, animFrames - 1);

    private void StepFrame() => ShowFrame(randomFrames ? RandomFrame() : frameNo);

    private void ShowFrame(int frame)
    {
        // The cast keeps the division fractional: of 4 frames, frame 3 gives offset 0.75, and the
        // next frame wraps to 0.
        lineRenderer.Material.SetTextureOffset(MainTexture, new(0, (float)frame / animFrames));
        frameNo = (frame + 1) % animFrames;
    }

    private void Jitter()
    {
        // With 4 points per 5 units, a beam of 10 gives 8 - 1 = 7, so points 1 to 6 jitter while
        // both ends stay on the axis. The floor of 1 keeps a very short beam a plain two-point
        // line.
        var last = Math.Max((int)(beamLength / oscillateLength * oscillatePoints) - 1, 1);
        lineRenderer.PointCount = last + 1;
        for (var i = 1; i < last; i++)
            lineRenderer.SetPoint(i, new(GetRandomNoise(), GetRandomNoise(), -beamLength * i / last));
        lineRenderer.SetPoint(last, Behind(beamLength));
    }
}

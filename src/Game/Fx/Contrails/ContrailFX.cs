namespace Vyr.Rendering;

/// <summary>The line that trails a fast projectile. It widens over its life, steps through its texture's frames and fades out.</summary>
public class ContrailFX : Component
{
    protected const string MainTexture = "_MainTex";

    private const int NoTimer = -1;
    private const float ShortestLifeSeconds = 0.1f;

    public float startWidthMin, startWidthMax;
    public float finalWidthMin, finalWidthMax;

    /// <summary>Seconds.</summary>
    public float fadeDurationMin, fadeDurationMax;

    public Color startColor = Color.White, endColor = Color.White;

    /// <summary>Replaces both colours while <see cref="IsHostile"/>.</summary>
    [Authored] public Color? HostileColor { get; set; }

    /// <summary>An enemy fired the shot.</summary>
    public bool IsHostile { get; set; }

    /// <summary>Frames stacked vertically in the texture.</summary>
    public int animFrames = 1;

    public bool flipFrames, scrollFrames, randomFrames;

    /// <summary>Seconds between frames.</summary>
    public float frameStep;

    protected LineRenderer lineRenderer = null!;
    protected float maxLineLength;
    protected Vector2 textureOffset;
    protected float elapseTime;
    protected bool fading;

    private float startWidth, expandSpeed;
    private int frameNo;
    private int frameTimerID = NoTimer;
    private float initTimer, fadeDuration, fadingTimer, maxLifeTime;

    protected override void WhenCreated()
    {
        FXRendererUtil.GetLineRenderer(Object, out lineRenderer!, false);
        lineRenderer.PointCount = 2;
        animFrames = Math.Max(animFrames, 1);
        if (animFrames == 1)
            randomFrames = false;
    }

    protected override void WhenDestroyed() => StopFrameTimer();

    /// <summary><paramref name="initTime"/> is on the level clock; <paramref name="shootTime"/> is the rest of the flight.</summary>
    public virtual void Spawn(Vector3 position, float maxLength, float initTime, float shootTime)
    {
        SetActive(true);
        maxLineLength = maxLength;
        initTimer = initTime;
        elapseTime = 0;
        fading = false;
        lineRenderer.SetPoints([Vector3.Zero, Vector3.Zero]);
        startWidth = Rand.Cosmetic.Range(startWidthMin, startWidthMax);
        lineRenderer.StartWidth = lineRenderer.EndWidth = startWidth;
        fadeDuration = Rand.Cosmetic.Range(fadeDurationMin, fadeDurationMax);
        maxLifeTime = fadeDuration + shootTime > 0 ? fadeDuration + shootTime : ShortestLifeSeconds;
        expandSpeed = (Rand.Cosmetic.Range(finalWidthMin, finalWidthMax) - startWidth) / maxLifeTime;
        SetOpacity(1);
        ShowFrame(Rand.Cosmetic.Range(0, animFrames));
        StopFrameTimer();
        if (scrollFrames && animFrames > 1)
            frameTimerID = ActionTimer.timer.AddTimer(frameStep, OnFrameStep);
    }

    /// <summary>Every update restarts a running fade, so a trail fades only after its last one.</summary>
    public virtual void UpdatePosition(Vector3 position, float length, bool hitted)
    {
        if (fading)
            fadingTimer = Clock.LevelTime;
    }

    public bool IsVisible() => fading ? Clock.LevelTime - fadingTimer < fadeDuration : Clock.LevelTime - initTimer < maxLifeTime;

    public void Despawn()
    {
        StopFrameTimer();
        SetActive(false);
    }

    public void SetActive(bool active) => Object.SetActive(active);

    public virtual void OnFrameStep() => ShowFrame(randomFrames ? Rand.Cosmetic.Range(0, animFrames) : (frameNo + 1) % animFrames);

    protected override void AfterFrame()
    {
        elapseTime = Clock.LevelTime - initTimer;
        lineRenderer.StartWidth = lineRenderer.EndWidth = Math.Max(startWidth + elapseTime * expandSpeed, 0);
        if (fading)
            SetOpacity(fadeDuration > 0 ? 1 - (Clock.LevelTime - fadingTimer) / fadeDuration : 0);
    }

    /// <summary>The texture's vertical scale for one frame, mirrored at random if the template allows it.</summary>
    protected float PickFrameHeight() => (flipFrames && Rand.Cosmetic.Value < 0.5f ? -1f : 1f) / animFrames;

    private void ShowFrame(int frame)
    {
        frameNo = frame;
        textureOffset.Y = (float)frame / animFrames;
    }

    private void SetOpacity(float opacity)
    {
        var campColor = IsHostile ? HostileColor : null;
        lineRenderer.StartColor = (campColor ?? startColor).WithAlpha(startColor.A * opacity);
        lineRenderer.EndColor = (campColor ?? endColor).WithAlpha(endColor.A * opacity);
    }

    private void StopFrameTimer()
    {
        if (frameTimerID != NoTimer)
            ActionTimer.timer.RemoveTimer(frameTimerID);
        frameTimerID = NoTimer;
    }
}

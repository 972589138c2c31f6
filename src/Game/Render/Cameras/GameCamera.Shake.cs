namespace Vyr.Rendering;

// The short camera shake of a shot.
public partial class GameCamera
{
    private const float ShakeStartIntensity = 0.015f;
    private const float ShakeDecayPerFrame = 0.002f;
    private const float ShakeRotationShare = 0.1f;

    private float shakeIntensity, shakeDecay;
    private Vector3 shakeOffset;
    private Quaternion originalRotation;
    private int shakeTimerID = NoTimer;

    /// <summary>Every shake is equally strong and lasts eight frames, so that no gun makes aiming harder than another.</summary>
    public void Shake(float amplitude, float duration)
    {
        if (shakeTimerID != NoTimer)
            return;
        originalRotation = cameraTransform.Rotation;
        shakeIntensity = ShakeStartIntensity;
        shakeDecay = ShakeDecayPerFrame;
        shakeTimerID = ActionTimer.timer.AddTimer(0, OnFrameShake);
    }

    public void OnFrameShake()
    {
        if (shakeTimerID == NoTimer)
            return;
        shakeOffset = Rand.InsideUnitSphere * shakeIntensity;
        cameraTransform.Rotation = Quaternion.Normalize(originalRotation + new Quaternion(Jitter(), Jitter(), Jitter(), Jitter()));
        shakeIntensity -= shakeDecay;
        if (shakeIntensity < 0)
            StopShaking();

        float Jitter() => Rand.Range(-shakeIntensity, shakeIntensity) * ShakeRotationShare;
    }

    public void StopShaking()
    {
        if (shakeTimerID == NoTimer)
            return;
        RemoveTimer(ref shakeTimerID);
        shakeOffset = Vector3.Zero;
        cameraTransform.Rotation = originalRotation;
    }
}

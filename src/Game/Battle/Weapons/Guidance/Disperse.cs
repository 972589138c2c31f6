namespace Vyr.Battle.Weapons;

/// <summary>Throws a missile off its line with a random kick, lets it wobble for a while, and then fires its own trigger.</summary>
public sealed class Disperse : ActionBase
{
    // Degrees.
    private const int MinKickPitch = 15, MaxKick = 60, MaxWobbleRoll = 60, MaxWobbleYaw = 30;

    public bool triggerImmediately = true;

    private float elapsedTime;
    private MissileController? controller;

    /// <summary>Seconds from the kick to the wobble, and of the wobble.</summary>
    [Authored] public float Delay { get; set; }

    [Authored] public float Duration { get; set; } = 1;
    [Authored] public float RotationSpeed { get; set; } = 10;
    [Authored] public bool RemoveWhenDone { get; set; } = true;

    /// <summary>Wobbles within the motor's turn rate.</summary>
    [Authored] public bool ConsiderController { get; set; } = true;

    public bool IsRunning { get; private set; }

    public override void OnTrigger(object? sender, EventArgs e)
    {
        if (WasTriggered || !Enabled)
            return;
        WasTriggered = IsRunning = true;
        elapsedTime = 0;
        Object.Rotate(new(-Rand.Range(MinKickPitch, MaxKick + 1), Rand.Range(-MaxKick, MaxKick), 0));
    }

    protected override void WhenStarted()
    {
        controller = Get<MissileController>();
        if (triggerImmediately)
            OnTrigger(this, EventArgs.Empty);
    }

    protected override void EachStep()
    {
        if (!IsRunning)
            return;
        elapsedTime += Clock.FrameTime;
        if (elapsedTime > Delay + Duration)
            Finish();
        else if (elapsedTime > Delay)
            Wobble();
    }

    private void Wobble()
    {
        if (ConsiderController)
            controller?.Rotate(Mathx.Euler(0, 0, Rand.Range(-MaxWobbleRoll, MaxWobbleRoll)));
        else
            Object.Rotation = Mathx.Slerp(Object.Rotation, Mathx.Euler(0, Rand.Range(0, MaxWobbleYaw), 0), RotationSpeed * Clock.FrameTime);
    }

    private void Finish()
    {
        IsRunning = false;
        FireTrigger(this, EventArgs.Empty);
        if (RemoveWhenDone)
            SceneObject.Destroy(this);
    }
}

// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>Tells a script when a particle effect or an effect animation starts and ends, once each per play.</summary>
public sealed class ParticleSystemEvent : Component
{
    public const string TagEffect = "Effect";
    public const string TriggerName = "PlayEffect";

    private const float AnimationEnd = 0.98f;

    private ScriptFunction? startEvent, endEvent;
    private ParticleSystem? ps;
    private Animator? at;
    private bool isStart, isEnd;

    public void SetStartEvent(ScriptFunction? func) => startEvent = func;

    public void SetEndEvent(ScriptFunction? func) => endEvent = func;

    public void Play()
    {
        if (ps.IsAlive())
            ps.Play();
        else
            at.OrNull()?.SetTrigger(TriggerName);
        isStart = false;
        isEnd = false;
    }

    protected override void WhenCreated()
    {
        ps = Object.GetInChildren<ParticleSystem>();
        if (ps == null)
            at = Object.GetInChildren<Animator>();
    }

    protected override void WhenStarted()
    {
        if (ps == null && at == null)
            Enabled = false;
    }

    protected override void EachFrame()
    {
        if (!isStart && (ps.IsAlive() ? ps.IsPlaying : EffectProgress() < 1))
        {
            isStart = true;
            startEvent?.Call(Object);
        }
        // An animator takes its trigger a frame late, and until then may still stand at the end of the last play.
        if (!isEnd && (ps.IsAlive() ? ps.IsStopped : isStart && EffectProgress() > AnimationEnd))
        {
            isEnd = true;
            endEvent?.Call(Object);
        }
    }

    // Null while the animator is in no effect state.
    private float? EffectProgress() => at.OrNull()?.CurrentState(0) is { Tag: TagEffect } state ? (float)state.Time : null;
}

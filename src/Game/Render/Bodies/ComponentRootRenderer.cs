using System.Collections;
using Vyr.Battle.Actors;

namespace Vyr.Rendering;

/// <summary>The renderer of a whole agent. It listens to the agent's actions and runs the fades that follow from them.</summary>
public abstract class ComponentRootRenderer : ComponentRenderer
{
    private const float FadeOutSeconds = 2;

    /// <summary>How long the dead lie before they fade.</summary>
    protected static readonly WaitSeconds Lying = new(1.8f);

    protected Routine? fadeInCoroutine;
    protected Routine? fadeOutCoroutine;

    public virtual bool IsFading => fadeInCoroutine is { IsDone: false } || fadeOutCoroutine is { IsDone: false };

    public override void Activate()
    {
        base.Activate();
        Owner.agentLogicData?.ActionHandler.Add(OnActionHandler);
    }

    public override void Recycle()
    {
        StopRoutine(fadeInCoroutine);
        StopRoutine(fadeOutCoroutine);
        Owner?.agentLogicData?.ActionHandler.Remove(OnActionHandler);
    }

    /// <summary>Starts the fades of death and respawn. Map entities have none.</summary>
    public virtual void OnActionHandler(AgentAction action) { }

    public override void Fadeout(float timeOffs, float invert, float duration)
    {
        Highlight(false);
        base.Fadeout(timeOffs, invert, duration);
    }

    public override void SetSemivisible(bool on)
    {
        if (on == isSemivisible || Renderer == null)
            return;
        if (on)
            Highlight(false);
        base.SetSemivisible(on);
    }

    public override bool Highlight(bool on) => (!on || (Owner.IsAlive && !IsFading)) && SwitchHighlight(on);

    /// <summary>A fade-in that is cut short leaves the default look.</summary>
    public void StopFadeCoroutines()
    {
        if (fadeInCoroutine is { IsDone: false })
            DefaultStatus(Owner.IsAlpha);
        StopRoutine(fadeInCoroutine);
        StopRoutine(fadeOutCoroutine);
    }

    protected void StartFadeIn(float seconds)
    {
        StopFadeCoroutines();
        fadeInCoroutine = StartRoutine(FadeIn(seconds));
    }

    protected void StartDying(IEnumerator death)
    {
        StopFadeCoroutines();
        fadeOutCoroutine = StartRoutine(death);
    }

    protected void FadeAway()
    {
        if (FadeoutMaterial != null)
            Fadeout(-Clock.GameTime, 0, FadeOutSeconds);
    }

    private IEnumerator FadeIn(float seconds)
    {
        Fadeout(-Clock.GameTime, 1, seconds);
        yield return new WaitSeconds(seconds);
        DefaultStatus(Owner.IsAlpha);
    }
}

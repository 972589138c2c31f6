using System.Collections;
using Vyr.Battle.Actors;

namespace Vyr.Rendering;

/// <summary>A boss's body, which fades some time after its death.</summary>
public class ComponentBossRenderer : ComponentRootRenderer
{
    public override void Activate()
    {
        Renderer = Object.GetInChildren<SkinnedRenderer>();
        base.Activate();
        DefaultStatus(false);
    }

    public override void OnActionHandler(AgentAction action)
    {
        if (action is AgentActionDeath)
            StartDying(Die());
        if (action is not AgentActionReborn)
            return;
        StopFadeCoroutines();
        DefaultStatus(false);
    }

    private IEnumerator Die()
    {
        yield return Lying;
        FadeAway();
    }
}

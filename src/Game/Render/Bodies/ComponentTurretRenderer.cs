using System.Collections;
using Vyr.Battle.Actors;

namespace Vyr.Rendering;

/// <summary>A turret's body. Some time after its death it sends the model back to the pool.</summary>
public sealed class ComponentTurretRenderer : ComponentRootRenderer
{
    public BlobShadow? blobShadow;

    public override void Activate()
    {
        Renderer = Object.GetInChildren<SkinnedRenderer>();
        base.Activate();
        DefaultStatus(Owner.IsAlpha);
        blobShadow?.Show(true);
    }

    public override void OnActionHandler(AgentAction action)
    {
        if (action is AgentActionDeath)
            StartDying(Die());
        if (action is not AgentActionReborn)
            return;
        StopFadeCoroutines();
        DefaultStatus(Owner.IsAlpha);
    }

    private IEnumerator Die()
    {
        yield return Lying;
        blobShadow?.Show(false);
        FadeAway();
        (Owner.agentLogicData as Character)?.RecycleModel();
    }
}

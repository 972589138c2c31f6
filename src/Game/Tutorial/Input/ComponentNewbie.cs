// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Vyr.Battle.Actors;

namespace Vyr.Tutorial;

/// <summary>For a hero that a template places in an offline scene: gives it the offline input, and ends its buffs when it dies.</summary>
public sealed class ComponentNewbie : Component
{
    private readonly Subscriptions listeners = new();

    public AgentHuman Owner { get; private set; } = null!;
    public PlayerNewbieInputLogic Logic { get; private set; } = null!;

    protected override void WhenCreated() => Owner = Get<AgentHuman>()!;

    protected override void WhenStarted()
    {
        if (Owner.logicalData is not { } hero)
            return;
        Logic = Object.GetOrAdd<PlayerNewbieInputLogic>();
        Logic.Initialize();
        listeners.Add(hero.ActionHandler, OnHeroAction);
    }

    protected override void WhenDestroyed() => listeners.Clear();

    private void OnHeroAction(AgentAction action)
    {
        if (action is AgentActionDeath)
            Logic.ClearAllBuff();
    }
}

using Vyr.Battle.Actors;

namespace Vyr.Ui;

/// <summary>The page that carries the manager of the floating numbers. It lies on the HP bars' layer and hides with it.</summary>
public sealed class CUIFloatNumber() : HudPage(UIType.Fixed, UIMode.DoNothing, UICollider.Normal, "UI_FloatNumber")
{
    public override void Awake(SceneObject go)
    {
        if (CUIRoot.instance.OrNull()?.HealthBarRoot.OrNull() is { } layer)
            go.SetParent(layer, keepWorld: false);
    }

    public override void Active()
    {
        base.Active();
        FollowHero();
    }

    protected override void registerHeroRelated(BattleHero hero) => ListenToHero(hero.ActionHandler, ActionHandler);

    private static void ActionHandler(AgentAction action)
    {
        if (action is AgentActionReborn)
            FloatEntryManager.Instance.ClearData();
    }
}

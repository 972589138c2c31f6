using Vyr.Battle.Actors;
using Vyr.Lobby;

namespace Vyr.Ui;

/// <summary>What the score pages of room battles and of the tutorial share: the bomb's bar and banner, and the capture areas.</summary>
public abstract partial class BattleInfoPage(string template) : HudPage(UIType.Fixed, UIMode.DoNothing, UICollider.Normal, template)
{
    public override void Awake(SceneObject go)
    {
        FindBombWidgets();
        FindAreaWidgets();
    }

    public override void Active()
    {
        base.Active();
        Listen(Model.instance().ResourceDataInited, refreshResourcesPoints);
        Listen(Model.instance().ChangeCurrentAreaStatus, ChangeResPointStatus);
    }

    public override void Hide()
    {
        base.Hide();
        isBombBarRunning = false;
    }

    protected override void registerHeroRelated(BattleHero hero)
    {
        if (hero.AgentHumanCtrl is not { } agent)
            return;
        ListenToHero(agent.OnTriggerEnterTrigger, handleEnterOccupyArea);
        ListenToHero(agent.OnTriggerLeaveTrigger, handleLeaveOccupyArea);
        ShowAreaAround();
    }
}

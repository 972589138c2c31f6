using Vyr.Battle.Actors;
using Vyr.Tutorial;

namespace Vyr.Ui;

/// <summary>The free-for-alls' page with the local fighter's level, health and experience, and the talent choice.</summary>
public sealed class CUIPlayerInfoPanel() : HudPage(UIType.Fixed, UIMode.DoNothing, UICollider.None, "UI_PlayerInfoPanel")
{
    private CharacterInfoPanelCtrl renderCtrl = null!;

    public override void Awake(SceneObject go)
    {
        renderCtrl = go.Get<CharacterInfoPanelCtrl>()!;
        if (LocalHero is { } hero)
            renderCtrl.InitIOTalent(hero);
        var guide = NewbieBasicData.Instance();
        guide.IoTalentPosition = renderCtrl.TalentPos();
        guide.PlayerInfoPosition = renderCtrl.PlayerInfoPos();
    }

    public override void Active()
    {
        base.Active();
        FollowHero();
    }

    public override void Refresh()
    {
        if (LocalHero is { } hero)
            renderCtrl.refreshHealth(hero);
    }

    protected override void registerHeroRelated(BattleHero hero)
    {
        ListenToHero(hero.ActionHandler, onActionHandler);
        ListenToHero(hero.HPChangeTrigger, renderCtrl.refreshHealth);
        renderCtrl.refreshHealth(hero);
        renderCtrl.refreshIOTalent(hero);
    }

    private void onActionHandler(AgentAction action)
    {
        if (LocalHero is not { } hero)
            return;
        if (action is AgentActionLevelUpdate or AgentActionIOChoiceTalent)
            renderCtrl.refreshIOTalent(hero);
        if (action is not (AgentActionExpUpdate or AgentActionLevelUpdate))
            return;
        renderCtrl.refreshHealth(hero);
        renderCtrl.playerEffect();
    }
}

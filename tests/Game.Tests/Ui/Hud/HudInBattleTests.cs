namespace Vyr.Tests;

/// <summary>What only a real map and a real room can show.</summary>
public sealed class HudInBattleTests
{
    [Fact]
    public void TheBarStandsOverTheHeroAndATappedCardIsSentOnce()
    {
        using var game = WholeGame.InBattle(801101, amend: WholeGame.WithoutBots);
        var hero = WholeGame.Hero;
        var bar = hero.agent!.Get<Health>()!.flyTextBar!;
        var feet = GameCamera.Instance!.MainCamera.WorldToScreen(hero.agent.Position);
        Assert.InRange(UiCamera.For(bar.Layer)!.WorldToScreen(bar.Position).Y - feet.Y, 60, 100);

        // Only the client believes in this level.
        game.Expect("dropped an unexpected InChoiceGrowAltTalent");
        var requests = game.RecordRequests();
        hero.BattleLevel = 2;
        hero.ActionHandler.Dispatch(new AgentActionLevelUpdate());
        game.Run(0.1);
        var card = CUIPage.allPages[nameof(CUIPlayerInfoPanel)].gameObject!.FindDeep("Talent2")!;
        card.Send("OnClick");
        game.Run(0.1);
        card.Send("OnClick");
        game.Run(1);

        var choice = Assert.Single(requests.OfType<InChoiceGrowAltTalent>());
        Assert.Equal((2, 2), (choice.expLv, choice.talentIndex));
    }
}

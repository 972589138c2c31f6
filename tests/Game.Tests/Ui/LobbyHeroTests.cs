namespace Vyr.Tests;

public sealed class LobbyHeroTests
{
    [Fact]
    public void AHeroThatIsSentAwayWhileItShowsOffGoesQuietly()
    {
        using var world = new World();
        var hero = new SceneObject("Hero");
        hero.Add<Animator>().Controller = new("Lobby", """
            layer Move
              state UI_Idle
              state UI_Leisure
                calls UILeisureAnimState
            """);
        var effects = hero.Add<EffectsStatusCtr>();
        World.Run(1);
        effects.Play(UI_EffectType.UI_RoleShow, "");
        World.Run(1);
        Assert.Equal("UI_Leisure", hero.Get<Animator>()!.CurrentState().Name);
        effects.Play(UI_EffectType.UI_RoleIdle, "");
        effects.Play(UI_EffectType.UI_RoleShow, "");
        World.Run(1);
        SceneObject.DestroyNow(hero);
        Assert.False(hero.IsAlive());
    }
}

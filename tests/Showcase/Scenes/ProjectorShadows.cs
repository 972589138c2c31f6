namespace Showcase.Scenes;

/// <summary>The plaza without the sun's shadow map: fighters get their shadows from projectors, or a blob.</summary>
public sealed class ProjectorShadows : IShowcaseScene
{
    public string About => "projector shadows: one each, one for the whole view (falling right), a baked one, and a blob";

    public void Open()
    {
        UiKit.AddPages();
        var player = Arena.Open(Arena.OldHarbour, new(3.5f, 0, 1.5f));
        SceneShadowManager.Instance!.GetBlobShadow(player);
        Arena.SwitchShadowMapOff();
        Squad.Run();

        var forAll = Assets.Find<Template>("Pages/FullViewShadow")!.Instantiate().GetInChildren<FullscreenRawShadowDrawer>()!;
        foreach (var runner in Scene.All<Runner>())
        {
            if (runner.Place % 2 == 0) forAll.AddCaster(AsCaster(runner.Object));
            else AddSingleShadow(runner.Object);
        }
        AddSingleShadow(Fighters.Add(1, false, new(9, 0, -1), 0).Object).Static = true;
    }

    private static SingleShadowRenderer AddSingleShadow(SceneObject fighter)
    {
        var shadow = Assets.Find<Template>("Pages/SingleShadow")!.Instantiate();
        shadow.Get<SingleRawShadowDrawer>()!.Target = AsCaster(fighter);
        return shadow.Get<SingleShadowRenderer>()!;
    }

    /// <summary>Drawers find their casters through the battle's render components.</summary>
    private static SceneObject AsCaster(SceneObject fighter)
    {
        fighter.Add<ComponentSubRenderer>().Renderer = fighter.GetInChildren<SkinnedRenderer>();
        return fighter;
    }
}

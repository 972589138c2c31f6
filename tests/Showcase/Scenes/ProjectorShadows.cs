namespace Showcase.Scenes;

/// <summary>The plaza without the sun's shadow map: fighters get their shadows from projectors, or a blob.</summary>
public sealed class ProjectorShadows : IShowcaseScene
{
    public string About => "projector shadows: one each, one for the whole view (falling right), a baked one, a receiver plane and a blob";

    public void Open()
    {
        UiKit.AddPages();
        ShadowRenderer.ChooseBestRenderFormat();
        var player = Arena.Open(Arena.OldHarbour, new(3.5f, 0, 1.5f));
        SceneShadowManager.Instance!.GetBlobShadow(player);
        Arena.SwitchShadowMapOff();
        Squad.Run();

        var forAll = Assets.Find<Template>("Pages/FullViewShadow")!.Instantiate().GetInChildren<FullscreenRawShadowDrawer>()!;
        foreach (var runner in Scene.All<Runner>())
        {
            if (runner.Place % 2 == 0)
                forAll.AddCaster(AsCaster(runner.Object));
            else
                AddSingleShadow(runner.Object);
        }
        AddBakedShadow(Fighters.Add(1, false, new(9, 0, -1), 0).Object);
        AddReceiverPlane(Fighters.Add(2, false, new(9, 0, 3), 0).Object);
    }

    /// <summary>The fighter turns every two seconds, and only then is its shadow rendered again.</summary>
    private static void AddBakedShadow(SceneObject fighter)
    {
        var shadow = AddSingleShadow(fighter);
        shadow.Static = true;
        var updater = shadow.Object.Add<StaticShadowUpdater>();
        updater.CallEvery(2, 2, () =>
        {
            fighter.Rotate(new(0, 90, 0));
            updater.Refresh(staticShadow: true);
        });
    }

    /// <summary>The plane is sized for a low sun, and shows the blob's material so that its extent can be seen.</summary>
    private static void AddReceiverPlane(SceneObject fighter)
    {
        new SceneObject("Projector settings").Add<ShadowManager>().projectorDir = new(35, 0, 0);
        var plane = new SceneObject("Receiver");
        plane.Add<MeshRenderer>().SharedMaterial = Assets.Find<Material>("Materials/BlobShadow");
        plane.Add<ShadowReceiverMarker>().SetInvert(0);
        plane.Add<ShadowReceiverPlane>().Init(fighter, 2, null);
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

namespace Vyr.Tests;

public sealed class ShadowTests : IDisposable
{
    private readonly World world = new();
    private readonly GameCamera rig = BattleRig.Make();

    public ShadowTests() => Asset.Source = (path, _) => new Template(path, BattleRig.Read(path + ".template"));

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(E_ShadowQuality.Middle, 1024)]
    [InlineData(E_ShadowQuality.High, 2048)]
    public void TheShadowMapCoversTheVisibleGroundWhereverTheCameraGoes(E_ShadowQuality tier, int size)
    {
        Open(tier);
        rig.targetPlayer = new SceneObject("fighter");
        var corners = new Vector3[4];
        for (var frame = 0; frame < 60; frame++)
        {
            rig.targetPlayer.Position += new Vector3(0.5f, 0, -0.2f);
            if (frame == 30)
                rig.MainCamera.SetAspect(2.4f);
            World.Run(1);
            CameraMath.GroundCorners(rig.MainCamera, 0, corners);
            var toMap = Shader.Globals.GetMatrix(ShaderParamIDs._ShadowMatrix);
            Assert.All(corners, corner => Assert.True(Vector3.LessThanAll(Vector3.Abs(Vector3.Transform(corner, toMap)), Vector3.One)));
        }
        Assert.True(Shader.HasGlobalKeyword(FullscreenShadowCamera.ReceiveKeyword));
        Assert.Equal(size, rig.MainCamera.ShadowCamera!.Target!.Width);
    }

    [Fact]
    public void AChangedTierResizesOrEndsTheShadowMap()
    {
        var shadows = Open(E_ShadowQuality.Middle).Object.GetInChildren<FullscreenShadowCamera>()!;
        World.Run(1);
        GameSettings.ShadowQuality = E_ShadowQuality.High;
        shadows.ChangeQulity();
        World.Run(1);
        var map = rig.MainCamera.ShadowCamera!.Target!;
        Assert.Equal(2048, map.Width);

        GameSettings.ShadowQuality = E_ShadowQuality.Low;
        shadows.ChangeQulity();
        World.Run(1);
        Assert.False(map.IsAlive() || Shader.HasGlobalKeyword(FullscreenShadowCamera.ReceiveKeyword));
    }

    [Fact]
    public void ReceiversGrowUnderALowLightAndCanBeStripped()
    {
        new SceneObject("settings").Add<ShadowManager>().projectorDir = new(-30, 0, 0);
        var fighter = new SceneObject("fighter");
        var plane = new SceneObject("plane").Add<MeshRenderer>();
        plane.SharedMaterial = new(Shader.Plain);
        plane.Object.Add<ShadowReceiverPlane>().Init(fighter, shadowScale: 2, hook: null);
        BattleRig.AssertNear(new(3.464f, 3.464f, 1), plane.Object.LocalScale);

        plane.Object.Add<ShadowReceiverMarker>().SetInvert(1);
        Assert.Equal(1, plane.Material.GetFloat("_Invert"));
        fighter.Add<NoMotionVectors>().GetChildren();
        Assert.Null(plane.Get<ShadowReceiverMarker>());
    }

    [Fact]
    public void TheLowestTierHasBlobsThatLieFlatWhoeverHadThemBefore()
    {
        var manager = Open(E_ShadowQuality.Low);
        World.Run(1);
        Assert.False(Shader.HasGlobalKeyword(FullscreenShadowCamera.ReceiveKeyword));

        var fallen = new SceneObject("fallen");
        var blob = manager.GetBlobShadow(fallen)!;
        fallen.Euler = new(70, 0, 0);
        manager.Return(blob);
        Assert.Same(blob, manager.GetBlobShadow(new SceneObject("next") { Position = new(3, 0, 4) }));
        BattleRig.AssertNear(new(3, 0.05f, 4), blob.Object.Position);
        BattleRig.AssertNear(Mathx.Up, Vector3.Abs(blob.Object.Forward));

        manager.Clear();
        Assert.Null(manager.GetBlobShadow(fallen));
    }

    [Theory]
    [InlineData(0.05f, 3, 255, 0)]
    [InlineData(1.5f, 3, 64, 4 / 3f)]
    [InlineData(3, 5, 36, 1.5f)]
    [InlineData(6, 7, 20, 1.5f)]
    public void BlurWeightsAddUpToOne(float size, int taps, int middle, float firstOffset)
    {
        var (weight, offset, tap) = ShadowRenderer.GetBlurParam(size);
        Assert.Equal(taps, tap);
        Assert.Equal(middle / 255f, weight.X, 1e-5f);
        Assert.Equal(1, weight.X + 2 * (weight.Y + weight.Z + weight.W), 1e-5f);
        Assert.Equal(firstOffset, offset.X, 1e-5f);
        Assert.True(float.IsFinite(offset.Length()));
    }

    [Fact]
    public void SingleShadowsKeepTheirTexturesApartAndRestWhenUnseenOrBaked()
    {
        var shared = new Material(Shader.Plain);
        var seen = SingleShadow(shared, Vector3.Zero);
        var unseen = SingleShadow(shared, new(60, 0, 0));
        var baked = SingleShadow(shared, Vector3.Zero);
        baked.Static = true;
        World.Run(3);

        Assert.All([seen, unseen, baked], shadow =>
            Assert.Same(shadow.ShadowTexture, shadow.Get<Projector>()!.SharedMaterial!.GetTexture("_ShadowTex")));
        Assert.Equal((true, false), (seen.Get<Projector>()!.Enabled, unseen.Get<Projector>()!.Enabled));
        Assert.False(baked.Enabled);
        Assert.False(baked.Get<RawShadowDrawer>()!.Enabled);
        Assert.True(baked.Get<Projector>()!.Enabled);

        baked.Object.Add<StaticShadowUpdater>().Refresh(staticShadow: true);
        Assert.True(baked.Enabled && baked.Get<RawShadowDrawer>()!.Enabled);
        World.Run(1);
        Assert.False(baked.Enabled);

        SceneObject.DestroyNow(unseen.Object);
        Assert.True(shared.IsAlive());
    }

    [Fact]
    public void DrawersRecordPlainSectionsFirstAndStopAtASilhouette()
    {
        var cutOut = new Shader("cut out", "");
        var body = new SceneObject("body").Add<MeshRenderer>();
        body.SharedMaterials =
            [Tagged("Hair", "Transparent"), Tagged("Body", "Opaque"), Tagged("Occlusion_Mask", "Opaque"), Tagged("Cape", "Opaque")];
        body.Object.Add<ComponentSubRenderer>().Renderer = body;
        var drawer = SingleShadow(new(Shader.Plain), Vector3.Zero).Get<SingleRawShadowDrawer>()!;
        drawer.ShadowMaterial = new(Shader.Plain);
        drawer.ReplacementShaders = [new() { renderType = "Transparent", shader = cutOut }];
        drawer.Target = body.Object;
        body.Object.Position = new(1, 0, 2);
        World.Run(1);

        Assert.Equal([(1, Shader.Plain), (0, cutOut)], drawer.Commands.Select(command => (command.Section, command.Material.Shader)));
        BattleRig.AssertNear(body.Object.Position, drawer.Object.Position);

        static Material Tagged(string name, string renderType)
        {
            var material = new Material(Shader.Plain) { Name = name };
            material.SetTag("RenderType", renderType);
            return material;
        }
    }

    private static SceneShadowManager Open(E_ShadowQuality tier)
    {
        GameSettings.ShadowQuality = tier;
        var manager = BattleRig.Instantiate("Battle/ShadowManager");
        manager.Children[0].Euler = new(54, 128, 0);
        return manager.Get<SceneShadowManager>()!;
    }

    private static SingleShadowRenderer SingleShadow(Material material, Vector3 at)
    {
        var light = new SceneObject("shadow") { Position = at, Euler = new(60, 0, 0) };
        light.Add<Projector>().SharedMaterial = material;
        var shadow = light.Add<SingleShadowRenderer>();
        light.Add<SingleRawShadowDrawer>();
        return shadow;
    }
}

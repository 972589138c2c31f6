namespace Vyr.Tests;

public sealed class AssetTests : IDisposable
{
    private readonly Bundles bundles = new();
    private readonly LoggedLines log = [];

    public void Dispose()
    {
        log.Dispose();
        bundles.Dispose();
    }

    [Fact]
    [Logs("============ load path is null =============")]
    public void ReferencesDecideWhenABundleGoes()
    {
        bundles.Add("Ui/Page", "text", "page", "ui/art", "ui/font").Add("Ui/Art", "text", "art").Add("Ui/Font", "text", "font").Finish();
        Assert.False(Asset.GetReady());
        for (var i = 0; i < 3; i++)
            Assert.Equal("page", Asset.Load<TextAsset>("Ui/Page.bytes")?.Text);
        Assert.Null(Asset.Load("ui/page"));
        Assert.Null(Asset.Load<Texture>("Ui/Page"));
        Assert.False(Bundles.IsLoaded("config/asseturl"));
        Assert.True(AssetManager.GetLoadedAssetBundle("Android")!.dontDestroy);

        Asset.Load("Ui/Art");
        Asset.Unload("Ui/Page");
        Assert.True(Bundles.IsLoaded("ui/page"));
        Assert.True(Bundles.IsLoaded("ui/art"));
        Assert.False(Bundles.IsLoaded("ui/font"));
        Asset.Unload("Ui/Page");
        Asset.Unload("Ui/Page");
        Asset.Unload("Ui/Page"); // the fourth load asked for a texture
        Assert.False(Bundles.IsLoaded("ui/page"));
        Assert.Empty(log);

        Asset.Load("");
        Assert.Equal(["============ load path is null ============="], log);
    }

    [Fact]
    public void PinnedBundlesOutliveSceneChangesWithWhatTheyNeed()
    {
        bundles.Add("A", "text", "a", "art").Add("B", "text", "b", "art").Add("C", "text", "c").Add("Art", "text", "art").Finish();
        var a = Asset.Load("A", true);
        Asset.Load("B", true);
        var c = Asset.Load("C");
        Asset.Unload("A");
        Asset.UnloadAllAssetBundles();
        Assert.True(a.IsAlive());
        Assert.False(c.IsAlive());

        Asset.Unload("B", true);
        Asset.UnloadAllAssetBundles();
        Assert.True(Bundles.IsLoaded("a"));
        Assert.False(Bundles.IsLoaded("b"));
        Assert.True(Bundles.IsLoaded("art"));
        Asset.Load("A", false);
        Asset.UnloadAllAssetBundles();
        Assert.Equal((false, false), (Bundles.IsLoaded("a"), Bundles.IsLoaded("art")));

        Asset.Load("C");
        Asset.Unload("C", false);
        Assert.True(AssetManager.GetLoadedAssetBundle("c")!.dontDestroy);
        Asset.Destroy();
        Assert.Equal((false, false), (Asset.ready, Bundles.IsLoaded("c")));
        Assert.NotNull(Asset.Load("C"));
    }

    [Fact]
    [Logs("No such content file", "is damaged", "Decrypt or Load AssetBundle")]
    public void PatchedContentComesBeforeInstalledContentAndBadFilesGiveNothing()
    {
        bundles.Add("Fx", "text", "first").Add("Bad", "text", "", "fx").Finish();
        bundles.Write("second/fx", "text", "Fx", "second");
        bundles.Write("packaged/Android/fx", "text", "Fx", "packaged");
        foreach (var place in new[] { "first", "second", "packaged/Android" })
        {
            Assert.Equal(place.Split('/')[0], Asset.Load<TextAsset>("Fx")?.Text);
            Asset.Unload("Fx");
            File.Delete($"{bundles.Root}/{place}/fx");
        }
        Assert.Empty(log);
        Assert.Null(Asset.Load("Fx"));

        bundles.Write("first/fx", "text", "Fx", "first");
        File.WriteAllBytes(bundles.Root + "/first/bad", XXTEA.EncryptAsset("nonsense, but well encrypted"u8, AppConst.ENCRYPTKEY));
        log.Clear();
        Assert.Null(Asset.Load("Bad"));
        Assert.Equal([$"Decrypt or Load AssetBundle: {bundles.Root}/first/bad Failed!"], log);
        Assert.False(Bundles.IsLoaded("fx"));
        bundles.Write("first/bad", "text", "Bad", "mended");
        Assert.Equal("mended", Asset.Load<TextAsset>("Bad")?.Text);
        Assert.True(Bundles.IsLoaded("fx"));
    }

    [Fact]
    public void TheWantedVariantOfABundleIsTaken()
    {
        bundles.Add("Page", "text", "", "ui").Add("ui.hd", "text", "").Add("ui.sd", "text", "").Finish();
        Asset.Initialize();
        Assert.Equal(("ui.hd", "page"), (AssetManager.RemapVariantName("ui"), AssetManager.RemapVariantName("page")));
        AssetManager.ActiveVariants = ["sd", "hd"];
        Asset.Load("Page");
        AssetManager.ActiveVariants = [];
        Assert.True(Bundles.IsLoaded("ui.sd"));
    }

    [Fact]
    [Logs("Load ParticleFx ID 8 is Null")]
    public void CopiesLieBelowTheirParentAsTheTemplateHasThem()
    {
        bundles.Add("Fx/Lamp", "template", "object Lamp\n  position 1 2 3\n  scale 2 2 2\n  use Fx/Bulb\n", "fx/bulb")
            .Add("Fx/Bulb", "template", "object Bulb\n").Add("Ui/Ok", "template", "object Ok\n  Button\n")
                .Add("Model/Fx/7", "template", "object Fx\n  exParticleFX\n").Add("Model/Fx/8", "template", "object Fx\n").Finish();
        var parent = new SceneObject("Parent") { LocalPosition = new(9, 9, 9) };
        var lamp = Asset.Instantiate("Fx/Lamp", parent)!;
        Assert.Equal("/Parent/Lamp", lamp.Path);
        Assert.Equal(new Vector3(1, 2, 3), lamp.LocalPosition);
        Assert.Equal(new Vector3(2), lamp.LocalScale);

        parent.SetActive(false);
        parent.Layer = 5;
        var button = Asset.Instantiate("Ui/Ok", parent)!;
        Assert.Equal(("/Parent/Ok", 5), (button.Path, button.Layer));
        Assert.NotNull(button.Get<TouchArea>()); // the button made it when it was created

        // A template that outlived its bundle reloads the assets that it refers to.
        var template = Asset.Load<Template>("Fx/Lamp")!;
        Asset.UnloadAllAssetBundles();
        Assert.False(Bundles.IsLoaded("fx/bulb"));
        Assert.Equal("/Lamp(Clone)/Bulb", template.Instantiate().Children[0].Path);

        var kept = Asset.Instantiate<SceneObject>("Fx/Lamp", true)!;
        Asset.UnloadAllAssetBundles();
        Assert.Equal("Lamp(Clone)", kept.Name);
        Assert.True(kept.SurvivesSceneLoads);
        Assert.True(Bundles.IsLoaded("fx/bulb"));
        Assert.Null(Asset.Instantiate("Fx/None", parent));

        Assert.NotNull(AssetLoader.LoadParticleFX("7"));
        Assert.Null(AssetLoader.LoadParticleFX("8"));
        Assert.Equal(["Load ParticleFx ID 8 is Null!"], log);
    }

    [Fact]
    public void DeferredUnloadsWaitForTheEndOfTheFrame()
    {
        bundles.Add("A", "text", "a").Finish();
        Asset.Load("A");
        AssetManager.AddPendingUnloadAssetbundle("A");
        Assert.True(Bundles.IsLoaded("a"));
        World.Run(1);
        Assert.False(Bundles.IsLoaded("a"));
    }
}

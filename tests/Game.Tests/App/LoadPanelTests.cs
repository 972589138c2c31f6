/*
 * Checks the loading bar, its picture and the back button in a running client. The tests share one
 * installed game, but each starts a run of its own and first waits for a question or the login
 * screen, so that startup no longer moves the bar.
 */
using Vyr.Desktop;

namespace Vyr.Tests;

public sealed class LoadPanelTests(GameInstall game) : IClassFixture<GameInstall>
{
    /// <summary>
    /// Has no behaviour of its own, so Progress is only what the test sets.
    /// </summary>
    private sealed class Place : NScene;

    [Fact]
    public void TheBarFollowsASceneUntilThatIsReady()
    {
        // Without storage the start halts at a question, before other pictures are loaded.
        using var run = new GameRun(game, Lack.StorageForGood);
        run.Until(() => GameRun.Question != null);
        var (panel, bar) = (LoadPanel.instance!, GameRun.Bar);
        Assert.Same(Assets.TryFind<Texture>("Loading"), bar.bg.Picture); // there is no other one yet
        var scene = new SceneObject("Scene").Add<Place>();
        scene.Progress = 42;
        panel.SetOwner(scene);
        // The bar shows 0.01 until a frame reads the scene's progress, where 42 of 100 becomes
        // 0.42.
        Assert.Equal((0.01f, ""), (bar.progressBar.Value, bar.content.Text));
        World.Run(1);
        Assert.Equal(0.42f, bar.progressBar.Value);

        // A finished scene lets go of the bar. If it still drove it, the next frame would
        // overwrite 0.5 with 1.
        scene.Progress = 100;
        panel.SetProgress(0.5f, "Tables");
        panel.SetResume("3 MB");
        World.Run(1);
        Assert.Equal(0.5f, bar.progressBar.Value);
        Assert.Equal("Tables", bar.content.Text);
        Assert.Equal("3 MB", bar.resume.Text);
        panel.EndProgress();
        Assert.Equal(("", false), (bar.resume.Text, bar.Object.ActiveSelf));

        panel.RefreshVersion();
        Assert.Equal("1.11.1.1", panel.version.Text);
        panel.CloseVersion();
        Assert.False(panel.version.Object.ActiveSelf);
    }

    [Fact]
    public void ThePictureChangesOnlyWhenTheBarAppears()
    {
        using var run = new GameRun(game);
        run.Until(() => GameRun.IsAtLogin);
        var fifth = Show(5);
        Assert.Same(fifth, Show(5));
        // The picture on show must survive this; its bundle goes only when another picture takes
        // its place.
        Asset.UnloadAllAssetBundles();
        Assert.True(fifth.IsAlive());
        Assert.NotSame(fifth, Show(6));
        Assert.Equal(["textures/ui/loading_6"], AssetManager.LoadedBundles.Where(name => name.StartsWith("textures/ui/loading_")));

        static Texture Show(int number)
        {
            var bar = GameRun.Bar;
            bar.RandomMin = number;
            // The upper end is excluded, so the random choice has one possible result: 5 and 6
            // always give 5.
            bar.RandomMax = number + 1;
            bar.StartProgress("");
            bar.EndProgress();
            return bar.bg.Picture!;
        }
    }

    [Fact]
    public void TheBackButtonClosesWhatLiesOnTop()
    {
        using var run = new GameRun(game);
        run.Until(() => GameRun.IsAtLogin);
        // Counts the calls that the back button passes on to the scripts.
        LuaClient.GetMainState()!.Run("Closed = 0 function close_order_ui() Closed = Closed + 1 end", "test");
        PopupM.ShowMessageDialog("Hello");
        run.Until(() => GameRun.Message != null);
        PressBack();
        run.Until(() => GameRun.Message == null);
        Assert.Equal(0, Closed());
        PressBack();
        Assert.Equal(1, Closed());

        // Any function will do, as it only has to be set. During a guide the back button asks
        // whether to quit and leaves the scripts alone.
        GuideM.curGuiding = LuaClient.GetMainState()!.FindFunction("close_order_ui");
        PressBack();
        run.Until(() => GameRun.Question != null);
        Assert.Equal(Language.GetValue("Popup_08"), GameRun.Question);
        run.Press("ConfirmBtn_2");
        run.Until(() => Host.WantsToQuit);
        Assert.Equal(1, Closed());

        static int Closed() => LuaClient.GetMainState()!.Find<int>("Closed");

        // Press and release come before the frames; the press is noticed all the same.
        static void PressBack()
        {
            InputFeed.Press(Key.Escape);
            InputFeed.Release(Key.Escape);
            World.Run(2);
        }
    }
}

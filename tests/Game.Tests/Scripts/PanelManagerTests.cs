namespace Vyr.Tests;

public sealed class PanelManagerTests : IDisposable
{
    private const string Shop = "UIs/Shop";

    private readonly ScriptWorld world = new();
    private readonly PanelManager manager = new SceneObject("Manager").Add<PanelManager>();

    public PanelManagerTests()
    {
        world.Start("function made(object) print('made ' .. object.Name) end function done() print 'done' end");
        manager.InitPanel();
        Asset.Source = (path, _) => path == Shop ? new Template("Shop", "object Shop\n  position 5 0 0") : null;
        _ = GameRoot.Instance; // has much to say when it comes to be
        world.Log.Clear();
    }

    public void Dispose()
    {
        manager.InitPanel();
        Asset.Source = null;
        world.Dispose();
    }

    private QuorBehaviour Add(string name)
    {
        var panel = new SceneObject(name).Add<QuorBehaviour>();
        panel.ClosePanel();
        manager.AddPanel(name, panel);
        return panel;
    }

    [Fact]
    public void WithoutPanelsThereIsNoLastOne()
    {
        manager.ShowLastPanel();

        Assert.True(manager.CheckHasPanel());
        Assert.Null(manager.GetLastPanelName());
        Assert.False(manager.CheckPanel("A"));
    }

    [Fact]
    public void TheLastPanelIsTheOneShownLast()
    {
        var (a, b) = (Add("A"), Add("B"));
        Add("A");
        Assert.Equal("B", manager.GetLastPanelName());

        manager.ShowExistPanel("A");
        Assert.Equal("A", manager.GetLastPanelName());
        Assert.True(a.Object.ActiveSelf);
        Assert.False(b.Object.ActiveSelf);

        manager.RemovePanel("A");
        Assert.True(manager.CheckLastFrameName("B"));
    }

    [Fact]
    public void OpeningAPanelKeepsTheOrder()
    {
        var b = Add("B");
        Add("C");

        manager.OpenPanel("B");
        Assert.True(b.Object.ActiveSelf);
        Assert.True(manager.CheckLastFrameName("C"));

        manager.CloseAllPanel();
        Assert.False(b.Object.ActiveSelf);
    }

    [Fact]
    public void APanelThatDiedWithItsSceneGoesWhenItIsMet()
    {
        var (b, c) = (Add("B"), Add("C"));
        SceneObject.DestroyNow(c.Object);

        manager.ShowLastPanel();
        Assert.Equal("B", manager.GetLastPanelName());
        Assert.False(b.Object.ActiveSelf, "The one before it was shown in its place.");

        manager.ClosePanel("C");
        Assert.Equal(["没有找到 C 该窗口!"], world.Log);
    }

    [Fact]
    public void ADestroyedPanelLeavesItsObject()
    {
        var panel = Add("A");

        manager.DestroyPanel("A");
        World.Run(1);

        Assert.False(panel.IsAlive());
        Assert.True(panel.Object.IsAlive());
        Assert.False(manager.CheckPanel("A"));
    }

    [Fact]
    public void WithoutARootNoPanelIsMade()
    {
        manager.CreatePanel(Shop, ScriptWorld.Scripts.FindFunction("made"));

        Assert.Equal([Shop + "找不到UI根节点"], world.Log);
    }

    [Fact]
    public void APanelIsMadeBelowTheRootAndThenAnnounced()
    {
        var (made, done) = (ScriptWorld.Scripts.FindFunction("made"), ScriptWorld.Scripts.FindFunction("done"));
        var root = new SceneObject("BattleUI Root");

        manager.CreatePanel("UIs/Nothing", made);
        manager.LoadPanel(Shop, null, made, done);

        Assert.Equal(["made Shop", "done"], world.Log);
        Assert.Equal(new(5, 0, 0), Assert.Single(root.Children).LocalPosition);
    }

    [Fact]
    public void TheNextScenesRootTakesTheNextPanels()
    {
        var root = new SceneObject("BattleUI Root");
        manager.CreatePanel(Shop, null);
        SceneObject.DestroyNow(root);
        var lobby = new SceneObject("UI Root");

        manager.CreatePanel(Shop, null);

        Assert.Single(lobby.Children);
    }
}

namespace Vyr.Tests;

public sealed class PanelManagerTests : IDisposable
{
    private readonly ScriptWorld world = new();
    private readonly PanelManager manager = new SceneObject("Manager").Add<PanelManager>();

    public PanelManagerTests()
    {
        world.Start("function made(object) print('made ' .. object.Name) end function done() print 'done' end");
        manager.InitPanel();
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
    public void TheLastPanelIsTheOneShownLast()
    {
        Assert.Equal((true, null, false), (manager.CheckHasPanel(), manager.GetLastPanelName(), manager.CheckPanel("A")));
        manager.ShowLastPanel();

        var (a, b, c) = (Add("A"), Add("B"), Add("C"));
        Add("A");
        manager.ShowExistPanel("A");
        Assert.Equal(("A", true, false), (manager.GetLastPanelName(), a.Object.ActiveSelf, b.Object.ActiveSelf));
        manager.RemovePanel("A");
        Assert.True(manager.CheckLastFrameName("C"));
        manager.OpenPanel("B");
        Assert.True(b.Object.ActiveSelf && manager.CheckLastFrameName("C"));
        manager.CloseAllPanel();
        Assert.False(b.Object.ActiveSelf);

        // A panel that died with its scene goes when it is met, and the one before it is not tried.
        SceneObject.DestroyNow(c.Object);
        manager.ShowLastPanel();
        Assert.Equal(("B", false), (manager.GetLastPanelName(), b.Object.ActiveSelf));
        manager.ClosePanel("C");
        Assert.Equal(["没有找到 C 该窗口!"], world.Log);

        manager.DestroyPanel("B");
        World.Run(1);
        Assert.Equal((true, false, true), (b.Object.IsAlive(), b.IsAlive(), manager.CheckHasPanel()));
    }

    [Fact]
    public void PanelsAreMadeBelowTheRootOfTheScene()
    {
        Asset.Source = (path, _) => path == "UIs/Shop" ? new Template("Shop", "object Shop\n  position 5 0 0") : null;
        var (made, done) = (ScriptWorld.Scripts.FindFunction("made"), ScriptWorld.Scripts.FindFunction("done"));
        manager.CreatePanel("UIs/Shop", made);
        Assert.Equal(["UIs/Shop找不到UI根节点"], world.Log);
        world.Log.Clear();

        var root = new SceneObject("BattleUI Root");
        manager.CreatePanel("UIs/Nothing", made);
        manager.LoadPanel("UIs/Shop", null, made, done);
        Assert.Equal(["made Shop", "done"], world.Log);
        Assert.Equal(new(5, 0, 0), Assert.Single(root.Children).LocalPosition);

        SceneObject.DestroyNow(root);
        var lobby = new SceneObject("UI Root");
        manager.CreatePanel("UIs/Shop", null);
        Assert.Single(lobby.Children);
    }
}

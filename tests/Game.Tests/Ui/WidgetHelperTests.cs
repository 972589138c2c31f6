namespace Vyr.Tests;

public sealed class WidgetHelperTests : IDisposable
{
    private readonly UiWorld world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void GreyIsTakenOffAsItWasPutOn()
    {
        var button = Assets.Find<Template>("UIs/Common/Button")!.Instantiate(LoadPanel.instance!.Object);
        var sprite = button.Get<Sprite>()!;
        var label = button.Find("Label")!.Get<Label>()!;
        sprite.Color = new(0.5f, 0.8f, 0.3f, 0.6f);
        label.Color = Color.White;
        var press = button.Get<Button>()!;
        World.Run(1);

        button.Send("OnHover", true);
        Gray.StartGray(press, true);
        Gray.StartGray(press, false);
        World.Run(1);
        button.Send("OnHover", false);
        World.Run(1);
        Assert.Equal((new(0, 0.8f, 0.3f, 0.6f), new Color(0.2f, 0.2f, 0.2f, 1)), (sprite.Color, label.Color));
        Assert.False(press.IsUsable);

        Gray.StopGray(press);
        Assert.Equal(new(0.5f, 0.8f, 0.3f, 0.6f), sprite.Color);
        Assert.Equal(Color.White, label.Color);
        Assert.True(press.IsUsable);
        Gray.StopGray(press);
        Assert.Empty(world.Lines);
    }

    [Fact]
    public void RowsAreUsedAgainBeforeNewOnesAreMade()
    {
        var root = new SceneObject("Grid");
        var template = new SceneObject("Row") { LocalPosition = new(1, 2, 3) };
        template.SetActive(false);
        foreach (var count in (int[])[2, 5, 3])
        {
            var free = GridTools.GetCanUseItemList(root);
            for (var i = 0; i < count; i++)
                Assert.True(GridTools.GetNewItemObj(free, root, template)!.ActiveSelf);
            GridTools.UnActiveUnuseItem(free);
            Assert.Equal(count, root.Children.Count(row => row.ActiveSelf));
        }
        Assert.Equal(5, root.ChildCount);
        Assert.Equal("Row", root.Children[4].Name);
        Assert.Equal(new Vector3(1, 2, 3), root.Children[4].LocalPosition);
        GridTools.RemoveAllItem(root);
        Assert.Equal(5, root.ChildCount);
        World.Run(1);
        Assert.Equal(0, root.ChildCount);
    }

    [Fact]
    public void TheWaitSignKeepsItsFirstRequest()
    {
        LoadingUI.Close();
        LoadingUI.Show("one", 0, null);
        LoadingUI.Show("two", 1, null);
        var sign = LoadingUI.instance!;
        Assert.Equal("one", sign.contentLabel!.Text);
        Assert.False(sign.mask!.ActiveSelf);
        Assert.Equal(LoadPanel.instance!.Object, sign.Object.Parent);
        Assert.True(sign.isLoading);
        LoadingUI.Close();
        LoadingUI.Close();
        Assert.Equal((100000f, false), (sign.Object.LocalPosition.X, sign.isLoading));

        // It goes with the panel that it lies on, and comes back elsewhere.
        var panel = new SceneObject("Panel");
        LoadingUI.Show("", LoadingUI.UICollider.None, panel);
        Assert.Equal(panel, sign.Object.Parent);
        Assert.Equal(Vector3.Zero, sign.Object.LocalPosition);
        Assert.True(sign.mask.ActiveSelf);
        SceneObject.DestroyNow(panel);
        LoadingUI.Show();
        Assert.True(LoadingUI.instance!.isLoading && LoadingUI.instance != sign);
        Assert.Empty(world.Lines);
    }

    [Fact]
    public void ScriptsCanDestroyTheWaitSign()
    {
        LoadingUI.Show();
        using var scripts = new ScriptState();
        scripts.Register("", typeof(LoadingUI));
        scripts.Run("LoadingUI.instance:Destroy()", "test");
        Assert.Null(LoadingUI.instance);
    }
}

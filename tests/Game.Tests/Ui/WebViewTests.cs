namespace Vyr.Tests;

public sealed class WebViewTests : IDisposable
{
    private readonly UiWorld world = new();
    private readonly Action<string> browser = Device.Browser;
    private readonly List<string> opened = [];

    public WebViewTests()
    {
        Device.Browser = opened.Add;
        UiRoot.Create(layer: SceneLayer.UI);
    }

    public void Dispose()
    {
        Device.Browser = browser;
        world.Dispose();
    }

    private static (bool, bool) Usable => (WebViewUI.instance!.goBackBtn!.IsUsable, WebViewUI.instance.forwardBtn!.IsUsable);

    private static void Press(string button)
    {
        UiWorld.Press(WebViewUI.instance!.Object, "Bar/" + button);
        World.Run(2);
    }

    [Fact]
    public void PagesHaveAHistoryUntilTheBarIsClosed()
    {
        WebViewUI.ShowFrame("");
        Assert.Null(WebViewUI.instance);
        WebViewUI.ShowFrame("https://a.example/1");
        WebViewUI.ShowFrame("https://a.example/2");
        World.Run(2);
        Assert.Equal((true, false), Usable);
        Press("Back");
        Assert.Equal((false, true), Usable);
        Press("Forward");
        Press("Reload");
        Assert.Equal(["1", "2", "1", "2", "2"], opened.Select(page => page[^1..]));

        var told = 0;
        WebViewUI.onCloseFrameCallback = () => told++;
        InputFeed.Press(Key.Escape); // the phone's back button
        World.Run(1);
        Assert.Equal((null, null, 1), (WebViewUI.instance, InAppWeb.instance, told));
        Assert.False(InAppWeb.CanGoBack());
        WebViewUI.onCloseFrameCallback = null;
    }

    [Theory]
    [InlineData("file:///etc/passwd")]
    [InlineData("javascript:alert(1)")]
    [InlineData("calc.exe")]
    public void OnlyWebPagesAreOpened(string url)
    {
        InAppWeb.Open(url);
        World.Run(2);
        Assert.Empty(opened);
        Assert.Contains(world.Lines, line => line.StartsWith("Something wrong in webview loading: "));
    }
}

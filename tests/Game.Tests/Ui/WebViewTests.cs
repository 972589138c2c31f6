namespace Vyr.Tests;

public sealed class WebViewTests : IDisposable
{
    private readonly UiWorld world = new();
    private readonly Browser browser = new();
    private readonly IWebBrowser before = WebView.Browser;

    public WebViewTests()
    {
        WebView.Browser = browser;
        UiRoot.Create(layer: SceneLayer.UI);
    }

    public void Dispose()
    {
        WebView.Browser = before;
        InAppWeb.OnCloseCallback = InAppWeb.onLoadCompleteCallback = WebViewUI.onCloseFrameCallback = null;
        world.Dispose();
    }

    /// <summary>Answers when the test wants it to.</summary>
    private sealed class Browser : IWebBrowser
    {
        public readonly List<string> Orders = [];
        public WebView? View;
        public int Hidden;

        public void Load(WebView view, string url)
        {
            View = view;
            Orders.Add(url);
        }

        public void Reload(WebView view) => Orders.Add("reload");
        public void GoBack(WebView view) => Orders.Add("back");
        public void GoForward(WebView view) => Orders.Add("forward");
        public void Show(WebView view) { }
        public void Hide(WebView view) => Hidden++;
        public void Answer(string error = "") => View!.Finish(error == "", error);
    }

    private static (bool, bool) Usable => (WebViewUI.instance!.goBackBtn!.IsUsable, WebViewUI.instance.forwardBtn!.IsUsable);
    private static string Notice => WebViewUI.instance!.notice!.Text;

    private void Press(string button)
    {
        UiWorld.Press(WebViewUI.instance!.Object, "Bar/" + button);
        World.Run(1);
        if (WebViewUI.instance.IsAlive())
            browser.Answer();
        World.Run(1);
    }

    private void Open(string url)
    {
        WebViewUI.ShowFrame(url);
        browser.Answer();
        World.Run(1);
    }

    [Fact]
    public void PagesHaveAHistoryUntilTheBarIsClosed()
    {
        WebViewUI.ShowFrame("");
        Assert.Null(WebViewUI.instance);
        Open("https://a.example/1");
        Assert.Equal((false, false), Usable);
        browser.View!.Follow("https://a.example/2", canGoBack: true, canGoForward: true);
        Assert.Equal((true, true), Usable);
        Press("Back");
        Press("Forward");
        Press("Reload");
        Assert.Equal(["https://a.example/1", "back", "forward", "reload"], browser.Orders);

        var told = 0;
        WebViewUI.onCloseFrameCallback = () => told++;
        InputFeed.Press(Key.Escape); // the phone's back button
        World.Run(1);
        Assert.Null(WebViewUI.instance);
        Assert.Null(InAppWeb.instance);
        Assert.Equal(1, told);
        Assert.Equal(1, browser.Hidden);
        Open("https://a.example/3");
        Assert.Equal((false, false), Usable);
        Press("Close");
        Assert.Null(InAppWeb.instance);
        Assert.Equal(1, told);
        Assert.Equal(2, browser.Hidden);
    }

    [Fact]
    public void ThePageLeavesRoomForTheBarAlsoWhenTheWindowGrows()
    {
        var (width, height) = (Screen.Width, Screen.Height);
        (Screen.Width, Screen.Height) = (1280, 720);
        Open("https://a.example/1");
        Assert.Equal(new(0, 53, 1280, 667), browser.View!.Area);
        (Screen.Width, Screen.Height) = (1920, 1080);
        Assert.Equal(80, browser.View.Area.Y, 0.5f);
        (Screen.Width, Screen.Height) = (width, height);
    }

    [Fact]
    public void TheBarSaysHowThePageFares()
    {
        WebViewUI.ShowFrame("https://a.example/[b]");
        Assert.Equal(("Loading...", "https://a.example/[b]"), (Notice, WebViewUI.instance!.address!.PlainText));
        browser.Answer("no network");
        Assert.Equal(Language.GetValue("PopupPanelUI_34"), Notice);
        Assert.Contains("Something wrong in webview loading: no network", world.Lines);
        InAppWeb.Reload();
        browser.Answer();
        Assert.Equal(Language.GetValue("PopupPanelUI_33"), Notice);
    }

    [Fact]
    public void AViewWithABarOfItsOwnTellsWhenThePlayerClosesIt()
    {
        var told = 0;
        InAppWeb.OnCloseCallback = () => told++;
        InAppWeb.Open("https://a.example/1", new(1, 2, 3, 4), true);
        World.Run(1);
        var close = Scene.Find("WebViewToolbarUI")!.Find("Bar/Close")!;
        close.Send("OnClick");
        World.Run(1);
        Assert.Equal(1, told);
        Assert.False(close.IsAlive());
        Assert.Null(InAppWeb.instance);
    }

    [Fact]
    public void APageThatComesAfterItWasClosedStaysAway()
    {
        InAppWeb.Open("https://a.example/1");
        InputFeed.Press(Key.Escape);
        World.Run(1);
        browser.Answer();
        Assert.False(browser.View!.IsShown);
    }

    [Fact]
    public void ThePageReportsMessagesKeysAndHowThePhoneIsHeld()
    {
        InAppWeb.Open("https://a.example/1");
        List<object?> heard = [];
        var view = browser.View!;
        view.MessageReceived += (_, message) => heard.AddRange([message.Path, message.Args["name"], message.Args["x"]]);
        view.KeyPressed += (_, key) => heard.Add(key);
        view.Turned += (_, orientation) => new((float)orientation, 0, 0, 0);
        view.Receive("VYR://friends/add?name=Ann%20%26+B&x");
        Assert.Equal("https://a.example/1", view.Url);
        InputFeed.Press(Key.A);
        World.Run(1);
        Assert.Equal(["friends/add", "Ann & B", "", Key.A], heard);

        var width = Screen.Width;
        var height = Screen.Height;
        Screen.Width = height;
        Screen.Height = width;
        World.Run(1);
        Screen.Width = width;
        Screen.Height = height;
        Assert.Equal((float)ScreenOrientation.Portrait, view.Insets.Top);
    }

    [Theory]
    [InlineData("file:///etc/passwd")]
    [InlineData("javascript:alert(1)")]
    [InlineData("calc.exe")]
    [InlineData("https://a.example/")] // and there is no browser
    public void WhatTheSystemDoesNotOpenIsNotSaidToBeOpen(string url)
    {
        WebView.Browser = new SystemBrowser();
        var systems = Device.Browser;
        var opened = "";
        Device.Browser = page =>
        {
            opened = page;
            return false;
        };
        WebViewUI.ShowFrame(url);
        World.Run(2);
        Device.Browser = systems;
        Assert.Equal((url.StartsWith("http") ? url : "", Language.GetValue("PopupPanelUI_34")), (opened, Notice));
        Assert.Contains(world.Lines, line => line.StartsWith("Something wrong in webview loading: "));
    }
}

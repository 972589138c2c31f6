using Vyr.App;

namespace Vyr.Ui;

/// <summary>Pixels between a page and the edges of the screen.</summary>
public readonly record struct PageInsets(float Top, float Left, float Bottom, float Right);

/// <summary>
/// A web view over the game: its place and its events. An <see cref="IWebBrowser"/> shows the pages, and keeps their history.
/// </summary>
public sealed class WebView : Component
{
    private WebViewUI? bar;
    private ScreenOrientation orientation;
    private PageInsets insets;
    private int heightOfInsets;
    private Rect shownArea;

    public static IWebBrowser Browser { get; set; } = new SystemBrowser();

    /// <summary>Raised with whether the page loaded, and the error if not.</summary>
    public event Action<WebView, bool, string>? Loaded;

    /// <summary>Raised when the screen's orientation changes; the handler returns the new insets.</summary>
    public event Func<WebView, ScreenOrientation, PageInsets>? Turned;
    public event Action<WebView, WebMessage>? MessageReceived;
    public event Action<WebView, Key>? KeyPressed;

    /// <summary>Raised when the player closes the page with the phone's back button or the view's own bar.</summary>
    public event Action? Closed;

    /// <summary>Raised when the address or the loading state changes.</summary>
    public event Action? Changed;

    /// <summary>In pixels of the screen as it is when they are set.</summary>
    public PageInsets Insets
    {
        get => insets;
        set => (insets, heightOfInsets) = (value, Screen.Height);
    }

    /// <summary>
    /// The page's place in pixels, from the upper left corner. The insets leave room for the interface, which grows and shrinks with the
    /// window.
    /// </summary>
    public Rect Area
    {
        get
        {
            var scale = (float)Screen.Height / Math.Max(heightOfInsets, 1);
            var (left, right, bottom) = (insets.Left * scale, insets.Right * scale, insets.Bottom * scale);
            var top = Math.Max(insets.Top * scale, HasToolBar ? WebViewUI.BarHeight : 0);
            return new(left, top, Screen.Width - left - right, Screen.Height - top - bottom);
        }
    }

    /// <summary>Adds a toolbar, for callers that have no screen of their own around the page.</summary>
    public bool HasToolBar { get; set; }

    /// <summary>Shown while the page loads.</summary>
    public string LoadingText { get; set; } = "";

    public string Url { get; private set; } = "";
    public bool IsShown { get; private set; }
    public bool IsLoading { get; private set; }
    public bool HasFailed { get; private set; }
    public bool CanGoBack { get; private set; }
    public bool CanGoForward { get; private set; }

    public void Load(string url)
    {
        Url = url;
        Begin();
        Browser.Load(this, url);
    }

    public void Reload()
    {
        if (HasFailed)
        {
            // There is no page that could be loaded again.
            Load(Url);
        }
        else if (Url != "")
        {
            Begin();
            Browser.Reload(this);
        }
    }

    public void GoBack()
    {
        if (CanGoBack)
            Browser.GoBack(this);
    }

    public void GoForward()
    {
        if (CanGoForward)
            Browser.GoForward(this);
    }

    // What the browser reports

    public void Begin()
    {
        IsLoading = true;
        HasFailed = false;
        Changed?.Invoke();
    }

    /// <summary>The page has another address now, or another place in the history.</summary>
    public void Follow(string url, bool canGoBack, bool canGoForward)
    {
        (Url, CanGoBack, CanGoForward) = (url, canGoBack, canGoForward);
        Changed?.Invoke();
    }

    public void Finish(bool success, string errorMessage)
    {
        // The view was closed while the page loaded.
        if (!IsShown)
            return;
        IsLoading = false;
        HasFailed = !success;
        Changed?.Invoke();
        Loaded?.Invoke(this, success, errorMessage);
    }

    /// <summary>The page navigates to an address that is none of the web's. It may be a message to the game.</summary>
    public void Receive(string url)
    {
        if (WebMessage.Read(url) is { } message)
            MessageReceived?.Invoke(this, message);
    }

    // On the screen

    public void Show()
    {
        IsShown = true;
        orientation = CurrentOrientation;
        shownArea = Area;
        if (HasToolBar && !bar.IsAlive())
            bar = WebViewUI.Make(this);
        bar.OrNull()?.Object.SetActive(HasToolBar);
        Browser.Show(this);
    }

    /// <summary>False when there is no page to close.</summary>
    public bool GoAway()
    {
        if (!IsShown)
            return false;
        Hide();
        Closed?.Invoke();
        SceneObject.DestroyNow(bar.OrNull()?.Object);
        return true;
    }

    private void Hide()
    {
        if (IsShown)
            Browser.Hide(this);
        IsShown = false;
    }

    private static ScreenOrientation CurrentOrientation =>
        Screen.Width < Screen.Height ? ScreenOrientation.Portrait : ScreenOrientation.LandscapeLeft;

    protected override void EachFrame()
    {
        if (!IsShown)
            return;
        if (CurrentOrientation != orientation)
            insets = Turned?.Invoke(this, CurrentOrientation) ?? insets;
        if (!Area.Equals(shownArea))
            Show();
        if (Input.AnyWentDown)
            KeyPressed?.Invoke(this, Input.FirstDown);
    }

    protected override void WhenDestroyed()
    {
        Hide();
        SceneObject.DestroyNow(bar.OrNull()?.Object);
    }
}

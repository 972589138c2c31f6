using Vyr.App;

namespace Vyr.Ui;

/// <summary>Pixels between a page and the edges of the screen.</summary>
public readonly record struct PageInsets(float Top, float Left, float Bottom, float Right);

/// <summary>
/// A web view over the game: its insets, history and events. An <see cref="IWebBrowser"/> shows the pages.
/// </summary>
public sealed class WebView : Component
{
    private readonly List<string> pages = [];
    private int current = -1;
    private WebViewUI? bar;
    private ScreenOrientation orientation;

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

    public PageInsets Insets { get; set; }

    /// <summary>Adds a toolbar, for callers that have no screen of their own around the page.</summary>
    public bool HasToolBar { get; set; }

    /// <summary>Shown while the page loads.</summary>
    public string LoadingText { get; set; } = "";

    public string Url => current >= 0 ? pages[current] : "";
    public bool IsShown { get; private set; }
    public bool IsLoading { get; private set; }
    public bool HasFailed { get; private set; }
    public bool CanGoBack => current > 0;
    public bool CanGoForward => current < pages.Count - 1;

    public void Load(string url)
    {
        Remember(url);
        Reload();
    }

    private void Remember(string url)
    {
        pages.RemoveRange(current + 1, pages.Count - current - 1);
        pages.Add(url);
        current = pages.Count - 1;
    }

    public void GoBack() => Step(-1);
    public void GoForward() => Step(1);

    private void Step(int by)
    {
        if (current + by < 0 || current + by >= pages.Count)
            return;
        current += by;
        Reload();
    }

    public void Reload()
    {
        if (current < 0)
            return;
        IsLoading = true;
        HasFailed = false;
        Browser.Load(this, Url);
        Changed?.Invoke();
    }

    // What the browser reports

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

    /// <summary>The page navigates to another address. False when that address is a message to the game.</summary>
    public bool Follow(string url)
    {
        if (WebMessage.Read(url) is { } message)
        {
            MessageReceived?.Invoke(this, message);
            return false;
        }
        Remember(url);
        IsLoading = true;
        Changed?.Invoke();
        return true;
    }

    // On the screen

    public void Show()
    {
        IsShown = true;
        orientation = CurrentOrientation;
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
        {
            Insets = Turned?.Invoke(this, CurrentOrientation) ?? Insets;
            Show();
        }
        if (Input.AnyWentDown)
            KeyPressed?.Invoke(this, Input.FirstDown);
    }

    protected override void WhenDestroyed()
    {
        Hide();
        SceneObject.DestroyNow(bar.OrNull()?.Object);
    }
}

using Vyr.App;

namespace Vyr.Ui;

/// <summary>Shows the pages of a <see cref="WebView"/>, and tells it what becomes of them. It never does so inside a call.</summary>
public interface IWebBrowser
{
    void Load(WebView view, string url);
    void Reload(WebView view);
    void GoBack(WebView view);
    void GoForward(WebView view);

    /// <summary>Lays the page over the game, in the view's <see cref="WebView.Area"/>. Again whenever that changes.</summary>
    void Show(WebView view);

    /// <summary>Takes the page away, with its cache and its cookies.</summary>
    void Hide(WebView view);
}

/// <summary>
/// The system's default browser. Pages open in its own window, so there is nothing to show or hide, and it reports no navigation.
/// </summary>
public sealed class SystemBrowser : IWebBrowser
{
    public void Load(WebView view, string url)
    {
        var isOpen = Device.OpenPage(url);
        view.CallLater(0, () => view.Finish(isOpen, isOpen ? "" : $"the system does not open '{url}'"));
    }

    public void Reload(WebView view) => Load(view, view.Url);
    public void GoBack(WebView view) { }
    public void GoForward(WebView view) { }
    public void Show(WebView view) { }
    public void Hide(WebView view) { }
}

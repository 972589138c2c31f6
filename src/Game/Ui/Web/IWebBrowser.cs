using Vyr.App;

namespace Vyr.Ui;

/// <summary>
/// Shows the pages of a <see cref="WebView"/>. It reports through <see cref="WebView.Finish"/>, and calls
/// <see cref="WebView.Follow"/> before it follows a link.
/// </summary>
public interface IWebBrowser
{
    /// <summary>Completes asynchronously, never inside the call.</summary>
    void Load(WebView view, string url);

    /// <summary>Lays the page over the game, as far as the view's insets leave room.</summary>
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

    public void Show(WebView view) { }
    public void Hide(WebView view) { }
}

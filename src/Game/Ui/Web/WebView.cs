namespace Vyr;

/// <summary>
/// Stands for the browser that a phone has built in. Pages open in the system's own one, which the player knows and trusts;
/// here is what the client needs of them: where they lie, their history, and word of how they fare.
/// </summary>
public sealed class WebView : Component
{
    private readonly List<string> pages = [];
    private int current = -1;

    /// <summary>Whether the page came up, and if not, why.</summary>
    public event Action<WebView, bool, string>? Loaded;

    /// <summary>By the player, with the phone's back button.</summary>
    public event Action? Closed;

    public string Url => current >= 0 ? pages[current] : "";

    /// <summary>Pixels between the page and the edges of the screen.</summary>
    public (float Top, float Left, float Bottom, float Right) Insets { get; set; }

    public bool IsShown { get; private set; }
    public bool CanGoBack => current > 0;
    public bool CanGoForward => current < pages.Count - 1;

    public void Load(string url)
    {
        pages.RemoveRange(current + 1, pages.Count - current - 1);
        pages.Add(url);
        current = pages.Count - 1;
        Reload();
    }

    public void Show() => IsShown = true;

    public void GoBack() => Step(-1);
    public void GoForward() => Step(1);

    private void Step(int by)
    {
        if (current + by < 0 || current + by >= pages.Count) return;
        current += by;
        Reload();
    }

    public void Reload()
    {
        var isOpen = Device.OpenPage(Url);
        // An answer never comes inside the question.
        CallLater(0, () => Loaded?.Invoke(this, isOpen, isOpen ? "" : "this is no web page"));
    }

    /// <summary>The phone's back button. False when there is no page to close.</summary>
    public bool GoAway()
    {
        if (!IsShown) return false;
        IsShown = false;
        Closed?.Invoke();
        return true;
    }
}

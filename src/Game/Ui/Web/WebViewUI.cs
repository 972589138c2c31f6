namespace Vyr;

/// <summary>The bar above a web page: back, forward, reload, close.</summary>
public sealed class WebViewUI : Component
{
    public Button? goBackBtn, forwardBtn, refreshBtn, closeBtn;

    /// <summary>Which page it is, and where it can be seen.</summary>
    public Label? address, notice;

    public static WebViewUI? instance { get; private set; }

    /// <summary>After the page has closed itself.</summary>
    public static Action? onCloseFrameCallback { get; set; }

    public static void ShowFrame(string url) => ShowFullScreen(url);

    /// <summary>The bar is 80 of 1080 lines high.</summary>
    public static void ShowFullScreen(string url) => _ShowFrame(url, "UIs/Popup/WebViewToolbarUI", new(Screen.Height * 80 / 1080, 0, 0, 0));

    public static void _ShowFrame(string url, string path, Rect rect)
    {
        if (string.IsNullOrEmpty(url)) return;
        if (instance.IsAlive()) instance.Object.SetActive(true);
        else if (Scene.Find("UI Root") is not { } root || (instance = Asset.Instantiate(path, root)?.Get<WebViewUI>()) == null) return;
        else instance.Object.SetLayer(root.Layer);
        InAppWeb.OnCloseCallback = WhenClosed;
        InAppWeb.onLoadCompleteCallback = WhenLoaded;
        InAppWeb.Open(url, rect, false);
        instance.ShowAddress();
    }

    public static void CloseFrame() => SceneObject.DestroyNow(instance.OrNull()?.Object);

    private static void WhenClosed()
    {
        CloseFrame();
        onCloseFrameCallback?.Invoke();
    }

    private static void WhenLoaded()
    {
        if (!instance.IsAlive()) return;
        SetUsable(instance.goBackBtn, InAppWeb.CanGoBack());
        SetUsable(instance.forwardBtn, InAppWeb.CanGoForward());
        instance.ShowAddress();

        static void SetUsable(Button? button, bool isUsable)
        {
            if (!button.IsAlive()) return;
            if (isUsable) Gray.StopGray(button);
            else Gray.StartGray(button, true);
        }
    }

    private void ShowAddress()
    {
        if (address.IsAlive()) address.Text = RichText.Escape(InAppWeb.instance.OrNull()?.Url ?? "");
    }

    protected override void WhenStarted()
    {
        Prepare(goBackBtn, "PopupPanelUI_29", OnGoBack);
        Prepare(forwardBtn, "PopupPanelUI_30", OnGoForward);
        Prepare(refreshBtn, "PopupPanelUI_31", OnReload);
        Prepare(closeBtn, "PopupPanelUI_32", OnCloseFrame);
        if (notice.IsAlive()) notice.Text = Language.GetValue("PopupPanelUI_33");

        static void Prepare(Button? button, string text, Action<SceneObject> act)
        {
            if (!button.IsAlive()) return;
            if (button.Object.GetInChildren<Label>(includeInactive: true) is { } label) label.Text = Language.GetValue(text);
            UiEvents.Of(button.Object).Click.Add(act);
        }
    }

    public void OnGoBack(SceneObject go) => InAppWeb.GoBack();
    public void OnGoForward(SceneObject go) => InAppWeb.GoForward();
    public void OnReload(SceneObject go) => InAppWeb.Reload();
    public void OnCloseFrame(SceneObject go) => SceneObject.DestroyNow(Object);

    protected override void WhenDestroyed()
    {
        InAppWeb.HideWeb();
        if (instance == this) instance = null;
    }
}

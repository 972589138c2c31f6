using Vyr.Content;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>The bar above a web page: back, forward, reload, close.</summary>
public sealed class WebViewUI : Component
{
    private const string Bar = "UIs/Popup/WebViewToolbarUI";

    public Button? goBackBtn, forwardBtn, refreshBtn, closeBtn;

    /// <summary>The page's address, and a note on its loading state.</summary>
    public Label? address, notice;

    private WebView? web;

    internal static int BarHeight => Screen.Height * 80 / 1080;

    public static WebViewUI? instance { get; private set; }

    /// <summary>Runs after the player has closed the page.</summary>
    public static Action? onCloseFrameCallback { get; set; }

    public static void ShowFrame(string url) => ShowFullScreen(url);

    public static void ShowFullScreen(string url) => _ShowFrame(url, Bar, new(BarHeight, 0, 0, 0));

    public static void _ShowFrame(string url, string path, Rect rect)
    {
        if (string.IsNullOrEmpty(url))
            return;
        if (instance.IsAlive())
            instance.Object.SetActive(true);
        else if ((instance = Make(path)) == null)
            return;
        InAppWeb.OnCloseCallback = WhenClosed;
        InAppWeb.onLoadCompleteCallback = WhenLoaded;
        InAppWeb.Open(url, rect, false);
        instance.Watch(InAppWeb.instance!);
    }

    private static WebViewUI? Make(string path)
    {
        var root = UI.Root;
        if (Asset.Instantiate(path, root) is not { } bar)
            return null;
        bar.SetLayer(root.Layer);
        return bar.Get<WebViewUI>();
    }

    /// <summary>A view's own toolbar; its close button closes the page.</summary>
    internal static WebViewUI? Make(WebView view)
    {
        var bar = Make(Bar);
        bar?.Watch(view);
        return bar;
    }

    public static void CloseFrame() => SceneObject.DestroyNow(instance.OrNull()?.Object);

    private static void WhenClosed()
    {
        CloseFrame();
        onCloseFrameCallback?.Invoke();
    }

    private static void WhenLoaded() => instance.OrNull()?.ShowPage();

    private void Watch(WebView view)
    {
        if (web != view)
            view.Changed += ShowPage;
        web = view;
        ShowPage();
    }

    private void ShowPage()
    {
        if (web is not { } view || !Object.IsAlive())
            return;
        SetUsable(goBackBtn, view.CanGoBack);
        SetUsable(forwardBtn, view.CanGoForward);
        if (address.IsAlive())
            address.Text = RichText.Escape(view.Url);
        if (notice.IsAlive())
            notice.Text = view.IsLoading ? view.LoadingText : Language.GetValue(view.HasFailed ? "PopupPanelUI_34" : "PopupPanelUI_33");

        static void SetUsable(Button? button, bool isUsable)
        {
            if (!button.IsAlive())
                return;
            Gray.SetGray(button, !isUsable);
            if (button.Get<Widget>() is { } ground)
                ground.Alpha = isUsable ? 1 : 0.5f;
        }
    }

    protected override void WhenStarted()
    {
        Prepare(goBackBtn, "PopupPanelUI_29", OnGoBack);
        Prepare(forwardBtn, "PopupPanelUI_30", OnGoForward);
        Prepare(refreshBtn, "PopupPanelUI_31", OnReload);
        Prepare(closeBtn, "PopupPanelUI_32", OnCloseFrame);

        static void Prepare(Button? button, string text, Action<SceneObject> act)
        {
            if (!button.IsAlive())
                return;
            if (button.Object.GetInChildren<Label>(includeInactive: true) is { } label)
                label.Text = Language.GetValue(text);
            UiEvents.Of(button.Object).Click.Add(act);
        }
    }

    public void OnGoBack(SceneObject go) => InAppWeb.GoBack();
    public void OnGoForward(SceneObject go) => InAppWeb.GoForward();
    public void OnReload(SceneObject go) => InAppWeb.Reload();

    public void OnCloseFrame(SceneObject go)
    {
        if (instance != this)
            web.OrNull()?.GoAway();
        else
            SceneObject.DestroyNow(Object);
    }

    protected override void WhenDestroyed()
    {
        InAppWeb.HideWeb();
        if (instance == this)
            instance = null;
    }
}

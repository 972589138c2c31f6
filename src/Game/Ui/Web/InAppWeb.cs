using Vyr.App;

namespace Vyr.Ui;

/// <summary>The one web view of the whole program, on an object that outlives scenes.</summary>
public sealed class InAppWeb : Component
{
    private static Rect rect;

    public static SceneObject? go { get; private set; }

    /// <summary>Runs when the player closes the page, not after <see cref="HideWeb"/>.</summary>
    public static Action? OnCloseCallback { get; set; }
    public static Action? onLoadCompleteCallback { get; set; }
    public static WebView? instance { get; set; }

    public static void Create()
    {
        if (!go.IsAlive())
        {
            go = new SceneObject("WebView") { SurvivesSceneLoads = true };
            go.Add<InAppWeb>();
        }
        Ready();
    }

    private static WebView Ready()
    {
        if (instance.IsAlive())
            return instance;
        instance = go!.GetOrAdd<WebView>();
        instance.LoadingText = "Loading...";
        instance.Loaded += OnLoadComplete;
        instance.Turned += InsetsForScreenOreitation;
        instance.MessageReceived += OnReceivedMessage;
        instance.KeyPressed += OnReceivedKeyCode;
        instance.Closed += OnCloseWebView;
        return instance;
    }

    public static void Open(string url) => Open(url, new(10, 10, 10, 10), false);

    /// <summary>The four numbers are the pixels above, to the left, below and to the right.</summary>
    public static void Open(string url, Rect size, bool toolBar)
    {
        Create();
        rect = size;
        var web = Ready();
        web.HasToolBar = toolBar && !WebViewUI.instance.IsAlive();
        web.Insets = Insets;
        web.Load(url);
        web.Show();
    }

    private static PageInsets Insets => new(rect.X, rect.Y, rect.Width, rect.Height);

    // What the view reports

    /// <summary>The insets are the same in every orientation.</summary>
    private static PageInsets InsetsForScreenOreitation(WebView webView, ScreenOrientation orientation) => Insets;

    private static void OnLoadComplete(WebView webView, bool success, string errorMessage)
    {
        if (!success)
        {
            EngineLog.Warn("Something wrong in webview loading: " + errorMessage);
            return;
        }
        webView.Show();
        onLoadCompleteCallback?.Invoke();
    }

    /// <summary>Ignored on purpose: pages are untrusted and must not command the game.</summary>
    private static void OnReceivedMessage(WebView webView, WebMessage message) { }

    /// <summary>Ignored on purpose: keys pressed over a page are not meant for the game.</summary>
    private static void OnReceivedKeyCode(WebView webView, Key keyCode) { }

    private static void OnCloseWebView() => OnCloseCallback?.Invoke();

    // For screens with their own navigation buttons

    public static bool CanGoBack() => instance.OrNull()?.CanGoBack == true;
    public static bool CanGoForward() => instance.OrNull()?.CanGoForward == true;
    public static void GoBack() => instance.OrNull()?.GoBack();
    public static void GoForward() => instance.OrNull()?.GoForward();
    public static void Reload() => instance.OrNull()?.Reload();

    /// <summary>Destroys the view with its history.</summary>
    public static void HideWeb()
    {
        var web = instance.OrNull();
        instance = null;
        SceneObject.DestroyNow(web);
    }
}

using System.Diagnostics;
using Vyr.App;
using Vyr.Ui;

namespace Vyr.Desktop;

/// <summary>
/// Shows pages in the game's window, in a process that lives from the first page until the view is hidden. Where WebKitGTK isn't installed,
/// the system's browser opens them.
/// </summary>
internal sealed class PageBrowser : IWebBrowser
{
    private const string SessionFolder = "XDG_RUNTIME_DIR";

    private readonly SystemBrowser substitute = new();

    /// <summary>
    /// WebKit leaves small files in the session's folder, which a desktop deletes at the end. Without one they would stay in the player's
    /// cache for good.
    /// </summary>
    private readonly string ownSession = Path.Combine(Device.PersistentDataPath, "page-session");

    private Process? process;
    private bool hasWorked;

    /// <summary>WebKitGTK isn't installed, or this system doesn't let it lock its pages in.</summary>
    private bool isUnavailable;

    public PageBrowser() => FileUtilEx.DeleteDirectory(ownSession);

    public void Load(WebView view, string url)
    {
        if (isUnavailable || !Device.IsPage(url))
        {
            substitute.Load(view, url);
            return;
        }
        if (process == null)
        {
            Start(view);
            Show(view);
        }
        Order("load " + new Uri(url).AbsoluteUri);
    }

    public void Reload(WebView view) => Order("reload");
    public void GoBack(WebView view) => Order("back");
    public void GoForward(WebView view) => Order("forward");

    public void Show(WebView view)
    {
        var area = view.Area;
        Order($"place {(int)area.X} {(int)area.Y} {(int)area.Width} {(int)area.Height}");
    }

    public void Hide(WebView view) => End();

    private void Start(WebView view)
    {
        // Started by "dotnet Vyr.Desktop.dll" or as a program of its own.
        var program = Environment.ProcessPath!;
        string[] assembly = Path.GetFileName(program) == "dotnet" ? [typeof(PageWindow).Assembly.Location] : [];
        var start = new ProcessStartInfo(program, [.. assembly, PageWindow.Argument, GameWindow.SystemNumber.ToString()])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment =
            {
                ["GDK_BACKEND"] = "x11", // Also on Wayland, where the game's window is one of X11's.
                ["SNAP"] = null, // The terminals of some editors set it, and WebKit would take itself for locked in already.
            },
        };
        if (!Directory.Exists(Environment.GetEnvironmentVariable(SessionFolder)))
            start.Environment[SessionFolder] = ownSession;
        hasWorked = false;
        var started = process = Process.Start(start)!;
        started.OutputDataReceived += (_, e) => MainThread.Post(() =>
        {
            if (process == started)
                Hear(view, e.Data);
        });
        started.ErrorDataReceived += (_, e) =>
        {
            if (!string.IsNullOrEmpty(e.Data))
                EngineLog.Info("Web page: " + e.Data);
        };
        started.BeginOutputReadLine();
        started.BeginErrorReadLine();
    }

    private void Order(string order)
    {
        try
        {
            process?.StandardInput.WriteLine(order);
        }
        catch (IOException)
        {
            // It has just ended, which Hear is about to learn.
        }
    }

    /// <summary>Without its input the process ends.</summary>
    private void End()
    {
        process?.StandardInput.Dispose();
        process = null;
    }

    /// <param name="report">Null when the process has ended by itself.</param>
    private void Hear(WebView view, string? report)
    {
        switch (report?.Split(' ', 2))
        {
            case null: Replace(view); break;
            // WebKit's own processes may write lines, too.
            case ["at", var place] when place.Split(' ', 3) is [var back, var forward, var url]:
                view.Follow(url, canGoBack: back == "1", canGoForward: forward == "1");
                break;
            case ["loading"]:
                hasWorked = true;
                view.Begin();
                break;
            case ["loaded"]: view.Finish(true, ""); break;
            case ["failed", var error]: view.Finish(false, error); break;
            case ["message", var text]: view.Receive(text); break;
            case ["full-screen"]: GameWindow.ToggleFullScreen(); break;
            case ["close"]: view.GoAway(); break;
        }
    }

    private void Replace(WebView view)
    {
        isUnavailable = !hasWorked;
        End();
        view.Follow(view.Url, canGoBack: false, canGoForward: false);
        if (isUnavailable)
            Load(view, view.Url);
        else
            view.Finish(false, "the page has crashed");
    }
}

using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.InteropServices;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;
using Vyr.Desktop;

namespace Vyr.Tests;

/// <summary>Real pages, drawn by a process of their own in a window that nobody sees.</summary>
public sealed class WebPageTests : IDisposable
{
    private const int BarHeight = 55;

    private readonly World world = new();
    private readonly IWebBrowser before = WebView.Browser;
    private readonly WebApplication site;
    private readonly ConcurrentQueue<string> requests = [];
    private readonly List<string> failures = [];
    private volatile bool isLate = true;

    public WebPageTests()
    {
        GameWindow.Open(new() { IsHidden = true, VSync = false });
        WebView.Browser = new PageBrowser();
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        site = builder.Build();
        site.Urls.Add("http://127.0.0.1:0");
        site.Run(Answer);
        site.StartAsync().Wait();
    }

    public void Dispose()
    {
        world.Dispose();
        WebView.Browser = before;
        GameWindow.Close();
        site.StopAsync().Wait();
    }

    /// <summary>Pages report what they see by what they ask for.</summary>
    private Task Answer(HttpContext context)
    {
        var path = context.Request.Path.Value!;
        requests.Enqueue(path + context.Request.QueryString + context.Request.Headers.Cookie);
        if (path == "/late" && isLate)
            context.Abort();
        if (path == "/download")
            context.Response.Headers.ContentDisposition = "attachment";
        if (path is not ("/" or "/next" or "/tries"))
            return Task.CompletedTask;
        context.Response.Headers.SetCookie = "seen=yes; Max-Age=9999";
        context.Response.ContentType = "text/html";
        return context.Response.WriteAsync(path == "/tries" ? Tries : Draws);
    }

    private const string Draws =
        """
        <script>
        let pictures = 0
        function draw() {
            if (++pictures == 10) fetch(`/drawn?${innerWidth}x${innerHeight}`)
            requestAnimationFrame(draw)
        }
        draw()
        </script>
        """;

    private const string Tries =
        """
        <iframe src="file:///etc/hostname" onload="fetch('/frame?' + (frames[0].document?.body?.innerText ?? ''))"></iframe>
        <script>
        window.onload = async () => {
            const permission = await new Promise(done => navigator.geolocation.getCurrentPosition(() => done('granted'), () => done('refused')))
            await fetch('/place?' + permission)
            await fetch('/window?' + open('/next'))
            location = '/download'
            setTimeout(() => location = 'file:///etc/hostname', 500)
            setTimeout(() => location.hash = 'x'.repeat(1e6), 700)
            setTimeout(() => fetch('/stays'), 1000)
        }
        </script>
        """;

    private WebView Open(string path)
    {
        var view = new SceneObject("Page").Add<WebView>();
        view.Insets = new(BarHeight, 0, 0, 0);
        view.Loaded += (_, success, error) =>
        {
            if (!success)
                failures.Add(error);
        };
        view.Load(site.Urls.First() + path);
        view.Show();
        return view;
    }

    private void Until(Func<bool> reached)
    {
        for (var waited = 0; !reached(); waited++)
        {
            Assert.True(waited < 3000, string.Join("\n", requests.Concat(failures)));
            World.Run(1);
            Thread.Sleep(10);
        }
    }

    private void Until(string request) => Until(() => requests.Contains(request));

    [NeedsWebKitFact]
    public void APageIsDrawnBelowTheBarAndForgottenWithItsHistory()
    {
        var view = Open("/");
        Until($"/drawn?{Screen.Width}x{Screen.Height - BarHeight}seen=yes");
        Until(() => !view.IsLoading);
        Assert.False(view.CanGoBack);
        view.Load(site.Urls.First() + "/next");
        Until(() => view.CanGoBack && !view.IsLoading);
        view.GoBack();
        Until(() => view.CanGoForward && view.Url.EndsWith('/'));

        SceneObject.DestroyNow(view.Object);
        requests.Clear();
        Open("/");
        Until("/");
    }

    [NeedsWebKitFact]
    public void APageThatDoesNotComeIsAskedForAgain()
    {
        var view = Open("/late");
        Until(() => view.HasFailed);
        Assert.Equal("/late", new Uri(view.Url).AbsolutePath);
        isLate = false;
        view.Reload();
        Until(() => !view.IsLoading);
        Assert.False(view.HasFailed);
    }

    [NeedsWebKitFact]
    public void APageReachesNothingButTheWeb()
    {
        var view = Open("/tries");
        Until("/staysseen=yes");
        Until(() => view.Url.Contains('#'));
        Assert.Equal("/tries", new Uri(view.Url).AbsolutePath);
        Assert.InRange(view.Url.Length, 1000, 10_000);
        Assert.Equal(["/tries", "/place?refusedseen=yes", "/window?nullseen=yes", "/downloadseen=yes", "/staysseen=yes"], requests);
    }
}

/// <summary>The library is optional, because it is large, and it shows nothing where it can't lock its pages in.</summary>
public sealed class NeedsWebKitFactAttribute : FactAttribute
{
    private static readonly string? Obstacle = FindObstacle();

    public NeedsWebKitFactAttribute() => Skip = Obstacle;

    private static string? FindObstacle()
    {
        if (!NativeLibrary.TryLoad("libwebkit2gtk-4.1.so.0", out _))
            return "libwebkit2gtk-4.1-0 isn't installed";
        using var cage = Process.Start("bwrap", "--ro-bind / / --unshare-pid true");
        cage.WaitForExit();
        return cage.ExitCode == 0 ? null : "This system lets no program lock another in";
    }
}

/*
 * Drives the download manager frame by frame against scripted server replies. The constructor
 * points the download address at a test host, and the Carrier stands in between, recording each
 * download request and answering it from a queue that Answer and Respond fill. Replies arrive
 * asynchronously, so RunUntil alternates frames with short sleeps until a condition holds.
 * Teardown stops the downloads first, then gives the web handler back and removes the device's
 * folder.
 */
using System.Net;

namespace Vyr.Tests;

public sealed class DownloadTests : IDisposable
{
    private readonly Bundles device = new();
    private readonly LoggedLines log = [];
    private readonly Carrier carrier = new();
    private readonly DownloadManager downloads;

    public DownloadTests()
    {
        Platform.Clear();
        Assets.Add("Urls", new TextAsset("Urls", """
            {"downloadPersistentUrls": {"Android": "$(PersistentDataPath)/first/"},
             "downloadUrls": {"Android": "http://content.test/token/$(Platform)"}}
            """));
        downloads = new SceneObject("Services").Add<DownloadManager>();
    }

    public void Dispose()
    {
        downloads.StopAll();
        carrier.Dispose();
        log.Dispose();
        device.Dispose();
    }

    private void Answer(string text, HttpStatusCode status = HttpStatusCode.OK) =>
        carrier.Answers.Enqueue(() => new(status) { Content = new StringContent(text) });

    /// <summary>
    /// A download that hangs fails the test after 10,000 rounds instead of blocking it. The sleep
    /// gives pending tasks time to finish between frames.
    /// </summary>
    private static void RunUntil(Func<bool> isOver)
    {
        for (var waits = 0; !isOver(); waits++)
        {
            Assert.True(waits < 10_000, "It never ends");
            Host.Frame(0.001);
            Thread.Sleep(1);
        }
    }

    [Fact]
    public void DownloadsRunByPriorityOneAfterTheOther()
    {
        foreach (var (name, priority) in new[] { ("a", 0), ("b", 5), ("c", 5), ("d", 1) })
            downloads.StartDownload(name, null, priority);
        // Answers go out in the order of the requests, so the number tells which request got
        // which. Priorities 5, 5, 1 and 0 make the order b, c, d, a, with b before c because it
        // was queued first, and a receives "answer 4".
        for (var i = 1; i <= 4; i++)
            Answer("answer " + i);
        // The full address means the same download as plain "a": it adds no fifth request, and its
        // priority of 9 doesn't move a to the front.
        downloads.StartDownload("http://content.test/token/Android/a", null, 9); // the same one
        RunUntil(() => downloads.GetWWW("a") != null);
        Assert.Equal(["/Android/b ", "/Android/c ", "/Android/d ", "/Android/a "], carrier.Asked);
        downloads.StopAll();
        Assert.Equal("answer 4", Asset.GetWWW("http://content.test/token/Android/a")?.GetWWW()?.Text);
        Assert.False(Asset.IsDownloading("a"));
        downloads.DisposeWWW("a");
        Assert.Null(Asset.GetWWW("a"));
    }

    [Fact]
    public void TheDevelopersTestDownloadIsReleasedOnceItIsDone()
    {
        device.Finish();
        Answer("a level");
        new SceneObject("probe").Add<AssetBundleUnitTest>().TEST();
        // The count keeps the wait from ending before the request has gone out.
        RunUntil(() => carrier.Asked.Count > 0 && !Asset.IsDownloading("scene/level_810000"));
        World.Run(2);
        Assert.Equal(["/Android/scene/level_810000 "], carrier.Asked);
        Assert.Null(Asset.GetWWW("scene/level_810000"));
    }

    [Fact]
    [Logs("The caller fails, too")]
    public void AFailingDownloadIsTriedFourTimes()
    {
        var calls = 0;
        for (var i = 0; i < 4; i++)
            Answer("gone", HttpStatusCode.Gone);
        // The callback throws on purpose. It must still run just once for the four tries, and the
        // error that is kept must be the server's.
        var request = downloads.StartDownload("x", null, null, _ =>
        {
            calls++;
            throw new InvalidOperationException("The caller fails, too");
        });
        RunUntil(() => Asset.GetDownloadError("x") != null);
        Assert.Equal(4, request.triedTimes);
        Assert.Equal(4, carrier.Asked.Count);
        Assert.Equal(1, calls);
        Assert.Equal("The server answered 410 Gone", Asset.GetDownloadError("x"));

        var local = Asset.StartDownload("file:///etc/hostname");
        RunUntil(() => Asset.GetDownloadError("file:///etc/hostname") != null);
        Assert.Equal("", local!.GetWWW()!.Text);

        Device.Reachability = Reachability.None;
        Asset.StartFileDownload("y", device.Root + "/y");
        RunUntil(() => Asset.GetDownloadError("y") != null);
        Assert.Equal(WWWFileRequest.NoNetwork, Asset.GetDownloadError("y"));
        Device.Reachability = Reachability.Local;
    }

    /// <summary>The partial file, the server's response to it, and the expected final file.</summary>
    [Theory]
    [InlineData("0123", 206, "4-8/9", "45678", "012345678")]
    [InlineData("0123", 200, "", "abcdef", "abcdef")]
    [InlineData("0123", 206, "0-3/9", "wrong", "whole")]
    [InlineData("0123456789", 416, "", "no such range", "whole")]
    [InlineData("0123", 503, "", "come back later", "0123whole")]
    [InlineData("", 200, "", "", "")]
    public void OnlyTheRestOfAFileIsAppended(string there, int status, string range, string sent, string expected)
    {
        var file = device.Root + "/part";
        if (there != "")
            File.WriteAllText(file, there);
        // Only a 206 that starts where the file ends is appended: 0123 plus bytes 4-8 gives nine
        // bytes. A 200 replaces the file. A 206 for 0-3 or a 416 leads to a second request that
        // brings the whole file, while a 503 leaves the four bytes for the retry to continue.
        Respond(status, range, sent);
        Respond(expected.StartsWith("0123") ? 206 : 200, "4-8/9", "whole"); // should there be a second attempt
        var request = Asset.StartFileDownload("part", file)!;
        RunUntil(() => Asset.GetWWW("part") != null);
        Assert.Equal(expected, File.ReadAllText(file));
        Assert.Equal($"/Android/part bytes={there.Length}-", carrier.Asked[0]);
        Assert.Equal(expected.Length, request.curByteNum);

        void Respond(int code, string part, string text) => carrier.Answers.Enqueue(() =>
        {
            var content = new StringContent(text);
            if (code == 206)
                content.Headers.Add("Content-Range", "bytes " + part);
            return new((HttpStatusCode)code) { Content = content };
        });
    }

    [Fact]
    public void AStoppedDownloadIsSilent()
    {
        Answer("late");
        // The closed gate holds the request inside the handler, so the stop hits it in flight and
        // the answer comes too late.
        carrier.Gate = new(0);
        var request = downloads.StartFileDownload("z", device.Root + "/z", 0);
        Host.Frame(0.001);
        Asset.StopDownload("z");
        carrier.Gate.Release();
        Assert.Null(downloads.GetProcessingWWW("z"));
        for (var i = 0; i < 20; i++)
        {
            Host.Frame(0.001);
            Thread.Sleep(1);
        }
        // The file was created but stays empty; FileInfo.Length would throw if it were missing.
        Assert.Equal((false, 0L), (request.isDone, new FileInfo(device.Root + "/z").Length));
    }
}

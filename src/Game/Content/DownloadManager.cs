/*
 * Queues web requests and moves them from waiting to processing to succeeded or failed. Starting a
 * download normalises its URL, drops duplicates and inserts it by priority; EachFrame then checks
 * the running requests, retries errors, reports results through callbacks and fills free slots.
 * The URL as formatUrl returns it is the key throughout, so look-ups and stops format their
 * argument first. The root URL must be set before anything is queued or found, which WhenCreated
 * does through InitRootUrl.
 */
using Vyr.App;

namespace Vyr.Content;

/// <summary>
/// Runs downloads one at a time, by priority, and retries a failed one three times. Finished and failed requests are kept by URL until
/// the caller disposes of them.
/// </summary>
public sealed class DownloadManager : Component
{
    private static DownloadManager? instance;

    /// <summary>
    /// Ordered by descending priority, so the next request to run is at index 0.
    /// </summary>
    private readonly List<WWWRequest> waitingRequests = [];
    private readonly List<WWWRequest> requestedBeforeInit = [];
    private readonly Dictionary<string, WWWRequest> failedRequest = [];
    private readonly Dictionary<string, WWWRequest> succeedRequest = [];
    /// <summary>
    /// Requests in here occupy a download slot, also while they are being retried.
    /// </summary>
    private readonly Dictionary<string, WWWRequest> processingRequest = [];
    /// <summary>
    /// Filled and emptied within one EachFrame; kept as fields so that the lists are reused.
    /// </summary>
    private readonly List<string> newFinisheds = [];
    private readonly List<string> newFaileds = [];

    public string downloadRootUrl = "";
    public int maxDownloadingNum = 1;
    public int downloadRetryTime = 3;

    /// <summary>The root URL is known.</summary>
    public bool ConfigLoaded;

    public static DownloadManager? Instance => instance.OrNull();

    protected override void WhenCreated()
    {
        instance = this;
        InitRootUrl();
    }

    public void InitRootUrl()
    {
        downloadRootUrl = Platform.GetDownloadURL("");
        Log.Write("downloadRootUrl == " + downloadRootUrl);
        // Set last, because formatUrl needs the root to resolve relative addresses.
        ConfigLoaded = true;
    }

    public WWWRequest StartDownload(string url, object? userData = null, int priority = 0) =>
        Start(new WWWRequest(url, null, null, userData) { priority = priority });

    public WWWRequest StartDownload(
        string url, byte[]? postData, Dictionary<string, string>? header,
        Action<WWWRequest>? callback, object? userData = null, int priority = 0) =>
        Start(new WWWRequest(url, postData, header, userData) { priority = priority, callback = callback });

    /// <param name="userData">The path of the local file.</param>
    public WWWFileRequest StartFileDownload(string url, object userData, int priority = 0) =>
        Start(new WWWFileRequest(url, userData) { priority = priority });

    /// <summary>
    /// Returns the new request even if its URL is already queued, running or finished. Such a
    /// duplicate isn't queued itself, so results are better looked up by URL than read from the
    /// returned object.
    /// </summary>
    private T Start<T>(T request) where T : WWWRequest
    {
        if (ConfigLoaded)
            AddtoDownloadList(request);
        else if (!isInBeforeInitList(request.url))
            requestedBeforeInit.Add(request);
        return request;
    }

    private void AddtoDownloadList(WWWRequest request)
    {
        // Formatted before the checks, so that a relative and an absolute form of one address
        // count as the same download.
        request.url = formatUrl(request.url);
        // Failed URLs are not checked, so a failed download can be requested again.
        if (!isInWaitingList(request.url) && !isDownloadingWWW(request.url) && !succeedRequest.ContainsKey(request.url))
            addRequestToWaitingList(request);
    }

    private void addRequestToWaitingList(WWWRequest request)
    {
        // Finds the first request of strictly lower priority, which keeps equal ones in order of
        // arrival. With 5, 3, 3, 1 waiting, a new 3 goes to index 3, before the 1; with none lower
        // it goes to the end.
        var place = waitingRequests.FindIndex(other => other.priority < request.priority);
        waitingRequests.Insert(place < 0 ? waitingRequests.Count : place, request);
    }

    public bool isInWaitingList(string url) => waitingRequests.Exists(request => request.url == url);
    public bool isInBeforeInitList(string url) => requestedBeforeInit.Exists(request => request.url == url);
    public bool isDownloadingWWW(string url) => processingRequest.ContainsKey(url);

    /// <summary>A path that begins with a slash is no URL, though some systems parse it as a file URL.</summary>
    public static bool isAbsoluteUrl(string url) => !url.StartsWith('/') && Uri.TryCreate(url, UriKind.Absolute, out _);

    /// <summary>A malformed URL stays as it is, and fails like any other download.</summary>
    public string formatUrl(string urlstr) =>
        isAbsoluteUrl(urlstr) ? new Uri(urlstr).AbsoluteUri
        : Uri.TryCreate(new Uri(downloadRootUrl + "/"), urlstr, out var address) ? address.AbsoluteUri
        : urlstr;

    /// <summary>
    /// Null while the download is waiting, running or failed, and before the root URL is known.
    /// </summary>
    public WWWRequest? GetWWW(string url) => ConfigLoaded ? succeedRequest.GetValueOrDefault(formatUrl(url)) : null;
    /// <summary>
    /// Reports a failure only once the retries are used up; an error that is still being retried
    /// gives null.
    /// </summary>
    public string? GetError(string url) => ConfigLoaded ? failedRequest.GetValueOrDefault(formatUrl(url))?.GetError() : null;
    public WWWRequest? GetProcessingWWW(string url) => ConfigLoaded ? processingRequest.GetValueOrDefault(formatUrl(url)) : null;

    protected override void EachFrame()
    {
        if (!ConfigLoaded)
            return;
        newFinisheds.Clear();
        newFaileds.Clear();
        // Only collects URLs here: removing entries or running callbacks, which may stop
        // downloads, would disturb the enumeration.
        foreach (var (url, request) in processingRequest)
        {
            if (request.GetError() is not { Length: > 0 } error)
            {
                if (request.isDone)
                    newFinisheds.Add(url);
                continue;
            }
            // The first attempt is no retry, hence the - 1. With downloadRetryTime at 3,
            // triedTimes of 1 to 3 starts again and 4 gives up.
            if (request.triedTimes - 1 < downloadRetryTime)
            {
                // The request stays in processingRequest, so a retry keeps its slot and goes ahead
                // of those waiting.
                request.CreateWWW();
                continue;
            }
            newFaileds.Add(url);
            Log.Write(LogLevel.WARN, "Download " + url + " failed for " + request.triedTimes + " times.\nError: " + error);
        }
        foreach (var url in newFinisheds)
        {
            // A callback earlier in this loop may have stopped this download, which takes it out
            // of the dictionary.
            if (!processingRequest.Remove(url, out var request))
                continue;
            // Stored before the callback runs, so that GetWWW already finds it from there.
            succeedRequest[url] = request;
            request.callback?.Invoke(request);
        }
        foreach (var url in newFaileds)
        {
            if (!processingRequest.Remove(url, out var request))
                continue;
            // Keeps the first failed request of a URL until DisposeWWW removes it.
            failedRequest.TryAdd(url, request);
            request.callback?.Invoke(request);
        }
        // Runs after the results are handled, so a slot freed in this frame is filled at once, as
        // is a request that a callback has just queued.
        while (processingRequest.Count < maxDownloadingNum && waitingRequests.Count > 0)
        {
            var request = waitingRequests[0];
            waitingRequests.RemoveAt(0);
            request.CreateWWW();
            processingRequest[request.url] = request;
        }
    }

    /// <summary>
    /// Drops a waiting or running download without calling its callback. Finished and failed
    /// requests stay; DisposeWWW removes those as well.
    /// </summary>
    public void StopDownload(string url)
    {
        if (!ConfigLoaded)
        {
            // Requests held from before the root was known still have their raw URL, so it is
            // compared unformatted.
            requestedBeforeInit.RemoveAll(request => request.url == url);
            return;
        }
        url = formatUrl(url);
        waitingRequests.RemoveAll(request => request.url == url);
        if (processingRequest.Remove(url, out var running))
            running.Pure();
    }

    public void DisposeWWW(string url)
    {
        // Takes the URL as the caller gave it, and formats its own copy; the look-ups below need
        // it formatted again.
        StopDownload(url);
        if (!ConfigLoaded)
            return;
        url = formatUrl(url);
        if (succeedRequest.Remove(url, out var finished))
            finished.Pure();
        if (failedRequest.Remove(url, out var failed))
            failed.Pure();
    }

    /// <summary>Finished and failed requests are kept.</summary>
    public void StopAll()
    {
        requestedBeforeInit.Clear();
        waitingRequests.Clear();
        // Running requests are ended before the dictionary lets go of them; their callbacks are
        // not called.
        foreach (var request in processingRequest.Values)
            request.Pure();
        processingRequest.Clear();
    }

    public static System.Collections.IEnumerator WaitDownload(string url, int priority = 0)
    {
        yield return null;
    }

    public static List<string> GetDependList(string bundle) => [];

    protected override void WhenQuitting()
    {
        foreach (var request in succeedRequest.Values)
            request.Pure();
    }

    /// <summary>
    /// Ends running transfers with the component, since no later frame would collect their results.
    /// </summary>
    protected override void WhenDestroyed() => StopAll();
}

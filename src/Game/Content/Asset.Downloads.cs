namespace Vyr.Content;

/// <summary>Downloads, through the one queue that the client has.</summary>
public static partial class Asset
{
    public static WWWRequest? StartDownload(string url, object? userData = null) =>
        DownloadManager.Instance?.StartDownload(url, userData, 0);

    /// <param name="userData">The path of the local file.</param>
    public static WWWFileRequest? StartFileDownload(string url, object userData) =>
        DownloadManager.Instance?.StartFileDownload(url, userData, 0);

    /// <summary>The request, once it has finished.</summary>
    public static WWWRequest? GetWWW(string url) => DownloadManager.Instance?.GetWWW(url);

    public static string? GetDownloadError(string url) => DownloadManager.Instance?.GetError(url);

    /// <summary>0 unless the download is currently running.</summary>
    public static long GetDownloadedByteNum(string url) => DownloadManager.Instance?.GetProcessingWWW(url)?.curByteNum ?? 0;

    public static void StopDownload(string url) => DownloadManager.Instance?.StopDownload(url);

    public static void StopAllDownload() => DownloadManager.Instance?.StopAll();

    public static bool IsDownloading(string url) => false;
}

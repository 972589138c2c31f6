namespace Vyr.Content;

/// <summary>How the check for new content goes on. The number is told to the player when it fails.</summary>
public enum VersionStatus
{
    Start,
    PrepareDownload,
    Success,
    Unzip,
    Retry,
    Failed,
    Failed_Unzip,
    Failed_Version_Timeout,
    Failed_PathInfoNotFound,
    Failed_Download,
    Warning,
    Update,
    ObbUnzipping,
    ObbUnzippFailed,
    Error,
    Maintainace,
    Unkown,
}

/// <summary>What there is to say about a status.</summary>
public sealed class VersionData(string resume = "")
{
    public string mResume = resume;

    /// <summary>0 to 1.</summary>
    public float mDownloadPercent;
    public float mAllDownloadBytes;
    public int mDownloadFilesCount;

    /// <summary>Goes on once the player has been asked.</summary>
    public event Action? callback;

    public void ExecuteCallback() => callback?.Invoke();
}

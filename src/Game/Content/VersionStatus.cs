namespace Vyr.Content;

/// <summary>The state of the content update. On failure its number is shown to the player.</summary>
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

/// <summary>The details that come with a status.</summary>
public sealed class VersionData(string resume = "")
{
    public string mResume = resume;

    /// <summary>0 to 1.</summary>
    public float mDownloadPercent;
    public float mAllDownloadBytes;
    public int mDownloadFilesCount;

    /// <summary>Resumes the update once the player has confirmed.</summary>
    public event Action? callback;

    public void ExecuteCallback() => callback?.Invoke();
}

using System.Collections;
using System.Globalization;

namespace Vyr;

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

public sealed class VersionData(string resume = "")
{
    public string mResume = resume;
    public float mDownloadPercent;
    public float mAllDownloadBytes;
    public int mDownloadFilesCount;

    public event Action? callback;

    public void ExecuteCallback() => callback?.Invoke();
}

public sealed class VersionInfo
{
    public int build, platform, channel;
    public string patch_version = "";
}

/// <summary>Installs the content that came with the program.</summary>
public sealed class VersionManager : Component
{
    public const string obblastModifiedKey = "Android_Obb_File_Last_Modified";

    public static VersionManager? Instance => GameRoot.Instance?.versionManager;

    public VersionInfo? curVersionOnClient => null;
    public VersionInfo? lastedVersionOnServer => null;

    public event Action<VersionStatus, VersionData>? onVersionFinished;

    public void Initialize() => StartRoutine(Process());

    public void Reset() => StopAllRoutines();

    private IEnumerator Process()
    {
        yield return null;
        onVersionFinished?.Invoke(VersionStatus.Start, new());
        var folder = GamePath.LOCAL_ROOT_PATH + "/";
        var stamp = UAndroid.GetObbLastModified().ToString(CultureInfo.InvariantCulture);
        if (Preferences.GetText(obblastModifiedKey) != stamp || !UAndroid.HasUnzipObbFile(folder))
        {
            UAndroid.UnzipObbFile(folder);
            while (!UAndroid.HasUnzipObbFile(folder))
            {
                if (UAndroid.GetObbUnzipFailed())
                {
                    onVersionFinished?.Invoke(VersionStatus.ObbUnzippFailed, new("file unzip faied!"));
                    yield break;
                }
                onVersionFinished?.Invoke(VersionStatus.ObbUnzipping, new("loading ...") { mDownloadPercent = UAndroid.GetObbUnzipProgress() / 100f });
                yield return null;
            }
            Preferences.Set(obblastModifiedKey, stamp);
        }
        onVersionFinished?.Invoke(VersionStatus.Success, new());
    }
}

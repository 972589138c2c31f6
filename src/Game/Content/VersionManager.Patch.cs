using System.Collections;
using System.IO.Compression;
using Vyr.Tables;

namespace Vyr.Content;

/// <summary>Fetches a patch, checks it and unpacks it over the installed content.</summary>
public sealed partial class VersionManager
{
    /// <summary>How much larger than announced a patch may be once unpacked. Most of it is encrypted, and so hardly packed at all.</summary>
    private const int MostGrowth = 4;

    private readonly List<(string Url, string File)> mDownloadFiles = [];
    private readonly List<string> mSuccessFiles = [];
    private readonly List<string> mFailedFiles = [];

    /// <summary>All files of the patch, in the order in which they are unpacked.</summary>
    private string[] patchFiles = [];
    private string md5 = "";
    private int curDownloadFile;
    private double mAllDownloadBytes = 1, mDownloadedBytes;
    private bool allDownloaded, updateSuccess;

    private void ForgetDownloads()
    {
        mDownloadFiles.Clear();
        mSuccessFiles.Clear();
        mFailedFiles.Clear();
        patchFiles = [];
        curDownloadFile = 0;
        mAllDownloadBytes = 1;
        mDownloadedBytes = 0;
        allDownloaded = false;
        updateSuccess = false;
    }

    private void StartDownload(ZipItemInfo zipInfo)
    {
        ForgetDownloads();
        if (zipInfo.zipFileList.Find(name => !IsFileName(name)) is { } stray)
        {
            EngineLog.Error($"'{stray}' is no name for a patch");
            OnVersionFinished(VersionStatus.Failed_Download, Language.GetValue("Hotfix_Error_01"));
            return;
        }
        md5 = zipInfo.md5;
        patchFiles = [.. zipInfo.zipFileList.Distinct().Select(name => tempDir + name)];
        foreach (var file in patchFiles)
        {
            var url = lastedVersionOnServer!.hotfix_cdn_url + Path.GetFileName(file);
            EngineLog.Info("下载目录：" + file);
            EngineLog.Info("下载地址：" + url);
            if (calculateMd5(file) != md5)
            {
                // A random query defeats HTTP caches.
                mDownloadFiles.Add(($"{url}?v={Random.Shared.Next()}", file));
                continue;
            }
            EngineLog.Info(file + " has been downloaded!");
            mSuccessFiles.Add(file);
        }
        mAllDownloadBytes = zipInfo.zipSize;
        EngineLog.Info("mDownloadFiles == " + mDownloadFiles.Count);
        if (mDownloadFiles.Count == 0)
        {
            OnVersionFinished(VersionStatus.Unzip, Language.GetValue("Hotfix_Error_02"));
            Unzip();
            return;
        }
        foreach (var (url, file) in mDownloadFiles)
            Asset.StartFileDownload(url, file);
    }

    /// <summary>Names come from the server; none may escape the download folder.</summary>
    private static bool IsFileName(string? name) => name is not (null or "" or "." or "..") && name.IndexOfAny(['/', '\\', ':']) < 0;

    protected override void EachFrame()
    {
        if (!allDownloaded && curDownloadFile < mDownloadFiles.Count)
            UpdateAsset();
    }

    private void UpdateAsset()
    {
        var (url, file) = mDownloadFiles[curDownloadFile];
        if (Asset.GetDownloadError(url) is { } error)
        {
            EngineLog.Error($"{url}: {error}");
            mFailedFiles.Add(url);
            curDownloadFile++;
        }
        else if (Asset.GetWWW(url) != null)
        {
            EngineLog.Info(url + "下载完成");
            if (calculateMd5(file) == md5)
            {
                mSuccessFiles.Add(file);
            }
            else
            {
                // A corrupt file must go, or every retry would resume it and fail again.
                EngineLog.Error($"{url} is damaged");
                FileUtilEx.DeleteFile(file);
                mFailedFiles.Add(url);
            }
            curDownloadFile++;
        }
        mDownloadedBytes = Asset.GetDownloadedByteNum(url);
        if (mAllDownloadBytes == 0)
            mAllDownloadBytes = 1;
        var done = (float)Math.Min(mDownloadedBytes / mAllDownloadBytes, 1);
        onVersionFinished?.Invoke(VersionStatus.Update, new() { mDownloadPercent = done });
        if (curDownloadFile < mDownloadFiles.Count)
            return;

        allDownloaded = true;
        EngineLog.Info("=========================== allDownloaded ===================================");
        updateSuccess = mFailedFiles.Count == 0;
        if (updateSuccess)
            StartRoutine(UnzipProcess());
        else
            OnVersionFinished(VersionStatus.Failed_Download, Language.GetValue(HasSpace ? "Hotfix_Error_01" : "Hotfix_Error_03"));
    }

    /// <summary>Whether a failure may have another reason than a full disk.</summary>
    public static bool HasSpace => new DriveInfo(dataPath).AvailableFreeSpace > 1 << 20;

    private static string calculateMd5(string filePath) => File.Exists(filePath) ? FileList.Md5(filePath) : "";

    private IEnumerator UnzipProcess()
    {
        OnVersionFinished(VersionStatus.Unzip, Language.GetValue("Hotfix_Error_02"));
        yield return null;
        Unzip();
    }

    private void Unzip()
    {
        try
        {
            CheckSize();
            foreach (var file in patchFiles)
                CheckTargets(file);
            foreach (var file in patchFiles)
                ZipFile.ExtractToDirectory(file, dataPath, overwriteFiles: true);
        }
        catch (Exception error)
        {
            EngineLog.Error("The patch can't be unpacked: " + error.Message);
            ClearTempFloder();
            OnUnzipCallback(false, Language.GetValue("Hotfix_Error_03"));
            return;
        }
        finally
        {
            FileList.ForgetChecksums();
        }
        OnUnzipCallback(true, "");
    }

    /// <summary>A small file can unpack to any size, and would fill the disk.</summary>
    private void CheckSize()
    {
        var announced = Math.Max(mAllDownloadBytes, patchFiles.Sum(file => new FileInfo(file).Length));
        double unpacked = 0;
        foreach (var file in patchFiles)
        {
            using var zip = ZipFile.OpenRead(file);
            unpacked += zip.Entries.Sum(entry => (double)entry.Length);
        }
        if (unpacked > MostGrowth * announced)
            throw new InvalidDataException($"it announced {announced / 1e6:0.0} MB and holds {unpacked / 1e6:0.0}");
    }

    /// <summary>The data folder also holds accounts, settings and passwords, which are none of an update's business.</summary>
    private static void CheckTargets(string patch)
    {
        using var zip = ZipFile.OpenRead(patch);
        var content = Path.GetFullPath(updateFolder) + Path.DirectorySeparatorChar;
        foreach (var entry in zip.Entries)
            if (!Path.GetFullPath(Path.Combine(dataPath, entry.FullName)).StartsWith(content, StringComparison.Ordinal))
                throw new InvalidDataException($"'{entry.FullName}' is no content");
    }

    private void OnUnzipCallback(bool success, string text)
    {
        if (!success)
        {
            OnVersionFinished(VersionStatus.Failed_Unzip, text);
            return;
        }
        AssetManager.Refresh();
        OnVersionFinished(VersionStatus.Success);
    }
}

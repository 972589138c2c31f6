using System.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Lobby;
using Vyr.Sdk;
using Vyr.Tables;
using Vyr.Ui;

namespace Vyr.Content;

/// <summary>
/// Updates the installed content to the server's version before anything is read from it: unpacks the expansion file at the first start,
/// then the one patch that leads to the newest version. The version record is written last, so an interrupted update simply runs again at
/// the next start.
/// </summary>
public sealed partial class VersionManager : Component
{
    public const string obblastModifiedKey = "Android_Obb_File_Last_Modified";

    private bool awaitsReply;
    private string lastestVersionOnServer = "";
    private PatchVersionInfo newestPatchVersionInfo = new();

    public static VersionManager? Instance => GameRoot.Instance?.versionManager;

    /// <summary>Number of the patch that the expansion file holds already.</summary>
    public static int baseVersion { get; private set; }

    /// <summary>Null before the first installation.</summary>
    public VersionInfo? curVersionOnClient { get; private set; }
    public VersionInfo? lastedVersionOnServer { get; private set; }
    public VersionStatus status { get; private set; } = VersionStatus.Unkown;

    public event Action<VersionStatus, VersionData>? onVersionFinished;

    // The client's data folder.
    private static string dataPath => GamePath.LOCAL_ROOT_PATH + "/";
    private static string updateFolder => dataPath + Platform.GetPlatformName();
    private static string localVersionPath => updateFolder + "/version.txt";
    private static string tempDir => dataPath + "temp/";

    protected override void WhenCreated()
    {
        baseVersion = Platform.GetURL()?.baseVersion ?? 0;
        EngineLog.Info("Application.identifier = " + Platform.BundleId);
        EngineLog.Info("Application.platform = " + (int)Device.System);
    }

    /// <summary>Begins the check.</summary>
    public void Initialize()
    {
        if (Config.buildTest)
        {
            Raise(VersionStatus.Success);
            return;
        }
        awaitsReply = true;
        NetController.SendHttpRequest(
            Opcode.MSG_GET_VERSIONS, OnVersionHandler, OnGetVersionTimeout, Platform.BundleId, (int)Device.System);
    }

    /// <summary>Cancels the running check; a late response is ignored.</summary>
    public void Reset()
    {
        awaitsReply = false;
        Asset.StopAllDownload();
        StopAllRoutines();
        ForgetDownloads();
        status = VersionStatus.Unkown;
    }

    private void OnGetVersionTimeout()
    {
        if (!awaitsReply)
            return;
        awaitsReply = false;
        OnVersionFinished(VersionStatus.Failed_Version_Timeout, Language.GetValue("Hotfix_Error_05"));
    }

    private void OnVersionHandler(JObject? reply)
    {
        if (!awaitsReply)
            return;
        awaitsReply = false;
        if (reply?["err_code"] is { Type: not JTokenType.Null } code)
        {
            OnVersionFinished(VersionStatus.Failed, Language.GetValue("ErrorList_" + code));
            return;
        }
        if (reply?["data"] is not JObject data)
        {
            // Closing the message retries; otherwise the start-up would hang.
            PopupMessageUI.ShowBuildinFrame(Language.GetValue("Popup_06"), Language.GetValue("Popup_01"), Initialize);
            return;
        }
        lastestVersionOnServer = data.ToString(Formatting.None);
        EngineLog.Info("==============>>" + lastestVersionOnServer);
        var newest = ReadVersion(() => lastestVersionOnServer, "The server's version", out newestPatchVersionInfo);
        if (newest is not { patch_version.Length: > 0 })
        {
            OnVersionFinished(VersionStatus.Failed, Language.GetValue("Popup_06"));
            return;
        }
        lastedVersionOnServer = newest;
        SDKManager.CurrentChannelId = newest.channel;
        if (Platform.GetBuild() >= newest.build)
            StartRoutine(Process());
        else
            SendToStore(newest.url);
    }

    private void SendToStore(string url)
    {
        ClearUpdateFolder();
        ClearTempFloder();
        PopupMessageUI.ShowBuildinFrame(Language.GetValue("UpdateUI_01"), Language.GetValue("Popup_01"), () =>
        {
            Device.OpenPage(url == "" ? Platform.GetStaticURL() : url);
            Host.Quit();
        });
    }

    /// <summary>Null, and a line in the log, for a record that is unreadable or has no patch number.</summary>
    private static VersionInfo? ReadVersion(Func<string> read, string what, out PatchVersionInfo patches)
    {
        patches = new();
        try
        {
            var info = VersionInfo.Read<VersionInfo>(read()) ?? throw new JsonException("it is empty");
            if (info.patch_version != "" && !int.TryParse(info.patch_version, out _))
                throw new JsonException($"'{info.patch_version}' is no number of a patch");
            patches = PatchVersionInfo.Read(info.patch_info);
            return info;
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            EngineLog.Error($"{what} can't be read: {error.Message}");
            return null;
        }
    }

    private IEnumerator Process()
    {
        FileUtilEx.CreateDirectory(tempDir);
        onVersionFinished?.Invoke(VersionStatus.Start, new());
        EngineLog.Info("localVersionPath == " + localVersionPath);
        curVersionOnClient = File.Exists(localVersionPath)
            ? ReadVersion(() => File.ReadAllText(localVersionPath), "The record of the installed version", out _)
            : null;
        if (curVersionOnClient == null)
        {
            ClearUpdateFolder();
            EngineLog.Info("======================第一次安装============================");
        }

        if (UAndroid.HasObb())
        {
            var modified = UAndroid.GetObbLastModified().ToString();
            if (curVersionOnClient == null || Preferences.GetText(obblastModifiedKey) != modified)
            {
                yield return UnpackExpansion();
                Preferences.Set(obblastModifiedKey, modified);
                Preferences.Save();
                if (UAndroid.GetObbUnzipFailed())
                {
                    onVersionFinished?.Invoke(VersionStatus.ObbUnzippFailed, new("file unzip faied!"));
                    yield break;
                }
                onVersionFinished?.Invoke(VersionStatus.ObbUnzipping, new("load success!"));
                AssetManager.Refresh();
            }
        }
        Decide();
    }

    private IEnumerator UnpackExpansion()
    {
        // Reinstalling also removes what earlier patches brought, so they count as never installed.
        curVersionOnClient = null;
        ClearUpdateFolder();
        FileUtilEx.DeleteFile(dataPath + UAndroid.GetObbName());
        if (!UAndroid.HasUnzipObbFile(dataPath))
            UAndroid.UnzipObbFile(dataPath);
        FileList.ForgetChecksums();
        while (!UAndroid.GetObbUnzipFailed() && !UAndroid.HasUnzipObbFile(dataPath))
        {
            var done = UAndroid.GetObbUnzipProgress() / 100f;
            onVersionFinished?.Invoke(VersionStatus.ObbUnzipping, new("loading ...") { mDownloadPercent = done });
            yield return null;
        }
    }

    /// <summary>Which patch is missing, if any.</summary>
    private void Decide()
    {
        var isFirst = curVersionOnClient == null;
        var local = curVersionOnClient?.patch_version ?? baseVersion.ToString();
        if (local == "" || int.Parse(local) >= int.Parse(lastedVersionOnServer!.patch_version))
            OnVersionFinished(VersionStatus.Success);
        else if (newestPatchVersionInfo.GetZip(local) is { } zip)
            StartDownload(zip);
        else if (isFirst)
            OnVersionFinished(VersionStatus.Success);
        else
            OnVersionFinished(VersionStatus.Failed_PathInfoNotFound, string.Format(Language.GetValue("Hotfix_Error_04"), local));
    }

    private void OnVersionFinished(VersionStatus vs, string resume = "")
    {
        EngineLog.Info("Onversionfinished === " + vs);
        if (vs == VersionStatus.Success)
        {
            if (!WriteRecord())
            {
                OnVersionFinished(VersionStatus.Failed_Unzip, Language.GetValue("Hotfix_Error_03"));
                return;
            }
            ClearTempFloder(); // only now: until there is a record, the patch is needed again
        }
        Raise(vs, resume);
    }

    private void Raise(VersionStatus vs, string resume = "")
    {
        status = vs;
        onVersionFinished?.Invoke(vs, new(resume));
    }

    /// <summary>Replaces the record atomically. One that says the same stays, so that a full disk keeps nobody from playing.</summary>
    private bool WriteRecord()
    {
        try
        {
            if (File.Exists(localVersionPath) && File.ReadAllText(localVersionPath) == lastestVersionOnServer)
                return true;
            Directory.CreateDirectory(updateFolder);
            File.WriteAllText(localVersionPath + ".new", lastestVersionOnServer);
            File.Move(localVersionPath + ".new", localVersionPath, overwrite: true);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.Error("The version can't be recorded: " + error.Message);
            return false;
        }
    }

    /// <summary>False when something of what was installed is missing or damaged.</summary>
    public static bool IsInstallationWhole() => !File.Exists(localVersionPath) || FileList.Verify(GamePath.LOCAL_ROOT_PATH);

    /// <summary>Makes the next check reinstall everything.</summary>
    public static void ForgetInstallation() => FileUtilEx.DeleteFile(localVersionPath);

    private static void ClearUpdateFolder()
    {
        FileUtilEx.DeleteDirectory(updateFolder);
        FileUtilEx.CreateDirectory(updateFolder);
    }

    private static void ClearTempFloder() => FileUtilEx.DeleteDirectory(tempDir);

    public static long GetFileSize(string sFullName) => File.Exists(sFullName) ? new FileInfo(sFullName).Length : 0;

    /// <summary>The record that came with the program's own content.</summary>
    public static string GetStreamingAssetsVersion()
    {
        if (Device.System == DeviceSystem.IOS)
            return File.ReadAllText(Device.DataPath + "/Raw/IOS/version.txt");
        const string path = "Android/version.txt";
        var bytes = UAndroid.HasObb() ? UAndroid.LoadObbAsset(path) : UAndroid.LoadStreamingAsset(path);
        return System.Text.Encoding.UTF8.GetString(bytes ?? []);
    }

    public static void CopyTo(Stream input, Stream output) => input.CopyTo(output, 16384);
}

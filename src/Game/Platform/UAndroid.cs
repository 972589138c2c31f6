using Vyr.App;
using Vyr.Lobby;

namespace Vyr.Sdk;

/// <summary>
/// Android services: the expansion file, packaged files, permissions and device facts. On any other platform every call returns its
/// default, so callers need no platform check.
/// </summary>
public static class UAndroid
{
    private const string Class = "qelv.dravlen.com.uandroidlib.AndroidPluginTools";

    private static INativeClass? uAndroid;

    private static bool IsAndroid => Device.System == DeviceSystem.Android;

    public static void Init()
    {
        if (!IsAndroid)
            return;
        uAndroid = NativeBridge.Bind(Class);
        XXTEA.LoadPackagedFile = LoadInstalledFile;
    }

    public static byte[]? LoadStreamingAsset(string path) => Get<byte[]>("LoadSteamingAssetFile", path);

    public static bool HasObb() => Get<bool>("hasObb");
    public static bool HasObb(long lastModified) => Get<bool>("hasObb", lastModified);

    /// <summary>Starts the download and returns at once.</summary>
    public static void CallObbDownload() => Get<object>("CallObbDownload");

    public static string[]? GetAPKExpansionFiles() => Get<string[]>("getAPKExpansionFiles");
    public static bool IsObbMounted() => Get<bool>("IsObbMounted");

    /// <summary>A file that came out of the expansion file.</summary>
    public static byte[]? LoadObbAsset(string path) => IsAndroid ? File.ReadAllBytes($"{GamePath.DataPath}/{path}") : null;

    /// <summary>Starts unpacking; poll <see cref="HasUnzipObbFile"/> and <see cref="GetObbUnzipFailed"/>.</summary>
    public static void UnzipObbFile(string outputPath) => Get<object>("UnzipObbFile", outputPath);

    public static string GetObbName() => Get<string>("getObbFileName") ?? "";
    public static int GetVersionCode() => Get<int>("GetVersionCode");

    /// <summary>0 to 100.</summary>
    public static int GetObbUnzipProgress() => Get<int>("GetObbUnzipProgress");

    public static bool GetObbUnzipFailed() => Get<bool>("GetObbUnzipFailed");
    public static long GetObbLastModified() => Get<long>("GetObbLastModified");

    /// <summary>Whether all of it lies in that folder.</summary>
    public static bool HasUnzipObbFile(string outputPath) => Get<bool>("checkObbUnpacked", outputPath);

    public static bool ExistSDCard() => Get<bool>("ExistSDCard");

    // In megabytes.
    public static long GetSDFreeSize() => Get<long>("getSDFreeSize");
    public static long GetSDTotalSize() => Get<long>("getSDAllSize");
    public static long GetTotalRomSize() => Get<long>("getTotolRomSpace");
    public static long GetFreeRomSize() => Get<long>("getRomSpace");

    /// <summary>Opens the system's settings page, where a permanently denied permission can be granted.</summary>
    public static void StartAppSettings() => Get<object>("StartAppSettings");

    public static bool CheckSelfPermission(string permissionName) => Get<bool>("CheckSelfPermission", permissionName);
    public static string? GetMetaData(string metaName) => Get<string>("GetMetaData", metaName);

    /// <summary>A JSON object that the lobby's login sends along.</summary>
    public static string? GetDeviceInfo() => Get<string>("GetDeviceInfo");

    public static string[]? GetFilesFromDir(string dirPath) => Get<string[]>("getFilesFromDir", dirPath);

    public static void DebugTest()
    {
        if (!IsAndroid)
            return;
        Init();
        EngineLog.Info($"ExistSDCard == {ExistSDCard()}");
        EngineLog.Info($"GetSDTotalSize == {GetSDTotalSize()}");
        EngineLog.Info($"GetSDFreeSize == {GetSDFreeSize()}");
        EngineLog.Info($"GetTotalRomSize == {GetTotalRomSize()}");
        EngineLog.Info($"GetFreeRomSize == {GetFreeRomSize()}");
        EngineLog.Info($"是否存在OBB == {HasObb()}");
        EngineLog.Info($"OBB是否挂载成功 == {IsObbMounted()}");
        foreach (var name in GetAPKExpansionFiles() ?? [])
            EngineLog.Info($"OBB == {name}");
        const string folder = "Android/vyr/lua/";
        if (GetFilesFromDir(folder) is not { } files)
            EngineLog.Info($"{folder} 目录下为空");
        else
            foreach (var name in files)
                EngineLog.Info($"{folder} :  {name}");
    }

    private static byte[]? LoadInstalledFile(string path)
    {
        if (!HasObb())
            return LoadStreamingAsset(path);
        return File.Exists($"{GamePath.DataPath}/{path}") ? LoadObbAsset(path) : null;
    }

    private static T? Get<T>(string method, params object?[] arguments) =>
        IsAndroid && uAndroid?.Call(method, arguments) is { } result ? (T)result : default;
}

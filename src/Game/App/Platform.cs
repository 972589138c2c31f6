using System.Text;
using Newtonsoft.Json;

namespace Vyr.App;

/// <summary>The URL settings resolved for this device. Paths are computed once.</summary>
public static class Platform
{
    private static BMUrls? bmUrl;
    private static string? downloadPathStr, downloadPersistentPathStr, downloadRootUrl, outputABPath;
    private static bool warned;

    public static BuildPlatform curPlatform { get; private set; }

    public static string BundleId => Device.Identifier;

    /// <summary>Null, and a line in the log, when the built-in settings can't be read.</summary>
    public static BMUrls? GetURL()
    {
        try
        {
            if (bmUrl != null)
                return bmUrl;
            var settings = Assets.TryFind<TextAsset>("Urls") ?? throw new FileNotFoundException("There are no built-in URL settings.");
            return bmUrl = JsonConvert.DeserializeObject<BMUrls>(settings.Text);
        }
        catch (Exception error)
        {
            Log.Write(LogLevel.ERROR, error.Message);
            return null;
        }
    }

    private static BMUrls Urls =>
        GetURL() ?? throw new InvalidOperationException("Without the built-in URL settings the client can't go on.");

    public static BuildPlatform GetPlatform() => curPlatform = GetRuntimePlatform();

    public static string GetPlatformName() => GetPlatform().ToString();

    public static BuildPlatform GetRuntimePlatform()
    {
        switch (Device.System)
        {
            case DeviceSystem.Android: return BuildPlatform.Android;
            case DeviceSystem.IOS: return BuildPlatform.IOS;
            case DeviceSystem.TvOS: return BuildPlatform.tvOS;
            case DeviceSystem.MacOS: return BuildPlatform.OSX;
            case DeviceSystem.Windows: return BuildPlatform.Windows;
        }
        if (!warned)
            Log.Write(LogLevel.WARN, "Platform {0} is not supported by BundleManager.", Device.System);
        warned = true;
        return BuildPlatform.Windows;
    }

    public static string GetDownloadPath(string manualUrl) => downloadPathStr ??= Interpret(manualUrl, Urls.GetInterpretedDownloadUrl);

    public static string GetDownloadPersistentDataPath(string manualUrl) =>
        downloadPersistentPathStr ??= Interpret(manualUrl, Urls.GetInterpretedDownloadPersistentUrl);

    public static string GetDownloadURL(string manualUrl) => downloadRootUrl ??= new Uri(GetDownloadPath(manualUrl)).AbsoluteUri;

    private static string Interpret(string manualUrl, Func<BuildPlatform, string> setting) =>
        manualUrl.Length == 0 ? setting(GetPlatform()) : BMUtility.InterpretPath(manualUrl, GetPlatform());

    public static string GetABOutputPath() => outputABPath ??= Urls.GetInterpretedOutputPath(GetPlatform());

    public static string GetABEncryptOutputPath() => GetABOutputPath() + "../../encrypt";

    public static string[] GetServerURLList() => Urls.serverList;
    public static bool GetServerListSwitch() => Urls.serverListSwitch;
    public static bool IsShowLoginUI() => Urls.showLoginUI;
    public static bool IsOpenCreateRoom() => Urls.isOpenCreateRoom;
    public static string GetServerURL() => Urls.defaultURL;
    public static string GetStaticURL() => Urls.staticURL;
    public static string GetLogUploadURL() => Urls.logUploadURL;
    public static int GetBaseVersion() => Urls.baseVersion;
    public static int GetLocalChannel() => Urls.channel;
    public static int GetBuild() => Urls.build;
    public static KitSettings GetKitSettings() => Urls.kits;

    public static string GetErrorLogPath()
    {
        var path = BMUtility.InterpretPath(Urls.errorLogPath, GetRuntimePlatform());
        Log.Write("ErrorLogPath == {0}", path);
        return path;
    }

    public static string GetStreamingPath() => Device.System switch
    {
        DeviceSystem.Android => $"jar:file://{Device.DataPath}!/assets/",
        DeviceSystem.IOS => $"file://{Device.StreamingAssetsPath}/",
        _ => $"file:///{Device.StreamingAssetsPath}/",
    };

    public static void Clear()
    {
        bmUrl = null;
        downloadPathStr = downloadPersistentPathStr = downloadRootUrl = outputABPath = null;
    }

    public static void SaveJsonFile<T>(T data, string path) =>
        File.WriteAllText(path, JsonConvert.SerializeObject(data), new UTF8Encoding(false));
}

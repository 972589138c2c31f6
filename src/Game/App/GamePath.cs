using Vyr.Content;
using Vyr.Lobby;

namespace Vyr.App;

/// <summary>The root folders and URLs that all other paths are built from.</summary>
public static class GamePath
{
    public const string GameName = "Vyr";
    public const string REFRESOURCES_NAME = "";
    public const string REFRESOURCES_PATH = "";
    public const string ASSETBUNDLES_NAME = "AssetBundles";

    /// <summary>The folder of the downloaded scripts.</summary>
    public static string QuorPath => $"{Platform.GetDownloadPersistentDataPath("")}{GameName}/";

    public static string BaseDownloadingURL =>
        $"{GlobalConfig.Get<string>("downloadUrl")}Android/{GlobalConfig.Get<string>("versionDate")}/";

    public static string AppContentPath
    {
        get
        {
            var root = Device.System switch
            {
                DeviceSystem.IOS => Device.DataPath + "/Raw",
                DeviceSystem.Android => $"jar:file://{Device.DataPath}!/assets",
                _ => Device.StreamingAssetsPath,
            };
            return $"{root}/{GameName}/";
        }
    }

    public static string DataPath => Device.PersistentDataPath;
    public static string LOCAL_ROOT_PATH => Device.PersistentDataPath;
    public static string ASSETBUNDLES_PATH => $"{Device.PersistentDataPath}/{ASSETBUNDLES_NAME}";
    public static string BUILTIN_PATH => Device.StreamingAssetsPath + "/BuiltIn";
}

/// <summary>What shared classes have in the client only, because it needs the client's folders.</summary>
public static class ClientFolders
{
    extension(AppConst)
    {
        public static string QuorPath => GamePath.QuorPath;
    }

    extension(Log)
    {
        public static void Init() => Log.Init(GamePath.LOCAL_ROOT_PATH);
    }
}

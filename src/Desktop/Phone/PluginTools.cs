using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Sdk;

namespace Vyr.Desktop;

/// <summary>The phone's side of <see cref="UAndroid"/>.</summary>
internal sealed class PluginTools(Phone phone) : INativeClass
{
    private const string Storage = "android.permission.WRITE_EXTERNAL_STORAGE";

    private static DriveInfo Disk => new(Device.PersistentDataPath);

    public object? Call(string method, params object?[] arguments) => method switch
    {
        "hasObb" when arguments is [long stamp] => phone.Expansion.Exists && phone.Expansion.LastModified == stamp,
        "hasObb" or "IsObbMounted" => phone.Expansion.Exists,
        "CallObbDownload" => Do(SystemNotice.ShowMissingContent),
        "getAPKExpansionFiles" => phone.Expansion.Exists ? new[] { phone.Expansion.Name } : null,
        "UnzipObbFile" => Do(() => phone.Expansion.UnpackInto(Text(arguments))),
        "getObbFileName" => phone.Expansion.Name,
        "GetObbUnzipProgress" => phone.Expansion.Progress,
        "GetObbUnzipFailed" => phone.Expansion.HasFailed,
        "GetObbLastModified" => phone.Expansion.LastModified,
        "checkObbUnpacked" => phone.Expansion.IsUnpackedIn(Text(arguments)),
        "LoadSteamingAssetFile" => ReadPackaged(Text(arguments)),
        "GetVersionCode" => Platform.GetBuild(),
        "ExistSDCard" => Disk.IsReady,
        "getSDFreeSize" or "getRomSpace" => Disk.AvailableFreeSpace >> 20,
        "getSDAllSize" or "getTotolRomSpace" => Disk.TotalSize >> 20,
        "CheckSelfPermission" => Text(arguments) != Storage || !phone.Lacks(Lack.StorageForGood),
        "StartAppSettings" => Do(() => phone.Grant(Lack.StorageForGood)),
        "GetMetaData" => null,
        "GetDeviceInfo" => Describe(),
        "getFilesFromDir" => List(Text(arguments)),
        _ => throw new MissingMethodException(nameof(PluginTools), method),
    };

    private static string Text(object?[] arguments) => (string)arguments[0]!;

    private static object? Do(Action action)
    {
        action();
        return null;
    }

    private byte[]? ReadPackaged(string path) => File.Exists($"{phone.Pack}/{path}") ? File.ReadAllBytes($"{phone.Pack}/{path}") : null;

    private static string[]? List(string folder)
    {
        var path = $"{Device.PersistentDataPath}/{folder}";
        var files = Directory.Exists(path) ? Directory.GetFiles(path) : [];
        return files.Length > 0 ? [.. files.Select(file => Path.GetFileName(file))] : null;
    }

    private static string Describe()
    {
        var id = Machine.InstallationId;
        return new JObject
        {
            ["pack_name"] = Device.Identifier,
            ["channel_id"] = Platform.GetLocalChannel().ToString(),
            ["idfa"] = "",
            ["android_id"] = id,
            ["google_aid"] = "",
            ["os_type"] = "android",
            ["os_version"] = Environment.OSVersion.Version.ToString(),
            ["app_version"] = Platform.GetBuild().ToString(),
            ["device_model"] = Environment.MachineName,
            ["app_version_first"] = Platform.GetBuild().ToString(),
        }.ToString(Newtonsoft.Json.Formatting.None);
    }
}

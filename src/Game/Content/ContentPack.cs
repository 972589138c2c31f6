using Vyr.App;
using Vyr.Lobby;

namespace Vyr.Content;

/// <summary>The layout of the packer's output folder.</summary>
public static class ContentPack
{
    /// <summary>The bundle of everything that the program must have before any content is installed.</summary>
    public const string BuiltIn = "builtin";

    /// <summary>The expansion file: a zip of everything that is installed at the first start.</summary>
    public const string Expansion = "main.1.com.vyr.client.obb";

    /// <summary>The folder of the patches, and the <see cref="VersionInfo"/> that tells a client which one it needs.</summary>
    public const string Patches = "patches", Release = "release.json";

    /// <summary>Lets tools, tests and the showcase read content and scripts straight from the folder, without an installation.</summary>
    public static void Open(string folder)
    {
        OpenBuiltIn(folder);
        Platform.Clear();
        Platform.GetDownloadPersistentDataPath(Path.Combine(Path.GetFullPath(folder), "Android") + "/");
        Asset.Destroy();
        Asset.Initialize();
    }

    /// <summary>Texts, settings and templates that are found by name alone, whatever is installed.</summary>
    public static void OpenBuiltIn(string folder)
    {
        var file = Path.Combine(folder, BuiltIn);
        byte[]? bytes = null;
        if (File.Exists(file)) XXTEA.DecryptFile(file, AppConst.ENCRYPTKEY, out bytes, useBuffer: false);
        if (bytes == null || Bundle.Load(BuiltIn, bytes) == null) EngineLog.Error($"There is no content in '{folder}'");
    }
}

using Vyr.App;
using Vyr.Lobby;

namespace Vyr.Content;

/// <summary>The packer's output folder as the game's content.</summary>
public static class ContentPack
{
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
        var file = Path.Combine(folder, PackLayout.BuiltIn);
        byte[]? bytes = null;
        if (File.Exists(file))
            XXTEA.DecryptFile(file, AppConst.ENCRYPTKEY, out bytes, useBuffer: false);
        if (bytes == null || Bundle.Load(PackLayout.BuiltIn, bytes) == null)
            EngineLog.Error($"There is no content in '{folder}'");
    }
}

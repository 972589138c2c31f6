namespace Vyr;

/// <summary>
/// Content straight from the packer's folder: what tools, tests and the showcase use where no installation has been unpacked.
/// </summary>
public static class ContentPack
{
    private const string BuiltIn = "builtin";

    /// <summary>From now on assets that nobody has loaded come from this folder.</summary>
    public static void Open(string folder)
    {
        var bundles = Path.Combine(folder, "Android");
        if (!Load(bundles, BuiltIn))
            EngineLog.Error($"There is no content in '{folder}'");
        Assets.LoadMissing = path => Load(bundles, path.ToLowerInvariant()) || Load(bundles, path); // the manifest's bundle keeps its capital
        Asset.Source = (path, type) => Assets.TryFind(type, path) ?? (Load(bundles, path.ToLowerInvariant()) ? Assets.TryFind(type, path) : null);
    }

    private static bool Load(string folder, string bundle)
    {
        var file = Path.Combine(folder, bundle);
        if (!File.Exists(file))
            return false;
        XXTEA.DecryptFile(file, AppConst.ENCRYPTKEY, out var bytes, useBuffer: false);
        if (bytes == null)
            EngineLog.Error($"Bundle '{file}' can't be decrypted");
        return bytes != null && Bundle.Load(bundle, bytes) != null;
    }
}

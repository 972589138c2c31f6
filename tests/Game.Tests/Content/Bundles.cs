/*
 * Lays out a throwaway phone for tests of asset loading: a temporary folder, a world, and
 * redirected hooks for the storage path and packaged files. Add and Write put encrypted bundles
 * under that folder, and Add also remembers what each bundle needs and is named. Finish has to
 * come after the last Add, because it writes those two tables out as the asset index and the
 * manifest. Dispose puts the storage path and the packaged-file loader back and deletes the
 * folder.
 */
using System.Text;
using System.Text.Json;

namespace Vyr.Tests;

/// <summary>A device with a folder of its own, and bundles in it as a test wants them.</summary>
public sealed class Bundles : IDisposable
{
    private readonly World world = new();
    /// <summary>
    /// Field initializers run before the constructor body, so this line and the next still see the
    /// values that Dispose has to put back.
    /// </summary>
    private readonly string oldFolder = Device.PersistentDataPath;
    private readonly Func<string, byte[]?> oldPackaged = XXTEA.LoadPackagedFile;
    private readonly Dictionary<string, string[]> needs = [];
    private readonly Dictionary<string, object> names = [];

    public Bundles()
    {
        Asset.Source = null;
        Device.PersistentDataPath = Root;
        Platform.Clear();
        Assets.Add("Urls", new TextAsset("Urls", """
            {"downloadPersistentUrls": {"Android": "$(PersistentDataPath)/first/"}, "downloadUrls": {"Android": "$(PersistentDataPath)/second/"}}
            """));
        XXTEA.LoadPackagedFile = path => File.Exists($"{Root}/packaged/{path}") ? File.ReadAllBytes($"{Root}/packaged/{path}") : null;
    }

    public string Root { get; } = Directory.CreateTempSubdirectory("vyr-content").FullName;

    /// <summary>One bundle with one asset under the same logical path.</summary>
    public Bundles Add(string path, string kind, string text, params string[] needed)
    {
        // Bundle names are lower case while asset names keep their spelling: "Fx/Hit" becomes the
        // file first/fx/hit holding the asset Fx/Hit.
        needs[path.ToLowerInvariant()] = needed;
        names[path] = new { loadName = path, bundleName = path.ToLowerInvariant(), assetName = path };
        Write("first/" + path.ToLowerInvariant(), kind, path, text);
        return this;
    }

    public void Write(string file, string kind, string asset, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName($"{Root}/{file}")!);
        File.WriteAllBytes($"{Root}/{file}",
            XXTEA.EncryptAsset(Bundle.Pack([(kind, asset, Encoding.UTF8.GetBytes(text))]), AppConst.ENCRYPTKEY));
    }

    public Bundles Finish()
    {
        Write("first/config/asseturl", "text", "Assets/RefResources/Config/assetUrl.txt",
            JsonSerializer.Serialize(new { assetNames = names }));
        Write("first/Android", "manifest", "AssetBundleManifest", Encoding.UTF8.GetString(new BundleManifest(needs).ToBytes()));
        return this;
    }

    public static bool IsLoaded(string bundle) => AssetManager.GetLoadedAssetBundle(bundle) != null;

    public void Dispose()
    {
        Asset.Destroy();
        world.Dispose();
        Device.PersistentDataPath = oldFolder;
        XXTEA.LoadPackagedFile = oldPackaged;
        Platform.Clear();
        Directory.Delete(Root, true);
    }
}

/*
 * Prepares in its constructor what the runs of a test class share: a temporary folder with the
 * pack and the account file, and running servers that AddressBook leads to. Dispose stops the
 * servers before it deletes the folder they use.
 */
using Packer;
using Vyr.Servers;

namespace Vyr.Tests;

/// <summary>The packed game without its art, and its servers on ports of their own.</summary>
public sealed class GameInstall : IDisposable
{
    private readonly string root = Directory.CreateTempSubdirectory("vyr-game").FullName;

    public GameInstall()
    {
        Host.Start(); // the packer needs the kinds of asset
        Directory.CreateDirectory(Pack);
        // Only logins from Facebook are confirmed; the binding tests rely on another platform
        // being refused.
        Servers = LocalServers.Start(new()
        {
            PackFolder = Pack,
            AccountFile = root + "/accounts.db",
            Log = _ => { },
            VerifyPlatformLogin = (platform, _) => platform == "Facebook",
        });
        AddressBook.Find = Servers.Address.Locate;
        // One pixel serves as each of the pictures that startup and the loading bar ask for.
        var pixel = Texture1x1();
        new Pack(Pack).Write(
        [
            new("Builtin/Logo", "texture", "", () => pixel),
            new("Builtin/Loading", "texture", "", () => pixel),
            new("Scenes/Main", "template", "", () => "object Quay"u8.ToArray()),
            .. Enumerable.Range(1, 29).Select(i => new Source($"Textures/UI/Loading_{i}", "texture", "", () => pixel)),
            .. SourceTree.WithoutArt,
        ]);
        Scripts.Write(SourceTree.Content, Pack);
        // Comes after the pack and the scripts are written, since it makes the release from that
        // folder.
        new Releases(Pack, new() { baseVersion = 1, build = 1 }).Update(asPatch: false);
        StaticState.Reset();
    }

    public string Pack => root + "/pack";
    public LocalServers Servers { get; }

    /// <summary>
    /// The random name gives each run its own folder, so no preferences carry over.
    /// </summary>
    public string NewDataFolder() => Directory.CreateDirectory($"{root}/{Guid.NewGuid():N}").FullName;

    private static byte[] Texture1x1()
    {
        using var bitmap = new SkiaSharp.SKBitmap(1, 1);
        return bitmap.Encode(SkiaSharp.SKEncodedImageFormat.Png, 100).ToArray();
    }

    public void Dispose()
    {
        Servers.Dispose();
        AddressBook.Find = static address => address;
        Directory.Delete(root, true);
    }
}

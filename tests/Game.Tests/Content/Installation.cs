/*
 * Plays a whole release cycle in one temporary folder: content is written, packed and published,
 * local servers offer the pack, and the game checks its version against them. Start boots the game
 * anew while the phone's folder stays, so downloads and preferences survive from one start to the
 * next. Its frames run in Finish, which stops at a final status, an open message or the frame
 * limit. After a message, Answer closes it and Finish can carry on; Publish between two starts
 * makes a newer version to update to.
 */
using Packer;
using Vyr.Servers;

namespace Vyr.Tests;

/// <summary>
/// A developer's content folder, what the packer makes of it, the servers, and a phone that starts the game again and again.
/// </summary>
public sealed class Installation : IDisposable
{
    /// <summary>
    /// After these statuses the check is still running; any other one ends it and becomes the
    /// result of Start and Finish.
    /// </summary>
    private static readonly VersionStatus[] Passing =
        [VersionStatus.Start, VersionStatus.ObbUnzipping, VersionStatus.Update, VersionStatus.Unzip];

    private readonly string root = Directory.CreateTempSubdirectory("vyr-installation").FullName;
    private readonly LocalServers servers;
    private VersionStatus? end;

    public Installation()
    {
        SourceTree.ExpectMissingArt();
        EngineLog.Written += Listen;
        Host.Start(); // the packer needs the kinds of asset
        Directory.CreateDirectory(Data);
        foreach (var file in Directory.GetFiles(SourceTree.Content + "/Builtin"))
            Write("Builtin/" + Path.GetFileName(file), File.ReadAllText(file));
        Write("Database/gun.csv", "id,name\n1,Rail\n");
        Write("Lua/Main.lua", "return 1");
        Write("Audios/Noise.bytes", Noise(1));
        WritePicture("Textures/Sign.png", 2);
        // The first release has to exist before the servers start on the pack folder, and it is a
        // full one rather than a patch.
        Publish(asPatch: false);
        Device.PersistentDataPath = Data;
        servers = LocalServers.Start(new() { PackFolder = Pack, Log = _ => { } });
        // Lets the local servers resolve the addresses the game asks for; Dispose puts the plain
        // pass-through back.
        AddressBook.Find = servers.Address.Locate;
    }

    public string Pack => root + "/pack";
    public string Data => root + "/phone";
    public Carrier Carrier { get; } = new();
    public VersionManager Manager { get; private set; } = null!;
    public List<VersionStatus> Statuses { get; } = [];
    public string Message { get; private set; } = "";
    public List<string> Errors { get; } = [];
    public bool IsFull { get; set; }

    private void Listen(LogKind kind, string text)
    {
        // Art isn't packed for these tests.
        if (kind == LogKind.Error && !text.EndsWith("a stand-in is shown"))
            Errors.Add(text);
    }

    /// <summary>Half a megabyte of incompressible data.</summary>
    public static string Noise(int seed) =>
        Convert.ToBase64String(Enumerable.Range(0, 400_000).Select(i => (byte)(i * i * seed >> 7)).ToArray());

    public void Write(string path, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName($"{root}/content/{path}")!);
        File.WriteAllText($"{root}/content/{path}", text);
    }

    public void WritePicture(string path, int size)
    {
        using var bitmap = new SkiaSharp.SKBitmap(size, size);
        Directory.CreateDirectory(Path.GetDirectoryName($"{root}/content/{path}")!);
        File.WriteAllBytes($"{root}/content/{path}", bitmap.Encode(SkiaSharp.SKEncodedImageFormat.Png, 100).ToArray());
    }

    /// <summary>From now on the server names this address for its patches.</summary>
    public void ServePatchesFrom(string url) =>
        servers.Accounts.On("GetVersions", new VersionAnswers(new() { PackFolder = Pack }, url).Answer);

    public void Publish(bool asPatch = true)
    {
        // Held in an array because both the pack and the release entry are made from the same
        // sources.
        Source[] sources = [.. Source.InFolder(root + "/content")];
        new Pack(Pack).Write(sources);
        Scripts.Write(root + "/content", Pack);
        Releases.Of(Pack, sources).Update(asPatch);
    }

    /// <summary>Starts the game and stops it when the version check has ended, or after some frames, as if it had been killed.</summary>
    public VersionStatus? Start(int frames = int.MaxValue)
    {
        Statuses.Clear();
        Errors.Clear();
        Host.Start();
        // The file lies in the phone's folder, so this start sees what an earlier one saved.
        Preferences.Open(Data + "/preferences.json");
        Platform.Clear();
        ContentPack.OpenBuiltIn(Pack);
        Language.LoadLanguageBeforeAB();
        // Each start gets a new phone that has forgotten a half-done unpacking; only files in the
        // phone's folder remain. IsFull is copied here, so a change to it counts from the next
        // start.
        var phone = new TestPhone($"{Pack}/{PackLayout.Expansion}") { IsFull = IsFull };
        NativeBridge.Bind = _ => phone;
        UAndroid.Init();
        Manager = GameRoot.Instance!.versionManager;
        end = null;
        // Subscribed before Initialize so that no early status is missed. Message follows each
        // status, the passing ones included.
        Manager.onVersionFinished += (status, data) =>
        {
            Statuses.Add(status);
            Message = data.mResume;
            if (!Passing.Contains(status))
                end = status;
        };
        Config.authUrl = ServerAddress.Url;
        Manager.Initialize();
        return Finish(frames);
    }

    /// <summary>
    /// Returns null if the frames ran out or a message opened before a final status came. After
    /// Start(5), another call goes on with the same check. The bound on waits turns a hang into a
    /// failed test.
    /// </summary>
    public VersionStatus? Finish(int frames = int.MaxValue, double seconds = 0.02)
    {
        for (var waits = 0; frames > 0 && end == null && !PopupMessageUI.IsShowing(); frames--, waits++)
        {
            Assert.True(waits < 20_000, "The check never ends");
            Host.Frame(seconds);
            Thread.Sleep(1);
        }
        return end;
    }

    /// <summary>What the player was told last.</summary>
    public string Notice { get; private set; } = "";

    /// <summary>The player reads the message and closes it.</summary>
    public void Answer()
    {
        Host.Frame(0.1);
        Notice = PopupMessageUI.instance!.Object.Find("Panel/Content")!.Get<Label>()!.Text;
        // Cleared before the click, since the click itself may bring a new final status that must
        // not be wiped out.
        end = null;
        PopupMessageUI.instance.Object.Find("Panel/ConfirmBtn")!.Send("OnClick");
        // Gives the message up to 20 frames of 0.1 s, two seconds in all, to disappear.
        for (var i = 0; i < 20 && PopupMessageUI.IsShowing(); i++)
            Host.Frame(0.1);
    }

    /// <summary>Every file of the newest version lies on the phone, byte for byte.</summary>
    public void AssertWhole()
    {
        foreach (var file in Directory.EnumerateFiles(Pack + "/Android", "*", SearchOption.AllDirectories))
        {
            // Swaps the pack's root for the phone's: pack/Android/x is compared with
            // phone/Android/x.
            var installed = Data + file[Pack.Length..];
            Assert.True(File.Exists(installed) && File.ReadAllBytes(file).AsSpan().SequenceEqual(File.ReadAllBytes(installed)), installed);
        }
        Assert.False(Directory.Exists(Data + "/temp"));
    }

    public void Dispose()
    {
        // The game's state goes first and the folder last, because the servers and the game work
        // with files in it until then.
        StaticState.Reset();
        servers.Dispose();
        AddressBook.Find = static address => address;
        Carrier.Dispose();
        EngineLog.Written -= Listen;
        Directory.Delete(root, true);
    }
}

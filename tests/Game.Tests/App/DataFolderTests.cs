using System.Runtime.Versioning;
using Vyr.Desktop;
using Vyr.Servers;

namespace Vyr.Tests;

/// <summary>Other users of the machine, and what else may lie in the way.</summary>
[UnsupportedOSPlatform("windows")]
public sealed class DataFolderTests : IDisposable
{
    private const UnixFileMode Owners = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
    private const UnixFileMode ForReaders = Owners | UnixFileMode.OtherRead | UnixFileMode.OtherExecute;

    private readonly string folder = Directory.CreateTempSubdirectory("vyr-data").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData(ForReaders, false, true)]
    [InlineData(ForReaders, true, true)] // his own link, perhaps to a larger disk
    [InlineData(ForReaders | UnixFileMode.OtherWrite, false, true)]
    [InlineData(ForReaders | UnixFileMode.OtherWrite, true, false)]
    [InlineData(ForReaders | UnixFileMode.OtherWrite | UnixFileMode.StickyBit, false, false)]
    public void TheFolderIsThePlayersAlone(UnixFileMode mode, bool hasLink, bool isAccepted)
    {
        var data = Path.Combine(folder, "data");
        DataFolder.Open(data)!.Dispose();
        File.SetUnixFileMode(data, mode);
        if (hasLink)
            File.CreateSymbolicLink(Path.Combine(data, "log.txt"), Path.Combine(folder, "diary.txt"));
        for (var start = 0; start < 2; start++)
        {
            using var hold = DataFolder.Open(data);
            Assert.Equal(isAccepted, hold != null);
        }
        if (isAccepted)
            Assert.Equal(Owners, File.GetUnixFileMode(data));
    }

    /// <summary>Whoever means another folder than he names must not lose its "temp", or his own log.</summary>
    [Theory, InlineData("log.txt"), InlineData("preferences.json")]
    public void AFolderWithOtherThingsStaysAsItIs(string name)
    {
        File.WriteAllText(Path.Combine(folder, name), "diary");
        File.SetUnixFileMode(folder, ForReaders);
        Assert.Null(DataFolder.Open(folder));
        Assert.Single(Directory.GetFileSystemEntries(folder));
        Assert.Equal(ForReaders, File.GetUnixFileMode(folder));
    }

    [Fact]
    [Logs("can't be read at the moment")]
    public void SettingsThatCannotBeReadAtTheMomentAreKept()
    {
        var file = Path.Combine(folder, "preferences.json");
        try
        {
            Preferences.Open(file);
            Preferences.Set("Volume", 7);
            Preferences.Save();
            using (new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.None))
            {
                Preferences.Open(file);
                Preferences.Set("Volume", 1);
                Preferences.Set("Language", 2);
                Assert.False(Preferences.Save());
            }
            Assert.True(Preferences.Save());
            Preferences.Open(file);
            Assert.Equal((7, 2), (Preferences.GetInt("Volume"), Preferences.GetInt("Language")));
        }
        finally
        {
            Preferences.Open(null);
        }
    }

    [Fact]
    [Logs("Other games won't find these servers")]
    public void FoldersInPlaceOfFilesKeepNobodyFromPlaying()
    {
        foreach (var name in (string[])["log.txt", "servers.json"])
            Directory.CreateDirectory(Path.Combine(folder, name, "full"));
        Device.PersistentDataPath = folder;
        Assert.Null(LogFile.Open());
        using var servers = new ServerFile(folder);
        Assert.True(servers.TryTake());
        servers.Write(new ServerAddress(1, 2, "token"));
    }
}

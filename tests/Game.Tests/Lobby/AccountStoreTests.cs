using Microsoft.Data.Sqlite;
using Vyr.Lobby;
using Vyr.Servers;

namespace Vyr.Tests;

public sealed class AccountStoreTests : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory();
    private string Path => System.IO.Path.Combine(folder.FullName, "accounts.db");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    [Logs("they start anew")]
    public void ADamagedFileWithoutACopyIsSetAsideAndDoesNotKeepAnybodyFromPlaying()
    {
        var damaged = new byte[5000];
        new Random(1).NextBytes(damaged);
        File.WriteAllBytes(Path, damaged);
        using (var store = new AccountStore(Path))
        {
            var mira = store.Create("mira", null, "Dravlen", 1)!;
            Assert.Equal(ErrorCode.AccountsLost, store.TakeNotice(mira.Id));
            Assert.Null(store.TakeNotice(mira.Id));
        }
        using (var store = new AccountStore(Path))
            Assert.NotNull(store.FindAccount("mira"));
        Assert.Equal(damaged, File.ReadAllBytes(Path + ".damaged"));
    }

    [Theory, InlineData(1), InlineData(2), InlineData(5), InlineData(12)]
    [Logs("takes their place")]
    public void AfterTheGameEndedADamagedPageCostsNothing(int page)
    {
        using (var store = new AccountStore(Path))
            Fill(store);
        Damage(page);
        using (var store = new AccountStore(Path))
            Assert.Equal(60u, store.PlayerOf(store.FindAccount("player60")!.Id)!.Id);
    }

    /// <summary>As after a power cut, or when the game was killed while the copy took the file's place.</summary>
    [Theory, InlineData(true), InlineData(false)]
    [Logs("takes their place")]
    public void AnEmptyOrMissingFileReturnsToItsCopy(bool isMissing)
    {
        using (var store = new AccountStore(Path))
            store.Create("mira", null, "Dravlen", 1);
        File.WriteAllText(Path + ".damaged", "kept");
        if (isMissing)
            File.Delete(Path);
        else
            File.WriteAllBytes(Path, []);

        using (var store = new AccountStore(Path))
            Assert.Equal(ErrorCode.AccountsRestored, store.TakeNotice(store.FindAccount("mira")!.Id));
        Assert.Equal("kept", File.ReadAllText(Path + ".damaged"));
    }

    [Theory, InlineData(true), InlineData(false)]
    [Logs("takes their place")]
    public void DamageIsNoticedWhereItShows(bool inOneRecord)
    {
        using var store = new AccountStore(Path);
        Fill(store);
        store.KeepCopy(DateTimeOffset.UnixEpoch);
        Assert.True(SpinWait.SpinUntil(() => File.Exists(Path + ".copy"), 10_000));
        store.Create("late", null, "Dravlen", 1);

        // The store reads again what another connection has changed.
        using (var other = new SqliteConnection($"Data Source={Path};Pooling=False"))
        {
            other.Open();
            other.Run("UPDATE player SET record = $1 WHERE id = 60", inOneRecord ? "{\"Level\":" : "{}");
            other.Run("PRAGMA wal_checkpoint(TRUNCATE)");
        }
        if (!inOneRecord)
            Damage(Enumerable.Range(2, 20).ToArray());

        Assert.Equal(60, store.FindPlayer(60)!.Level);
        Assert.True(store.TakeReturn());
        Assert.Equal(ErrorCode.AccountsRestored, store.TakeNotice(60));
        Assert.Null(store.TakeNotice(60));
        Assert.Null(store.FindAccount("late"));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path + ".copy"));
    }

    private static void Fill(AccountStore store)
    {
        for (var number = 1; number <= 60; number++)
        {
            var account = store.Create($"player{number}", null, "Guest", 1)!;
            store.Add(new() { Account = account.Id, Name = account.Name, Level = number, Items = Enumerable.Range(1, 100).ToDictionary(i => i) });
        }
    }

    private void Damage(params int[] pages)
    {
        const int PageSize = 4096;
        using var file = new FileStream(Path, FileMode.Open, FileAccess.Write, FileShare.ReadWrite);
        var noise = new byte[PageSize];
        new Random(1).NextBytes(noise);
        foreach (var page in pages)
        {
            file.Position = (page - 1) * PageSize;
            file.Write(noise);
        }
    }
}

using Microsoft.Data.Sqlite;
using Newtonsoft.Json;
using Vyr.Servers;

namespace Vyr.Tests;

public sealed class AccountStoreTests : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory();
    private string Path => System.IO.Path.Combine(folder.FullName, "accounts.db");

    public void Dispose() => folder.Delete(recursive: true);

    [Theory, InlineData(false), InlineData(true)]
    [Logs("they start anew", "is kept as")]
    public void ADamagedFileWithoutAWholeCopyIsSetAsideAndDoesNotKeepAnybodyFromPlaying(bool hasCopy)
    {
        var damaged = new byte[5000];
        new Random(1).NextBytes(damaged);
        File.WriteAllBytes(Path, damaged);
        if (hasCopy)
            File.WriteAllBytes(Path + ".copy", damaged);
        using (var store = new AccountStore(Path))
        {
            var mira = store.Create("mira", null, "Dravlen", 1)!;
            Assert.Equal(ErrorCode.AccountsLost, store.TakeNotice(mira.Id));
            Assert.Null(store.TakeNotice(mira.Id));
        }
        using (var store = new AccountStore(Path))
            Assert.NotNull(store.FindAccount("mira"));
        Assert.Equal(damaged, File.ReadAllBytes(Path + ".damaged"));
        Assert.Equal(hasCopy, File.Exists(Path + ".lost1"));
    }

    [Fact]
    [Logs("they start anew")]
    public void AnEmptyCopyIsNoCopy()
    {
        File.WriteAllBytes(Path, []);
        File.WriteAllBytes(Path + ".copy", []);
        using var store = new AccountStore(Path);
        Assert.Equal(ErrorCode.AccountsLost, store.TakeNotice(store.Create("mira", null, "Dravlen", 1)!.Id));
    }

    [Fact]
    public void ANameThatLooksLikeADateStaysAName()
    {
        const string name = "/Date(0)/";
        using var store = new AccountStore(null);
        var account = store.Create("mira", null, "Dravlen", 1)!.Id;
        store.Add(new() { Account = account, Name = "Mira", UnseenResult = new() { ["PlayerName"] = name } });
        Assert.Equal(name, (string?)store.PlayerOf(account)!.UnseenResult!["PlayerName"]);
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

    [Theory]
    [InlineData("UPDATE player SET record = '{\"Level\":' WHERE id = 60")]
    [InlineData("UPDATE player SET record = replace(record, '\"Level\":60', '\"Level\":61') WHERE id = 60")]
    [InlineData(null)]
    [Logs("takes their place")]
    public void DamageIsNoticedWhereItShows(string? damage)
    {
        using var store = new AccountStore(Path);
        Fill(store);
        store.KeepCopy(TimeSpan.Zero);
        Assert.True(SpinWait.SpinUntil(() => File.Exists(Path + ".copy"), 10_000));
        store.Create("late", null, "Dravlen", 1);

        // The store reads again what another connection has changed.
        using (var other = new SqliteConnection($"Data Source={Path};Pooling=False"))
        {
            other.Open();
            other.Run(damage ?? "UPDATE player SET record = '{}' WHERE id = 60");
        }
        if (damage == null)
            Damage(Enumerable.Range(2, 20).ToArray());

        Assert.Equal(60, store.FindPlayer(60)!.Level);
        Assert.True(store.TakeReturn());
        Assert.Equal(ErrorCode.AccountsRestored, store.TakeNotice(60));
        Assert.Null(store.TakeNotice(60));
        Assert.Null(store.FindAccount("late"));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path + ".copy"));
    }

    /// <summary>Flipped bits, as a failing disk or memory leaves them. Whatever they hit, nobody is richer or poorer without a word.</summary>
    [Fact]
    [Logs("takes their place", "they start anew")]
    public void NoFlippedBitPassesForATruth()
    {
        const int Flips = 150, TablesDescription = 4096;
        using (var store = new AccountStore(Path))
            Fill(store, players: 10);
        var (whole, truth, random) = (File.ReadAllBytes(Path), Read(), new Random(1));
        for (var flip = 0; flip < Flips; flip++)
        {
            var damaged = whole.ToArray();
            var bit = random.Next((flip % 3 == 0 ? TablesDescription : damaged.Length) * 8);
            damaged[bit / 8] ^= (byte)(1 << bit % 8);
            File.WriteAllBytes(Path, damaged);
            Assert.Equal(truth, Read());
        }

        string Read()
        {
            using var store = new AccountStore(Path);
            var players = store.AllPlayerIds().Select(id => store.FindPlayer(id)!);
            return string.Join('\n', players.Select(player =>
                JsonConvert.SerializeObject(player) + store.FindAccount(player.Name) + Convert.ToHexString(store.PasswordOf(player.Name)!.Hash)));
        }
    }

    /// <summary>The file describes its own tables, and no checksum covers that.</summary>
    [Theory, InlineData("record TEXT"), InlineData("request TEXT"), InlineData("(id),")]
    [Logs("takes their place")]
    public void AFlippedBitInATablesDescriptionKeepsNobodyFromPlaying(string place)
    {
        using (var store = new AccountStore(Path))
            Fill(store, players: 2);
        var file = File.ReadAllBytes(Path);
        file[file.AsSpan().IndexOf(System.Text.Encoding.ASCII.GetBytes(place)) + 1] ^= 1;
        File.WriteAllBytes(Path, file);

        using (var store = new AccountStore(Path))
        {
            Assert.Equal(2, store.PlayerOf(2)!.Level);
            Assert.True(store.Bind(store.Create("new", null, "Guest", 1)!, "platform", "request"));
        }
    }

    /// <summary>Somebody puts an old file in its place, or its newest part is lost.</summary>
    [Fact]
    [Logs("is kept as")]
    public void ACopyThatKnowsMoreIsNeverOverwrittenAndEverybodyIsTold()
    {
        using (var store = new AccountStore(Path))
            Fill(store, players: 2);
        var old = File.ReadAllBytes(Path);
        using (var store = new AccountStore(Path))
        {
            var player = store.FindPlayer(1)!;
            player.Level = 7;
            store.Save([player]);
        }
        File.WriteAllBytes(Path, old);
        using (var store = new AccountStore(Path))
            Assert.Equal((1, ErrorCode.AccountsOlder), (store.FindPlayer(1)!.Level, store.TakeNotice(1)));
        using (var store = new AccountStore(Path))
            Assert.Null(store.TakeNotice(1));
        using (var kept = new AccountStore(Path + ".lost1"))
            Assert.Equal(7, kept.FindPlayer(1)!.Level);
    }

    [Fact]
    public void DamageInTheTablesIsNoneInTheAccounts()
    {
        using (var store = new AccountStore(Path))
            Fill(store, players: 1);
        using (var store = new AccountStore(Path) { Prepare = _ => throw new InvalidDataException("The table of heroes is damaged") })
        {
            Assert.Throws<InvalidDataException>(() => store.FindPlayer(1));
            Assert.False(store.TakeReturn());
        }
    }

    /// <summary>Their newest changes stood in a journal of their own. A killed game left it, and it may have been lost.</summary>
    [Theory, InlineData(false), InlineData(true)]
    [Logs("takes their place")]
    public void AccountsOfAnOlderGameAreTakenOver(bool hasLostJournal)
    {
        using (var store = new AccountStore(Path))
            Fill(store, players: 2);
        using (var older = new SqliteConnection($"Data Source={Path};Pooling=False"))
        {
            older.Open();
            older.Run("ALTER TABLE account DROP COLUMN checksum; ALTER TABLE player DROP COLUMN checksum; PRAGMA journal_mode = WAL");
            File.Copy(Path, Path + ".killed");
            older.Run("UPDATE player SET record = replace(record, '\"Level\":2', '\"Level\":3')");
            File.Copy(Path + "-wal", Path + ".killed-wal");
        }
        File.Move(Path + ".killed", Path, overwrite: true);
        File.Move(Path + ".killed-wal", Path + "-wal");
        if (hasLostJournal)
        {
            File.WriteAllBytes(Path, []);
            File.Delete(Path + "-wal");
        }

        using (var store = new AccountStore(Path))
            Assert.Equal(hasLostJournal ? 2 : 3, store.FindPlayer(2)!.Level);
        Assert.False(File.Exists(Path + "-wal"));
    }

    private static void Fill(AccountStore store, int players = 60)
    {
        for (var number = 1; number <= players; number++)
        {
            var account = store.Create($"player{number}", new([1, 2], [3, 4]), "Guest", 1)!;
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

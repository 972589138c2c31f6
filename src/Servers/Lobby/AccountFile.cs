using Microsoft.Data.Sqlite;
using Vyr.Lobby;

namespace Vyr.Servers;

/// <summary>
/// The accounts' database file, with a recent whole copy beside it. Damage may show in any query; the copy then takes the file's place,
/// the query is made again, and the players are told at their next sign-in. One thread at a time.
/// </summary>
internal sealed class AccountFile : IDisposable
{
    private const int WrongStatement = 1, Busy = 5, Corrupt = 11, NoDatabase = 26, UnreadableSector = 266;

    private const string Tables = """
        CREATE TABLE IF NOT EXISTS account (
            id INTEGER PRIMARY KEY, name TEXT NOT NULL UNIQUE COLLATE NOCASE, kind TEXT NOT NULL,
            salt BLOB, hash BLOB, session BLOB, created INTEGER NOT NULL, last_login INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS platform (
            name TEXT NOT NULL, request TEXT NOT NULL, account INTEGER NOT NULL REFERENCES account (id), PRIMARY KEY (name, request));
        CREATE TABLE IF NOT EXISTS player (
            id INTEGER PRIMARY KEY, account INTEGER NOT NULL UNIQUE REFERENCES account (id),
            name TEXT NOT NULL UNIQUE COLLATE NOCASE, record TEXT NOT NULL);
        -- What an account's owner is to be told at the next sign-in; account 0 is whoever comes first.
        CREATE TABLE IF NOT EXISTS notice (account INTEGER PRIMARY KEY, code INTEGER NOT NULL);
        """;

    /// <summary>In seconds. Queries run under the lobby's lock, so below zero they fail at once when another program holds the file.</summary>
    private const int WaitToOpen = 5, WaitForQuery = -1;

    private static readonly TimeSpan CopyInterval = TimeSpan.FromMinutes(1);

    private readonly string? path;
    private SqliteConnection database;
    private Task copying = Task.CompletedTask;
    private TimeSpan copiesAt;
    private bool isChanged;

    /// <summary>The copy may hold more than the accounts, so the next one must not take its place.</summary>
    private volatile bool isCopyPrecious;
    private volatile bool hasFailedToCopy;

    /// <param name="path">Null keeps everything in memory, for as long as this lives.</param>
    /// <exception cref="IOException">The file can't be written, or another program keeps it to itself.</exception>
    public AccountFile(string? path)
    {
        this.path = path;
        // A new file would be copied over the accounts of whom the copy is all that is left.
        var isLost = path != null && File.Exists(CopyPath) && new FileInfo(path) is not { Exists: true, Length: > 0 };
        database = Connect(path);
        try
        {
            if (isLost)
                throw new InvalidDataException("the file was empty or gone");
            Open();
            if (path != null && File.Exists(CopyPath))
                CompareWithCopy();
            isChanged = path != null && (isCopyPrecious || !File.Exists(CopyPath));
        }
        catch (Exception damage) when (path != null && IsDamageAtStart(damage))
        {
            ReturnToCopy(damage);
        }
        catch (SqliteException error)
        {
            database.Dispose();
            throw new IOException(error.SqliteErrorCode == Busy ? $"Another program uses '{path}'." : $"'{path}': {error.Message}", error);
        }
    }

    /// <summary>The copy has taken the file's place since this was last reset.</summary>
    public bool HasReturned { get; set; }

    private string CopyPath => path + ".copy";

    private string FreshCopy => CopyPath + ".new";

    public T Read<T>(Func<SqliteConnection, T> query)
    {
        try
        {
            return query(database);
        }
        catch (Exception damage) when (path != null && IsDamage(damage))
        {
            ReturnToCopy(damage);
            return query(database);
        }
    }

    /// <summary>In one transaction, which also counts it.</summary>
    public T Change<T>(Func<SqliteConnection, T> query)
    {
        isChanged = path != null;
        return Read(database =>
        {
            using var transaction = database.BeginTransaction();
            var result = query(database);
            database.Run($"PRAGMA user_version = {Changes(database) + 1}");
            transaction.Commit();
            return result;
        });
    }

    /// <summary>Renews the copy, if it is due.</summary>
    /// <param name="uptime">By a clock that only goes forward.</param>
    public void KeepCopy(TimeSpan uptime)
    {
        if (!(isChanged || hasFailedToCopy) || uptime < copiesAt || !copying.IsCompleted)
            return;
        copiesAt = uptime + CopyInterval;
        // Damage that only the copy has met must not wait for the next start, or all that is played until then would be lost.
        if (hasFailedToCopy)
            Read(Check);
        isChanged = hasFailedToCopy = false;
        if (TryCopy())
            copying = Task.Run(TakeOver);
    }

    public void Dispose()
    {
        copying.Wait();
        if (isChanged && TryCopy())
            TakeOver();
        database.Dispose();
    }

    private static SqliteConnection Connect(string? path)
    {
        if (path != null)
            Protect(path);
        var options = new SqliteConnectionStringBuilder
        {
            DataSource = path ?? ":memory:",
            Pooling = false,
            DefaultTimeout = WaitToOpen,
        };
        return new(options.ToString());
    }

    /// <summary>Makes a file private to its owner. The database's journal files inherit the mode.</summary>
    private static void Protect(string file)
    {
        const UnixFileMode OwnersAlone = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        if (OperatingSystem.IsWindows())
            return;
        // One that exists isn't opened: closing it would free the database's own locks.
        if (File.Exists(file))
            File.SetUnixFileMode(file, OwnersAlone);
        else
            new FileStream(file, new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, UnixCreateMode = OwnersAlone })
                .Dispose();
    }

    private void Open()
    {
        database.Open();
        Checksums.Use(database);
        // A change is in the file itself when its query returns. The journal counts only after one that was cut off.
        database.Run("PRAGMA journal_mode = TRUNCATE; PRAGMA synchronous = FULL; PRAGMA foreign_keys = ON");
        database.Run(Tables);
        Checksums.Keep(database);
        Check(database);
        database.DefaultTimeout = WaitForQuery;
    }

    private static bool Check(SqliteConnection database)
    {
        var finding = database.First("PRAGMA integrity_check(1)", row => row.GetString(0));
        if (finding != "ok")
            throw new InvalidDataException(finding);
        if (database.First("SELECT id FROM player WHERE NOT json_valid(record)", row => row.GetInt64(0)) is > 0 and var id)
            throw new InvalidDataException($"The record of player {id} can't be read");
        Checksums.Check(database);
        // What nothing has named so far.
        database.First("PRAGMA foreign_key_check", _ => 0);
        database.First("SELECT name, request, account, code FROM platform JOIN notice USING (account)", _ => 0);
        return true;
    }

    private static bool IsDamage(Exception error) => error is InvalidDataException
        or SqliteException { SqliteErrorCode: Corrupt or NoDatabase } or SqliteException { SqliteExtendedErrorCode: UnreadableSector };

    /// <summary>The file also holds its tables' own descriptions. With damage there, even what is always asked at the start makes no sense.</summary>
    private static bool IsDamageAtStart(Exception error) => IsDamage(error) || error is SqliteException { SqliteErrorCode: WrongStatement };

    /// <summary>
    /// Accounts are never deleted. But after a loss new ones get the same numbers, and guests the same names, so the time belongs to them.
    /// </summary>
    private static (long Id, string Name, long Created)[] Everybody(SqliteConnection database) =>
        [.. database.All("SELECT id, name, created FROM account", row => (row.GetInt64(0), row.GetString(1), row.GetInt64(2)))];

    /// <summary>How often the accounts have changed so far. The copy takes the count over.</summary>
    private static long Changes(SqliteConnection database) => database.First("PRAGMA user_version", row => row.GetInt64(0));

    /// <summary>
    /// The copy is never ahead, unless somebody has put an older file in its place, or a part of it was lost. The older file counts, since it
    /// may be there on purpose; everybody is told, and the copy is kept.
    /// </summary>
    private void CompareWithCopy()
    {
        try
        {
            using var copy = Connect(CopyPath);
            copy.Open();
            if (Changes(copy) <= Changes(database) && !Everybody(copy).Except(Everybody(database)).Any())
                return;
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException or InvalidDataException)
        {
            // Nobody can say what it holds, and that keeps nobody from playing.
            isCopyPrecious = true;
            return;
        }
        if (Everybody(database).Length == 0)
            throw new InvalidDataException("the file was empty");
        isCopyPrecious = true;
        Announce(ErrorCode.AccountsOlder);
    }

    private void SetCopyAside()
    {
        var place = Enumerable.Range(1, int.MaxValue).Select(number => $"{path}.lost{number}").First(free => !File.Exists(free));
        File.Move(CopyPath, place);
        isCopyPrecious = false;
        EngineLog.Error($"'{path}' may lack what its last copy holds. That copy is kept as '{place}'.");
    }

    /// <summary>At the next sign-in of each.</summary>
    private void Announce(ErrorCode news) => database.Run("INSERT OR REPLACE INTO notice SELECT id, $1 FROM account", (int)news);

    /// <summary>Under the lobby's lock: a copy that another connection reads would keep changes from being written.</summary>
    private bool TryCopy()
    {
        try
        {
            File.Delete(FreshCopy);
            using var fresh = Connect(FreshCopy);
            fresh.Open();
            fresh.Run("PRAGMA journal_mode = OFF; PRAGMA synchronous = OFF");
            database.BackupDatabase(fresh);
            return true;
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            KeepLastCopy(error);
            return false;
        }
    }

    /// <summary>The slow rest, on any thread: the fresh copy is checked, and takes the place of the last one.</summary>
    private void TakeOver()
    {
        try
        {
            using (var fresh = Connect(FreshCopy))
            {
                fresh.Open();
                Checksums.Use(fresh);
                Check(fresh);
            }
            using (var file = File.OpenHandle(FreshCopy, access: FileAccess.ReadWrite))
                RandomAccess.FlushToDisk(file);
            if (isCopyPrecious && File.Exists(CopyPath))
                SetCopyAside();
            File.Move(FreshCopy, CopyPath, overwrite: true);
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException or InvalidDataException)
        {
            KeepLastCopy(error);
        }
    }

    private void KeepLastCopy(Exception reason)
    {
        hasFailedToCopy = true;
        EngineLog.Warn($"The accounts can't be copied: {reason.Message}");
    }

    /// <summary>The damaged file is kept, since it may be recoverable.</summary>
    private void ReturnToCopy(Exception damage)
    {
        copying.Wait();
        var fresh = path + ".new";
        try
        {
            if (File.Exists(CopyPath))
                File.Copy(CopyPath, fresh, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The disk may be full. Everything stays as it is, and the next query tries again.
            throw new SqliteException($"{damage.Message} The copy can't take their place: {error.Message}", Corrupt);
        }
        database.Dispose();
        if (new FileInfo(path!) is { Exists: true, Length: 0 })
            File.Delete(path!);
        foreach (var part in (ReadOnlySpan<string>)["", "-journal", "-wal", "-shm"])
            if (File.Exists(path + part))
                File.Move(path + part, $"{path}.damaged{part}", overwrite: true);

        var reason = $"The accounts in '{path}' are damaged and kept beside it: {damage.Message}.";
        HasReturned = true;
        if (File.Exists(fresh) && TryOpen(fresh))
        {
            Announce(ErrorCode.AccountsRestored);
            EngineLog.Error($"{reason} The copy of {File.GetLastWriteTime(CopyPath):HH:mm} takes their place.");
            return;
        }
        isCopyPrecious = File.Exists(CopyPath);
        database = Connect(path);
        Open();
        database.Run("INSERT INTO notice VALUES (0, $1)", (int)ErrorCode.AccountsLost);
        EngineLog.Error($"{reason} There is no whole copy, so they start anew.");
    }

    private bool TryOpen(string fresh)
    {
        File.Move(fresh, path!);
        database = Connect(path);
        try
        {
            Open();
            return true;
        }
        catch (Exception damage) when (IsDamageAtStart(damage))
        {
            database.Dispose();
            File.Delete(path!);
            return false;
        }
    }
}

using Microsoft.Data.Sqlite;
using Vyr.Lobby;

namespace Vyr.Servers;

/// <summary>
/// The accounts' database file, with a recent whole copy beside it. Damage may show in any query; the copy then takes the file's place,
/// the query is made again, and the players are told at their next sign-in. One thread at a time.
/// </summary>
internal sealed class AccountFile : IDisposable
{
    private const int Busy = 5, Corrupt = 11, NoDatabase = 26, UnreadableSector = 266;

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
    private DateTimeOffset copiesAt;
    private bool isChanged;

    /// <param name="path">Null keeps everything in memory, for as long as this lives.</param>
    /// <exception cref="IOException">Another program keeps the file to itself.</exception>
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
            isChanged = path != null && !File.Exists(CopyPath);
        }
        catch (Exception damage) when (path != null && IsDamage(damage))
        {
            ReturnToCopy(damage);
        }
        catch (SqliteException error) when (error.SqliteErrorCode == Busy)
        {
            database.Dispose();
            throw new IOException($"Another program uses '{path}'", error);
        }
    }

    /// <summary>The copy has taken the file's place since this was last reset.</summary>
    public bool HasReturned { get; set; }

    private string CopyPath => path + ".copy";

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

    public T Change<T>(Func<SqliteConnection, T> query)
    {
        isChanged = path != null;
        return Read(query);
    }

    /// <summary>Renews the copy on another thread, if it is due.</summary>
    public void KeepCopy(DateTimeOffset now)
    {
        if (!isChanged || now < copiesAt || !copying.IsCompleted)
            return;
        copiesAt = now + CopyInterval;
        isChanged = false;
        copying = Task.Run(Copy);
    }

    public void Dispose()
    {
        copying.Wait();
        if (isChanged)
            Copy();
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
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        if (!File.Exists(file))
            File.Create(file).Dispose();
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserWrite);
    }

    private void Open()
    {
        database.Open();
        database.Run("PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL; PRAGMA foreign_keys = ON");
        database.Run(Tables);
        Check(database);
        database.DefaultTimeout = WaitForQuery;
    }

    private static void Check(SqliteConnection database)
    {
        var finding = database.First("PRAGMA integrity_check(1)", row => row.GetString(0));
        if (finding != "ok")
            throw new InvalidDataException(finding);
        if (database.First("SELECT id FROM player WHERE NOT json_valid(record)", row => row.GetInt64(0)) is > 0 and var id)
            throw new InvalidDataException($"The record of player {id} can't be read");
    }

    private static bool IsDamage(Exception error) => error is InvalidDataException
        or SqliteException { SqliteErrorCode: Corrupt or NoDatabase } or SqliteException { SqliteExtendedErrorCode: UnreadableSector };

    private void Copy()
    {
        var fresh = CopyPath + ".new";
        try
        {
            File.Delete(fresh);
            Protect(fresh);
            using (var source = Connect(path))
            {
                source.Open();
                source.Run("VACUUM INTO $1", fresh);
            }
            using (var copy = Connect(fresh))
            {
                copy.Open();
                Check(copy);
            }
            File.Move(fresh, CopyPath, overwrite: true);
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException or InvalidDataException)
        {
            // The last copy stays. If the accounts are damaged, the next query of the damaged part brings it back.
            EngineLog.Warn($"The accounts can't be copied: {error.Message}");
        }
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
        foreach (var part in (ReadOnlySpan<string>)["", "-wal", "-shm"])
            if (File.Exists(path + part))
                File.Move(path + part, $"{path}.damaged{part}", overwrite: true);

        var reason = $"The accounts in '{path}' are damaged and kept beside it: {damage.Message}.";
        HasReturned = true;
        if (File.Exists(fresh) && TryOpen(fresh))
        {
            database.Run("INSERT OR REPLACE INTO notice SELECT id, $1 FROM account", (int)ErrorCode.AccountsRestored);
            EngineLog.Error($"{reason} The copy of {File.GetLastWriteTime(CopyPath):HH:mm} takes their place.");
            return;
        }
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
        catch (Exception damage) when (IsDamage(damage))
        {
            database.Dispose();
            File.Delete(path!);
            return false;
        }
    }
}

using Microsoft.Data.Sqlite;

namespace Vyr.Servers;

/// <summary>
/// The accounts' database file, with a recent whole copy beside it. Damage may show in any query; the copy then takes the file's place,
/// the query is made again, and the players are told at their next sign-in. One thread at a time.
/// </summary>
internal sealed partial class AccountFile : IDisposable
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

    private readonly string? path;
    private SqliteConnection database;
    private bool isChanged;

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
            if (path != null && HasCopy)
                CompareWithCopy();
            isChanged = path != null && (isCopyPrecious || !HasCopy);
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

    /// <summary>How often the accounts have changed so far. The copy takes the count over.</summary>
    private static long Changes(SqliteConnection database) => database.First("PRAGMA user_version", row => row.GetInt64(0));
}

using Microsoft.Data.Sqlite;
using Vyr.Lobby;

namespace Vyr.Servers;

// The copy: how it is renewed, and how it takes the place of a damaged file.
internal sealed partial class AccountFile
{
    private static readonly TimeSpan CopyInterval = TimeSpan.FromMinutes(1);

    private Task copying = Task.CompletedTask;
    private TimeSpan copiesAt;

    /// <summary>The copy may hold more than the accounts, so the next one must not take its place.</summary>
    private volatile bool isCopyPrecious;

    private volatile bool hasFailedToCopy;

    private string CopyPath => path + ".copy";

    /// <summary>An empty file would pass for a database without accounts.</summary>
    private bool HasCopy => new FileInfo(CopyPath) is { Exists: true, Length: > 0 };

    private string FreshCopy => CopyPath + ".new";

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

    /// <summary>
    /// Accounts are never deleted. But after a loss new ones get the same numbers, and guests the same names, so the time belongs to them.
    /// </summary>
    private static (long Id, string Name, long Created)[] Everybody(SqliteConnection database) =>
        [.. database.All("SELECT id, name, created FROM account", row => (row.GetInt64(0), row.GetString(1), row.GetInt64(2)))];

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
            if (HasCopy)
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
        if (HasCopy && TryOpen(fresh))
        {
            Announce(ErrorCode.AccountsRestored);
            EngineLog.Error($"{reason} The copy of {File.GetLastWriteTime(CopyPath):HH:mm} takes their place.");
            return;
        }
        isCopyPrecious = HasCopy;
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

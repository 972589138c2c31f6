using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;

namespace Vyr.Servers;

/// <summary>
/// A database doesn't notice a flipped bit in somebody's gold, so each account and each player carries a checksum of its row. It is written
/// with every change. Who changes a row by other means sets the checksum to null: it is then accepted, and gets a new one at the next start.
/// </summary>
internal static class Checksums
{
    private const int Corrupt = 11;

    private const string AccountColumns = "id, name, kind, salt, hash, session, created, last_login";
    private const string PlayerColumns = "id, account, name, record";

    /// <summary>For the condition of a query. It fails as damage does if a row that it comes to has changed by itself.</summary>
    public const string IsWholeAccount = $"is_whole(checksum, {AccountColumns})", IsWholePlayer = $"is_whole(checksum, {PlayerColumns})";

    /// <summary>For each connection that has just been opened.</summary>
    public static void Use(SqliteConnection database)
    {
        database.CreateFunction("checksum_of", (object?[] values) => Of(values), isDeterministic: true);
        database.CreateFunction("is_whole", (object?[] values) => values[0] is null or DBNull || (long)values[0]! == Of(values[1..])
            ? true
            : throw new SqliteException($"The row of '{values[2]}' has changed by itself", Corrupt));
    }

    /// <summary>Brings the tables of older games up to date, and has this connection's changes followed by new checksums.</summary>
    public static void Keep(SqliteConnection database)
    {
        foreach (var (table, columns) in ((string, string)[])[("account", AccountColumns), ("player", PlayerColumns)])
        {
            if (database.First("SELECT 1 FROM pragma_table_info($1) WHERE name = 'checksum'", row => row.GetInt32(0), table) == 0)
                database.Run($"ALTER TABLE {table} ADD COLUMN checksum INTEGER");
            database.Run($"UPDATE {table} SET checksum = checksum_of({columns}) WHERE checksum IS NULL");
            foreach (var change in (string[])["INSERT", "UPDATE"])
                database.Run($"""
                    CREATE TEMP TRIGGER {table}_{change} AFTER {change} ON main.{table} BEGIN
                        UPDATE {table} SET checksum = checksum_of({columns}) WHERE id = NEW.id;
                    END
                    """);
        }
    }

    public static void Check(SqliteConnection database)
    {
        database.First($"SELECT count(*) FROM account WHERE {IsWholeAccount}", row => row.GetInt64(0));
        database.First($"SELECT count(*) FROM player WHERE {IsWholePlayer}", row => row.GetInt64(0));
    }

    private static long Of(ReadOnlySpan<object?> values)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var value in values)
        {
            var bytes = value as byte[] ?? Encoding.UTF8.GetBytes($"{value}");
            hash.AppendData(BitConverter.GetBytes(bytes.Length));
            hash.AppendData(bytes);
        }
        return BitConverter.ToInt64(hash.GetHashAndReset());
    }
}

using Microsoft.Data.Sqlite;
using Newtonsoft.Json;
using Vyr.Lobby;

namespace Vyr.Servers;

/// <summary>Queries in one line. Their values are $1, $2 and so on.</summary>
internal static class SqliteExtensions
{
    private const int ReadOnly = 8, FailedDisk = 10, Full = 13, CannotOpen = 14;

    /// <summary>What a client is told when its request fails for this reason.</summary>
    public static ErrorCode ReasonOf(Exception error) => (error as SqliteException)?.SqliteErrorCode switch
    {
        Full => ErrorCode.DiskFull,
        // The journal beside the accounts can't be made, either.
        ReadOnly or FailedDisk or CannotOpen => ErrorCode.DiskNotWritable,
        _ => ErrorCode.Busy,
    };

    /// <summary>The number of rows that it changed.</summary>
    public static int Run(this SqliteConnection database, string sql, params object?[] values)
    {
        using var command = database.Prepare(sql, values);
        return command.ExecuteNonQuery();
    }

    public static T? First<T>(this SqliteConnection database, string sql, Func<SqliteDataReader, T> read, params object?[] values) =>
        database.All(sql, read, values).FirstOrDefault();

    /// <exception cref="InvalidDataException">A row can't be read.</exception>
    public static IEnumerable<T> All<T>(this SqliteConnection database, string sql, Func<SqliteDataReader, T> read, params object?[] values)
    {
        using var command = database.Prepare(sql, values);
        using var row = command.ExecuteReader();
        while (row.Read())
        {
            T found;
            try
            {
                found = read(row);
            }
            catch (Exception error) when (error is InvalidCastException or InvalidOperationException or JsonException)
            {
                throw new InvalidDataException(error.Message, error);
            }
            yield return found;
        }
    }

    private static SqliteCommand Prepare(this SqliteConnection database, string sql, object?[] values)
    {
        var command = database.CreateCommand();
        command.CommandText = sql;
        for (var i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue($"${i + 1}", values[i] ?? DBNull.Value);
        return command;
    }
}

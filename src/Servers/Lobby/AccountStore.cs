using System.Security.Cryptography;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json;
using Vyr.Lobby;

namespace Vyr.Servers;

/// <summary>An account as the login needs it. Times are seconds since 1970.</summary>
public sealed record Account(uint Id, string Name, string Kind, uint Created, uint LastLogin);

/// <summary>All accounts and players in one file. A change is on disk when its call returns. One thread at a time.</summary>
internal sealed class AccountStore : IDisposable
{
    private const string FromAccounts = $" FROM account WHERE {Checksums.IsWholeAccount} AND ";
    private const string Accounts = "SELECT id, name, kind, created, last_login" + FromAccounts;
    private const string Players = $"SELECT id, account, name, record FROM player WHERE {Checksums.IsWholePlayer} AND ";

    /// <summary>A result holds names that players chose, such as "/Date(0)/".</summary>
    private static readonly JsonSerializerSettings WithoutDates = new() { DateParseHandling = DateParseHandling.None };

    private readonly AccountFile file;

    /// <param name="path">Null keeps everything in memory, for as long as this lives.</param>
    /// <exception cref="IOException">The file can't be written, or another program keeps it to itself.</exception>
    public AccountStore(string? path) => file = new(path);

    /// <summary>Sees each player before anybody else does.</summary>
    public Action<PlayerRecord> Prepare { get; init; } = static _ => { };

    /// <summary>True once after the file was damaged: what players did since the last copy may be lost.</summary>
    public bool TakeReturn()
    {
        var hasReturned = file.HasReturned;
        file.HasReturned = false;
        return hasReturned;
    }

    /// <summary>Renews the copy to which damaged accounts return. Call it often; it knows when to act.</summary>
    public void KeepCopy(TimeSpan uptime) => file.KeepCopy(uptime);

    // Accounts

    /// <summary>Null when the name is taken. Without a password only the device itself can log in.</summary>
    public Account? Create(string name, Password? password, string kind, uint now)
    {
        var added = Run("INSERT OR IGNORE INTO account (name, kind, salt, hash, created, last_login) VALUES ($1, $2, $3, $4, $5, $5)",
            name, kind, password?.Salt, password?.Hash, now);
        return added == 0 ? null : FindAccount(name);
    }

    public Account? FindAccount(string name) => First(Accounts + "name = $1", ReadAccount, name);

    public Account? FindAccount(uint id) => First(Accounts + "id = $1", ReadAccount, id);

    /// <summary>Null without such an account, or without a password.</summary>
    public Password? PasswordOf(string name) =>
        First($"SELECT salt, hash {FromAccounts} name = $1 AND hash IS NOT NULL", row => new Password((byte[])row[0], (byte[])row[1]), name);

    /// <summary>A new key, which takes the place of the last one. Only its hash is kept.</summary>
    public string BeginSession(Account account, uint now)
    {
        var key = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
        Run("UPDATE account SET session = $2, last_login = $3 WHERE id = $1", account.Id, HashKey(key), now);
        return key;
    }

    public bool IsSession(uint account, string key) =>
        First($"SELECT session {FromAccounts} id = $1 AND session IS NOT NULL", row => (byte[])row[0], account) is { } hash
        && CryptographicOperations.FixedTimeEquals(hash, HashKey(key));

    /// <summary>What the account's owner has to be told, once.</summary>
    public ErrorCode? TakeNotice(uint account) =>
        file.Change(database => database.First<ErrorCode?>("DELETE FROM notice WHERE account IN (0, $1) RETURNING code",
            row => (ErrorCode)row.GetInt32(0), account));

    // Accounts of social platforms that stand for one of ours

    public Account? FindPlatform(string name, string request) =>
        First(Accounts + "id = (SELECT account FROM platform WHERE name = $1 AND request = $2)", ReadAccount, name, request);

    public bool HasPlatform(Account account) => First("SELECT 1 FROM platform WHERE account = $1", _ => new object(), account.Id) != null;

    public bool Bind(Account account, string name, string request) =>
        Run("INSERT OR IGNORE INTO platform (name, request, account) VALUES ($1, $2, $3)", name, request, account.Id) > 0;

    public bool Unbind(string name, string request) => Run("DELETE FROM platform WHERE name = $1 AND request = $2", name, request) > 0;

    // Players

    public PlayerRecord? FindPlayer(uint id) => Player("id = $1", id);

    public PlayerRecord? PlayerOf(uint account) => Player("account = $1", account);

    public PlayerRecord? FindPlayer(string name) => Player("name = $1", name);

    public uint[] AllPlayerIds() => file.Read(database => database.All("SELECT id FROM player", row => (uint)row.GetInt64(0)).ToArray());

    /// <summary>False when the name is taken.</summary>
    public bool Add(PlayerRecord player)
    {
        var record = JsonConvert.SerializeObject(player);
        var added = Run("INSERT OR IGNORE INTO player (account, name, record) VALUES ($1, $2, $3)", player.Account, player.Name, record);
        if (added == 0)
            return false;
        player.Id = PlayerOf(player.Account)!.Id;
        return true;
    }

    /// <summary>In one transaction.</summary>
    public void Save(IEnumerable<PlayerRecord> players) => file.Change(database =>
    {
        foreach (var player in players)
        {
            var record = JsonConvert.SerializeObject(player);
            database.Run("UPDATE player SET name = $2, record = $3 WHERE id = $1", player.Id, player.Name, record);
        }
        return true;
    });

    public void Dispose() => file.Dispose();

    /// <summary>A key is long and random, so one round is enough.</summary>
    private static byte[] HashKey(string key) => SHA256.HashData(System.Text.Encoding.UTF8.GetBytes(key));

    private static Account ReadAccount(SqliteDataReader row) =>
        new((uint)row.GetInt64(0), row.GetString(1), row.GetString(2), (uint)row.GetInt64(3), (uint)row.GetInt64(4));

    private static PlayerRecord ReadPlayer(SqliteDataReader row)
    {
        var player = JsonConvert.DeserializeObject<PlayerRecord>(row.GetString(3), WithoutDates) ?? throw new JsonException("A record is empty");
        player.Id = (uint)row.GetInt64(0);
        player.Account = (uint)row.GetInt64(1);
        player.Name = row.GetString(2);
        return player;
    }

    /// <summary>Preparing needs the tables. Damage there must not pass for damage of the accounts, so it is no part of the query.</summary>
    private PlayerRecord? Player(string condition, object value)
    {
        var player = First(Players + condition, ReadPlayer, value);
        if (player != null)
            Prepare(player);
        return player;
    }

    private int Run(string sql, params object?[] values) => file.Change(database => database.Run(sql, values));

    private T? First<T>(string sql, Func<SqliteDataReader, T> read, params object?[] values) =>
        file.Read(database => database.First(sql, read, values));
}

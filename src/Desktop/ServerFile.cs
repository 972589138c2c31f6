using System.Text.Json;
using Vyr.Sdk;
using Vyr.Servers;

namespace Vyr.Desktop;

/// <summary>
/// Tells this user's games where the servers are that they share. The address counts only while the game that wrote it holds the lock
/// beside it, so nobody calls servers that have ended.
/// </summary>
internal sealed class ServerFile(string folder) : IDisposable
{
    private readonly string address = Path.Combine(folder, "servers.json");
    private readonly string lockFile = Path.Combine(folder, "servers.lock");
    private IDisposable? hold;
    private bool hasFailedToWrite;

    /// <summary>False while another game has the servers, or is about to.</summary>
    public bool TryTake()
    {
        DataFolder.Make(folder);
        hold ??= FileLock.TryTake(lockFile);
        // It may have been left by a game that was killed.
        if (hold != null)
            Forget();
        return hold != null;
    }

    /// <summary>Only this user can read it. Does nothing while the file is as it should be.</summary>
    public void Write(ServerAddress servers)
    {
        if (Read() == servers)
            return;
        try
        {
            SecretFile.Save(address, JsonSerializer.SerializeToUtf8Bytes(servers));
            hasFailedToWrite = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            if (!hasFailedToWrite)
                EngineLog.Error($"Other games won't find these servers: {error.Message}");
            hasFailedToWrite = true;
        }
    }

    /// <summary>Null when no servers run.</summary>
    public ServerAddress? Read()
    {
        try
        {
            if (!File.Exists(address) || !FileLock.IsHeld(lockFile))
                return null;
            return JsonSerializer.Deserialize<ServerAddress>(File.ReadAllBytes(address));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            return null;
        }
    }

    public void Dispose()
    {
        if (hold == null)
            return;
        Forget();
        hold.Dispose();
        hold = null;
    }

    private void Forget()
    {
        try
        {
            File.Delete(address);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warn($"'{address}' is in the way: {error.Message}");
        }
    }
}

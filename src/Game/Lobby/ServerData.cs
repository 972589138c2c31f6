using System.Collections;
using Newtonsoft.Json.Linq;

namespace Vyr.Lobby;

/// <summary>A lobby or battle server to choose from.</summary>
public class ServerData
{
    private const int MostSteps = 3, StepMilliseconds = 100;

    public uint id;

    /// <summary>0 for none.</summary>
    public uint port;

    public string name;
    public string host;

    /// <summary>The account has a role there.</summary>
    public bool hasPlayer;

    public E_ServerStatus status;

    /// <summary>Pings for one measurement.</summary>
    public int pingCount = 3;

    /// <summary>Milliseconds on average, after a measurement.</summary>
    public int pingTime;

    public ServerData(JObject data)
    {
        id = (uint)(data["id"] ?? throw Missing("id"));
        name = (string?)(data["name"] ?? throw Missing("name")) ?? "";
        host = (string?)(data["host"] ?? throw Missing("host")) ?? "";
        port = (uint?)data["port"] ?? 0;
        status = (E_ServerStatus)((int?)data["status"] ?? 0);
    }

    /// <summary>Those that can be read.</summary>
    internal static IEnumerable<ServerData> ReadAll(JArray entries)
    {
        foreach (var entry in entries)
        {
            ServerData server;
            try
            {
                server = new((JObject)entry);
            }
            catch (Exception error) when (error is FormatException or InvalidCastException or ArgumentException or OverflowException)
            {
                EngineLog.Error("A server in the list can't be read: " + error.Message);
                continue;
            }
            yield return server;
        }
    }

    public IEnumerator SendFightServerPing()
    {
        pingTime = 0;
        yield return Interleaved.Run([.. Enumerable.Range(0, pingCount).Select(_ => sendSinglePing())]);
        pingTime /= pingCount;
        Log.Write("[fight ping]:id {0} ping average time {1}!", host, pingTime);
    }

    /// <summary>What can't be measured counts as 300 ms.</summary>
    public IEnumerator sendSinglePing()
    {
        using var ping = new EchoPing(host);
        for (var step = 0; !ping.IsDone;)
        {
            yield return new WaitSeconds(StepMilliseconds / 1000f);
            if (++step <= MostSteps)
                continue;
            pingTime += MostSteps * StepMilliseconds;
            yield break;
        }
        pingTime += ping.Time;
        Log.Write("[fight ping]single ping ip {0}, time {1}!", ping.Address, ping.Time);
    }

    private static FormatException Missing(string member) => new($"A server without '{member}'");
}

/*
 * Chooses the battle server with the shortest ping. The lobby's list of areas fills
 * m_FightServers, and a routine pings those servers, publishes the result in
 * CurrentOptimalFightServer, waits and starts over until it is stopped.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Vyr.Lobby;

/// <summary>Pings the battle servers for the nearest one, repeatedly while the player is in the lobby.</summary>
public sealed partial class NetController
{
    private const int MaxPingMs = 300;

    private List<ServerData>? m_FightServers;
    private int m_CheckFightServersInterval = 30;
    private Routine? m_SendFightAreaPingCo;

    /// <summary>Null while none answers in time.</summary>
    public ServerData? CurrentOptimalFightServer { get; private set; }

    public void OnGetFightAreaListCallback(JObject? json)
    {
        m_FightServers ??= [];
        // Emptied before the answer is checked, so a failed one leaves no servers rather than old
        // ones.
        m_FightServers.Clear();
        if (json == null || json.ContainsKey("err_code") || json["data"] is not JObject data || data["area_list"] is not JArray areas)
            return;
        m_FightServers.AddRange(ServerData.ReadAll(areas));
    }

    public void SendMinPingFightServer()
    {
        // Ends a running loop first, so that two never ping side by side.
        StopMinPingFightServer();
        m_SendFightAreaPingCo = StartRoutine(SendFightAreaPing());
    }

    public void StopMinPingFightServer()
    {
        m_SendFightAreaPingCo?.Stop();
        m_SendFightAreaPingCo = null;
    }

    private IEnumerator SendFightAreaPing()
    {
        while (true)
        {
            // After this wait the pass goes on even if the list is still empty; it then finds no
            // server and waits again.
            if (m_FightServers is not { Count: > 0 })
                yield return new WaitSeconds(m_CheckFightServersInterval);
            Log.Write("[fight ping]:ping task start!");
            // A copy, because a new list may arrive while the pings are under way.
            ServerData[] servers = [.. m_FightServers ?? []];
            yield return Interleaved.Run([.. servers.Select(server => server.SendFightServerPing())]);
            var nearest = servers.Where(server => server.pingTime >= 1).MinBy(server => server.pingTime);
            // With pings of 0, 120 and 80 the last wins, as values below 1 don't count; a best
            // ping of 300 or more gives null.
            CurrentOptimalFightServer = nearest?.pingTime < MaxPingMs ? nearest : null;
            if (CurrentOptimalFightServer != null)
                Log.Write("Current Optimal Fight Server Id {0}!", CurrentOptimalFightServer.id);
            Log.Write("[fight ping]:ping task is over!");
            yield return new WaitSeconds(m_CheckFightServersInterval);
        }
    }
}

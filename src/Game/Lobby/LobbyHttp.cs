using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.App;

namespace Vyr.Lobby;

/// <summary>The requests that are under way to the account server.</summary>
internal sealed class LobbyHttp
{
    /// <summary>The client's own error: no server was reached.</summary>
    private const int NoAnswer = 10;

    /// <summary>A broken server must not fill the memory.</summary>
    private const int LongestAnswer = 4 * 1024 * 1024;

    private readonly List<(string Opcode, WebTransfer Transfer)> exchanges = [];

    public void Post(string opcode, byte[] body) =>
        exchanges.Add((opcode, new($"{Config.authUrl}?api={opcode}", body, [new("Content-Type", "application/bytes")])));

    /// <summary>Puts each finished answer into the receive queue. An empty one is as good as none.</summary>
    public void Collect(NetController lobby)
    {
        for (var i = 0; i < exchanges.Count; i++)
        {
            var (opcode, transfer) = exchanges[i];
            var error = transfer.Received > LongestAnswer ? "The answer is too long" : transfer.IsDone ? transfer.Error : null;
            if (error == null) continue;
            exchanges.RemoveAt(i--);
            transfer.Dispose();
            if (error != "") EngineLog.Error($"{opcode}: {error}");
            var answer = error == "" ? transfer.Text : new JObject { ["err_code"] = NoAnswer }.ToString(Formatting.None);
            if (answer != "") lobby.AddReceiveMsg($"{answer}%{opcode}{(int)E_SocketChannel.HttpRequest}");
        }
    }

    public void Abort()
    {
        foreach (var (_, transfer) in exchanges) transfer.Dispose();
        exchanges.Clear();
    }
}

using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.App;

namespace Vyr.Lobby;

/// <summary>A request's way to the account server and back. It ends with its request, so a late answer reaches nobody.</summary>
public sealed class LobbyHttp(string opcode, byte[] body) : IDisposable
{
    /// <summary>A broken server must not fill the memory.</summary>
    private const int LongestAnswer = 4 * 1024 * 1024;

    private readonly WebTransfer transfer = new($"{Config.authUrl}?api={opcode}", body, [new("Content-Type", "application/bytes")]);

    /// <summary>Null until there is one. An empty one is as good as none, and the request times out.</summary>
    public string? TakeAnswer()
    {
        var error = transfer.Received > LongestAnswer ? "The answer is too long" : transfer.IsDone ? transfer.Error : null;
        if (error == null)
            return null;
        if (error == "")
            return transfer.Text is { Length: > 0 } text ? text : null;
        EngineLog.Error($"{opcode}: {error}");
        return new JObject { ["err_code"] = (int)ErrorCode.NoAnswer }.ToString(Formatting.None);
    }

    public void Dispose() => transfer.Dispose();
}

using System.Text;
using Newtonsoft.Json.Linq;
using Vyr.Servers;

namespace Vyr.Tests;

/// <summary>Another player in the lobby, or a test that talks to it without the game.</summary>
public sealed class OtherClient : ILobbyLink
{
    private readonly LobbyServer lobby;
    private readonly LobbyClient client;

    public OtherClient(LobbyServer lobby) => client = (this.lobby = lobby).Connect(this);

    /// <summary>Everything that it was told, answers included.</summary>
    public List<JObject> Told { get; } = [];

    public bool IsClosed { get; private set; }

    public void Send(byte[] message) => Told.Add(JObject.Parse(Encoding.UTF8.GetString(message)));

    public void Close() => IsClosed = true;

    public void Disconnect() => lobby.Disconnect(client);

    public void Say(string text) => lobby.Receive(client, Encoding.UTF8.GetBytes(text));

    public JObject Ask(string name, params object?[] arguments)
    {
        new MessageNode().EncodeHttpData(out var body, name, arguments);
        lobby.Receive(client, body);
        return Told.Last(told => (string?)told["func_name"] == name);
    }

    /// <summary>The code of the refusal, or null.</summary>
    public ErrorCode? Try(string name, params object?[] arguments) => (ErrorCode?)(int?)(Ask(name, arguments)["error"] as JObject)?["code"];
}

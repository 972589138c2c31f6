namespace Vyr;

/// <summary>The connection with the lobby.</summary>
public sealed class NetController : Component
{
    public static NetController? Instance => GameRoot.Instance?.netController;

    public void SendMinPingFightServer() { }
    public void StopMinPingFightServer() { }
}

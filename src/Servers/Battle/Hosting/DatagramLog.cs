using System.Net;
using LiteNetLib;
using LiteNetLib.Layers;

namespace Vyr.Servers.Battle;

/// <summary>
/// The network library writes a line for every damaged datagram, and doesn't say whose it was. As its packet layer this sees the sender
/// first; as its log it keeps one line for each.
/// </summary>
internal sealed class DatagramLog(Action<string> log) : PacketLayerBase(0), INetLogger
{
    /// <summary>A sender may have as many ports as it likes.</summary>
    private const int MostLines = 100;

    [ThreadStatic] private static IPEndPoint? sender;

    private readonly HashSet<string> lines = [];

    public override void ProcessInboundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int length) => sender = endPoint;

    public override void ProcessOutBoundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int offset, ref int length)
    {
    }

    public void WriteNet(NetLogLevel level, string str, params object[] args)
    {
        var line = $"Rooms: {string.Format(System.Globalization.CultureInfo.InvariantCulture, str, args)} ({sender?.ToString() ?? "no sender"})";
        lock (lines)
        {
            if (lines.Count >= MostLines || !lines.Add(line))
                return;
        }
        log(line);
    }
}

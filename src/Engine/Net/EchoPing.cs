using System.Diagnostics;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Engine;

/// <summary>One ICMP ping, sent on construction. Without an answer it never completes, so the caller needs its own timeout.</summary>
public sealed class EchoPing : IOperation, IDisposable
{
    private const int TimeoutMs = 2000;

    private readonly CancellationTokenSource stop = new();
    private volatile bool isDone;

    public EchoPing(string host) => Task.Run(() => Run(host));

    /// <summary>Pings a host and returns the round trip and the address that answered. Replaceable for tests.</summary>
    public static Func<string, CancellationToken, Task<(int Milliseconds, string Address)?>> Probe { get; set; } = ProbeNetwork;

    public bool IsDone => isDone;

    /// <summary>The round trip in milliseconds; at least 1, so that 0 can mean "not measured".</summary>
    public int Time { get; private set; }

    public string Address { get; private set; } = "";

    public void Dispose() => stop.Cancel();

    private async Task Run(string host)
    {
        try
        {
            if (await Probe(host, stop.Token).ConfigureAwait(false) is not { } answer)
                return;
            Time = Math.Max(answer.Milliseconds, 1);
            Address = answer.Address;
            isDone = true;
        }
        catch (Exception error) when (error is PingException or OperationCanceledException or InvalidOperationException or SocketException)
        {
            // An unreachable host looks the same as a silent one: the ping never completes.
        }
    }

    private static async Task<(int, string)?> ProbeNetwork(string host, CancellationToken stop)
    {
        var address = (await Dns.GetHostAddressesAsync(host, stop).ConfigureAwait(false))[0];
        if (IPAddress.IsLoopback(address))
            return (1, address.ToString());
        var watch = Stopwatch.StartNew();
        using var ping = new Ping();
        var reply = await ping.SendPingAsync(address, TimeSpan.FromMilliseconds(TimeoutMs), cancellationToken: stop).ConfigureAwait(false);
        return reply.Status == IPStatus.Success ? ((int)Math.Ceiling(watch.Elapsed.TotalMilliseconds), reply.Address.ToString()) : null;
    }
}

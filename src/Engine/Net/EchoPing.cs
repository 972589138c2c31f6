using System.Diagnostics;
using System.Net;
using System.Net.NetworkInformation;

namespace Engine;

/// <summary>
/// One network echo, begun when it is made. A host that doesn't answer leaves it undone: whoever waits has
/// patience of their own.
/// </summary>
public sealed class EchoPing : IOperation, IDisposable
{
    private const int TimeoutMs = 2000;

    private readonly CancellationTokenSource stop = new();
    private volatile bool isDone;

    public EchoPing(string host) => Task.Run(() => Run(host));

    /// <summary>Asks a host and gives milliseconds and the address that answered; a test may put an answer of its own here.</summary>
    public static Func<string, CancellationToken, Task<(int Milliseconds, string Address)?>> Probe { get; set; } = ProbeNetwork;

    public bool IsDone => isDone;

    /// <summary>Whole milliseconds, at least one: the nearest host is not the one that can't be measured.</summary>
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
        catch (Exception error) when (error is PingException or OperationCanceledException or InvalidOperationException or System.Net.Sockets.SocketException)
        {
            // No answer is an answer too: it stays undone.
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

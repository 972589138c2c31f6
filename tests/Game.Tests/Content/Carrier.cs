namespace Vyr.Tests;

/// <summary>A fake network between client and servers that injects faults. Queued breaks and responses are consumed in order.</summary>
public sealed class Carrier : DelegatingHandler
{
    private readonly HttpMessageHandler old = WebTransfer.Handler;

    public Carrier() : base(new SocketsHttpHandler { UseProxy = false }) => WebTransfer.Handler = this;

    /// <summary>What was asked for: the path after the servers' token, and the range.</summary>
    public List<string> Asked { get; } = [];

    /// <summary>After how many bytes the connection is lost; downloads only.</summary>
    public Queue<int> Breaks { get; } = new();

    /// <summary>Sent in place of the servers' answers to downloads.</summary>
    public Queue<Func<HttpResponseMessage>> Answers { get; } = new();

    /// <summary>The account server's next responses; null for no response.</summary>
    public Queue<string?> Words { get; } = new();

    /// <summary>Holds all traffic until it is opened.</summary>
    public SemaphoreSlim? Gate { get; set; }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
    {
        if (Gate != null)
            await Gate.WaitAsync(CancellationToken.None);
        if (request.Method == HttpMethod.Post)
        {
            if (!Words.TryDequeue(out var words))
                return await base.SendAsync(request, stop);
            if (words == null)
                await Task.Delay(Timeout.Infinite, stop);
            return new() { Content = new StringContent(words!) };
        }
        var path = request.RequestUri!.AbsolutePath;
        lock (Asked)
            Asked.Add($"{path[path.IndexOf('/', 1)..]} {request.Headers.Range}");
        if (Answers.TryDequeue(out var answer))
            return answer();
        var response = await base.SendAsync(request, stop);
        if (Breaks.TryDequeue(out var length))
        {
            var content = new StreamContent(new BrokenStream(await response.Content.ReadAsByteArrayAsync(stop), length));
            foreach (var (name, value) in response.Content.Headers)
                content.Headers.TryAddWithoutValidation(name, value);
            response.Content = content;
        }
        return response;
    }

    protected override void Dispose(bool disposing)
    {
        WebTransfer.Handler = old;
        base.Dispose(disposing);
    }

    private sealed class BrokenStream(byte[] bytes, int length) : MemoryStream(bytes, 0, Math.Min(length, bytes.Length))
    {
        public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken stop = default) =>
            await base.ReadAsync(buffer, stop) is > 0 and var count ? count : throw new IOException("The connection was lost.");
    }
}

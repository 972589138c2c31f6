using System.Buffers;
using System.Net.Http.Headers;
using System.Text;

namespace Engine;

/// <summary>
/// One HTTP exchange, begun when it is made. The answer arrives in the background; everything that can be read here changes on the
/// main thread only, between two frames.
/// </summary>
public sealed class WebTransfer : IOperation, IDisposable
{
    /// <summary>Takes a piece of the body. The bytes are gone after the call; an exception ends the transfer.</summary>
    public delegate void Receiver(WebTransfer transfer, ReadOnlySpan<byte> chunk);

    private const int ChunkSize = 65536;
    private const int MaxQueuedChunks = 64;

    /// <summary>How long a server may be silent.</summary>
    private static readonly TimeSpan IdleTimeout = TimeSpan.FromSeconds(30);

    private readonly CancellationTokenSource stop = new();
    private readonly SemaphoreSlim freeChunks = new(MaxQueuedChunks);
    private readonly Receiver receiver;
    private readonly MemoryStream memory = new();

    /// <param name="body">With a body it is a POST, otherwise a GET.</param>
    /// <param name="receiver">Without one the body is kept in <see cref="Bytes"/>.</param>
    public WebTransfer(string url, byte[]? body = null, IEnumerable<KeyValuePair<string, string>>? headers = null, Receiver? receiver = null)
    {
        this.receiver = receiver ?? ((_, chunk) => memory.Write(chunk));
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
        {
            Finish($"'{url}' is no web address");
            return;
        }
        var request = new HttpRequestMessage(body == null ? HttpMethod.Get : HttpMethod.Post, address);
        if (body != null)
            request.Content = new ByteArrayContent(body);
        foreach (var (name, value) in headers ?? [])
        {
            if (!request.Headers.TryAddWithoutValidation(name, value))
                request.Content?.Headers.TryAddWithoutValidation(name, value);
        }
        Begin(() => Run(request));
    }

    /// <summary>Carries all transfers; a test may put an answer of its own here.</summary>
    public static HttpMessageHandler Handler { get; set; } = new SocketsHttpHandler { UseProxy = false, ConnectTimeout = TimeSpan.FromSeconds(10) };

    /// <summary>Starts each exchange in the background. A test whose carrier has the answer ready may run it on the spot.</summary>
    public static Action<Func<Task>> Begin { get; set; } = static run => Task.Run(run);

    public bool IsDone { get; private set; }

    /// <summary>
    /// Empty unless the exchange failed; a status that isn't a success counts as failure, and its body is kept all the same.
    /// </summary>
    public string Error { get; private set; } = "";

    /// <summary>0 until the answer has begun.</summary>
    public int Status { get; private set; }

    /// <summary>The length of the body, if the server told it.</summary>
    public long? Length { get; private set; }

    /// <summary>Which part of a file the answer holds.</summary>
    public ContentRangeHeaderValue? Range { get; private set; }

    public long Received { get; private set; }
    public byte[] Bytes => memory.ToArray();
    public string Text => Encoding.UTF8.GetString(memory.GetBuffer(), 0, (int)memory.Length);

    /// <summary>Ends it without another word: nothing changes any more.</summary>
    public void Dispose() => stop.Cancel();

    private async Task Run(HttpRequestMessage request)
    {
        try
        {
            using var idle = CancellationTokenSource.CreateLinkedTokenSource(stop.Token);
            idle.CancelAfter(IdleTimeout);
            using var invoker = new HttpMessageInvoker(Handler, disposeHandler: false);
            using var response = await invoker.SendAsync(request, idle.Token).ConfigureAwait(false);
            var failure =
                response.IsSuccessStatusCode ? "" : $"The server answered {(int)response.StatusCode} {response.ReasonPhrase}".TrimEnd();
            // Read here: the response may be gone when the main thread comes to it.
            var head = ((int)response.StatusCode, response.Content.Headers.ContentLength, response.Content.Headers.ContentRange);
            Post(() => (Status, Length, Range) = head);
            await using var body = await response.Content.ReadAsStreamAsync(idle.Token).ConfigureAwait(false);
            while (true)
            {
                // A game that stands still must not fill the memory, nor lose its download.
                idle.CancelAfter(Timeout.InfiniteTimeSpan);
                await freeChunks.WaitAsync(stop.Token).ConfigureAwait(false);
                idle.CancelAfter(IdleTimeout);
                var chunk = ArrayPool<byte>.Shared.Rent(ChunkSize);
                var count = await body.ReadAsync(chunk.AsMemory(0, ChunkSize), idle.Token).ConfigureAwait(false);
                if (count == 0)
                    break;
                Post(() => Deliver(chunk, count));
            }
            Post(() => Finish(failure));
        }
        catch (OperationCanceledException)
        {
            Post(() => Finish($"The server has been silent for {IdleTimeout.TotalSeconds} seconds"));
        }
        catch (Exception error)
        {
            Post(() => Finish(error.Message));
        }
    }

    private void Post(Action change) => MainThread.Post(() =>
    {
        if (!stop.IsCancellationRequested)
            change();
    });

    private void Deliver(byte[] chunk, int count)
    {
        if (IsDone)
            return;
        Received += count;
        try
        {
            receiver(this, chunk.AsSpan(0, count));
        }
        catch (Exception error)
        {
            Finish(error.Message);
            Dispose();
        }
        ArrayPool<byte>.Shared.Return(chunk);
        freeChunks.Release();
    }

    private void Finish(string error)
    {
        IsDone = true;
        Error = error;
    }
}

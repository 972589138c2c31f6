using System.Buffers;
using System.Net.Http.Headers;
using System.Text;

namespace Engine;

/// <summary>
/// An HTTP request, sent on construction. The response is read in the background, but all properties change on the main thread only.
/// </summary>
public sealed class WebTransfer : IOperation, IDisposable
{
    /// <summary>Receives a chunk of the body. The span is valid only during the call; an exception aborts the transfer.</summary>
    public delegate void Receiver(WebTransfer transfer, ReadOnlySpan<byte> chunk);

    private const int ChunkSize = 65536;
    private const int MaxQueuedChunks = 64;

    /// <summary>The longest time without data from the server.</summary>
    private static readonly TimeSpan IdleTimeout = TimeSpan.FromSeconds(30);

    private readonly CancellationTokenSource stop = new();
    private readonly SemaphoreSlim freeChunks = new(MaxQueuedChunks);
    private readonly Receiver receiver;
    private readonly MemoryStream memory = new();

    /// <param name="body">With a body it is a POST, otherwise a GET.</param>
    /// <param name="receiver">Without one the body is kept in <see cref="Bytes"/>.</param>
    public WebTransfer(
        string url, byte[]? body = null, IEnumerable<KeyValuePair<string, string>>? headers = null, Receiver? receiver = null)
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

    /// <summary>The handler for all requests. Replaceable for tests.</summary>
    public static HttpMessageHandler Handler { get; set; } = new SocketsHttpHandler
    {
        UseProxy = false,
        ConnectTimeout = TimeSpan.FromSeconds(10),
    };

    /// <summary>Schedules each request on the thread pool. Tests replace it to run requests synchronously.</summary>
    public static Action<Func<Task>> Begin { get; set; } = static run => Task.Run(run);

    public bool IsDone { get; private set; }

    /// <summary>Empty unless the request failed. An error status counts as failure, but its body is still kept.</summary>
    public string Error { get; private set; } = "";

    /// <summary>The HTTP status; 0 until the headers have arrived.</summary>
    public int Status { get; private set; }

    /// <summary>The Content-Length, if the server sent one.</summary>
    public long? Length { get; private set; }

    /// <summary>The Content-Range of a partial response.</summary>
    public ContentRangeHeaderValue? Range { get; private set; }

    public long Received { get; private set; }
    public byte[] Bytes => memory.ToArray();
    public string Text => Encoding.UTF8.GetString(memory.GetBuffer(), 0, (int)memory.Length);

    /// <summary>Cancels the transfer. No property changes afterwards.</summary>
    public void Dispose() => stop.Cancel();

    private async Task Run(HttpRequestMessage request)
    {
        try
        {
            using var idle = CancellationTokenSource.CreateLinkedTokenSource(stop.Token);
            idle.CancelAfter(IdleTimeout);
            request.RequestUri = AddressBook.Find(request.RequestUri!);
            using var invoker = new HttpMessageInvoker(Handler, disposeHandler: false);
            using var response = await invoker.SendAsync(request, idle.Token).ConfigureAwait(false);
            var failure =
                response.IsSuccessStatusCode ? "" : $"The server answered {(int)response.StatusCode} {response.ReasonPhrase}".TrimEnd();
            // Copied here: the response may be disposed before the main thread runs the posted call.
            var head = ((int)response.StatusCode, response.Content.Headers.ContentLength, response.Content.Headers.ContentRange);
            Post(() => (Status, Length, Range) = head);
            await using var body = await response.Content.ReadAsStreamAsync(idle.Token).ConfigureAwait(false);
            while (true)
            {
                // Back pressure: a stalled main thread must neither fill the memory nor trip the idle timeout.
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

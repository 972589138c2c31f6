// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Content;

/// <summary>A download into memory, outside the queue.</summary>
public sealed class Download(string url)
{
    private readonly WebTransfer transfer = new(url);
    private byte[]? mBytes;
    private bool cleared;

    public string url { get; } = url;
    public long downloadedBytes => transfer.Error == "" ? transfer.Received : 0;
    public float progress => transfer.Length is > 0 and var total ? (float)downloadedBytes / total : 0;

    /// <summary>Null until the download is complete, and for ever if it failed.</summary>
    public byte[]? bytes => cleared || !IsDone() || transfer.Error != "" ? null : mBytes ??= transfer.Bytes;

    public bool IsDone() => transfer.IsDone;

    public void Clear()
    {
        cleared = true;
        mBytes = null;
    }
}

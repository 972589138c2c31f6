using Vyr.App;

namespace Vyr.Content;

/// <summary>
/// A resumable download into a file. A partial file from an earlier attempt or run is continued, but only if the server really sends the
/// matching range.
/// </summary>
public sealed class WWWFileRequest : WWWRequest
{
    public const string NoNetwork = "网络物理连接断开！";

    private readonly string mLocalFile;
    private readonly DateTime mLocalLastModified;
    private readonly DateTime mRemoteLastModified = default;
    private string error = "";
    private bool done;

    /// <summary>Whether the response continues the local file; null until its headers arrive.</summary>
    private bool? fits;
    private double dDownloadedLength;
    private FileStream? outStream;

    public WWWFileRequest(string url, object? userData) : base(url, null, null, userData)
    {
        mLocalFile = (string)userData!;
        if (File.Exists(mLocalFile))
            mLocalLastModified = File.GetLastWriteTime(mLocalFile);
    }

    public static bool isDownloading { get; private set; }

    public bool IsOutdated => !File.Exists(mLocalFile) || mRemoteLastModified > mLocalLastModified;

    public override long curByteNum => (long)dDownloadedLength;

    /// <summary>The file is complete.</summary>
    public override bool isDone
    {
        get
        {
            if (www is { IsDone: true })
                End(www);
            return done;
        }
    }

    public override void CreateWWW()
    {
        triedTimes++;
        done = false;
        error = "";
        Log.Write("createWWW == " + isDownloading);
        Pure();
        Download();
    }

    private void Download()
    {
        isDownloading = true;
        Log.Write("isdownloading == " + isDownloading);
        fits = null;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(mLocalFile)!);
            // Unbuffered, so that a full disk fails a write instead of the close.
            outStream = new FileStream(mLocalFile, FileMode.OpenOrCreate, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0);
            dDownloadedLength = outStream.Seek(0, SeekOrigin.End);
            www = new(url, null, [new("Range", $"bytes={outStream.Length}-")], OnDownloadCallback);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Fail(failure.Message);
        }
        isDownloading = false;
    }

    private void OnDownloadCallback(WebTransfer transfer, ReadOnlySpan<byte> piece)
    {
        fits ??= Begin(transfer);
        if (fits == false || outStream == null)
            return;
        outStream.Write(piece);
        dDownloadedLength += piece.Length;
    }

    /// <summary>Checks the response's range. False when it doesn't continue this file.</summary>
    private bool Begin(WebTransfer transfer)
    {
        if (transfer.Status == 206 && transfer.Range?.From == outStream?.Length)
            return true;
        if (transfer.Status is 200 or 206 or 416)
        {
            // The whole file, another range or no usable answer: discard the partial file.
            outStream?.SetLength(0);
            dDownloadedLength = 0;
        }
        return transfer.Status == 200;
    }

    private void End(WebTransfer transfer)
    {
        fits ??= Begin(transfer);
        if (transfer.Error != "")
            Fail(transfer.Error);
        else if (fits == true)
            done = true;
        else
            Fail("The server sent another part of the file.");
        Pure();
    }

    private void Fail(string text)
    {
        error = text;
        Log.Write(LogLevel.WARN, "error == " + error);
    }

    public override void Pure()
    {
        Log.Write("Pure download");
        outStream?.Dispose();
        outStream = null;
        base.Pure();
        isDownloading = false;
    }

    public override void Dispose()
    {
        Log.Write("Dispose");
        Pure();
    }

    public override string GetError()
    {
        if (www is { IsDone: true })
            End(www);
        return !isDownloading && Device.Reachability == Reachability.None ? NoNetwork : error;
    }
}

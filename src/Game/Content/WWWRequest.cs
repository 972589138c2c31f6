namespace Vyr.Content;

/// <summary>A download into memory, queued by the download manager.</summary>
public class WWWRequest : IDisposable
{
    /// <summary>Attempts that were started.</summary>
    public int triedTimes;

    /// <summary>Higher ones go first.</summary>
    public int priority;
    public WebTransfer? www;
    public string url = "";
    public Dictionary<string, string>? header;
    public byte[]? postData;

    /// <summary>Free for the caller's use.</summary>
    public object? userData;

    /// <summary>Called once, when the request has finished or failed for good.</summary>
    public Action<WWWRequest>? callback;

    public WWWRequest(object? userData) => this.userData = userData;

    public WWWRequest(string url, byte[]? postData, Dictionary<string, string>? header, object? userData) : this(userData)
    {
        this.url = url;
        this.postData = postData;
        this.header = header;
    }

    public virtual long curByteNum => www?.Received ?? 0;

    public virtual bool isDone => www is { IsDone: true };

    /// <summary>Starts an attempt. With headers it is a POST.</summary>
    public virtual void CreateWWW()
    {
        triedTimes++;
        www?.Dispose();
        www = new(url, header == null ? null : postData ?? [], header);
    }

    /// <summary>Stops the attempt and forgets it.</summary>
    public virtual void Pure()
    {
        www?.Dispose();
        www = null;
    }

    public virtual void Dispose()
    {
        if (www == null)
            return;
        DownloadManager.Instance?.DisposeWWW(url);
        www = null;
    }

    public virtual WebTransfer? GetWWW() => www;

    public virtual string GetError() => www?.Error ?? "";
}

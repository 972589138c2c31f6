using System.Net;
using Newtonsoft.Json.Linq;
using Vyr.Servers;

namespace Vyr.Tests;

/// <summary>
/// The way between the client and its servers, without a network: what one side says, the other hears in the next frame. A test cuts it
/// wherever it likes.
/// </summary>
public sealed class LobbyWires : HttpMessageHandler
{
    private readonly HttpMessageHandler oldCarrier = WebTransfer.Handler;
    private readonly Action<Func<Task>> oldBegin = WebTransfer.Begin;
    private readonly Func<string, WebSocketLink> oldSockets = WebSocketLink.Create;
    private readonly Queue<Action> underWay = new();
    private readonly List<Line> lines = [];

    public LobbyWires()
    {
        WebTransfer.Handler = this;
        WebTransfer.Begin = run => run();
        WebSocketLink.Create = _ => new Line(this);
    }

    public LobbyServer? Lobby { get; set; }
    public AccountServer? Accounts { get; set; }

    /// <summary>
    /// Every request and answer on its way: its name, and whether it goes to the server. False loses it, and the line with it.
    /// </summary>
    public Func<string, bool, bool> Passes { get; set; } = (_, _) => true;

    /// <summary>A request that never reaches the lobby, though the line stands.</summary>
    public string? Loses { get; set; }

    /// <summary>Nothing arrives any more, and neither side notices.</summary>
    public bool Hangs { get; set; }

    /// <summary>The account server's answers wait for <see cref="ReleaseAnswer"/>.</summary>
    public bool HoldsAnswers { get; set; }

    public Queue<TaskCompletionSource> HeldAnswers { get; } = [];

    /// <summary>Names of the requests that reached the lobby.</summary>
    public List<string> Heard { get; } = [];

    public int Tries { get; private set; }

    public void Deliver()
    {
        for (var left = Hangs ? 0 : underWay.Count; left > 0; left--)
            underWay.Dequeue()();
    }

    /// <summary>Loses what is on its way, while the line stands.</summary>
    public void DropUnderWay() => underWay.Clear();

    public void CutAll()
    {
        foreach (var line in lines.ToArray())
            line.Cut();
    }

    /// <summary>The oldest. Without a context the rest of the exchange runs in this call, not on another thread.</summary>
    public void ReleaseAnswer()
    {
        var context = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(null);
        HeldAnswers.Dequeue().SetResult();
        SynchronizationContext.SetSynchronizationContext(context);
    }

    /// <summary>Something that no honest lobby says.</summary>
    public void SayToClient(byte[] message, bool isText = false)
    {
        foreach (var line in lines.ToArray())
            underWay.Enqueue(() => line.Hear(message, isText));
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
    {
        if (Accounts == null)
            throw new HttpRequestException("Connection refused");
        var name = request.RequestUri!.Query.Split('=')[1];
        if (!Passes(name, true))
            throw new HttpRequestException("The line broke");
        using var body = new StreamReader(request.Content!.ReadAsStream(stop));
        var answer = new StringContent(Accounts.Answer(name, body.ReadToEnd()));
        if (HoldsAnswers)
        {
            var release = new TaskCompletionSource();
            HeldAnswers.Enqueue(release);
            await release.Task.ConfigureAwait(false);
        }
        return new HttpResponseMessage(HttpStatusCode.OK) { Content = answer };
    }

    protected override void Dispose(bool disposing)
    {
        WebTransfer.Handler = oldCarrier;
        WebTransfer.Begin = oldBegin;
        WebSocketLink.Create = oldSockets;
        base.Dispose(disposing);
    }

    private static string NameIn(byte[] message)
    {
        var text = XXTEA.Decrypt(message, AppConst.WEBMSG_ENCRYPTBYTES) ?? message;
        return (string)JObject.Parse(System.Text.Encoding.UTF8.GetString(text))["func_name"]!;
    }

    private sealed class Line(LobbyWires wires) : WebSocketLink, ILobbyLink
    {
        private LobbyClient? client;
        private bool isOpen, hasEnded;

        public override void Connect()
        {
            wires.Tries++;
            wires.underWay.Enqueue(() =>
            {
                if (hasEnded)
                    return;
                if (wires.Lobby == null)
                {
                    hasEnded = true;
                    RaiseFailed("Connection refused");
                    return;
                }
                client = wires.Lobby.Connect(this);
                isOpen = true;
                wires.lines.Add(this);
                RaiseOpened();
            });
        }

        public override void Send(byte[] message) => wires.underWay.Enqueue(() =>
        {
            if (!isOpen)
                return;
            var name = NameIn(message);
            if (!wires.Passes(name, true))
            {
                Cut();
                return;
            }
            if (name == wires.Loses)
                return;
            wires.Heard.Add(name);
            wires.Lobby?.Receive(client!, message);
        });

        public override void Close()
        {
            hasEnded = true;
            Cut();
        }

        void ILobbyLink.Send(byte[] message) => wires.underWay.Enqueue(() =>
        {
            if (!isOpen)
                return;
            if (wires.Passes(NameIn(message), false))
                RaiseReceived(message, false);
            else
                Cut();
        });

        void ILobbyLink.Close() => wires.underWay.Enqueue(Cut);

        public void Hear(byte[] message, bool isText)
        {
            if (isOpen)
                RaiseReceived(message, isText);
        }

        public void Cut()
        {
            if (!isOpen)
                return;
            isOpen = false;
            wires.lines.Remove(this);
            wires.Lobby?.Disconnect(client!);
            RaiseClosed("cut");
        }
    }
}

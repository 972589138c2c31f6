using System.Security.Cryptography;
using System.Text;
using Vyr.Protocol;

namespace Vyr.Servers.Battle;

/// <summary>
/// One connection: its login, the validation of its untrusted packets, and its outgoing batch. The link identifies the sender; no
/// request names one.
/// </summary>
internal sealed class RoomConnection(RoomHost host, IRoomLink link)
{
    private const int LoginTimeoutMs = 20_000;

    /// <summary>Clients ping every 10 s.</summary>
    private const int SilenceTimeoutMs = 30_000;

    /// <summary>Time for the last messages to arrive. The client never closes the link itself.</summary>
    private const int LingerMs = 2000;

    /// <summary>The Base64 text of a 1 kB frame.</summary>
    private const int MaxPacketBytes = 1368;

    private const int MaxRequestsPerSecond = 200;

    public const ushort RoomNotExist = 10000, LoginInOtherDevice = 10001, BattleFinish = 10003;

    private readonly MessageBatch batch = new();
    private readonly HashSet<string> complaints = [];
    private long closesAtMs = host.NowMs + LoginTimeoutMs;
    private long secondEndsAtMs;
    private int requestsThisSecond;
    private Room? room;

    public ClientStage Stage { get; set; }

    /// <summary>Set from the login on.</summary>
    public Fighter Fighter { get; private set; } = null!;

    /// <summary>The room's id counter when this client got the battle's state: it has never heard of earlier casts.</summary>
    public uint FirstKnownId { get; set; }

    /// <summary>Requests that wait for the room's next tick.</summary>
    public Queue<BaseMessage> Requests { get; } = [];

    public bool IsClosed { get; private set; }
    public int RoundTripMs => link.RoundTripMs;

    public bool Knows(EffectOrigin origin) => origin.Source != EffectSource.Cast || origin.SourceId >= FirstKnownId;

    public void Send(BaseMessage message) => batch.Add(message);

    /// <summary>Logs each kind of bad input once, so that a client cannot flood the log.</summary>
    public void Complain(string what)
    {
        if (complaints.Add(what))
            host.Log($"Room {room?.Id}, {Fighter?.Seat.FightId ?? "a stranger"}: dropped {what}");
    }

    /// <summary>Gives up the seat at once, and closes the link when what was sent has had time to arrive.</summary>
    public void Dismiss()
    {
        if (Stage == ClientStage.Dismissed)
            return;
        room?.Detach(this);
        Stage = ClientStage.Dismissed;
        Requests.Clear();
        closesAtMs = host.NowMs + LingerMs;
    }

    public void Receive()
    {
        if (host.NowMs >= secondEndsAtMs)
        {
            secondEndsAtMs = host.NowMs + 1000;
            requestsThisSecond = 0;
        }
        while (link.TryReceive(out var packet))
        {
            if (++requestsThisSecond > MaxRequestsPerSecond)
            {
                Complain("a flood of requests");
                Close();
                return;
            }
            if (Stage != ClientStage.Dismissed && Decode(packet) is { } request)
                Take(request);
        }
        // The last requests before a link closes still count, such as the one to leave.
        if (!link.IsOpen && Requests.Count == 0 || host.NowMs >= closesAtMs)
            Close();
    }

    public void Flush()
    {
        if (batch.Count > 0 && link.IsOpen)
            link.Send(host.Codec.Packet(batch));
        batch.Clear();
    }

    private void Close()
    {
        Dismiss();
        link.Close();
        IsClosed = true;
    }

    private BaseMessage? Decode(byte[] packet)
    {
        if (packet.Length > MaxPacketBytes)
            return Drop("an oversized packet");
        if (!host.Codec.TryOpen(packet, out var id, out _, out var body))
            return Drop("a packet that holds no frame");
        if (MessageTypes.New(id) is not { } request)
            return Drop("a batch or an unknown message");
        try
        {
            request.Decode(ref body);
        }
        catch (EndOfStreamException)
        {
            return Drop("a message that ends early");
        }
        return HasSaneNumbers(request) ? request : Drop("a number that is no place on a map");
    }

    private BaseMessage? Drop(string what)
    {
        Complain(what);
        return null;
    }

    private static bool HasSaneNumbers(BaseMessage request) => request switch
    {
        InMove move => IsSane(move.locX) && IsSane(move.locY),
        InMoveStop stop => IsSane(stop.locX) && IsSane(stop.locY),
        InLocSync sync => IsSane(sync.locX) && IsSane(sync.locY),
        InThrowRoomBomb toss => IsSane(toss.locX) && IsSane(toss.locY),
        InCastSkillAction cast => cast.args.Count >= 3 && cast.args.TrueForAll(IsSane),
        InCastSkillActionCombo combo => combo.args.Count >= 3 && combo.args.TrueForAll(IsSane),
        InCastSkillActionNextExt next => next.args.Count >= 3 && next.args.TrueForAll(IsSane),
        _ => true,
    };

    /// <summary>False for NaN too, and for what would overflow when it is squared.</summary>
    private static bool IsSane(float number) => MathF.Abs(number) < 100_000;

    private void Take(BaseMessage request)
    {
        if (Stage == ClientStage.Connected)
        {
            if (request is InLogin login)
                LogIn(login);
            else
                Complain("a request before the login");
            return;
        }
        closesAtMs = host.NowMs + SilenceTimeoutMs;
        Requests.Enqueue(request);
    }

    private void LogIn(InLogin login)
    {
        // The seat's secret, its fight id, the fight type and the room id.
        var token = login.playerToken.Split(',');
        var wanted = host.FindRoom(login.roomId);
        var fighter = token.Length < 2 ? null : wanted?.Fighters.Find(fighter => Admits(fighter, token[0], token[1]));
        if (wanted == null || fighter == null)
        {
            Refuse(host.HasFinished(login.roomId) ? BattleFinish : RoomNotExist);
            return;
        }

        fighter.Client?.Refuse(LoginInOtherDevice);
        room = wanted;
        Fighter = fighter;
        Stage = ClientStage.LoggedIn;
        closesAtMs = host.NowMs + SilenceTimeoutMs;
        room.Attach(this);
        Send(new OutLogin());
    }

    private static bool Admits(Fighter fighter, string secret, string fightId) =>
        fighter.Seat.FightId == fightId && fighter.Seat.AdmitsClient && fighter.Life != LifeState.Gone
        && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(fighter.Seat.Token), Encoding.UTF8.GetBytes(secret));

    private void Refuse(ushort errorId)
    {
        Send(new OutError { errorId = errorId });
        Dismiss();
    }
}

/// <summary>How far a client has come on its way into the battle.</summary>
internal enum ClientStage
{
    Dismissed = -1,
    Connected,

    /// <summary>It loads the scene, and must hear nothing of the battle.</summary>
    LoggedIn,

    /// <summary>It has the battle's state, and hears every change.</summary>
    Informed,

    /// <summary>It has reported its set-up.</summary>
    Initialized,

    /// <summary>It has built its models, and steers its fighter.</summary>
    Playing,
}

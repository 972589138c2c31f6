using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Protocol;
using static Vyr.Battle.Net.RakNetManager.DefaultMessageIDTypes;

namespace Vyr.Battle.Net;

/// <summary>
/// The client's end of the connection to the room server. It logs in, polls the transport once per physics step, queues what arrives
/// for the executor, and keeps the clock that all battle timers read.
/// </summary>
[Rank(Step = StepRank.BattleTransport)]
public sealed partial class RakNetManager : Component
{
    /// <summary>Milliseconds between two reports of the local fighter's move direction.</summary>
    public const uint MoveDirSendFrequency = RoomLink.MoveIntervalMs;

    internal const string NetLogHeading = "===============Raknet===================\n";

    private static RakNetManager? live;

    /// <summary>The connection could not be opened, or broke.</summary>
    public readonly OnVoidHandler<DefaultMessageIDTypes> OnConnectErrorHandler = new();

    /// <summary>The room did not confirm the login in time.</summary>
    public readonly OnVoidHandler OnConnectTimeOutHandler = new();

    private readonly FrameCodec codec = new();
    private ServerMessageExecutor? messageExecutor;
    private IRoomTransport? transport;
    private IDisposable? wait;

    /// <summary>The kinds of packet that a transport reports.</summary>
    public enum DefaultMessageIDTypes
    {
        ID_CONNECTED_PING = 0,
        ID_CONNECTION_REQUEST_ACCEPTED = 16,
        ID_CONNECTION_ATTEMPT_FAILED = 17,
        ID_ALREADY_CONNECTED = 18,
        ID_NO_FREE_INCOMING_CONNECTIONS = 20,
        ID_DISCONNECTION_NOTIFICATION = 21,
        ID_CONNECTION_LOST = 22,
        ID_CONNECTION_BANNED = 23,
        ID_INCOMPATIBLE_PROTOCOL_VERSION = 25,

        /// <summary>A frame from the room server.</summary>
        ID_USER_PACKET_ENUM = 134,
    }

    public static RakNetManager instance =>
        live.IsAlive() ? live : live = new SceneObject("RaknetController") { SurvivesSceneLoads = true }.Add<RakNetManager>();

    /// <summary>Tests put a link in memory here; null is UDP.</summary>
    public static Func<IRoomTransport>? CreateTransport { get; set; }

    /// <summary>
    /// The clock of everything in a battle, in milliseconds. It wraps, so only differences count. It stands still once the connection
    /// has closed. Outside a room it is real time, which the transport reads too, so that no cooldown sees it jump.
    /// </summary>
    public static uint currentTime => RoomTime ?? RealTime;

    /// <summary>How long the last frame was on its way, in milliseconds.</summary>
    public static int recievDelayTime { get; internal set; }

    /// <summary>How long the room's server has given no sign of life, in milliseconds.</summary>
    internal static int Silence { get; private set; }

    /// <summary>While false, nothing is polled and every send is dropped.</summary>
    public bool connectedStatus { get; private set; }

    /// <summary>The transport's clock at the last poll; null outside a room.</summary>
    internal static uint? RoomTime { get; set; }

    internal static uint RealTime => (uint)(ulong)(Clock.PreciseRealTime * 1000);

    public void startConnect()
    {
        EndWait();
        wait = IBattleScreen.Current.ShowWaiting();
        BattleDataMgr.instance?.onErrorEvent.Add(onRoomError);
        transport ??= CreateTransport?.Invoke() ?? new UdpRoomTransport();
        connectedStatus = transport.Connect(BattleDataMgr.serverAddress, BattleDataMgr.serverPort);
        if (!connectedStatus)
            Fail(ID_CONNECTION_ATTEMPT_FAILED);
        Log.AddNetLog($"{NetLogHeading} Start Connecting to Battle Server, status:{connectedStatus}!");
    }

    /// <summary>The room has let the player in, or nobody waits for it any more.</summary>
    internal void EndWait()
    {
        wait?.Dispose();
        wait = null;
    }

    public void SendServerPackage(BaseMessage t) => SendServerPackage(t, RaknetUdpType.Reliable);

    public void SendServerPackage(BaseMessage t, RaknetUdpType type)
    {
        if (connectedStatus)
            transport!.Send(codec.Packet(t), type);
    }

    public void ReceiveMessage(BaseMessage data) => messageExecutor?.PushIntoMessageQueue(data);

    /// <summary>Stops listening and sending. The link itself stays until <see cref="Clear"/>.</summary>
    public void closeConnect() => connectedStatus = false;

    /// <summary>For the developer console: shuts the transport down and leaves <see cref="connectedStatus"/> as it is.</summary>
    public static void ForceCloseConnect() => live.OrNull()?.transport?.ShutDown(0);

    /// <summary>Ready for the next battle. The link is closed, so that the room learns at once that a bot must take over.</summary>
    public void Clear()
    {
        EndWait();
        transport?.ShutDown(0);
        RoomTime = null;
        recievDelayTime = 0;
        Silence = 0;
        connectedStatus = false;
        awaitsLogin = false;
        messageExecutor?.Clear();
        BattleDataMgr.instance?.onErrorEvent.Remove(onRoomError);
    }

    public void Destroy() => SceneObject.DestroyNow(Object);

    protected override void WhenCreated() => messageExecutor = Object.GetOrAdd<ServerMessageExecutor>();

    /// <summary>The seat stays the player's: the next login leads back to it.</summary>
    protected override void WhenQuitting() => Clear();

    protected override void WhenDestroyed() => Clear();

    protected override void EachStep()
    {
        if (!connectedStatus)
            return;
        RoomTime = transport!.GetTime();
        while (transport.Receive())
        {
            var isOpen = connectedStatus;
            if (isOpen)
                Handle(transport);
            transport.DeallocatePacket();
            if (!isOpen)
                return;
        }
        Silence = transport.GetSilence();
        if (connectedStatus)
            CheckLoginTimeOut();
    }

    private void Handle(IRoomTransport from)
    {
        var identifier = from.GetPacketIdentifier();
        switch (identifier)
        {
            case ID_USER_PACKET_ENUM:
                recievDelayTime = from.GetTimeStamp();
                if (from.GetPacketData() is { IsEmpty: false } packet)
                    BaseMessage.DecodePacket(codec, packet);
                break;
            case ID_CONNECTION_REQUEST_ACCEPTED:
                LogIn();
                break;
            case ID_CONNECTION_ATTEMPT_FAILED or ID_ALREADY_CONNECTED or ID_NO_FREE_INCOMING_CONNECTIONS or ID_DISCONNECTION_NOTIFICATION
                or ID_CONNECTION_LOST or ID_CONNECTION_BANNED or ID_INCOMPATIBLE_PROTOCOL_VERSION:
                Fail(identifier);
                break;
        }
    }

    private void Fail(DefaultMessageIDTypes reason)
    {
        EndWait();
        connectedStatus = false;
        OnConnectErrorHandler.Raise(reason);
    }
}

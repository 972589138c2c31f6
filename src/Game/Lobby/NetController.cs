using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Battle.Flow;
using Vyr.Tutorial;

namespace Vyr.Lobby;

/// <summary>
/// The client's one connection to the lobby. Scripts and code send named requests with it; everything that comes back ends at
/// <see cref="MsgM"/>. It logs in by itself as soon as its socket is open, and brings the player back after a disconnect.
/// </summary>
[Rank(Step = StepRank.LobbyConnection)]
public sealed partial class NetController : FSMBase
{
    private const string Owner = nameof(NetController);

    /// <summary>After each entry into the connected state.</summary>
    public static Action? onConnected;

    /// <summary>Sends the player back to the login screen. Scripts may raise it too.</summary>
    public static Action? onReturnLogin;

    /// <summary>Reconnection attempts before the player is asked whether to go on.</summary>
    public uint TryReconnectCount = 3;

    /// <summary>Seconds of real time that a request may stay unanswered.</summary>
    public float TimeOutCount = 20;

    private readonly List<MessageNode> m_SendedActiveMsgPackages = [];
    private readonly MessageNode globalMessageNode = new();

    public static NetController? Instance => GameRoot.Instance?.netController;

    public static string BundleId => Device.Identifier;

    /// <summary>Requests are refused without it.</summary>
    public bool isConnected { get; private set; }

    /// <summary>Milliseconds that the last heartbeat took.</summary>
    public int DelayTime { get; private set; }

    protected override void WhenCreated()
    {
        MsgM.RegisterDoneHook(Opcode.KickOut, Owner, OnKickout);
        MsgM.RegisterDoneHook(Opcode.CreateRole, Owner, OnRoleCreated);
        Init();
    }

    protected override void WhenStarted() => StartFSM();

    protected override void EachFrame()
    {
        Tick();
        UpdateCover();
    }

    protected override void EachStep()
    {
        ReceiveHttp();
        Receive();
    }

    protected override void AfterFrame()
    {
        for (var i = m_SendedActiveMsgPackages.Count - 1; i >= 0; i--)
        {
            var node = m_SendedActiveMsgPackages[i];
            if (!node.IsSuccess && !node.IsTimeOut)
                continue;
            m_SendedActiveMsgPackages.RemoveAt(i);
            MessageNodeFactory.Return(node);
        }
    }

    protected override void WhenDestroyed()
    {
        EndWait();
        CloseConnectWithServer();
        MsgM.RemoveDoneHook(Opcode.KickOut, OnKickout);
        MsgM.RemoveDoneHook(Opcode.CreateRole, OnRoleCreated);
    }

    public static void Destroy() => SceneObject.DestroyNow(Instance);

    /// <summary>The account, the room and the lessons of the player who leaves.</summary>
    public void ClearCacheData()
    {
        Model.Destory();
        BattleRoomDataCtrl.Destroy();
        NewbieBasicData.Destroy();
        m_LostRequests.Clear();
        m_IsNeedToReconnectLogicServer = false;
    }

    // No-ops in the scripts' interface: this client has no spectator service.
    public void LoginToWatch(JObject? jsonData) { }
    public void LogoutToWatch() { }
}

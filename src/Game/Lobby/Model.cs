using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Tables;

namespace Vyr.Lobby;

/// <summary>
/// The logged-in player's account. The login fills it step by step; from then on it follows what the lobby tells, and tells the scripts of
/// each change.
/// </summary>
public sealed partial class Model
{
    private static Model? instance_;

    /// <summary>The lobby that the player chose at the login.</summary>
    public static ServerData? selectedServer;

    public Player? player;

    /// <summary>The player came to the lobby out of a battle.</summary>
    public bool isJoinedBattle;

    /// <summary>The player chose to play again.</summary>
    public bool isOnceAgainBattle;

    public uint userId;

    /// <summary>Issued by the account server; authenticates the player to the lobby.</summary>
    public string? sessionKey;

    public uint playerId;
    public string? userName;
    public string activityUrl = "";
    public string activityNoticeUrl = "";
    public List<ServerData>? ServerDataList;

    private readonly (string Command, MsgHook Handler)[] hooks;

    public Model()
    {
        if (instance_ != null)
            throw new InvalidOperationException("This is a singleton!");
        hooks = Handlers();
        foreach (var (command, handler) in hooks)
            MsgM.RegisterDoneHook(command, null, handler);
    }

    /// <summary>The account has loaded, except perhaps for brawls, used parts and guides.</summary>
    public bool IsModelInitialized { get; private set; }

    /// <summary>The whole login chain has been answered.</summary>
    internal bool isLoaded => IsModelInitialized && hasUsedParts && GuideM.isLoaded;

    public static Model instance() => instance_ ??= new();

    /// <summary>Removes the message handlers and keeps the data.</summary>
    public void Reset()
    {
        foreach (var (command, handler) in hooks)
            MsgM.RemoveDoneHook(command, handler);
    }

    public static void Destory()
    {
        instance_?.Reset();
        instance_?.player?.Forget();
        instance_ = null;
        selectedServer = null;
    }

    private (string, MsgHook)[] Handlers() =>
    [
        (Opcode.Item, UpdateItems),
        (Opcode.Gun, InitGun),
        (Opcode.RoomBattleStart, LuaScriptsInitManager.battleStart),
        (Opcode.ReqNewbeeBattle, LuaScriptsInitManager.newbieBattleStart),
        (Opcode.UpdateHero, updateHero),
        ("ReqEnsurePage", updateHeroPage),
        (Opcode.ChangePlayerIcon, updatePlayerIcon),
        (Opcode.UpdateGunData, UpdateGunData),
        (Opcode.UpgradeGunPartOne, UpdateGunData),
        (Opcode.UpgradeGunPart, UpdateGunData),
        (Opcode.ImproveGun, UpdateGunData),
        (Opcode.AddTalent, UpdateTalent),
        (Opcode.ResTalent, UpdateTalent),
        (Opcode.EnsureSkin, UpdateSkin),
        (Opcode.UpdateForbidMatchTime, UpdatePlayerMatchTime),
        (Opcode.UnLockTransformGrid, UpdateRemouldUnLockId),
        (Opcode.MountTransformPart, UpdateRemouldItem),
        (Opcode.ChangePageName, UpdateRemouldItem),
        (Opcode.UnMountTransformPart, UpdateRemouldItem),
        (Opcode.ServerInfo, InitRemouldTypeMaxId),
        (Opcode.CreaterTransformPage, UpdateRemouldItem),
        (Opcode.UnMountTransformPartAll, UpdateRemouldItem),
        (Opcode.SetCountryByCountryId, UpdatePlayerCountry),
        (Opcode.ChangePlayerHeadFrame, UpdatePlayerHeadFrame),
        (Opcode.OnDayDawn, UpdateOneDayData),
        (Opcode.GET_PLAYER_BRIEFS, DepositFriendBriefData),
        (Opcode.NEW_FRIEND_APPLY, NewApplyFriend),
        (Opcode.REFUSE_APPLY, RefuseApply),
        (Opcode.NEW_FRIEND, NewFriend),
        (Opcode.NEW_BREAK_OFF_FRIEND, BreakOffFriend),
        (Opcode.UP_IN_BLACK_LIST, BreakOffFriend),
        (Opcode.NEW_DEFRIEND, DeFriend),
        (Opcode.NEW_UNDEFRIEND, UnDeFriend),
        (Opcode.FRIEND_PLAYER_STATUS, FriendPlayerStatus),
        (Opcode.APPLY_RELATION_SUC, UpdateRelationData),
        (Opcode.REPLY_APPLY_RELATION, UpdateRelationData),
        (Opcode.BREAK_OFF_RELATION, UpdateRelationData),
        (Opcode.REPLY_BREAK_OFF_RELATION, UpdateRelationData),
        (Opcode.NEW_APPLY_RELATION, UpdateRelationData),
        (Opcode.NEW_RELATION, UpdateRelationData),
        (Opcode.NEW_BREAK_OFF_RELATION, UpdateRelationData),
        (Opcode.NEW_REPLY_BREAK_OFF_RELATION, UpdateRelationData),
        (Opcode.ADD_RELATION_POINT, UpdateRelationPoint),
    ];

    // Each read gives the scripts a table of their own.

    public ScriptTable? heroesLuaTable => ScriptTables.CreateMap(heroes);
    public ScriptTable? weaponsLuaTable => ScriptTables.CreateMap(weapons);
    public ScriptTable? itemsLuaTable => ScriptTables.CreateMap(items);
    public ScriptTable? friendListDatasLuaTable => ScriptTables.CreateMap(friendListDatas);
    public ScriptTable? blackListDatasLuaTable => ScriptTables.CreateMap(blackListDatas);
    public ScriptTable? applyListDatasLuaTable => ScriptTables.CreateMap(applyListDatas);

    /// <summary>Tells the scripts that something has changed.</summary>
    private static void Notify(string notice, JObject? para) => MsgM.NoticeLuaFun?.Call(notice, para);

    private static bool IsGiven(JToken? token) => token is { Type: not (JTokenType.Null or JTokenType.None) };

    private static bool HasFailed(JObject? para) => IsGiven(para?["error"]);
}

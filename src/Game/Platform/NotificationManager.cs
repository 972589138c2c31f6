// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Sdk;

/// <summary>
/// Reports player, server and language to the push-notification service. On Android the service is native and gets these itself, so the
/// operations at the end are empty; its notifications arrive through <see cref="SDKReciver"/>.
/// </summary>
public static class NotificationManager
{
    private static readonly (string Command, MsgHook Hook)[] Hooks =
    [
        (Opcode.UPDATE_Lv, UpdatePlayerLv), ("GMSetVipLv", UpdatePlayerLv),
        ("SLuckyStone", OnLuckyStoneUpdate), ("SLuckyStoneTen", OnLuckyStoneUpdate),
    ];

    public static void Init()
    {
        foreach (var (command, hook) in Hooks)
            MsgM.RegisterDoneHook(command, nameof(NotificationManager), hook);
        NetController.onConnected += OnConnectedServer;
        SystemSettings.instance.ChangeSystemLanguage.Add(OnChangeLanguageEvent);
        OnChangeLanguageEvent(SystemSettings.instance.SystemLanguage);
        EngineLog.Info(nameof(NotificationManager) + " 初始化完成");
    }

    public static void Clear()
    {
        foreach (var (command, hook) in Hooks)
            MsgM.RemoveDoneHook(command, hook);
        NetController.onConnected -= OnConnectedServer;
        SystemSettings.instance.ChangeSystemLanguage.Remove(OnChangeLanguageEvent);
    }

    public static void UpdatePlayerLv(string _cmd, JObject? _data) => PlayerVIPLevelUp((int)(Model.instance().player?.vipLevel ?? 0));
    public static void OnLuckyStoneUpdate(string _cmd, JObject? _data) => ScheduleLocalPush(0, Language.GetValue("LOCALPUSH_DIAMOND"));

    public static void OnChangeLanguageEvent(int dwLangIndex)
    {
        PlayerChangeLanguage(dwLangIndex);
        SaveLocationNotificationContent(Write(new()
        {
            ["reCallContent"] = Language.GetValue("LOCALPUSH_RECALL"),
            ["timedContent"] = Language.GetValue("TIMEDPUSH_GOLD"),
        }));
    }

    /// <summary>The password is left out: a push service has no need of it.</summary>
    public static void OnConnectedServer() => PlayerLogin(Write(new()
    {
        ["userid"] = Model.instance().userId,
        ["language"] = SystemSettings.instance.SystemLanguage,
        ["notice"] = GameSettingManager.openMessagePush,
        ["serverid"] = Model.selectedServer?.id,
        ["httpserver"] = $"http://{Model.selectedServer?.host}:{Model.selectedServer?.port}/rpc",
    }));

    private static string Write(JObject notice) => notice.ToString(Formatting.None);

    public static void ShowInviteComment() { }
    public static void PlayerSwitchNotice(string cmd, string switchNotice) { }
    public static void PlayerVIPLevelUp(int dwLevel) { }
    public static void PlayerJoinCorps(string strJson) { }
    public static void PlayerLeaveCorps(string strJson) { }
    public static void PlayerLogin(string strJson) { }
    public static void PlayerLogout() { }
    public static void ScheduleLocalPush(int dwType, string strContent) { }
    public static void SaveLocationNotificationContent(string strContent) { }
    public static void PlayerChangeLanguage(int dwIndex) { }
    public static void RegisterPushNotification() { }
}

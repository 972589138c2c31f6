using Newtonsoft.Json.Linq;
using Vyr.Sdk;
using Vyr.Ui;

namespace Vyr.Lobby;

/// <summary>
/// The account loads in a fixed chain, each request sent from the handler of the answer before it: player, heroes (and the free
/// rotation), guns, items, friends, pages of gun parts (and the guides), the day's brawls, used parts.
/// </summary>
public sealed partial class Model
{
    /// <summary>Starts the chain.</summary>
    internal void RequestAccount()
    {
        hasUsedParts = false;
        BrawlDataList = null;
        Ask(Opcode.PlayerInfo, InitPlayer);
    }

    internal static void Ask(string opcode, Action<JObject?> take) =>
        NetController.AskForLogin(opcode, para => take(para ?? throw new FormatException("The lobby's answer has no content.")), null);

    public void InitPlayer(JObject? para)
    {
        if (para == null)
            return;
        if (HasFailed(para))
        {
            // Any other refusal says nothing about whether the account has a role.
            var hasNoRole = (int?)para["error"]!["code"] == (int)ErrorCode.NoSuchPlayer;
            if (!hasNoRole)
                throw new InvalidOperationException($"The lobby refuses: {para["error"]}");
            NetController.Instance?.EndWait();
            CreateRole.ShowFrame();
            return;
        }
        var info = LobbyJson.Read<PlayerInfo>(para);
        if (info.player == null || info.player_money == null || info.player_attr == null)
            throw new FormatException("The lobby's answer lacks a part of the player.");
        player?.Forget();
        player = new(info);
        userId = info.player.user_id;
        userName = info.player.user_name;
        SDKManager.CallJavaOrOCBridge("InitPlayerInfo", player.ToString());
        Ask(Opcode.GetHeroes, InitHeroes);
    }

    // The lobby's records, by the names of their members.

    public class PlayerInfo
    {
        public PlayerAccount? player;
        public MoneyData? player_money;
        public PlayerAttr? player_attr;
    }

    public class PlayerAccount
    {
        public uint user_id, server_id, country_id;
        public string? user_name;
        public uint create_time, update_time;
        public string? offlineTime;
        public uint last_signin_time;
    }

    public class MoneyData
    {
        public uint gold, stone, coupon, part_point, honor_point;
    }

    public class PlayerAttr
    {
        public uint player_id;
        public string? player_name;
        public uint lv, exp, vip_lv, vip_exp, create_time, sp, icon, fight_force, head_frame, country_id, honor_score;
    }
}

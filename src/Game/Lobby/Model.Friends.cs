/*
 * Keeps three dictionaries of FriendData by player id: friends, blocked players and applicants.
 * getPlayerFriendIdData fills them from one answer, without names or icons, and
 * DepositFriendBriefData later completes the entries that are already there. The other handlers
 * apply one push each; where one calls Notify, the lists have changed by then.
 */
using System.Globalization;
using Newtonsoft.Json.Linq;
using Vyr.Battle.Actors;
using Vyr.Tables;

namespace Vyr.Lobby;

/// <summary>Friends, people whom the player blocked, and those who ask to be friends.</summary>
public sealed partial class Model
{
    // The lists, as the scripts number them.
    private const int FriendList = 1, BlockList = 2, ApplicationList = 3, SeveralLists = 4;

    public Dictionary<uint, FriendData> friendListDatas { get; } = [];
    public Dictionary<uint, FriendData> blackListDatas { get; } = [];
    public Dictionary<uint, FriendData> applyListDatas { get; } = [];

    /// <summary>
    /// Replaces all three lists. Only friends carry relations, hence the flag. Then the page info
    /// is asked for, with InitRemouldItem as its handler.
    /// </summary>
    public void getPlayerFriendIdData(JObject? para)
    {
        Fill(friendListDatas, para?["friends"], true);
        Fill(blackListDatas, para?["blacks"], false);
        Fill(applyListDatas, para?["applys"], false);
        Ask(Opcode.GetPageInfo, InitRemouldItem);
    }

    private static void Fill(Dictionary<uint, FriendData> list, JToken? entries, bool hasRelations)
    {
        // Cleared before the check, so an answer without this array leaves the list empty rather
        // than stale.
        list.Clear();
        if (entries is not JArray known)
            return;
        foreach (var entry in known.Where(IsGiven))
        {
            var info = LobbyJson.Read<FriendIntimacyInfo>(entry);
            var friend = new FriendData(info.friend_id);
            if (hasRelations)
            {
                friend.relationship_type = info.relationship_type;
                friend.relation_status = info.relation_status;
                friend.relation_point = info.relation_point;
            }
            // Of two entries with the same id the first stays; Add would throw.
            list.TryAdd(info.friend_id, friend);
        }
    }

    /// <summary>Fills names and icons into the lists, and tells the scripts which list changed.</summary>
    public void DepositFriendBriefData(string cmd, JObject? para)
    {
        if (para?["briefs"] is not { } briefs)
            return;
        // Ends as 0 if no brief matched, as a list's own number if the matches all fell in that
        // list, and as 4 if they were mixed. Friend, friend, blocked goes 1, 1, 4, and 4 stays, as
        // no list has that number.
        var kind = 0;
        foreach (var brief in briefs.ParseList)
        {
            var info = LobbyJson.Read<FriendInfo>(brief);
            // The first list that holds the player wins, so somebody in both the friend and the
            // block list has only the friend entry filled.
            var (list, own) = friendListDatas.ContainsKey(info.player_id) ? (friendListDatas, FriendList)
                : blackListDatas.ContainsKey(info.player_id) ? (blackListDatas, BlockList)
                : (applyListDatas, ApplicationList);
            if (!list.TryGetValue(info.player_id, out var friend))
                continue;
            friend.Take(info);
            kind = kind == 0 || kind == own ? own : SeveralLists;
        }
        MsgM.NoticeLuaFun?.Call(Opcode.UPDATE_FRIEND_DATA, para, kind);
    }

    public void NewApplyFriend(string cmd, JObject? para)
    {
        if (para != null)
            Add(applyListDatas, para);
    }

    public void RefuseApply(string cmd, JObject? para)
    {
        if (para != null && applyListDatas.Remove(PlayerOf(para)))
            Notify(Opcode.UPDATE_FRIENDAPPLY, para);
    }

    /// <summary>
    /// The player's application goes away as the friendship starts, and the notice is sent only if
    /// there was one.
    /// </summary>
    public void NewFriend(string cmd, JObject? para)
    {
        if (para == null)
            return;
        Add(friendListDatas, para);
        if (applyListDatas.Remove(PlayerOf(para)))
            Notify(Opcode.UPDATE_FRIENDAPPLY, para);
    }

    public void BreakOffFriend(string cmd, JObject? para)
    {
        if (friendListDatas.Remove(PlayerOf(para)))
            Notify(Opcode.UPDATE_FRIENDLIST, para);
    }

    /// <summary>
    /// A blocked player also stops being a friend. The notice comes from BreakOffFriend, so it is
    /// sent only if a friend was removed.
    /// </summary>
    public void DeFriend(string cmd, JObject? para)
    {
        Add(blackListDatas, para);
        BreakOffFriend(cmd, para);
    }

    public void UnDeFriend(string cmd, JObject? para)
    {
        if (blackListDatas.Remove(PlayerOf(para)))
            Notify(Opcode.UPDATE_BLACKLIST, para);
    }

    public void FriendPlayerStatus(string cmd, JObject? para)
    {
        if (para == null || !friendListDatas.TryGetValue(para["id"].AsUint, out var friend))
            return;
        if (para["offlineTime"] is { } since)
            friend.offlineTime = GameTime.ConvertDateTime((string?)since ?? "");
        // Only 0 and 1 count as a status. With a higher one, online stays as it was and nothing is
        // announced, though offlineTime has been taken already.
        var status = para["status"].AsUint;
        if (status > 1)
            return;
        friend.online = status;
        Notify(Opcode.UPDATE_FRIENDSTATUS, para);
    }

    public void UpdateRelationData(string cmd, JObject? para)
    {
        // The friend is found by target_id or, without it, by player_id. What the message leaves
        // out keeps its value.
        if ((para?["target_id"] ?? para?["player_id"]) is not { } id || !friendListDatas.TryGetValue(id.AsUint, out var friend))
            return;
        if (para!["relation_status"] is { } status)
            friend.relation_status = status.AsInt;
        if (para["relationship_type"] is { } type)
            friend.relationship_type = type.AsInt;
        Notify(Opcode.UPDATE_RELATION, para);
    }

    public void UpdateRelationPoint(string cmd, JObject? para)
    {
        if (para?["target_id"] is not { } id || para["relation_point"] is not { } points)
            return;
        if (!friendListDatas.TryGetValue(id.AsUint, out var friend))
            return;
        friend.relation_point = points.AsInt;
        Notify(Opcode.UPDATE_FRIENDSTATUS, para);
    }

    /// <summary>
    /// Needs a message: null throws.
    /// </summary>
    private static uint PlayerOf(JObject? para) => para!["player_id"].AsUint;

    /// <summary>
    /// TryAdd keeps an entry that exists, along with the brief it already has.
    /// </summary>
    private static void Add(Dictionary<uint, FriendData> list, JObject? para) => list.TryAdd(PlayerOf(para), new(PlayerOf(para)));

    /// <summary>
    /// LobbyJson fills the fields by name, so they have to be spelled as in the message.
    /// </summary>
    public class FriendIntimacyInfo
    {
        public uint friend_id;
        public int relationship_type, relation_status, relation_point;
    }

    public class FriendInfo
    {
        public uint player_id;
        public string? player_name;
        public uint lv, online, icon;
        public string? offlineTime;
        public int guild_id, role;
        public uint rank_index, country_id, head_frame;
    }
}

/// <summary>An entry of the friend, block or application list. Only the id is known until its brief arrives.</summary>
public class FriendData(uint id) : BaseObject(id)
{
    public uint target_id = id;
    public string? player_name;
    public uint lv, icon;

    /// <summary>1 for online.</summary>
    public uint online;

    /// <summary>When the player left, in seconds.</summary>
    public int offlineTime;

    public int guild_id, role;
    public uint rank_index, country_id, head_frame;
    public int relationship_type, relation_status, relation_point;

    /// <summary>
    /// Copies the brief and leaves the relation fields alone, since they come by other messages.
    /// </summary>
    internal void Take(Model.FriendInfo info)
    {
        player_name = info.player_name;
        lv = info.lv;
        icon = info.icon;
        online = info.online;
        offlineTime = GameTime.ConvertDateTime(info.offlineTime ?? "");
        guild_id = info.guild_id;
        role = info.role;
        rank_index = info.rank_index;
        // A brief without a country has 0 here, which becomes 1.
        country_id = info.country_id == 0 ? 1 : info.country_id;
        // 0 falls back to the frame in the global table. That row must exist and hold a whole
        // number, or this throws.
        head_frame = info.head_frame != 0 ? info.head_frame
            : uint.Parse(GlobalVarCfgMgr.instance.GetConfig("DEFAULT_HEAD_FRAME")!.VString, CultureInfo.InvariantCulture);
    }
}

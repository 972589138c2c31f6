using Newtonsoft.Json.Linq;

namespace Vyr.Tests;

/// <summary>What the lobby tells after the login, and what the account makes of it.</summary>
public sealed class AccountUpdateTests : IDisposable
{
    private readonly LobbyWorld world = new();

    public AccountUpdateTests() => world.LogIn();

    public void Dispose() => world.Dispose();

    private static Model Account => LobbyWorld.Account;

    private static void Say(string command, string data)
    {
        var para = JObject.Parse(data);
        para.TryAdd("error", null);
        MsgM.Execute(command, para, data);
    }

    [Fact]
    public void HeroesFollow()
    {
        var nova = Account.heroes[300000];
        Say("PlayerAttr", """{"lv": 10, "gold": 5}""");
        Assert.Equal((10u, 5u, nova.configData!.Hp + 9f * nova.configData.HpUp), (Account.player!.lv, Account.player.gold, nova.MaxHp));
        Say("PlayerAttr", """{"gold": 9, "error": {"code": 3}}""");
        Assert.Equal(5u, Account.player.gold);
        Say("Hero", """{"add_hero": {"hero_id": 0}, "update_hero": {"hero_id": 300002, "expire_time": 7}}""");
        Assert.False(Account.heroes[300002].HasObtained);
        Say("Hero", """{"add_hero": {"hero_id": 300002, "expire_time": 5, "used_skin_id": 3000022}}""");
        var granted = Account.heroes[300002];
        Assert.Equal((true, 5, 3000022u), (granted.HasObtained, granted.expireTime, granted.usedSkinId));
        Say("AddHeroTalent", """{"hero_id": 300000, "talent_id": 400101, "lv": 2, "used1": 2}""");
        Assert.Equal((2, 8u), (nova.TalentList![400101].Level, Account.player.talentPoints));
        Say("ResetHerTalent", """{"hero_id": 300000, "reset_talent_time": 77}""");
        Assert.Equal((0, 0u, 77), (nova.TalentList.Count, nova.talentUsed, nova.resetTalentTime));
    }

    [Fact]
    public void ItemsAndGunsFollow()
    {
        Say("Item", """{"item": {"item_id": 261001, "amount": 3}}""");
        Assert.Equal(3u, Account.items[261001].amount);
        Say("Item", """{"item": {"item_id": 261001, "amount": 0}}""");
        Assert.False(Account.items.ContainsKey(261001));
        Say("Gun", """{"gun": {"id": 50, "gun_id": 113012}}""");
        Say("UpgradeGun", """{"id": 50, "gun_lv": 4, "gun_exp": 12}""");
        Assert.Equal((4u, 12), (Account.weapons[50].level, Account.weapons[50].exp));
        Say("Gun", """{"delgun": 50}""");
        Assert.False(Account.weapons.ContainsKey(50));
    }

    [Fact]
    public void PagesOfPartsAddUp()
    {
        var page = Account.remouldItems.Single();
        Say("MountTransformPart", """{"PageId": 1, "GridId": 1, "ItemId": 260011}""");
        Say("MountTransformPart", """{"PageId": 1, "GridId": 2, "ItemId": 260011}""");
        Say("MountTransformPart", """{"PageId": 1, "GridId": 2, "ItemId": 260011}"""); // heard twice after a lost connection
        Assert.Equal((2u, 4f, 1), (page.getPageItemCountById(260011), page.MaxDam, page.GetParamTypeByName("MaxDam")));
        Say("UnMountTransformPart", """{"PageId": 1, "GridId": 1, "ItemId": 260011}""");
        Assert.Equal((1u, 2f), (page.getPageItemCountById(260011), (float)page["MaxDam"]!));
        Say("UnMountTransformPartAll", """{"PageId": 1}""");
        Assert.Equal((0u, 0f), (page.getPageItemCountById(260011), page.MaxDam));
        Say("CreaterTransformPage", """{"PageId": 3}""");
        Say("CreaterTransformPage", """{"PageId": 2}""");
        Assert.Equal([1u, 3u, 2u], Account.remouldItems.Select(known => known.Id));
        Account.InitRemouldItem(JObject.Parse("""
            {"info": {"5": {"page_name": "B"}, "2": {"page_name": "A", "itemids": "{\"1\":0,\"3\":999}"}}}
            """));
        Assert.Equal(["A", "B"], Account.remouldItems.Select(known => known.Name));
    }

    [Fact]
    public void ListsOfFriendsFollow()
    {
        Say("NewFriendApply", """{"player_id": 8}""");
        Say("NewFriend", """{"player_id": 8}""");
        Say("NewFriend", """{"player_id": 9}""");
        Assert.Equal((2, 0), (Account.friendListDatas.Count, Account.applyListDatas.Count));
        Say("GetPlayerBriefs", """
            {"briefs": [
                {"player_id": 8, "player_name": "Budi", "offlineTime": "1970-01-01T00:01:00Z"},
                {"player_id": 77, "offlineTime": "x"}]}
            """);
        var budi = Account.friendListDatas[8];
        Assert.Equal(("Budi", 60, 1u, 1u), (budi.player_name, budi.offlineTime, budi.country_id, budi.head_frame));
        Say("FriendPlayerStatus", """{"id": 8, "status": 1}""");
        Say("NewRelation", """{"player_id": 9, "target_id": 8, "relation_status": 4}""");
        Assert.Equal((1u, 4, 0), (budi.online, budi.relation_status, Account.friendListDatas[9].relation_status));
        Say("UpInBlackList", """{"player_id": 9}""");
        Say("NewDeFriend", """{"player_id": 8}""");
        Assert.Equal((0, 1), (Account.friendListDatas.Count, Account.blackListDatas.Count));
    }

    [Fact]
    public void OneAccountAtATime()
    {
        Assert.Throws<InvalidOperationException>(() => new Model());
        var old = Account;
        var player = Account.player!;
        old.RequestAccount();
        Assert.True(world.RunUntil(() => Account.isLoaded && Account.player != player));
        Say("PlayerAttr", """{"gold": 1}""");
        Assert.Equal((2000u, 1u), (player.gold, Account.player!.gold));
        Model.Destory();
        Say("PlayerAttr", """{"gold": 3}""");
        Assert.Equal(1u, old.player!.gold);
        Assert.False(Account.IsModelInitialized);
    }

    [Fact]
    public void IdsMayUseAllTheirBits()
    {
        const uint Friend = 3_000_000_000;
        Say("NewFriend", $$"""{"player_id": {{Friend}}}""");
        Say("FriendPlayerStatus", $$"""{"id": {{Friend}}, "status": 1}""");
        Assert.Equal(1u, Account.friendListDatas[Friend].online);
    }

    [Fact]
    public void MidnightBringsTheNextBrawl()
    {
        int Brawl(bool today) => Account.BrawlDataList!.Single(brawl => brawl.IsToday == today).BrawlId;

        var next = Brawl(today: false);
        Assert.NotEqual(next, Brawl(today: true));
        world.Ahead += TimeSpan.FromDays(1);
        world.Run(10); // until a heartbeat tells of the new day
        Assert.Equal(next, Brawl(today: true));
    }

    /// <summary>
    /// The connection lets one request of a name through at a time; no step of a guide may be lost that way, nor with the line.
    /// </summary>
    [Fact]
    public void TheNewestStepOfAGuideIsSaved()
    {
        GuideM.SetStep(20, 1);
        GuideM.SetStep(20, 2);
        GuideM.SetStep(21, 5);
        world.Wires.CutAll();
        GuideM.SetStep(20, -1);
        Assert.True(GuideM.IsFinish(20));
        Assert.True(world.RunUntil(() => LobbyWorld.IsInLobby));
        world.Run(2);
        var steps = new JObject();
        NetController.SendPackage("GetGuides", data => steps = (JObject)data!["guide"]!, null, E_SocketChannel.GameLogic);
        world.Run(0.5);
        Assert.Equal((-1, 5), ((int?)steps["20"], (int?)steps["21"]));
    }
}

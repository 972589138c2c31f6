using Newtonsoft.Json.Linq;

namespace Vyr.Tests;

/// <summary>What the lobby tells after the login, and what the account makes of it.</summary>
public sealed class AccountUpdateTests : IDisposable
{
    private const uint Nova = 300000, Vesper = 300002, SnowOwl = 3000022;
    private const uint Barrel = 260011;
    private const uint Budi = 8, Ayu = 9;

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

    private static void Befriend(params uint[] players)
    {
        foreach (var player in players)
            Say("NewFriend", $$"""{"player_id": {{player}}}""");
    }

    [Fact]
    public void ALevelUpRaisesHealth()
    {
        var nova = Account.heroes[Nova];

        Say("PlayerAttr", """{"lv": 10}""");

        Assert.Equal(10u, Account.player!.lv);
        Assert.Equal(nova.configData!.Hp + 9f * nova.configData.HpUp, nova.MaxHp);
    }

    [Fact]
    public void ARefusalChangesNothing()
    {
        Say("PlayerAttr", """{"gold": 5}""");
        Say("PlayerAttr", """{"gold": 9, "error": {"code": 3}}""");

        Assert.Equal(5u, Account.player!.gold);
    }

    [Fact]
    public void OnlyAGrantedHeroIsObtained()
    {
        var vesper = Account.heroes[Vesper];
        Say("Hero", $$"""{"add_hero": {"hero_id": 0}, "update_hero": {"hero_id": {{Vesper}}, "expire_time": 7} }""");
        Assert.False(vesper.HasObtained);

        Say("Hero", $$"""{"add_hero": {"hero_id": {{Vesper}}, "expire_time": 5, "used_skin_id": {{SnowOwl}}} }""");

        vesper = Account.heroes[Vesper];
        Assert.True(vesper.HasObtained);
        Assert.Equal(5, vesper.expireTime);
        Assert.Equal(SnowOwl, vesper.usedSkinId);
    }

    [Fact]
    public void TalentsAreLearnedAndReset()
    {
        const uint QuickFinger = 400101;
        var nova = Account.heroes[Nova];
        Say("PlayerAttr", """{"lv": 10}""");

        Say("AddHeroTalent", $$"""{"hero_id": {{Nova}}, "talent_id": {{QuickFinger}}, "lv": 2, "used1": 2}""");
        Assert.Equal(2, nova.TalentList![QuickFinger].Level);
        Assert.Equal(8u, Account.player!.talentPoints);

        Say("ResetHerTalent", $$"""{"hero_id": {{Nova}}, "reset_talent_time": 77}""");
        Assert.Empty(nova.TalentList);
        Assert.Equal(0u, nova.talentUsed);
        Assert.Equal(77, nova.resetTalentTime);
    }

    [Fact]
    public void AnItemGoesWithItsLastPiece()
    {
        const uint Scrap = 261001;
        Say("Item", $$"""{"item": {"item_id": {{Scrap}}, "amount": 3} }""");
        Assert.Equal(3u, Account.items[Scrap].amount);

        Say("Item", $$"""{"item": {"item_id": {{Scrap}}, "amount": 0} }""");
        Assert.False(Account.items.ContainsKey(Scrap));
    }

    [Fact]
    public void GunsAreGrantedUpgradedAndTakenAway()
    {
        const int PulseCarbine = 113012;
        const uint Gun = 50;
        Say("Gun", $$"""{"gun": {"id": {{Gun}}, "gun_id": {{PulseCarbine}}} }""");
        Say("UpgradeGun", $$"""{"id": {{Gun}}, "gun_lv": 4, "gun_exp": 12}""");
        Assert.Equal(4u, Account.weapons[Gun].level);
        Assert.Equal(12, Account.weapons[Gun].exp);

        Say("Gun", $$"""{"delgun": {{Gun}}}""");
        Assert.False(Account.weapons.ContainsKey(Gun));
    }

    [Fact]
    public void PartsOfAPageAddUp()
    {
        const float DamageOfABarrel = 2;
        var page = Account.remouldItems.Single();

        Mount(grid: 1);
        Mount(grid: 2);
        Mount(grid: 2); // heard twice after a lost connection
        Assert.Equal(2u, page.getPageItemCountById(Barrel));
        Assert.Equal(2 * DamageOfABarrel, page.MaxDam);
        Assert.Equal(1, page.GetParamTypeByName("MaxDam"));

        Say("UnMountTransformPart", $$"""{"PageId": 1, "GridId": 1, "ItemId": {{Barrel}}}""");
        Assert.Equal(1u, page.getPageItemCountById(Barrel));
        Assert.Equal(DamageOfABarrel, page["MaxDam"]);

        Say("UnMountTransformPartAll", """{"PageId": 1}""");
        Assert.Equal(0u, page.getPageItemCountById(Barrel));
        Assert.Equal(0, page.MaxDam);

        static void Mount(int grid) => Say("MountTransformPart", $$"""{"PageId": 1, "GridId": {{grid}}, "ItemId": {{Barrel}}}""");
    }

    [Fact]
    public void NewPagesOfPartsComeLastAndLoadedOnesByTheirNumbers()
    {
        Say("CreaterTransformPage", """{"PageId": 3}""");
        Say("CreaterTransformPage", """{"PageId": 2}""");
        Assert.Equal([1u, 3u, 2u], Account.remouldItems.Select(page => page.Id));

        Account.InitRemouldItem(JObject.Parse("""
            {"info": {"5": {"page_name": "B"}, "2": {"page_name": "A", "itemids": "{\"1\":0,\"3\":999}"}}}
            """));
        Assert.Equal(["A", "B"], Account.remouldItems.Select(page => page.Name));
    }

    [Fact]
    public void AnAcceptedApplicantIsAFriend()
    {
        Say("NewFriendApply", $$"""{"player_id": {{Budi}}}""");
        Assert.Single(Account.applyListDatas);

        Say("NewFriend", $$"""{"player_id": {{Budi}}}""");
        Assert.Empty(Account.applyListDatas);
        Assert.Equal([Budi], Account.friendListDatas.Keys);
    }

    [Fact]
    public void FriendsAreDescribed()
    {
        const uint Stranger = 77;
        Befriend(Budi, Ayu);

        Say("GetPlayerBriefs", $$"""
            {"briefs": [
                {"player_id": {{Budi}}, "player_name": "Budi", "offlineTime": "1970-01-01T00:01:00Z"},
                {"player_id": {{Stranger}}, "offlineTime": "x"}]}
            """);
        Say("FriendPlayerStatus", $$"""{"id": {{Budi}}, "status": 1}""");
        Say("NewRelation", $$"""{"player_id": {{Ayu}}, "target_id": {{Budi}}, "relation_status": 4}""");

        var budi = Account.friendListDatas[Budi];
        Assert.Equal("Budi", budi.player_name);
        Assert.Equal(60, budi.offlineTime);
        Assert.Equal(1u, budi.country_id);
        Assert.Equal(1u, budi.head_frame);
        Assert.Equal(1u, budi.online);
        Assert.Equal(4, budi.relation_status);
        Assert.Equal(0, Account.friendListDatas[Ayu].relation_status);
    }

    [Fact]
    public void AFriendshipEndsWhicheverOfTheTwoBlocksTheOther()
    {
        const string BlockedByThem = "UpInBlackList", BlockedByMe = "NewDeFriend";
        Befriend(Budi, Ayu);

        Say(BlockedByThem, $$"""{"player_id": {{Ayu}}}""");
        Say(BlockedByMe, $$"""{"player_id": {{Budi}}}""");

        Assert.Empty(Account.friendListDatas);
        Assert.Equal([Budi], Account.blackListDatas.Keys);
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
        Assert.Equal(2000u, player.gold);
        Assert.Equal(1u, Account.player!.gold);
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
        const int Finished = 20, Begun = 21;
        GuideM.SetStep(Finished, 1);
        GuideM.SetStep(Finished, 2);
        GuideM.SetStep(Begun, 5);
        world.Wires.CutAll();
        GuideM.SetStep(Finished, -1);
        Assert.True(GuideM.IsFinish(Finished));
        Assert.True(world.RunUntil(() => LobbyWorld.IsInLobby));
        world.Run(2);
        var steps = new JObject();
        NetController.SendPackage("GetGuides", data => steps = (JObject)data!["guide"]!, null, E_SocketChannel.GameLogic);
        world.Run(0.5);
        Assert.Equal(-1, (int?)steps[$"{Finished}"]);
        Assert.Equal(5, (int?)steps[$"{Begun}"]);
    }
}

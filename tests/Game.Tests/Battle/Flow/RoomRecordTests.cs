using Newtonsoft.Json.Linq;

namespace Vyr.Tests;

/// <summary>The lobby's room as the client keeps it, and what is preloaded for it.</summary>
public sealed class RoomRecordTests : BattleWorld
{
    private const int TeamBattle = 801011, Bomb = 801041, FreeForAll = 801101;

    [Fact]
    public void NoticesSeatPlayersAndFillTheScoreboard()
    {
        var control = BattleRoomDataCtrl.instance();
        Notify("RoomUpdate", """{"SelectHero":{"Id":"1_7","HeroId":1,"SkinId":1}}""");
        Notify("NotifyNewMatchRoom", """
            {"room":{"Id":4,"MapId":801011,"FightType":1,
            "Seats":[{"Player":{"Id":"1_7","Name":"Mira","Camp":1}},{"Player":{}},{"Player":null}]}}
            """);
        Notify("RoomUpdate", """
            {"joinRoom":[{"seat":2,"player":{"Id":"0_1","Camp":2,"IsRobot":true,"CountryId":-3}}],
            "SelectHero":{"Id":"0_1","HeroId":300005,"SkinId":9}}
            """);
        BattleRoomDataCtrl.Destroy();
        Notify("CreateNewRoom", """{"room":{"Id":5}}""");

        Assert.Same(control.Data, BattleDataMgr.battleRoomData);
        Assert.Equal((4u, BattleMode.HeadMode), (control.Data.Id, control.Data.MapMode));
        Assert.Equal(["1_7", "0_1"], BattleDataMgr.mapStatsCharacters.Keys);
        var bot = BattleDataMgr.GetCharacterStats("0_1")!;
        Assert.Equal(Juno, bot.heroId);
        Assert.Equal(2u, bot.campId);
        Assert.Equal(1, bot.NpcDifficulty);
        Assert.Equal(CountryCfgMgr.instance[1]!.ImgId, bot.countryImgId);
        Assert.StartsWith(HeroCfgMgr.instance[Juno]!.Name, bot.playerName);
        Assert.Equal(9, control.Data.GetSeatDataById("0_1")!.Player!.Skin);

        static void Notify(string command, string json) => MsgM.Execute(command, JObject.Parse(json), null);
    }

    [Theory, InlineData(16, 12, true), InlineData(16, -15, true), InlineData(16, 0, false), InlineData(12, 16, false)]
    public void BombSitesLieOnTheGround(float x, float z, bool isInside)
    {
        MapCfgMgr.instance[Bomb]!.BombLinkPos = "(14,9,10)(14,9,16.5)(18,9,16.5)(18,9,10):(14,0,-10)(18,0,-10)(18,0,-16.5)(14,0,-16.5)";
        Assert.Equal(isInside, new BattleRoomData { MapId = Bomb }.IsInBombSetArea(new(x, 3, z)));
    }

    [Theory]
    [InlineData(TeamBattle, 2, 2, false), InlineData(TeamBattle, 3, 3, true), InlineData(TeamBattle, 12, 8, true)]
    [InlineData(FreeForAll, 4, 4, false), InlineData(FreeForAll, 5, 5, true)]
    public void AStreakIsAnnouncedUntilItsEndHasBeen(int map, uint kills, uint counted, bool isAnnounced)
    {
        BattleDataMgr.battleRoomData = new() { MapId = map };
        var stats = new StatsCharacterBase(1, "1_7") { CurKillsCount = kills };
        Assert.Equal(counted, stats.CurKillsCount);
        stats.DeathsCount++;
        Assert.Equal(0u, stats.CurKillsCount);
        Assert.Equal(isAnnounced, stats.multiKillStatus);
        Assert.Equal(10 * counted, (uint)stats.titleWordEnum);
    }

    [Fact]
    public void EffectsThatLinkInACircleAreCollectedOnce()
    {
        var summon = SkillEffectCfgMgr.instance.ItemTable.Values.First(rows => rows[0].EffectType == (int)SkillEffectType.SummonNpc)[0];
        var first = Effect(SkillEffectType.TriggerOtherSkillEffect, 990002, id: 990001);
        Effect(SkillEffectType.TriggerOtherSkillEffect, 990001, id: 990002);
        var cache = new BaseBattleSceneCache();
        cache.addSkillEffectPrefab(first);
        Assert.Empty(cache.Templates);

        Effect(SkillEffectType.TriggerOtherSkillEffect, summon.EffectId, id: 990002);
        cache.addSkillEffectPrefab(first);
        cache.addSkillEffectPrefab(first);
        Assert.Single(cache.Templates[BaseBattleSceneCache.PrefabEnum.NpcModel]);
    }
}

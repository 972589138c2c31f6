namespace Vyr.Tests;

public class TableLookupTests
{
    private static string Ids<T>(IEnumerable<T>? rows, Func<T, int> id) => rows == null ? "none" : string.Join(' ', rows.Select(id));

    private static string Ids<T>(ScriptTable? array, Func<T, int> id) => array == null ? "none"
        : Ids(Enumerable.Range(1, array.Length).Select(index => array.Get<T>(index)!), id);

    [Fact]
    public void GroupsKeepTheOrderOfTheTable()
    {
        var skins = new SkinCfgMgr().With("id,hero_id", "7|1", "3|2", "5|1");
        Assert.Equal("7 5", Ids(skins.GetSkinsByHeroId(1), skin => skin.Id));
        Assert.Same(skins.GetSkinsByHeroId(1), skins.GetSkinsByHeroId(1));
        Assert.Null(skins.GetSkinsByHeroId(9));

        var talents = new TalentCfgMgr().With("talent_id,hero_id", "4|1", "2|1");
        Assert.Null(talents.GetTalentsByHeroId(1));
        talents.Initialize();
        talents.Initialize();
        Assert.Equal("4 2", Ids(talents.GetTalentsByHeroId(1), talent => talent.TalentId));

        var entities = new MapEntitiesCfgMgr();
        Assert.Empty(entities.MapIdTriggersList);
        entities.With("id,map_entities_group_id", "1|7", "2|3", "3|7");
        Assert.Equal("1 3", Ids(entities.MapIdTriggersList[7], entity => entity.Id));

        var drops = new BoxDropCfgMgr();
        Assert.Null(drops.GetBoxData(5));
        drops.With("id,box_id", "1|5", "2|7", "3|5");
        Assert.Equal("1 3", Ids(drops.GetBoxData(5), drop => drop.Id));

        var goods = new Goods2CfgMgr().With("id,type,buy_count", "1|4|0", "2|4|1", "3|4|1");
        Assert.Equal(2, goods.GetGoodsData(4, 1)!.Id);
        Assert.Null(goods.GetGoodsData(4, 2));
    }

    [Fact]
    public void GroupsFollowATableThatIsLoadedAgain()
    {
        var rules = new RuleCfgMgr().With("id,rule_type", "1|4", "2|4");
        Assert.Equal("1 2", Ids(rules.GetRuleByRuleType(4), rule => rule.Id));
        rules.With("id,rule_type", "3|4");
        Assert.Equal("3", Ids(rules.GetRuleByRuleType(4), rule => rule.Id));

        var names = new SystemNameCfgMgr().With("id,female_firstname,male_firstname,lastname", "1|Ann|Ben|Old");
        Assert.Equal("AnnOld", names.RandomName(0));
        names.With("id,female_firstname,male_firstname,lastname", "1|Ann|Ben|New");
        Assert.Equal("AnnNew", names.RandomName(0));
    }

    [Theory]
    [InlineData(1, 5, 3, null)]
    [InlineData(1, 6, 2, null)]
    [InlineData(2, 6, null, "SkillSkin config does not contain performance of skill id 2 or skin id 6!")]
    [InlineData(3, 6, null, null)]
    [InlineData(0, 6, null, null)]
    [Logs("SkillSkin config does not contain")]
    public void ASkinWithoutALookTakesTheDefault(int skill, int skin, int? row, string? fault)
    {
        using var log = new LoggedLines();
        var looks = new SkillSkinCfgMgr().With("id,skill_id,skin_id", "2|1|0", "3|1|5", "4|1|5", "5|2|7");
        Assert.Equal(row, looks.GetPerformanceBySkillNSkinId(skill, skin)?.Id);
        Assert.Equal(fault == null ? [] : [fault], log);
    }

    [Fact]
    [Logs("UI model Effect does not contain Hero Id 3")]
    public void LobbyEffectsOfAHero()
    {
        using var log = new LoggedLines();
        var effects = new UiModelEffectCfgMgr().With("id,hero_id,skin_id", "1|1|0", "2|1|5", "3|2|5");
        Assert.Equal("2", Ids(effects.GetEffectsBySkinIdNHeroId(1, 5), effect => effect.Id));
        Assert.Equal("1", Ids(effects.GetEffectsBySkinIdNHeroId(1, 7), effect => effect.Id));
        Assert.Null(effects.GetEffectsBySkinIdNHeroId(2, 9));
        Assert.Empty(log);
        Assert.Null(effects.GetEffectsBySkinIdNHeroId(3, 0));
        Assert.Equal(["UI model Effect does not contain Hero Id 3 !"], log);
    }

    [Fact]
    public void TheFirstLevelPutsASkillIntoItsCombo()
    {
        var skills = new SkillCfgMgr().With("skill_id,lv,group_id", "11|1|3", "11|2|3", "12|1|3", "13|1|0", "13|2|3");
        Assert.Equal([11, 12], Assert.Single(skills.ComboSkillDic).Value);
    }

    [Theory]
    [InlineData(1, 99, 1)]
    [InlineData(1, 150, 4)]
    [InlineData(1, 350, 3)]
    [InlineData(1, -1, null)]
    [InlineData(2, 10, null)]
    [InlineData(9, 10, null)]
    public void ARelationshipReachesALevel(int type, int points, int? row) => Assert.Equal(row, new RelationshipCfgMgr()
        .With("relationship_id,relationship_type,relationship_value", "3|1|300", "2|1|100", "1|1|0", "4|1|100", "5|2|50")
        .GetRelationType(type, points)?.RelationshipId);

    [Fact]
    public void MapsByWhatIsPlayed()
    {
        using var scripts = ScriptTables.State = new ScriptState();
        var maps = new MapCfgMgr().With("id,map_id,mode_type,fight_type,limit_users",
            "9|1|5|1|8", "8|1|2|1|8", "7|2|2|1|8", "6|2|2|1|4", "5|2|2|2|4", "4|1|2|1|8");
        Assert.Equal(9, maps.GetMapConfig(1)!.Id);
        Assert.Equal(8, maps.GetConfigByMapIdModeType(1, 2)!.Id);
        Assert.Null(maps.GetConfigByMapIdModeType(2, 5));
        Assert.Equal(6, maps.GetConfigByMapIdModeTypeLimitUsers(2, 2, 4)!.Id);
        Assert.Equal(5, maps.GetConfigByMapIdModeTypeLimitUsersFightType(2, 2, 4, 2)!.Id);

        Assert.Equal("8 9", Ids<MapVo>(maps.GetConfigByFightType(1), map => map.Id));
        Assert.Equal("6 8", Ids<MapVo>(maps.GetLimitUsersByModeType(2, 1), map => map.Id));
        Assert.Equal("8 9", Ids<MapVo>(maps.GetModeTypeByFightTypeLimitUsers(1, 8), map => map.Id));
        Assert.Equal("7 8", Ids<MapVo>(maps.GetConfigByModeTypeLimitUsers(2, 8, 1), map => map.Id));
        Assert.Equal("", Ids<MapVo>(maps.GetConfigByModeTypeLimitUsers(5, 99, 1), map => map.Id));
        Assert.Null(maps.GetConfigByModeTypeLimitUsers(77, 8, 1));
        var byId = maps.GetIdByMapIdModeIdLimitUserFightType(1, 2, 8, 1)!;
        Assert.Equal(8, byId.Get<MapVo>(8)!.Id);
        Assert.Equal(4, byId.Get<MapVo>(4)!.Id);
        Assert.Equal(2, byId.ToPairs().Length);
    }

    [Fact]
    public void ScriptViewsLiveAsLongAsTheirScripts()
    {
        var levels = new LevelCfgMgr();
        ScriptTables.State = null;
        Assert.Null(levels.ItemTableLuaTable);

        var scripts = ScriptTables.State = new ScriptState();
        var early = levels.ItemTableLuaTable;
        levels.With("level", "1", "2");
        Assert.Same(early, levels.ItemTableLuaTable);

        var shop = new ShopCfgMgr().With("id,shop_type,sub_type", "7|1|2", "3|1|2", "9|1|3");
        var active = new ActiveCfgMgr().With("id,type", "7|2", "3|2");
        var (sold, rewards) = (shop.GetShopDataByType(1, 2), active.GetActiveTypeData(2));
        Assert.Equal("7 3", Ids<ShopVo>(sold, entry => entry.Id));
        Assert.Equal("7 3", Ids<ActiveVo>(rewards, reward => reward.Id));
        Assert.Null(shop.GetShopDataByType(2, 2));
        Assert.Null(active.GetActiveTypeData(9));

        scripts.Dispose();
        using var next = ScriptTables.State = new ScriptState();
        Assert.Equal("1 2", Ids<LevelVo>(levels.ItemTableLuaTable, level => level.Level));
        Assert.NotSame(sold, shop.GetShopDataByType(1, 2));
        Assert.Equal("7 3", Ids<ShopVo>(shop.GetShopDataByType(1, 2), entry => entry.Id));
        Assert.Equal("7 3", Ids<ActiveVo>(active.GetActiveTypeData(2), reward => reward.Id));

        var scores = new ScoreExchangePkCfgMgr().With("score", "100");
        Assert.NotSame(scores.ItemTableLuaTable, scores.ItemTableLuaTable);
    }

    [Fact]
    public void ScriptsReadTablesBothWays()
    {
        using var scripts = ScriptTables.State = new ScriptState();
        LuaBinder.Bind(scripts);
        SkillCfgMgr.instance.With("skill_id,lv,cd_time", "5|1|10", "5|2|30");
        scripts.Run("""
            local skills = SkillCfgMgr.instance
            sum = skills:GetConfig(5, 2).CdTime + skills.ItemTableLuaTable[5][0].CdTime
            """, "test");
        Assert.Equal(40, scripts.Find<int>("sum"));
    }

    [Fact]
    public void GunAttributesByCode()
    {
        var gun = new GunCfgMgr().With("id,dam,fire_spd,fire_spd_inc", "1|2.5|3|0.5")[1]!;
        Assert.Equal(2.5f, gun[10001]);
        Assert.Equal(0.5f, gun[10008, true]);
        Assert.Equal(3f, gun[10008, false]);
        Assert.Equal(0, gun[10010]);
        gun[10007] = 4f;
        gun[10010] = 9f;
        gun[10001] = 1.5; // as scripts give it
        gun[10007, true] = 5f;
        Assert.Equal(4f, gun.Reload);
        Assert.Equal(5f, gun.ReloadInc);
        Assert.Equal(1.5f, gun.Dam);
        Assert.Throws<InvalidCastException>(() => gun[10007] = 4);
    }

    [Fact]
    public void PartAttributesByName()
    {
        var part = new PartAttrCfgMgr().With("id,dam,dam_type", "1|2.5|3")[1]!;
        Assert.Equal([2.5f, 3, null, null], new[] { part["Dam"], part["DamType"], part["dam"], part["Item"] });
        part["Crit"] = 3.5f;
        part["Foo"] = 1;
        part["DamType"] = 2.0;
        Assert.Equal((3.5f, 2), (part.Crit, part.DamType));
    }

    [Fact]
    public void NamesAreMadeOfWhatTheTableHolds()
    {
        var names = new SystemNameCfgMgr().With("id,female_firstname,male_firstname,lastname", "1|f1||l1", "2||m1|l2", "3|f2||");
        var women = Enumerable.Range(0, 200).Select(_ => names.RandomName(0)).Distinct().Order();
        Assert.Equal(["f1l1", "f1l2", "f2l1", "f2l2"], women);
        Assert.StartsWith("m1l", names.RandomName(1));
    }
}

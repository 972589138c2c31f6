namespace Vyr.Tests;

/// <summary>The pages of the free-for-alls, and the buff strip.</summary>
public sealed class GrowthTests : HudWorld
{
    [Fact]
    public void TheRankingAlwaysEndsWithTheLocalPlayer()
    {
        Begin(FreeForAll);
        var page = Show<CUIRankListPanel>();
        foreach (var fighter in Fighters)
            HudStage.Stats(fighter).exp = Math.Min(fighter.Id, 8) * 100;
        HudStage.Stats(Fighters[8]).killsCount = 1;
        HudStage.Stats(Fighters[7]).DeathsCount = 1;
        Signals.BattleExpUpdate.Dispatch();

        var rows = Rows<RankRender>(page);
        Assert.Equal(["1_9", "1_10", "1_8", "1_7", "1_6", "1_1"], rows.Select(row => row.StatsData!.fightId));
        Assert.Equal("10", rows[^1].rankNumTxt.Text);
    }

    [Fact]
    public void AnUnfoldedCrewKeepsItsMembersWhenItMovesUp()
    {
        Begin(ThreeCrews);
        var page = Show<CUIRankListPanel>();
        var last = Rows<TeamRankRender>(page)[^1];
        var camp = last.Data!.campId;
        last.OnClick();
        HudStage.Stats(Fighters.Last(fighter => fighter.campId == camp)).exp = 500;
        Signals.BattleExpUpdate.Dispatch();
        Run(0.5);

        var teams = Rows<TeamRankRender>(page);
        var members = Rows<RankRender>(teams[0].Object);
        Assert.Equal(camp, teams[0].Data!.campId);
        Assert.Equal(500u, members[0].StatsData!.exp);
        Assert.Equal(3, members.Length);
        Assert.True(members[^1].Object.Position.Y > teams[1].Object.Position.Y);

        teams[0].OnClick();
        Assert.Empty(Rows<RankRender>(page));
    }

    [Fact]
    public void OpenChoicesAreOfferedOneAfterTheOther()
    {
        Begin(FreeForAll);
        var page = Show<CUIPlayerInfoPanel>();
        var levels = FightHeroGrowCfgMgr.instance.ItemTable.Values
            .Where(row => row.HeroId == Hero.configData!.Id && row.TalentGrow1 != "0").Select(row => row.Level).ToArray();
        Assert.Empty(Offered());

        Hero.BattleLevel = (ushort)levels[1];
        Tell(Hero, new AgentActionLevelUpdate());
        Assert.Equal([levels[0], levels[0]], Offered());
        Confirm([(byte)levels[0], 2]);
        Assert.Equal([levels[1], levels[1]], Offered());
        Confirm([(byte)levels[0], 2, (byte)levels[1], 1]);
        Assert.Empty(Offered());

        IEnumerable<int> Offered() => Rows<TalentItem>(page).Select(card => card.ConfigData!.Level);

        void Confirm(List<byte> choices)
        {
            Stage.Battle.IOChoiceTalentDic = new() { [Hero.unitId] = choices };
            Tell(Hero, new AgentActionIOChoiceTalent());
        }
    }

    [Fact]
    public void ASourceHasOneIconAndAllBattleLevelsShareOne()
    {
        Begin(FreeForAll);
        var page = Show<CUIBattleCommonInfo>();
        var overdrive = new SkillData(50, 500102, 1) { Owner = Hero };
        overdrive.setOwner();
        SkillEffectData[] levels = [LevelBuff(61), LevelBuff(62)];
        foreach (var buff in overdrive.SkillEffectList.Concat(levels))
            Hero.SkillBuffEffectActiveTrigger.Dispatch(buff);
        Assert.Equal(["Skill_12", "Main_icon_bufflv"], Icons());

        Hero.SkillBuffEffectDeactiveTrigger.Dispatch(overdrive.SkillEffectList[0]);
        Hero.SkillBuffEffectDeactiveTrigger.Dispatch(levels[0]);
        Assert.Equal(["Main_icon_bufflv"], Icons());
        Hero.SkillBuffEffectDeactiveTrigger.Dispatch(levels[1]);
        Assert.Empty(Icons());

        IEnumerable<string> Icons() => page.GetAllInChildren<BuffItemRender>().Select(icon => icon.bg.SpriteName);

        static SkillEffectData LevelBuff(uint id) => new(id, 700121, 1)
        {
            Owner = new TalentData(id, TalentCfgMgr.instance[400020], 1) { TalentSourceType = E_TalentSourceType.BattleLevel },
        };
    }
}

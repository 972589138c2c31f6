namespace Vyr.Tests;

public sealed class HpBarTests : HudWorld
{
    private static bool LayerShows => CUIRoot.instance!.HealthBarRoot.ActiveSelf;

    [Theory]
    [InlineData(2350, 23)]
    [InlineData(60, 1)]
    public void SegmentsFillTheBarAndTheTrailCatchesUp(int maxHealth, int segments)
    {
        Begin(TeamBattle);
        var enemy = Fighters[5];
        var bar = BarOf(Fighters[5]);
        enemy.CHp = maxHealth;
        enemy.health = maxHealth;
        Assert.Equal(segments * 20, bar.bloodSpt.Width);
        Assert.Equal(bar.bloodBg.Width, bar.bloodSpt.Width * bar.bloodSpt.Object.LocalScale.X, 0.01);

        HudStage.Hit(enemy, Hero, maxHealth / 2);
        Run(0.1);
        Assert.Equal(0.5, bar.bloodSld.Value, 0.01);
        Assert.InRange(bar.bloodDelaySld.Value, 0.9, 1);
        Run(2.5);
        Assert.Equal(bar.bloodSld.Value, bar.bloodDelaySld.Value);
    }

    [Fact]
    public void BarsGiveAwayNeitherInvisibleEnemiesNorTheDead()
    {
        Begin(TeamBattle);
        Fighters[1].IsInvisible = Fighters[5].IsInvisible = true;
        Tell(Fighters[6], new AgentActionDeath());
        Fighters[7].agent!.Object.Position = new(100, 0, 0);
        Run(0.1);
        Assert.Equal([5, 6, 7], Enumerable.Range(0, 10).Where(i => !BarOf(Fighters[i]).Object.ActiveSelf));

        Tell(Fighters[6], new AgentActionReborn());
        Run(0.1);
        Assert.True(BarOf(Fighters[6]).Object.ActiveSelf);
    }

    [Fact]
    public void BlindnessLastsUntilItsLastBuffOrItsFighterIsGone()
    {
        Begin(TeamBattle);
        var row = SkillEffectCfgMgr.instance.ItemTable.Values.SelectMany(rows => rows)
            .First(row => row.EffectType == (int)SkillEffectType.Blind);
        Hero.AddBuff(new(1, row.EffectId, row.Lv));
        Hero.AddBuff(new(2, row.EffectId, row.Lv));
        Hero.RemoveBuff(1);
        Assert.False(LayerShows);
        Hero.RemoveBuff(2);
        Assert.True(LayerShows);

        Hero.AddBuff(new(3, row.EffectId, row.Lv));
        Hero.agent!.Get<Health>()!.Recycle();
        Assert.True(LayerShows);
    }

    [Fact]
    public void APooledBarKeepsNothingOfItsLastFighter()
    {
        Begin(TeamBattle);
        var health = Hero.agent!.Get<Health>()!;
        var bar = BarOf(Hero);
        var listeners = Signals.BattleRoundEnd.Count;
        health.HideEvent(true);
        Tell(Hero, new AgentActionSniperAim());
        Signals.BattleHeroTipsUpdate.Dispatch(health.Object, E_FlyTextType.tips, "Not yet", default);
        Assert.NotNull(health.flyTextBar!.GetInChildren<FlyTextCtrl>());

        health.Recycle();
        health.Activate();
        Assert.Same(bar, BarOf(Hero));
        Assert.False(bar.eyeObj.ActiveSelf || bar.chargeObj.ActiveSelf);
        Assert.Null(health.flyTextBar.GetInChildren<FlyTextCtrl>());

        SceneObject.DestroyNow(health.Object);
        Assert.Equal(listeners - 1, Signals.BattleRoundEnd.Count);
    }

    [Fact]
    public void NumbersShowTheirDigitsLeftToRightAndSurviveALostAnchor()
    {
        Begin(TeamBattle);
        Show<CUIFloatNumber>();
        HudStage.Hit(Fighters[6], Hero, 7);
        SceneObject.DestroyNow(BarOf(Fighters[6]).floatNumberObj);
        Fighters[6].agent!.Get<Health>()!.hide = true;
        HudStage.Hit(Fighters[5], Hero, 56, isCrit: true);
        Tell(Hero, new AgentActionHeal { HealAmount = 30 });
        HudStage.Hit(Hero, Fighters[5], 12);
        Run(0.1);

        var numbers = FloatEntryManager.Instance;
        Assert.Equal(["_5 _6", "+ __3 __0", "1 2"], numbers.Running.Select(Glyphs));
        Assert.Equal(FloatEntryType.Firearms_Rifle_CritAttacked, numbers.Running[0].list.floatType);
        Run(1.1);
        Assert.Empty(numbers.Running);

        string Glyphs(FloatEntry entry) => string.Join(' ', entry.drawcall!.uvs.Zip(entry.drawcall.verts).Where((_, i) => i % 4 == 0)
            .OrderBy(corner => corner.Second.X)
            .Select(corner => numbers.uiAtlas!.SpriteNames.First(name => CornerOf(name) == corner.First)));

        Vector2 CornerOf(string sprite) => numbers.uiAtlas!.Find(sprite)!.Uv is var uv ? new(uv.X, uv.Y) : default;
    }

    [Fact]
    public void NumbersWithoutADirectionStandSideBySide()
    {
        Begin(TeamBattle);
        Show<CUIFloatNumber>();
        var numbers = FloatEntryManager.Instance;
        foreach (var damage in (int[])[44, 9, 120])
            numbers.AddEntry(default, true, FloatEntryType.be_Normal_Boss_Attacked, damage, Vector3.Zero, BarOf(Hero).floatNumberObj, true);
        Run(0.1);
        var spans = numbers.Running.Select(entry => entry.drawcall!.verts.Select(corner => corner.X)).ToArray();
        Assert.True(spans[0].Max() < spans[1].Min() && spans[1].Max() < spans[2].Min());
    }

    [Theory]
    [InlineData(90000, 46000, 0.3f, "X3")]
    [InlineData(90000, 40000, 1, "X2")]
    [InlineData(8000, 2000, 0.25f, "X1")]
    [InlineData(0, 0, 0, "")]
    public void TheBossBarShowsOneSegmentAtATime(int maxHealth, int health, float fill, string count)
    {
        Begin(BossHunt);
        GlobalVarCfgMgr.instance["BOSS_EACH_HP"]!.VString = "20000";
        var bar = Show<CUIBossBattleInfo>().GetInChildren<BossBloodBarCtrl>()!;
        Stage.AddBoss(340001, maxHealth).health = health;
        Assert.Equal(fill, bar.bossBloodSlider.Value);
        Assert.Equal(count, bar.bossBloodNum.Text);
        Assert.Equal($"{health}/{maxHealth}", bar.bossBloodTxt.Text);
    }
}

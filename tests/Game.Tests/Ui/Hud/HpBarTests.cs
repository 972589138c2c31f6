using Showcase.Scenes;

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

    [Theory]
    [InlineData(0, 0, "own")]
    [InlineData(0, 0.45f, "own")]
    [InlineData(4, 0, "own other")]
    public void InACrowdOnlyTheOwnNameCoversAnotherNameOrHealth(float x, float metresUpTheScreen, string readable)
    {
        Begin(TeamBattle);
        foreach (var bystander in Fighters[2..])
            bystander.agent!.Object.Position = new(100, 0, 0);
        Fighters[1].agent!.Object.Position = new(x, 0, -metresUpTheScreen);
        Run(0.2);
        HudStage.Hit(Fighters[1], Hero, 10);

        string?[] shown = [BarOf(Hero).nameLabel.Alpha > 0 ? "own" : null, BarOf(Fighters[1]).nameLabel.Alpha > 0 ? "other" : null];
        Assert.Equal(readable, string.Join(' ', shown.OfType<string>()));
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

        // Yellow for a critical hit, green for healing, and red for what the player has lost.
        var numbers = FloatEntryManager.Instance;
        Assert.Equal(["_5 _6", "+ __3 __0", "red1 red2"], numbers.Running.Select(Glyphs));
        Assert.Equal(FloatEntryType.Firearms_Rifle_CritAttacked, numbers.Running[0].list.floatType);
        Run(1.1);
        Assert.Empty(numbers.Running);

        string Glyphs(FloatEntry entry) => string.Join(' ', entry.drawcall!.uvs.Zip(entry.drawcall.verts).Where((_, i) => i % 4 == 0)
            .OrderBy(corner => corner.Second.X)
            .Select(corner => numbers.uiAtlas!.SpriteNames.First(name => CornerOf(name) == corner.First)));

        Vector2 CornerOf(string sprite) => numbers.uiAtlas!.Find(sprite)!.Uv is var uv ? new(uv.X, uv.Y) : default;
    }

    [Fact]
    public void OwnHitsSpeakLouderThanThoseOfOthers()
    {
        Begin(TeamBattle);
        Show<CUIFloatNumber>();
        // The same hero with the same gun, in the other camp.
        var twin = Fighters[8];
        Assert.Equal(Hero.configData!.Id, twin.configData!.Id);
        HudStage.Hit(Fighters[5], Hero, 48);
        for (var i = 0; i < 20; i++)
            HudStage.Hit(Fighters[1], twin, 48);
        Run(0.1);

        var numbers = FloatEntryManager.Instance.Running;
        Assert.InRange(numbers.Skip(1).Count(IsDrawn), 1, 8);
        Assert.True(HeightOf(numbers[0]) > 1.3f * HeightOf(numbers.Skip(1).First(IsDrawn)));

        static bool IsDrawn(FloatEntry entry) => entry.drawcall!.verts.Count > 0;
        static float HeightOf(FloatEntry entry) => entry.drawcall!.verts[1].Y - entry.drawcall.verts[0].Y;
    }

    [Fact]
    public void NumbersOfOneVolleyDoNotCoverEachOther()
    {
        Begin(TeamBattle);
        Show<CUIFloatNumber>();
        var covering = 0;
        for (var volley = 0; volley < 10; volley++)
        {
            for (var hit = 0; hit < 4; hit++)
                HudStage.Hit(Fighters[5], Hero, 48);
            Run(0.1);
            var areas = FloatEntryManager.Instance.Running.Select(AreaBeforeTheFade).ToList();
            Assert.Equal(4, areas.Count);
            covering += areas.Count(area => areas.Count(area.Overlaps) > 1);
            Run(1.1);
        }
        // The spread stays random, so a rare pair may touch.
        Assert.InRange(covering, 0, 2);

        static Rect AreaBeforeTheFade(FloatEntry entry)
        {
            Vector4 low = entry.drawcall!.vertex2[0], high = entry.drawcall.vertex2[^2];
            return new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
        }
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
        Assert.Equal($"{Language.Number(health)}/{Language.Number(maxHealth)}", bar.bossBloodTxt.Text);
    }
}

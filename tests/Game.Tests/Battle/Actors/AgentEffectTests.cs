/*
 * Checks that pooled effects are started, handed back and reused correctly. Fighters get their
 * actions through Tell or AddSkillEffect, Run lets frames pass, and the scene is then searched for
 * pool objects that are active. The reload and mark effects are registered in the battle cache
 * before a fighter asks for them.
 */
using static Vyr.Battle.Actors.CHARACTER_ACTION;

namespace Vyr.Tests;

/// <summary>The pooled effects that play on fighters.</summary>
public sealed class AgentEffectTests : FighterStage
{
    private const int LoopingBubble = 240011;

    /// <summary>
    /// A returned effect still exists but is inactive, so being active in the tree is what marks
    /// one as in use.
    /// </summary>
    private static List<PoolableParticleRecycle> Playing =>
        [.. Scene.All<PoolableParticleRecycle>().Where(each => each.Object.ActiveInTree)];

    [Fact]
    public void TheEndOfAReloadSparesTheEffectsNextUser()
    {
        BattleDataMgr.instance!.cache!.addNewPoolItem(BaseBattleSceneCache.PrefabEnum.Effect, "fx_reload", isAddMissing: true);
        var first = Remote(new(2, 0, -3));
        var second = Remote(new(-2, 0, -3));
        Tell(first, ACTION_RELOAD);
        Run(0.1);
        var magazine = Assert.Single(Playing);
        Run(1.2);
        Assert.Empty(Playing);

        // The pool hands its effects out in turn, so the first one comes up again sooner or later.
        for (var tries = 0; tries < 20 && !magazine.Object.ActiveInTree; tries++)
        {
            Tell(second, ACTION_RELOAD);
            Run(FrameSeconds);
        }
        // The first fighter's old effect now belongs to the second. Stopping it through a kept
        // reference would leave nothing playing here.
        Tell(first, ACTION_RELOADDONE);
        Run(FrameSeconds);
        Assert.Same(magazine, Assert.Single(Playing));
    }

    [Fact]
    public void AFighterKeepsOneTransportMarkUntilItTravelsOrDies()
    {
        BattleDataMgr.instance!.cache!.addNewPoolItem(BaseBattleSceneCache.PrefabEnum.Effect, "fx_protect", isAddMissing: true);
        var fighter = Remote(new(2, 0, -3));
        var mark = Effect(SkillEffectType.TransportMark);
        mark.EffectActPerformance = LoopingBubble;
        fighter.AddSkillEffect(mark);
        fighter.AddSkillEffect(mark);
        Assert.Equal(10, Assert.Single(Playing).ReturnTime);

        fighter.AddSkillEffect(Effect(SkillEffectType.Transport, id: 990002));
        Assert.Empty(Playing);

        fighter.AddSkillEffect(mark);
        Tell(fighter, ACTION_DIE);
        Run(FrameSeconds);
        Assert.Empty(Playing);
    }

    [Fact]
    public void APooledDomeIsRedForAnEnemyAndBlueAgainForATeamMate()
    {
        const int bulwark = 220211;
        var dome = Assets.Find<Template>("Effects/fx_bulwark")!.Instantiate();
        // One dome serves the three casters in turn: camp 1 shows that the red is taken off again,
        // and the last camp 2 that it returns.
        foreach (var camp in (uint[])[2, 1, 2])
        {
            var caster = Remote(new(2, 0, -3), camp).agent!;
            caster.AttachEffectByConfig(PrefabHelper.GetPrefabEffectByPerformanceId(bulwark)!, dome, caster);
            Assert.All(dome.GetAllInChildren<ParticleSystem>(), emitter => Assert.Equal(camp == 2, emitter.Color.R > emitter.Color.B));
        }
    }

    [Theory]
    [InlineData(4, 1)]
    [InlineData(5.5f, 0.75f)]
    [InlineData(12, 0.5f)]
    public void AFlashWeakensWithDistanceButNeverBelowHalf(float distance, float intensity) =>
        Assert.Equal(intensity, AgentHuman.FlashIntensity(distance, range: 10), 0.001f);
}

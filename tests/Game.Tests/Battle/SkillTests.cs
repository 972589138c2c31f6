/*
 * Checks the client's model of a skill: its cool-down, saved-up uses, chains of steps, levels and
 * the phases of its action. The tests write their own rows with Skill, or take one from the game's
 * data, and move the clock by hand through Now, which is in milliseconds. Time has no effect on
 * charges and chains until Update is called, so a test that moves Now usually calls it next. Chain
 * and Play build and drive the skills whose steps follow one another.
 */
using static Vyr.Battle.E_SkillActionPhase;

namespace Vyr.Tests;

public sealed class SkillTests : BattleWorld
{
    /// <summary>Now, the start of the cool-down and what is left of 8 seconds; the clock wraps after 49 days.</summary>
    [Theory]
    [InlineData(10_000, 10_000, 8000)]
    [InlineData(17_999, 10_000, 1)]
    [InlineData(18_000, 10_000, 0)]
    [InlineData(2_000, 4_294_966_296, 5_000)]
    [InlineData(10_000, 11_600, 9_600)] // an effect has put the start off
    public void ACoolDownRunsOnAClockThatWraps(uint now, uint start, int left)
    {
        var skill = Skill(990101, row => row.CdTime = 8000);
        skill.startCdTime = start;
        Assert.Equal(left, skill.GetCdLeft(now));
    }

    /// <summary>The same story at different hours.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(100_000)]
    [InlineData(uint.MaxValue - 2000)]
    public void UsesAreSavedUp(uint start)
    {
        Now = start;
        // Three uses of 4000 ms each: uses are kept as saved time, up to 12,000 ms, and the number
        // of uses is that time divided by 4000. The last start makes the clock wrap during the
        // long pass.
        var skill = Skill(990102, row => (row.Charge, row.CdTime) = (3, 4000));
        var heard = new List<int>();
        skill.CurrentChargeTimesTrigger.Add(changed => heard.Add(changed.CurrentChargeTimes));
        // Moves on in steps of 20 ms, as frames would, because the skill saves up time in Update.
        void Pass(uint milliseconds)
        {
            for (var i = 0u; i < milliseconds; i += 20)
            {
                Now += 20;
                skill.Update();
            }
        }

        skill.Cast();
        Assert.Equal((0, 0), (skill.ChargedTime, skill.GetCdLeft(Now))); // the server has not spoken yet
        // Fills the skill to 12,000 ms without announcing it. The cast that follows takes 4000 and
        // leaves two uses.
        skill.ResetStatus();
        skill.Cast();
        Assert.Equal((8000, 2), (skill.ChargedTime, skill.CurrentChargeTimes));
        Pass(1500);
        Assert.InRange(skill.ChargedTime, 9499, 9500);
        Pass(60_000);
        Assert.Equal((12_000, 3), (skill.ChargedTime, skill.CurrentChargeTimes));
        skill.Cast(); // nothing was saved while it was full
        Pass(20);
        Assert.Equal(8020, skill.ChargedTime);

        skill.SetChargeTime(5500);
        // 5500 ms hold one whole use, and the start of the cool-down is kept that far behind the
        // clock.
        Assert.Equal(5500, skill.ChargedTime);
        Assert.Equal(1, skill.CurrentChargeTimes);
        Assert.Equal(Now - 5500, skill.startCdTime);
        // The first cast takes the use that is left; the second finds none, and the saved time
        // stops at 0 instead of going negative.
        skill.Cast();
        skill.Cast();
        Assert.Equal((0, 0), (skill.ChargedTime, skill.CurrentChargeTimes));
        var cooling = skill.startCdTime;
        Now += 20;
        skill.Cast();
        // A cast without a saved use must not move the start, or pressing the button again and
        // again would hold the recharge back.
        Assert.Equal(cooling, skill.startCdTime);
        // In order: a cast, the refill, a cast, the time set to 5500, a cast. The casts that found
        // nothing left are not announced.
        Assert.Equal([2, 3, 2, 1, 0], heard);
    }

    [Theory]
    [InlineData(20, true, 9600)]
    [InlineData(-25, true, 6000)]
    [InlineData(500, false, 8500)]
    public void EffectsShiftACoolDown(int amount, bool isPercent, int left)
    {
        var skill = Skill(990103, row => row.CdTime = 8000);
        Assert.Equal(0, skill.GetCdLeft(Now));
        skill.Cast();
        // Positive amounts lengthen the wait, whatever the name says: 8000 plus 20 percent is
        // 9600, less 25 percent is 6000, and plus 500 ms is 8500.
        skill.ReduceCdTime(amount, isPercent);
        Assert.Equal(left, skill.GetCdLeft(Now));
    }

    /// <summary>
    /// Writes three steps with the ids first + 1 to first + 3 for levels 1 and 2, and returns step
    /// 1 at level 1. A step must follow within 800 ms; the cool-down is 5000 ms at level 1 and 4000
    /// at level 2.
    /// </summary>
    private static SkillData Chain(int first, int auto = 0)
    {
        foreach (var level in new[] { 1, 2 })
            for (var step = 3; step >= 1; step--)
                Skill(first + step, row =>
                {
                    row.GroupId = first;
                    row.GroupStep = step;
                    row.GroupAuto = auto;
                    row.NextTime = 800;
                    row.CdTime = 6000 - level * 1000;
                }, level);
        return new((uint)first + 1, first + 1, 1);
    }

    private static void Play(SkillData chain, params E_SkillActionPhase[] phases)
    {
        // Taken once, before the phases, because a phase can move the chain on and the rest must
        // still go to the step that began.
        var step = chain.CurrentActiveComboSkill!;
        foreach (var phase in phases)
            step.SetSkillPhase(phase);
    }

    [Fact]
    public void AChainGoesStepByStep()
    {
        var chain = Chain(990200);
        var next = new List<uint>();
        chain.ActiveComboSkillChangeTrigger.Add(() => next.Add(chain.CurrentActiveComboSkill!.Id - 990200));
        Play(chain, StartUp);
        Assert.False(chain.IsDuringCombo);
        Play(chain, Active, Recover, Finish);
        Assert.True(chain.IsDuringCombo);
        chain.ReduceCdTime(-5000, false);
        // Shifting a later step by itself must not give it a cool-down of its own.
        chain.ComboSkills[0].ReduceCdTime(5000, false);
        Assert.Equal(0, chain.ComboSkills[0].GetCdLeft(Now));

        // Exactly 800 ms is still in time; the test below breaks its chain with 801.
        Now += 800;
        chain.Update();
        Play(chain, StartUp, Active, Finish);
        Now += 700;
        Play(chain, StartUp);
        Now += 700; // a step that has begun is in time
        chain.Update();
        Play(chain, Active);
        Assert.Equal([2, 3, 1], next);
        // The full 5000 ms are left after all that waiting, so the cool-down starts when the last
        // step becomes active, not with the first step.
        Assert.Equal((false, 5000), (chain.IsDuringCombo, chain.GetCdLeft(Now)));
    }

    [Fact]
    public void AChainBreaksWhenThePlayerWaits()
    {
        var chain = Chain(990300);
        Play(chain, StartUp, Active, Finish);
        Now += 801;
        chain.Update();
        Assert.False(chain.IsDuringCombo);
        Assert.Equal(chain, chain.CurrentActiveComboSkill);
        // Nothing has run off yet, so the cool-down counts from the break and not from the step
        // 801 ms earlier.
        Assert.Equal(5000, chain.GetCdLeft(Now));

        var automatic = Chain(990400, auto: 1);
        Play(automatic, StartUp, Active);
        Now += 5000;
        automatic.Update();
        // With GroupAuto set, and its first step not finished, the chain outlasts a wait far
        // beyond the 800 ms.
        Assert.True(automatic.IsDuringCombo);
    }

    [Fact]
    public void ANewLevelEndsAChain()
    {
        var chain = Chain(990500);
        var second = chain.ComboSkills[0];
        Play(chain, StartUp, Active, Finish);
        chain.Level = 2;
        Assert.False(chain.IsDuringCombo);
        Assert.Equal(chain, chain.CurrentActiveComboSkill);
        Assert.Equal(4000, chain.CdTime);
        Play(chain, StartUp, Active);
        // The steps are the same objects as before the change, so a reference to one stays good
        // across levels.
        Assert.Same(second, chain.CurrentActiveComboSkill);
    }

    [Fact]
    [Logs("skill config file does not contain data")]
    public void ALevelReplacesTheEffects()
    {
        var skill = new SkillData(1, 500101, 0);
        Assert.Empty(skill.SkillEffectList);
        skill.Level = 1;
        skill.Level = 3;
        var effects = skill.SkillEffectList.Select(effect => (effect.ConfigData!.EffectId, effect.ConfigData.Lv));
        // Just the two effects of level 3 remain; those of level 1 must not pile up beside them.
        Assert.Equal([(700111, 3), (700112, 3)], effects);
        skill.Level = 9;
        Assert.Null(skill.ConfigData);
        Assert.Equal("skill config file does not contain data with id: 500101 of level : 9!", Assert.Single(Logged));
    }

    [Theory]
    [InlineData("", null)]
    [InlineData("2:3", new[] { 2, 3 })]
    [InlineData("3::4", new[] { 3, 0, 4 })]
    [InlineData("-1", new[] { -1 })]
    public void APhaseKnowsWhatBreaksIt(string cell, int[]? kinds)
    {
        var action = new SkillActionData(1, new() { StartupTime = 200, ActiveTime = 500, RecoverTime = 300, ActiveInterrupt = cell });
        Assert.Equal(kinds, action.ActiveInterrupts);
        Assert.Equal(1000, action.TotalTime);
    }
}

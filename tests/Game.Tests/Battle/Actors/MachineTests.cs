/*
 * Exercises the computer-driven machines: turrets that turn their head, fire and glide, and bosses
 * that turn before they strike. Timing is checked by running a few frames, reading the animator's
 * state, and running on. Tests that expect no complaints from the code end by checking that
 * nothing was logged.
 */
using static Vyr.Battle.Actors.CHARACTER_ACTION;

namespace Vyr.Tests;

public sealed class MachineTests : FighterStage
{
    private const int Turret = 330001, Crane = 340001, Manta = 340002;

    [Fact]
    public void ATurretFiresOnceItsHeadIsOnTheTargetAndUntilThatDies()
    {
        var turret = Machine(Turret, new(0, 0, 4));
        var animator = turret.model!.Get<Animator>()!;
        turret.lockedTarget = Local;
        Run(0.2);
        // The target is locked, but after 0.2 seconds the head is still turning; by 0.8 the turret
        // must be firing.
        Assert.False(animator.CurrentState().Is("Fire"));
        Run(0.6);
        Assert.True(animator.CurrentState().Is("Fire"));
        Local.IsDead = true;
        Run(0.3);
        Assert.True(animator.CurrentState().Is("Idle"));

        Tell(turret, ACTION_DIE);
        Run(2);
        Assert.Null(turret.model);
        // Handlers left behind would keep the dead turret reachable and let it react to later
        // events.
        Assert.Equal(0, turret.NetInputEvent.Count + turret.ActionHandler.Count + turret.PosChangeTrigger.Count);
        Assert.Empty(Logged);
    }

    [Fact]
    public void ANewPositionEndsATurretsOlderGlide()
    {
        var turret = Machine(Turret, new(0, 0, 4));
        turret.position = new(20, 0, 4);
        // The second position arrives before a frame has run. If the first glide lived on, it
        // would pull the turret towards 20.
        turret.position = new(-4, 0, 4);
        Run(1);
        AssertAt(turret.position, turret);
    }

    [Theory]
    [InlineData(Crane, 5)]
    [InlineData(Manta, 5)]
    [InlineData(Crane, 60)] // off screen
    public void ABossStrikesOnlyAfterTurningToTheWarnedGround(int npcId, float distance)
    {
        BattleDataMgr.isRecoverBattle = true;
        var boss = Machine(npcId, new(0, 0, -distance));
        var animator = boss.model!.Get<Animator>()!;
        var cast = boss.CurrentSkill!.NewCast();
        Run(0.1);
        cast.DestPos = new(-6, 0, -9);
        cast.warningDuration = 1000;
        Say(boss, ACTION_ABILITYWARN, cast);
        Run(0.5);
        // A hit between the warning and the start must not break off the turn.
        boss.OnDamage(null, Local, 10, default, "", 1, 0);
        Say(boss, ACTION_ABILITYSTART, cast);
        Run(0.2);
        // The state alone is not enough: a blend still under way would mean that the turn has not
        // fully taken over.
        Assert.True(animator.CurrentState().Is("Rotation") && !animator.IsFading());
        Run(1);
        Assert.True(animator.CurrentState().Is("Attack_1"));
        Assert.InRange(Mathx.Angle(boss.agent!.Forward, cast.DestPos - boss.position), 0, 1);
        Assert.Empty(Logged);
    }
}

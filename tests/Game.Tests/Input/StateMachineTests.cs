using static Vyr.Battle.Actors.AgentActionFactory;
using static Vyr.Controls.E_PlayerStateId;

namespace Vyr.Tests;

/// <summary>The local player's state machine, from the on-screen device to the fighter's actions.</summary>
public sealed class StateMachineTests : FighterStage
{
    private const int StunEffect = 700222, Vesper = 300002;

    private readonly List<E_Type> actions = [];

    public StateMachineTests() => Local.ActionHandler.Add(action => actions.Add(action.Type));

    private static PlayerInputAdapter Adapter => PlayerInputAdapter.GetInstance();
    private static PlayerJoystickInput Sticks => Adapter.GetJoystickInput();
    private PlayerInputLogic Logic => Local.agent!.Get<PlayerInputLogic>()!;
    private E_PlayerStateId States => (E_PlayerStateId)Logic.FSMState;

    [Fact]
    public void ATouchShorterThanAStepLeavesNothingRunning()
    {
        Sticks.leftJoystickStart(Vector2.UnitY);
        Sticks.leftJoystickStop(default);
        Sticks.rightJoystickStart(Vector2.UnitY);
        Sticks.rightJoystickStop(default);
        Run(0.1);

        Assert.Equal(Stand | WeaponIdle | GeneralIdle, States);
        Assert.False(Local.IsMoving || Local.IsAiming);
    }

    [Fact]
    public void ACastStopsFeetAndGunRunsItsPhasesAndGivesThemBack()
    {
        Sticks.leftJoystickStart(Vector2.UnitY);
        Sticks.rightJoystickStart(Vector2.UnitX);
        Run(0.1);
        actions.Clear();

        Sticks.CastSkill(Local.CurrentSkill);
        Run(Local.CurrentSkill!.NewCast().TotalTime / 1000.0 - 0.02);
        Assert.Equal(Stand | WeaponIdle | AbilityAction, States);
        Run(0.1);

        Assert.Equal(
            [
                E_Type.Idle, E_Type.AimLeave, E_Type.AutoFireLeave, E_Type.AbilityStart, E_Type.AbilityActive, E_Type.AbilityRecover,
                E_Type.AbilityFinish, E_Type.Move, E_Type.Aim,
            ],
            actions.Where(action => action != E_Type.AbilityPerCast));
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("0", true)]
    [InlineData("1", true)]
    [InlineData("9:1", true)]
    [InlineData("-1", false)]
    [InlineData("2", false)]
    [InlineData("0:2", false)]
    public void WalkingBreaksAPhaseOnlyWhenItsListAllows(string interrupts, bool breaks)
    {
        var row = new SkillActionVo { StartupTime = 500, StartupInterrupt = interrupts, Type = Local.CurrentSkill!.SkillActionConfig!.Type };
        Logic.CommitStates(AbilityAction, new SkillActionData(1, row) { SkillOwner = Local.CurrentSkill, Owner = Local });
        Run(0.04);

        Sticks.leftJoystickMove(Vector2.UnitY);
        Run(0.02);

        Assert.Equal(breaks ? Move | WeaponIdle | GeneralIdle : Stand | WeaponIdle | AbilityAction, States);
        Assert.Equal(breaks, actions.Contains(E_Type.AbilityCancel));
    }

    [Fact]
    public void ARollBreaksAGrenadeThrowButNoSkillItsOwnStartUp()
    {
        Local.AddSkill(520001, out var grenade);
        Sticks.CastSkill(grenade);
        Run(0.04);
        Sticks.CastSkill(grenade);
        Run(0.04);
        Assert.Equal([E_Type.AbilityStart], actions);

        Sticks.Roll(null);
        Run(0.02);

        Assert.Equal([E_Type.AbilityStart, E_Type.AbilityCancel, E_Type.AbilityStart, E_Type.AbilityActive], actions.Take(4));
        Assert.Same(Local.SubSkillTwo, Local.CurrentActionSkill);
    }

    [Fact]
    public void ASecondRollInTheFirstOnesRecoveryMovesTheFighter()
    {
        Sticks.Roll(null);
        Run(0.44);
        Assert.Equal(E_SkillActionPhase.Recover, Local.SubSkillTwo!.CurrentSkillPhase);
        var between = Local.agent!.Position;

        Sticks.Roll(null);
        Run(0.5);

        Assert.InRange(Vector3.Distance(between, Local.agent.Position), 2, 8);
    }

    [Fact]
    public void ACastKeepsItsDirectionWhileThePlayerAimsTheNext()
    {
        var skill = Local.CurrentSkill!;
        Vector3 released = default;
        Local.ActionHandler.Add(action => released = action is AgentActionAbilityPerCast cast ? cast.Dir : released);

        Logic.CastSkill(Vector3.UnitX, skill);
        Run(0.1);
        Logic.SkillJoystickStart(Vector3.UnitZ, skill);
        Logic.skillJoystickMove(Vector3.UnitZ, skill);
        Run(0.6);

        Assert.InRange(Mathx.Angle(released, Vector3.UnitX), 0, 1);
    }

    [Fact]
    public void DeathWinsOverEverythingUntilRebirth()
    {
        Local.AddSkill(520001, out var grenade);
        Sticks.CastSkill(grenade);
        Run(0.04);

        Tell(Local, CHARACTER_ACTION.ACTION_DIE);
        for (var step = 0; step < 2; step++)
        {
            Sticks.Roll(null);
            Sticks.leftJoystickMove(Vector2.UnitY);
            Sticks.rightJoystickMove(Vector2.UnitY);
            Run(0.02);
            Assert.Equal(Stand | WeaponIdle | Dead, States);
        }

        Tell(Local, CHARACTER_ACTION.ACTION_REBORN);
        Run(0.02);
        Sticks.leftJoystickMove(Vector2.UnitY);
        Run(0.02);
        Assert.Equal(Move | WeaponIdle | GeneralIdle, States);
    }

    [Fact]
    public void ARoundThatStartsInTheStepOfTheDeathBringsTheFighterBack()
    {
        Tell(Local, CHARACTER_ACTION.ACTION_DIE);
        Tell(Local, CHARACTER_ACTION.ACTION_RESETSTATUS);
        Run(0.1);

        Assert.Equal(Stand | WeaponIdle | GeneralIdle, States);
        Assert.False(Local.IsDead);
    }

    [Fact]
    public void AStunEndsAndBlocksWalkingAndAiming()
    {
        void Push()
        {
            Sticks.leftJoystickMove(Vector2.UnitY);
            Sticks.rightJoystickMove(Vector2.UnitY);
            Run(0.04);
        }
        Push();

        Local.AddBuff(new(77, StunEffect, 1));
        Push();
        Assert.Equal(Stand | WeaponIdle | GeneralIdle, States);

        Local.RemoveBuff(77);
        Push();
        Assert.Equal(Move | Aim | GeneralIdle, States);
    }

    [Fact]
    public void AStunDropsAnAimThatIsStillPending()
    {
        Sticks.rightJoystickStart(Vector2.UnitY);
        Logic.OnSkillEffectActiveHandler(new(77, StunEffect, 1));
        Run(0.04);

        Assert.DoesNotContain(E_Type.Aim, actions);
    }

    [Fact]
    public void AnAutomaticComboCastsItsNextStepTheSameWayWhileTheStickIsHeld()
    {
        const int FirstStep = 500802, SecondStep = 500805;
        foreach (var row in SkillCfgMgr.instance[FirstStep]!.Concat(SkillCfgMgr.instance[SecondStep]!))
            row.GroupAuto = 1;
        SkillCfgMgr.instance.sortComboSkill();
        Local.AddSkill(FirstStep, out var combo);
        List<(int, Vector3)> casts = [];
        Local.ActionHandler.Add(action =>
        {
            if (action is AgentActionAbilityStart { CurrentSkillAction: { SkillOwner: { } step } cast })
                casts.Add((step.ConfigData!.SkillId, cast.StartDir));
        });

        Logic.CastSkill(Vector3.UnitX, combo);
        Sticks.leftJoystickStart(Vector2.UnitY);
        Run(3);

        Assert.Equal([(FirstStep, Vector3.UnitX), (SecondStep, Vector3.UnitX)], casts);
        Assert.Equal(Move | WeaponIdle | GeneralIdle, States);
    }

    /// <summary>The stick reports its mark once, perhaps in the frame of the press.</summary>
    [Theory]
    [InlineData(true, false, 0)]
    [InlineData(false, true, 0)]
    [InlineData(true, true, 1)]
    public void AScopeFiresUnlessItsStickShowsTheCancelMark(bool markAtOnce, bool changeLater, int shots)
    {
        Local.EquippedWeapons!.Clear();
        Arm(Local, HeroCfgMgr.instance[Vesper]!.GunId);
        for (var press = 0; press < 2; press++)
        {
            actions.Clear();
            Sticks.rightJoystickStart(Vector2.UnitY / 10);
            if (markAtOnce && press == 0)
                Sticks.rightJoystickCancel(true);
            Run(0.1);
            Assert.True(Logic.CheckState(SniperAim));
            if (changeLater && press == 0)
                Sticks.rightJoystickCancel(!markAtOnce);
            Run(0.1);
            Sticks.rightJoystickStop(Vector2.UnitY / 10);
            Run(2);
            Assert.Equal(press == 0 ? shots : 1, actions.Count(action => action == E_Type.Fire));
        }
    }

    [Fact]
    public void AReloadLastsUntilTheRoomEndsIt()
    {
        Local.GetGunInfo()!.BulletsRemain = 1;
        Sticks.ReloadGunHandler(null);
        Run(5);
        Sticks.rightJoystickMove(Vector2.UnitY);
        Run(0.04);
        Assert.True(Logic.CheckState(Reload));

        Tell(Local, CHARACTER_ACTION.ACTION_RELOADFAILED);
        Run(0.02);
        Assert.Equal([E_Type.Reload, E_Type.ReloadLeave], actions);
    }

    [Fact]
    public void AGunSwitchRefusesCastsWithoutStoppingTheFeet()
    {
        var other = GunData.Create(99, 113041, 1)!;
        Local.EquippedWeapons!.guns.Add(other);
        Sticks.leftJoystickStart(Vector2.UnitY);
        Sticks.SwitchGunHandler(other);
        Run(0.04);
        Assert.Same(other, Local.GetGunInfo());

        Sticks.Roll(null);
        Run(1.3);
        Assert.Equal(Move | Switch | GeneralIdle, States);
        Run(0.1);
        Assert.Equal([E_Type.Move, E_Type.SwitchGun, E_Type.SwitchLeave], actions);
    }

    [Fact]
    public void APauseDropsTheAimButNotTheNextOne()
    {
        var skill = Local.CurrentSkill!;
        Adapter.Pause(true);
        Adapter.Pause(false);
        Sticks.skillJoystickStart(Vector2.UnitY, skill);
        Adapter.Pause(true);
        Sticks.skillJoystickStop(Vector2.UnitY, skill);
        Sticks.leftJoystickStart(Vector2.UnitY);
        Run(0.1);
        Assert.Equal([E_Type.SkillAim, E_Type.SkillAimLeave], actions);
        Assert.True(Adapter.GetMoveBtnStatus(out _), "button states stay live");

        Adapter.Pause(false);
        Adapter.skillJoystickCancel.Raise(true);
        Sticks.skillJoystickStart(Vector2.UnitY, skill);
        Sticks.skillJoystickStop(Vector2.UnitY, skill);
        Run(0.04);
        Assert.True(Logic.CheckState(AbilityAction));
    }

    [Fact]
    public void ASkillWithoutADirectionFindsTheNearestEnemyInRange()
    {
        Local.AddSkill(520001, out var grenade);
        Vector3 Picked(SkillData skill)
        {
            var dir = Vector3.Zero;
            Logic.pickSkillTarget(skill, ref dir);
            return dir;
        }
        Assert.Equal(0, Vector3.Distance(Local.agent!.Forward * 0.1f, Picked(grenade!)), 0.001f);

        var fighters = BattleDataMgr.instance!.mapCharacters;
        fighters[1] = Remote(new(-2, 0, 0), camp: 1);
        fighters[2] = Remote(new(0, 0, 6));
        fighters[3] = Remote(new(4, 0, 0));
        GameCamera.Instance!.targetPlayer = Local.agent.Object;
        Run(0.5);

        Assert.Equal(0, Vector3.Distance(Vector3.UnitX, Picked(Local.CurrentSkill!)), 0.01f);
        Assert.Equal(0, Vector3.Distance(Vector3.UnitX * 4 / grenade!.TargetRange, Picked(grenade)), 0.01f);
    }
}

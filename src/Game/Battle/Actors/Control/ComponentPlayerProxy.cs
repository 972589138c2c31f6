using Vyr.Battle.Net;
using Vyr.Battle.Skills;
using Vyr.Battle.Weapons;
using static Vyr.Battle.Actors.CHARACTER_ACTION;

namespace Vyr.Battle.Actors;

/// <summary>Replicates a remote fighter: queues the server's inputs and replays them as actions, a few in each frame.</summary>
public sealed partial class ComponentPlayerProxy : ComponentPlayer
{
    private const int Max_Frame_Handles = 5;

    // How much later than the gun's interval the next shot may be reported before the gun stops by itself.
    private const float FireTimeoutSlackMs = 100;

    private readonly List<ServerCharacterInput> serverInputs = [];
    private uint m_LastShootTime;

    public AgentHuman Owner { get; set; } = null!;

    private BattleCharacterBase Fighter => Owner.logicalData!;

    private WeaponBase? Gun => Owner.WeaponComponent?.GetCurrentWeapon();

    public override void Activate()
    {
        Fighter.NetInputEvent.Add(HandleNetInput);
        Fighter.PosChangeTrigger.Add(OnPlaced);
        initProxy();
    }

    public override void Recycle()
    {
        serverInputs.Clear();
        Owner.logicalData?.NetInputEvent.Remove(HandleNetInput);
        Owner.logicalData?.PosChangeTrigger.Remove(OnPlaced);
        // The part lives until the end of the frame, when the model may belong to another fighter.
        Enabled = false;
    }

    public void HandleNetInput(ServerCharacterInput input) => serverInputs.Add(input);

    public void SwitchWeapon(uint weaponID)
    {
        if (Fighter.EquippedWeapons is not { } guns || guns.GetGunById(weaponID) is not { } gun)
            return;
        guns.CurrentGunEffectId = gun.GunEffectId;
        var change = AgentActionFactory.Create<AgentActionSwitchGun>();
        change.Id = weaponID;
        change.GunEffectId = gun.GunEffectId;
        Owner.ActionAdd(change);
    }

    protected override void WhenCreated() => Owner = Get<AgentHuman>()!;

    protected override void EachFrame()
    {
        if (Owner.logicalData == null)
            return;
        // In every frame, not only when the room clock has moved: that stops at the battle's end, with the last inputs still queued.
        handleServerInput();
        if (m_StartToChaseTime is { } start && RakNetManager.currentTime - start > chaseInterval)
            EndChase();
    }

    protected override void AfterFrame()
    {
        if (Owner.logicalData is not { IsFiring: true } fighter || Gun is not { WeaponType: not WeaponType.Lens })
            return;
        if (Owner.Timer?.GetCurrentTime() - m_LastShootTime > fighter.CurrentFireSpeed * 1000 + FireTimeoutSlackMs)
            Owner.ActionAdd<AgentActionAutoFireLeave>();
    }

    private static bool IsMove(in ServerCharacterInput input) => input.actionId is ACTION_WALK or ACTION_STAND;

    /// <summary>A fighter whose model is built while it aims shows its aim at once.</summary>
    private void initProxy()
    {
        if (Fighter.IsAiming && Fighter.GetGunInfo() is { } gun)
            StartAiming(Fighter.DestAimDir, gun.WeaponType == WeaponType.Lens);
    }

    private void handleServerInput()
    {
        // Of a run of moves only the newest counts, so a network stall costs one correction.
        for (var i = serverInputs.Count - 2; i >= 0; i--)
            if (IsMove(serverInputs[i]) && IsMove(serverInputs[i + 1]))
                serverInputs.RemoveAt(i);

        for (var handled = 0; handled < Max_Frame_Handles && serverInputs.Count > 0; handled++)
        {
            var input = serverInputs[0];
            serverInputs.RemoveAt(0);
            if (IsMove(input))
                lastHandledMoveInput = input;
            executeInput(input);
        }
    }

    private void executeInput(in ServerCharacterInput input)
    {
        switch (input.actionId)
        {
            case ACTION_STAND: handStandInput(input); break;
            case ACTION_WALK: handleMoveRelatedInput(input); break;
            case >= ACTION_LIFTUP and <= ACTION_RELOADFAILED: ExecuteGunInput(input); break;
            case >= ACTION_ABILITYSTART and <= ACTION_ABILITYCASTNEXT: ExecuteSkillInput(input); break;
            case ACTION_FAKEDEATH: Owner.ActionAdd<AgentActionFakeDeath>(); break;
            case ACTION_DISCARDMECHA: Owner.ActionAdd<AgentActionDeath>(); break;
            case ACTION_DIE or ACTION_RESETSTATUS or ACTION_REBORN: Owner.ReplayLifeInput(input); break;
        }
        // A chase that ends after one of these must not set the fighter walking again.
        if (input.actionId is ACTION_RESETSTATUS or ACTION_REBORN or ACTION_FAKEDEATH or ACTION_ABILITYSTART)
            lastHandledMoveInput.actionId = ACTION_STAND;
    }

    private void ExecuteGunInput(in ServerCharacterInput input)
    {
        var dir = Utils.toVec3(input.speedVec);
        var isSniper = Gun is WeaponSniper;
        switch (input.actionId)
        {
            case ACTION_LIFTUP:
                Fighter.DestAimDir = dir;
                StartAiming(dir, isSniper);
                break;
            case ACTION_AIM when input.speedVec.LengthSquared() >= 1e-10f:
                Fighter.DestAimDir = dir;
                break;
            case ACTION_AIM when input.data is BattleCharacterBase { AgentHumanCtrl: { IsDestroyed: false } victim } && victim != Owner:
                Fighter.DestAimDir = Utils.NewY(victim.Position - Owner.Position, 0);
                break;
            case ACTION_PUTDOWN when isSniper:
                LowerScope(dir);
                break;
            case ACTION_PUTDOWN:
                Owner.ActionAdd<AgentActionAimLeave>();
                break;
            case ACTION_FIREDOWN:
                m_LastShootTime = Owner.Timer?.GetCurrentTime() ?? 0;
                if (!Fighter.IsFiring)
                    StartFiring(dir, isSniper);
                break;
            case ACTION_FIREUP when isSniper:
                Owner.ActionAdd<AgentActionFireLeave>();
                break;
            case ACTION_FIREUP:
                Owner.ActionAdd<AgentActionAutoFireLeave>();
                break;
            case ACTION_SWITCH when input.data is uint gunId:
                SwitchWeapon(gunId);
                break;
            case ACTION_RELOAD:
                Owner.ActionAdd<AgentActionReload>();
                break;
            case ACTION_RELOADDONE or ACTION_RELOADFAILED:
                Owner.ActionAdd<AgentActionReloadLeave>();
                break;
        }
    }

    private void StartAiming(Vector3 dir, bool isSniper)
    {
        if (!isSniper)
        {
            Owner.AddAim(dir);
            return;
        }
        var aim = AgentActionFactory.Create<AgentActionSniperAim>();
        aim.Dir = dir;
        aim.Angle = Agent.AngleOf(dir);
        aim.Position = Owner.Position + dir;
        Owner.ActionAdd(aim);
    }

    private void StartFiring(Vector3 dir, bool isSniper)
    {
        if (!isSniper)
        {
            Owner.AddAutoFire(dir);
            return;
        }
        var fire = AgentActionFactory.Create<AgentActionFire>();
        fire.Dir = dir;
        fire.Position = Owner.Position + dir;
        Owner.ActionAdd(fire);
    }

    private void LowerScope(Vector3 dir)
    {
        Owner.ActionAdd<AgentActionFireLeave>();
        var leave = AgentActionFactory.Create<AgentActionSniperAimLeave>();
        leave.Dir = dir;
        leave.Angle = Agent.AngleOf(dir);
        leave.Position = Owner.Position + dir;
        Owner.ActionAdd(leave);
    }

    private void ExecuteSkillInput(in ServerCharacterInput input)
    {
        var skillAction = input.data as SkillActionData;
        switch (input.actionId)
        {
            case ACTION_ABILITYSTART:
                StopMoving();
                Fighter.IsActionSkill = true;
                if (skillAction == null)
                    break;
                Fighter.CurrentCast = skillAction;
                Motor.StopChasing();
                AddPhase<AgentActionAbilityStart>(skillAction);
                break;
            case ACTION_ABILITYACTIVE:
                AddPhase<AgentActionAbilityActive>(skillAction);
                break;
            case ACTION_ABILITYRECOVER:
                AddPhase<AgentActionAbilityRecover>(skillAction);
                break;
            case ACTION_ABILITYFINISH when skillAction != null:
                skillAction.IsMoving = false;
                AddPhase<AgentActionAbilityFinish>(skillAction);
                WalkOn();
                break;
            case ACTION_ABILITYCANCEL when skillAction != null:
                skillAction.IsMoving = false;
                AddPhase<AgentActionAbilityCancel>(skillAction);
                WalkOn();
                break;
            case ACTION_ABILITYCASTNEXT:
                var next = AgentActionFactory.Create<AgentActionAbilityCastSkillNext>();
                next.CurrentSkillAction = skillAction;
                Owner.ActionAdd(next);
                break;
        }
    }

    private void AddPhase<T>(SkillActionData? skillAction) where T : AgentActionAbility, new()
    {
        var phase = AgentActionFactory.Create<T>();
        phase.CurrentSkillAction = skillAction;
        Owner.ActionAdd(phase);
    }
}

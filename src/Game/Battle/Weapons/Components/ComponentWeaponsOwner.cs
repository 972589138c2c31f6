using Vyr.App;
using Vyr.Battle.Actors;
using Vyr.Controls;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Battle.Weapons;

/// <summary>
/// The local player's weapons: steers the aim from the input, spreads it in a burst, pans the camera and reports each shot.
/// </summary>
public sealed class ComponentWeaponsOwner : ComponentWeapons
{
    // Real seconds for which a burst keeps one spread direction.
    private const float m_UpdateIntervalAfterFire = 0.2f;
    private const float PanningSectorDegrees = 45;

    // In the order of the camera's direction vectors: top, down, left, right.
    private readonly float[] m_ToleranceDists = new float[4];
    private float m_CameraPanningDist;

    /// <summary>The trigger was released, and the clip hasn't come to the shot.</summary>
    private bool isShotDue;

    private int fireCount;
    private double m_LastFireTime;

    // The stick's direction, and the same after aim assist; neither is spread.
    private Vector3 m_RightJoystickDir, m_CurrentCalculateDir;

    /// <summary>In real time.</summary>
    public double LastShotTime { get; private set; } = double.NegativeInfinity;

    public override void Activate()
    {
        base.Activate();
        if (GetCurrentGun() is not { } gun)
            return;
        m_ToleranceDists[0] = gun.PanningTopTolerance;
        m_ToleranceDists[1] = gun.PanningDownTolerance;
        m_ToleranceDists[2] = gun.PanningLeftTolerance;
        m_ToleranceDists[3] = gun.PanningRightTolerance;
    }

    public override void EquipGun(int gunEffectId)
    {
        base.EquipGun(gunEffectId);
        foreach (var weapon in Held)
            weapon.InitIndicator();
    }

    public override void HandleAction(AgentAction? action)
    {
        base.HandleAction(action);
        switch (action)
        {
            case AgentActionAimLeave or AgentActionDeath or AgentActionFakeDeath:
                fireCount = 0;
                m_RightJoystickDir = m_CurrentCalculateDir = Vector3.Zero;
                break;
            case AgentActionFire:
                isShotDue = true;
                break;
            case AgentActionReload:
                reload();
                break;
            case AgentActionAutoFireLeave:
                fireCount = 0;
                break;
            case AgentActionAutoFire fire:
                m_CurrentCalculateDir = OrForward(fire.Dir);
                ApplyAimAssist();
                break;
        }
    }

    protected override void EachStep()
    {
        if (Owner.logicalData is not { } fighter)
            return;
        if (fighter.IsFiring)
            SteerBurst(fighter);
        else if (fighter.IsAiming && PlayerInputAdapter.GetInstance().GetFireBtnStatus(out var stick))
            fighter.DestAimDir = m_CurrentCalculateDir = m_RightJoystickDir = OrForward(stick);
    }

    protected override void EachFrame()
    {
        if (Owner.logicalData is not { } fighter)
            return;
        if (!fighter.IsAiming)
        {
            GameCamera.Instance?.StopPanning();
            return;
        }
        if (m_RightWeapon is WeaponSniper)
            updateAiming(m_CurrentCalculateDir, isUpdateIndicator: true);
        else
            updateAiming(m_CurrentCalculateDir, m_RightJoystickDir, isUpdateIndicator: true);
        if (GameCamera.Instance is not { } camera || GetCurrentGun() is not { } gun)
            return;
        calCameraPanning(camera, fighter.DestAimDir);
        camera.StartPanning(gun.PanningAngleTolerance, gun.PanningDelay, gun.PanningTracingSpeed, gun.PanningReturnSpeed,
            fighter.DestAimDir, m_CameraPanningDist);
    }

    /// <summary>Animation event of a single gun. Only these shots count for the spread.</summary>
    public void OnFire()
    {
        if (m_RightWeapon?.WeaponType is WeaponType.Rifle or WeaponType.Automatic or WeaponType.Crossbow)
            fireCount++;
        handleWeaponShoot(m_RightWeapon);
    }

    /// <summary>A dodge right after the trigger's release breaks off the clip, and must not swallow the shot.</summary>
    public void FireDueShot()
    {
        if (isShotDue)
            handleWeaponShoot(m_RightWeapon);
    }

    // Animation events of double guns.
    public void OnLeftFire() => handleWeaponShoot(m_LeftWeapon);
    public void OnRightFire() => handleWeaponShoot(m_RightWeapon);

    /// <summary>A scope's aim line appears once the gun is raised.</summary>
    public void OnAimingPose()
    {
        if (!isAiming || m_RightWeapon is not WeaponSniper)
            return;
        foreach (var weapon in Held)
            weapon.ShowIndicator(true, m_CurrentCalculateDir);
    }

    private void SteerBurst(BattleCharacterBase fighter)
    {
        if (!PlayerInputAdapter.GetInstance().GetAutoFireStatus(out var stick))
            return;
        m_CurrentCalculateDir = m_RightJoystickDir = Utils.IsTooSmall(stick) ? OrForward(m_CurrentCalculateDir) : stick;
        ApplyAimAssist();
        if (fireCount == 0)
        {
            fighter.DestAimDir = m_CurrentCalculateDir;
        }
        else if (Clock.PreciseRealTime - m_LastFireTime > m_UpdateIntervalAfterFire && fighter.GetGunInfo() is { } gun)
        {
            var spread = Math.Min(gun.InitDispersion + gun.RecoilDispersion * fireCount, GlobalVarCfgMgr.WEAPON_RECOIL_MAX);
            fighter.DestAimDir = MathLib.RandomRotateVector(m_CurrentCalculateDir, spread * 0.5f);
            m_LastFireTime = Clock.PreciseRealTime;
        }
    }

    private void ApplyAimAssist()
    {
        if (SystemSettings.instance.WeakEnemyLockState)
            Owner.TargetLockComponent.OrNull()?.GetWeaklockDir(ref m_CurrentCalculateDir);
    }

    private void calCameraPanning(GameCamera camera, Vector3 aim)
    {
        for (var i = 0; i < m_ToleranceDists.Length; i++)
        {
            var angle = Mathx.Angle(camera.DirectionVectors[i], aim);
            if (angle > PanningSectorDegrees)
                continue;
            m_CameraPanningDist = MathF.Abs(m_ToleranceDists[i] * MathF.Cos(angle * Mathx.Deg2Rad));
            return;
        }
    }

    private void handleWeaponShoot(WeaponBase? weapon)
    {
        // A clip that runs out after the trigger's release would draw a shot of which the room never hears.
        if (weapon is not WeaponGun gun || Owner.logicalData is not { IsFiring: true } fighter)
            return;
        isShotDue = false;
        var shootDir = fighter.FireDir;
        var shootPos = gun.ShootPos;
        var fired = gun.Fire(ref shootDir);
        if (fired)
        {
            LastShotTime = Clock.PreciseRealTime;
            gun.FireShakeCamera();
            Owner.NetComponent.OrNull()?.SendShootDir(shootDir, shootPos);
        }
        var isOwner = Get<ComponentPlayerOwner>() != null;
        if (isOwner && gun is not WeaponSniper)
            Get<PlayerInputLogic>()?.CheckAutoReloadOrMelee(gun);
        if (fired)
            BattleFXMgr.Instance?.PlayMuzzleFX(gun, isOwner);
    }

    private Vector3 OrForward(Vector3 direction) => Utils.IsTooSmall(direction) ? Owner.Forward : direction;
}

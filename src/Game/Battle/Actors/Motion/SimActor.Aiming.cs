/*
 * Keeps the wanted aim in aimDir apart from curAimRotation, where the upper body points now;
 * UpdateRotation in the derived classes closes the gap. A fire request sets the aim and the
 * pending weapon action. For the local player that action waits for UpdateRotation, for others it
 * goes to the weapon layer at once. The setters of the current aim and of the fire direction also
 * copy them to the logic character, so they should be changed through the properties.
 */
using System.Collections;
using static Vyr.Battle.Actors.E_MovementActionID;

namespace Vyr.Battle.Actors;

/// <summary>The aim, and the weapon layer whose clip events fire the shots.</summary>
public partial class SimActor
{
    /// <summary>Where the fighter wants to aim; of unit length.</summary>
    protected Vector3 aimDir;

    /// <summary>The local player's fire request waits until the aim is within <see cref="ReadyFireBetweenAngle"/>.</summary>
    protected bool m_IsNeedToFire;

    /// <summary>
    /// Playing it does not clear it: UpdateRotation may ask for it again in each frame until
    /// StopFire puts stop in its place.
    /// </summary>
    protected E_WeaponActionID m_PendingWeaponAction;

    /// <summary>Degrees.</summary>
    protected float ReadyFireBetweenAngle = 20;

    private Routine? playSwitchWeaponCoroutine;

    public bool IsAiming { get; set; }

    /// <summary>Where the upper body points now.</summary>
    public Quaternion curAimRotation
    {
        get;
        set
        {
            // The field comes first, because curAimDir is worked out from it.
            field = value;
            logicCharacter?.AimatDir = curAimDir;
        }
    } = Quaternion.Identity;

    public Vector3 curAimDir => curAimRotation.Rotate(Mathx.Forward);

    public Vector3 fireDir
    {
        get;
        set
        {
            field = value;
            logicCharacter?.FireDir = value;
        }
    }

    public bool isFiring => GetCurrentWeaponAction() is not (E_WeaponActionID.stop or E_WeaponActionID.reload);

    public void UpdateFireDir() => fireDir = aimDir;

    public void AimAt(Vector3 dir)
    {
        // A zero vector has no direction, so the last aim stays and aimDir keeps its unit length.
        if (dir.LengthSquared() > float.Epsilon)
            aimDir = Mathx.Normalize(dir);
    }

    public void StartAim(Vector3 dir)
    {
        if (dir.LengthSquared() <= float.Epsilon)
            return;
        AimAt(dir);
        // The aim swings out from where the body faces, not from where an earlier aim ended.
        curAimRotation = Object.Rotation;
        EnableAim(true);
    }

    public virtual void EnableAim(bool _enable)
    {
        IsAiming = _enable;
        if (!_enable)
            Owner?.Target = null;
        // Speed picks the pair of states, so that taking or dropping the aim does not halt a
        // runner.
        if (curMoveSpeed > 0)
            DoMoveAction(_enable ? run_aiming : run);
        else
            DoMoveAction(_enable ? idle_aiming : idle);
    }

    /// <summary>Turns body and aim at once.</summary>
    public void RotateToDir(Vector3 dir)
    {
        if (!Utils.IsTooSmall(dir))
            Face(Mathx.LookRotation(dir));
    }

    public void RotateToFireDir() => Face(Mathx.LookRotation(fireDir));

    public void AutoFire(Vector3 dir) => RequestFire(dir, E_WeaponActionID.auto_fire);

    public void SemiAutoFire(Vector3 dir) => RequestFire(dir, E_WeaponActionID.firing_rifle);

    public void StopFire()
    {
        // Both are reset, or the next UpdateRotation would start the fire again.
        m_IsNeedToFire = false;
        m_PendingWeaponAction = E_WeaponActionID.stop;
        DoWeaponAction(E_WeaponActionID.stop);
    }

    public void Reload() => DoWeaponAction(E_WeaponActionID.reload);

    public void StopReload() => DoWeaponAction(E_WeaponActionID.stop);

    public void ChangeWeapon()
    {
        // Fire and aim end first, while the old gun's state is still active; the flag for the
        // change follows at the end of the frame.
        StopFire();
        EnableAim(false);
        // A second change within the same frame replaces the routine that still waits.
        StopRoutine(playSwitchWeaponCoroutine);
        playSwitchWeaponCoroutine = StartRoutine(playSwitchWeaponAction());
    }

    private IEnumerator playSwitchWeaponAction()
    {
        yield return WaitEndOfFrame.Instance;
        animator.SetBool(AnimationIDs.CHANGE_WEAPON, true);
    }

    private void RequestFire(Vector3 dir, E_WeaponActionID action)
    {
        AimAt(dir);
        m_PendingWeaponAction = action;
        // The local player's aim may still be far off, so the shot is left to UpdateRotation.
        // Other fighters fire without that wait.
        if (Owner is { IsOwner: true })
            m_IsNeedToFire = true;
        else
            DoWeaponAction(action);
    }
}

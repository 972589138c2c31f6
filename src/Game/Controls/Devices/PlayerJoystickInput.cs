using Vyr.Battle.Skills;
using Vyr.Battle.Weapons;
using Vyr.Rendering;

namespace Vyr.Controls;

/// <summary>
/// The on-screen sticks and buttons as an input device. The control pages bind their widgets to its methods, and it turns stick offsets
/// (y up the screen, length 1 at the rim) into world directions.
/// </summary>
public sealed class PlayerJoystickInput : PlayerInputDevice
{
    private const InputDevice Kind = InputDevice.Joystick;

    public void leftJoystickStart(Vector2 offset)
    {
        m_BtnLeftStatus = new(true, Utils.toVec3(offset));
        LeftStartDelegate.Raise(Kind, ToWorld(offset));
    }

    public void leftJoystickMove(Vector2 offset)
    {
        m_BtnLeftStatus.dir = Utils.toVec3(offset);
        LeftMoveDelegate.Raise(Kind, ToWorld(offset));
    }

    public void leftJoystickStop(Vector2 offset)
    {
        m_BtnLeftStatus = new(false, Utils.toVec3(offset));
        LeftStopDelegate.Raise(Kind, ToWorld(offset));
    }

    public void rightJoystickStart(Vector2 offset)
    {
        m_BtnRightStatus = new(true, ToWorld(offset));
        RightStartDelegate.Raise(Kind, m_BtnRightStatus.dir);
    }

    public void rightJoystickMove(Vector2 offset)
    {
        m_BtnRightStatus.dir = m_BtnAutoFireStatus.dir = ToWorld(offset);
        RightMoveDelegate.Raise(Kind, m_BtnRightStatus.dir);
    }

    public void rightJoystickStop(Vector2 offset)
    {
        m_BtnRightStatus = new(false, ToWorld(offset));
        m_BtnAutoFireStatus.isPressed = false;
        RightStopDelegate.Raise(Kind, m_BtnRightStatus.dir);
    }

    public void rightJoystickCancel(bool status) => RightCancelDelegate.Raise(Kind, status);

    public void rightJoystickEnterRange(Vector2 offset)
    {
        m_BtnAutoFireStatus = new(true, ToWorld(offset));
        RightEnterRangeDelegate.Raise(Kind, m_BtnAutoFireStatus.dir);
    }

    public void rightJoystickLeaveRange(Vector2 offset)
    {
        m_BtnAutoFireStatus = new(false, ToWorld(offset));
        RightLeaveRangeDelegate.Raise(Kind, m_BtnAutoFireStatus.dir);
    }

    public void skillJoystickStart(Vector2 offset, SkillData? skill)
    {
        m_SkillJoystickStatus = new(true, Utils.toVec3(offset));
        SkillJoystickStartDelegate.Raise(Kind, ToWorld(offset), skill);
    }

    public void skillJoystickMove(Vector2 offset, SkillData? skill)
    {
        m_SkillJoystickStatus.dir = Utils.toVec3(offset);
        SkillJoystickMoveDelegate.Raise(Kind, ToWorld(offset), skill);
    }

    public void skillJoystickStop(Vector2 offset, SkillData? skill)
    {
        m_SkillJoystickStatus = new(false, Utils.toVec3(offset));
        SkillJoystickStopDelegate.Raise(Kind, ToWorld(offset), skill);
    }

    public void skillJoystickCancel(bool status) => SkillJoystickCancelDelegate.Raise(Kind, status);
    public void CastSkill(SkillData? skill) => BtnSkillDelegate.Raise(Kind, skill);
    public void Roll(SkillData? skill) => BtnRollDelegate.Raise(Kind);
    public void ReloadGunHandler(GunData? gun) => BtnReloadDelegate.Raise(Kind);
    public void SwitchGunHandler(GunData gun) => BtnChangeWeapon.Raise(Kind, gun.GunEffectId);

    /// <summary>The server decides which grenade is in hand; selecting one asks for nothing.</summary>
    public void SwitchBombHandler(GrenadeData? grenade) { }

    public void putCFourBomb(SceneObject? go) => PutCFourBombDelegate.Raise(Kind);
    public void digCFourBomb(SceneObject? go) => DigCFourBombDelegate.Raise(Kind);
    public void throwCFourBomb(SceneObject? go) => ThrowCFourBombDelegate.Raise(Kind);
    public void rideMecha(int mechaId) => RideMechaDelegate.Raise(Kind, mechaId);
    public void discardMecha() => DiscardMechaDelegate.Raise(Kind);

    /// <summary>
    /// Up the screen is away from the camera. Sticks are also released while a battle is torn down, when no camera is left.
    /// </summary>
    public static Vector3 transformToWorldDir(Vector3 dir) =>
        GameCamera.Instance is { } camera ? Mathx.LookRotation(Utils.NewY(camera.CameraForward, 0)).Rotate(dir) : dir;

    private static Vector3 ToWorld(Vector2 offset) => transformToWorldDir(Utils.toVec3(offset));
}

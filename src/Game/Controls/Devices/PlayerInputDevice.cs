using Vyr.Battle.Actors;
using Vyr.Battle.Skills;

namespace Vyr.Controls;

/// <summary>The events and button states that all devices have, so that each one only says when it raises them.</summary>
public abstract class PlayerInputDevice : Component, IPlayerInput
{
    protected BtnStatus m_BtnLeftStatus;
    protected BtnStatus m_BtnRightStatus;
    protected BtnStatus m_BtnAutoFireStatus;
    protected BtnStatus m_SkillJoystickStatus;

    public bool Ready { get; set; }

    public OnVoidHandler<InputDevice> BtnRollDelegate { get; } = new();
    public OnVoidHandler<InputDevice> BtnReloadDelegate { get; } = new();
    public OnVoidHandler<InputDevice, SkillData?> BtnSkillDelegate { get; } = new();
    public OnVoidHandler<InputDevice, int> BtnChangeWeapon { get; } = new();
    public OnVoidHandler<InputDevice, int> BtnChangeBomb { get; } = new();
    public OnVoidHandler<InputDevice, Vector3> LeftStartDelegate { get; } = new();
    public OnVoidHandler<InputDevice, Vector3> LeftMoveDelegate { get; } = new();
    public OnVoidHandler<InputDevice, Vector3> LeftStopDelegate { get; } = new();
    public OnVoidHandler<InputDevice, bool> RightCancelDelegate { get; } = new();
    public OnVoidHandler<InputDevice, Vector3> RightStartDelegate { get; } = new();
    public OnVoidHandler<InputDevice, Vector3> RightMoveDelegate { get; } = new();
    public OnVoidHandler<InputDevice, Vector3> RightStopDelegate { get; } = new();
    public OnVoidHandler<InputDevice, Vector3> RightEnterRangeDelegate { get; } = new();
    public OnVoidHandler<InputDevice, Vector3> RightLeaveRangeDelegate { get; } = new();
    public OnVoidHandler<InputDevice, bool> SkillJoystickCancelDelegate { get; } = new();
    public OnVoidHandler<InputDevice, Vector3, SkillData?> SkillJoystickStartDelegate { get; } = new();
    public OnVoidHandler<InputDevice, Vector3, SkillData?> SkillJoystickMoveDelegate { get; } = new();
    public OnVoidHandler<InputDevice, Vector3, SkillData?> SkillJoystickStopDelegate { get; } = new();
    public OnVoidHandler<InputDevice> PutCFourBombDelegate { get; } = new();
    public OnVoidHandler<InputDevice> DigCFourBombDelegate { get; } = new();
    public OnVoidHandler<InputDevice> ThrowCFourBombDelegate { get; } = new();
    public OnVoidHandler<InputDevice, int> RideMechaDelegate { get; } = new();
    public OnVoidHandler<InputDevice> DiscardMechaDelegate { get; } = new();

    public BtnStatus BtnLeftStatus => m_BtnLeftStatus;
    public BtnStatus BtnRightStatus => m_BtnRightStatus;
    public BtnStatus BtnAutoFireStatus => m_BtnAutoFireStatus;
    public BtnStatus SkillJoystickStatus => m_SkillJoystickStatus;

    // Grenades are aimed as skills, and no device holds a roll or a reload.
    public BtnStatus GrenadeJoystickStatus => default;
    public BtnStatus BtnRollStatus => default;
    public BtnStatus BtnReloadStatus => default;

    public void Stepup() => Ready = true;

    public void Clear()
    {
        BtnRollDelegate.Clear();
        BtnReloadDelegate.Clear();
        BtnSkillDelegate.Clear();
        BtnChangeWeapon.Clear();
        BtnChangeBomb.Clear();
        LeftStartDelegate.Clear();
        LeftMoveDelegate.Clear();
        LeftStopDelegate.Clear();
        RightCancelDelegate.Clear();
        RightStartDelegate.Clear();
        RightMoveDelegate.Clear();
        RightStopDelegate.Clear();
        RightEnterRangeDelegate.Clear();
        RightLeaveRangeDelegate.Clear();
        SkillJoystickCancelDelegate.Clear();
        SkillJoystickStartDelegate.Clear();
        SkillJoystickMoveDelegate.Clear();
        SkillJoystickStopDelegate.Clear();
        PutCFourBombDelegate.Clear();
        DigCFourBombDelegate.Clear();
        ThrowCFourBombDelegate.Clear();
        RideMechaDelegate.Clear();
        DiscardMechaDelegate.Clear();
    }
}

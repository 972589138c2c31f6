using Vyr.Battle.Actors;
using Vyr.Battle.Skills;

namespace Vyr.Controls;

public enum InputDevice
{
    /// <summary>The sticks and buttons on the screen.</summary>
    Joystick,

    Keyboard,
    MfiJoystick,
    None,
}

/// <summary>A button or stick, and where it points while it is pressed.</summary>
public record struct BtnStatus(bool isPressed, Vector3 dir);

/// <summary>
/// What the input adapter needs of a device. Left is the movement stick, right the aim stick, and the aim stick's range is where it fires.
/// Events carry world directions.
/// </summary>
public interface IPlayerInput
{
    bool Ready { get; set; }

    OnVoidHandler<InputDevice> BtnRollDelegate { get; }
    OnVoidHandler<InputDevice> BtnReloadDelegate { get; }
    OnVoidHandler<InputDevice, SkillData?> BtnSkillDelegate { get; }
    OnVoidHandler<InputDevice, int> BtnChangeWeapon { get; }
    OnVoidHandler<InputDevice, Vector3> LeftStartDelegate { get; }
    OnVoidHandler<InputDevice, Vector3> LeftMoveDelegate { get; }
    OnVoidHandler<InputDevice, Vector3> LeftStopDelegate { get; }
    OnVoidHandler<InputDevice, bool> RightCancelDelegate { get; }
    OnVoidHandler<InputDevice, Vector3> RightStartDelegate { get; }
    OnVoidHandler<InputDevice, Vector3> RightMoveDelegate { get; }
    OnVoidHandler<InputDevice, Vector3> RightStopDelegate { get; }
    OnVoidHandler<InputDevice, Vector3> RightEnterRangeDelegate { get; }
    OnVoidHandler<InputDevice, Vector3> RightLeaveRangeDelegate { get; }
    OnVoidHandler<InputDevice, bool> SkillJoystickCancelDelegate { get; }
    OnVoidHandler<InputDevice, Vector3, SkillData?> SkillJoystickStartDelegate { get; }
    OnVoidHandler<InputDevice, Vector3, SkillData?> SkillJoystickMoveDelegate { get; }
    OnVoidHandler<InputDevice, Vector3, SkillData?> SkillJoystickStopDelegate { get; }
    OnVoidHandler<InputDevice> PutCFourBombDelegate { get; }
    OnVoidHandler<InputDevice> DigCFourBombDelegate { get; }
    OnVoidHandler<InputDevice> ThrowCFourBombDelegate { get; }
    OnVoidHandler<InputDevice, int> RideMechaDelegate { get; }
    OnVoidHandler<InputDevice> DiscardMechaDelegate { get; }

    BtnStatus BtnLeftStatus { get; }
    BtnStatus BtnRightStatus { get; }
    BtnStatus BtnAutoFireStatus { get; }
    BtnStatus SkillJoystickStatus { get; }
    BtnStatus GrenadeJoystickStatus { get; }
    BtnStatus BtnRollStatus { get; }
    BtnStatus BtnReloadStatus { get; }

    void Stepup();

    /// <summary>Removes every listener from every event.</summary>
    void Clear();
}

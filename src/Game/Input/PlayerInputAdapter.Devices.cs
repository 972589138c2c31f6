using Vyr.Battle;

namespace Vyr.Controls;

// Which devices are registered, and which of their events each kind forwards.
public sealed partial class PlayerInputAdapter
{
    public void Stepup()
    {
        SetSupportInput();
        RegInput();
    }

    public void SetSupportInput()
    {
        Register(InputDevice.Joystick, GetJoystickInput());
        Register(InputDevice.MfiJoystick, GetMFIInput());
    }

    /// <summary>One device of each kind: a second one throws. It is heard from the next <see cref="RegInput"/> on.</summary>
    public void Register(InputDevice kind, IPlayerInput device) => runningDevices.Add(kind, device);

    /// <summary>Called twice without <see cref="UnRegInput"/> in between, it forwards every event twice.</summary>
    public void RegInput()
    {
        foreach (var (kind, device) in runningDevices)
        {
            switch (kind)
            {
                case InputDevice.Joystick: new JoystickHandler(this).Bind(device); break;
                case InputDevice.Keyboard: new KeyboardHandler(this).Bind(device); break;
                case InputDevice.MfiJoystick: new ControllerHandler(this).Bind(device); break;
                default: WarnUnsupported(kind); break;
            }
        }
    }

    /// <summary>Also removes listeners that subscribed to a device directly.</summary>
    public void UnRegInput()
    {
        foreach (var (kind, device) in runningDevices)
        {
            if (kind is InputDevice.Joystick or InputDevice.Keyboard or InputDevice.MfiJoystick) device.Clear();
            else WarnUnsupported(kind);
        }
    }

    private static void WarnUnsupported(InputDevice kind) => EngineLog.Warn($"无法支持此设备！(type:{kind})");

    /// <summary>Forwards what every kind of device can do. Forwarding drops the device's kind, and everything while paused.</summary>
    private abstract class DeviceHandler(PlayerInputAdapter adapter)
    {
        protected PlayerInputAdapter Adapter => adapter;

        public virtual void Bind(IPlayerInput device)
        {
            Forward(device.BtnRollDelegate, adapter.startRolling);
            Forward(device.BtnChangeWeapon, adapter.changeWeapon);
            Forward(device.BtnReloadDelegate, adapter.reload);
            Forward(device.RightStartDelegate, adapter.prepareToAim);
            Forward(device.RightMoveDelegate, adapter.aimingAt);
            Forward(device.RightStopDelegate, adapter.stopAiming);
            Forward(device.LeftStartDelegate, adapter.startMoving);
            Forward(device.LeftMoveDelegate, adapter.moveTowards);
            Forward(device.LeftStopDelegate, adapter.stopMoving);
        }

        protected void Forward(OnVoidHandler<InputDevice> from, OnVoidHandler to) => from.Add(_ =>
        {
            if (!adapter.isPaused) to.Raise();
        });

        protected void Forward<T>(OnVoidHandler<InputDevice, T> from, OnVoidHandler<T> to) => from.Add((_, value) =>
        {
            if (!adapter.isPaused) to.Raise(value);
        });

        protected void Forward(
            OnVoidHandler<InputDevice, Vector3, SkillData?> from, OnVoidHandler<Vector3, SkillData?> to, bool remembersSkill = false) =>
            from.Add((_, dir, skill) =>
            {
                if (adapter.isPaused) return;
                if (remembersSkill) adapter.lastSkillData = skill;
                to.Raise(dir, skill);
            });
    }

    /// <summary>A keyboard casts no skills.</summary>
    private sealed class KeyboardHandler(PlayerInputAdapter adapter) : DeviceHandler(adapter);

    private sealed class ControllerHandler(PlayerInputAdapter adapter) : DeviceHandler(adapter)
    {
        public override void Bind(IPlayerInput device)
        {
            base.Bind(device);
            Forward(device.BtnSkillDelegate, Adapter.castSkill);
            Forward(device.SkillJoystickStartDelegate, Adapter.skillJoystickStart);
            Forward(device.SkillJoystickMoveDelegate, Adapter.skillJoystickMove);
            Forward(device.SkillJoystickStopDelegate, Adapter.skillJoystickStop);
        }
    }

    /// <summary>Only the on-screen device fires, cancels, and handles bomb and mecha.</summary>
    private sealed class JoystickHandler(PlayerInputAdapter adapter) : DeviceHandler(adapter)
    {
        public override void Bind(IPlayerInput device)
        {
            base.Bind(device);
            Forward(device.BtnSkillDelegate, Adapter.castSkill);
            Forward(device.RightCancelDelegate, Adapter.cancelAiming);
            Forward(device.RightEnterRangeDelegate, Adapter.startFire);
            Forward(device.RightLeaveRangeDelegate, Adapter.stopFire);
            Forward(device.SkillJoystickCancelDelegate, Adapter.skillJoystickCancel);
            Forward(device.SkillJoystickStartDelegate, Adapter.skillJoystickStart, remembersSkill: true);
            Forward(device.SkillJoystickMoveDelegate, Adapter.skillJoystickMove, remembersSkill: true);
            Forward(device.SkillJoystickStopDelegate, Adapter.skillJoystickStop);
            Forward(device.PutCFourBombDelegate, Adapter.putCFourBomb);
            Forward(device.DigCFourBombDelegate, Adapter.digCFourBomb);
            Forward(device.ThrowCFourBombDelegate, Adapter.throwCFourBomb);
            Forward(device.RideMechaDelegate, Adapter.rideMecha);
            Forward(device.DiscardMechaDelegate, Adapter.discardMecha);
        }
    }
}

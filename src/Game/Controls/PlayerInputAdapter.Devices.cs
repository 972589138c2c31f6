namespace Vyr.Controls;

// The registry of devices.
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

    /// <summary>One device of each kind: a second one throws. Its events count from the next <see cref="RegInput"/> on.</summary>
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
            if (kind is InputDevice.Joystick or InputDevice.Keyboard or InputDevice.MfiJoystick)
                device.Clear();
            else
                WarnUnsupported(kind);
        }
    }

    private static void WarnUnsupported(InputDevice kind) => EngineLog.Warn($"无法支持此设备！(type:{kind})");
}

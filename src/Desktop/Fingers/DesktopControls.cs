using Vyr.Controls;

namespace Vyr.Desktop;

/// <summary>
/// Mouse, keys and game controller for a client that is written for a touch screen. Only the controls on the screen can do everything, so
/// these move virtual fingers over them: they read the game, but act on it as a player's thumbs would.
/// </summary>
internal static class DesktopControls
{
    /// <summary>Once for each world.</summary>
    public static void Attach()
    {
        LeaveClientDevicesUnbound();
        var commands = new Commands();
        var situation = new Situation();
        var aim = new Aim(commands, situation);
        var cursor = new Cursor(commands, situation, aim);
        var menus = new MenuFinger(commands, situation);
        var buttons = new ButtonFingers(commands, situation);
        var move = new MoveFinger(commands, situation);
        var fire = new FireFinger(commands, situation, aim);
        var skills = new SkillFinger(commands, situation, aim);
        Input.DevicesRead.Add(() =>
        {
            commands.Read();
            situation.Read();
            aim.Read();
            cursor.UpdateLock();
            menus.Update();
            if (!menus.HasActed)
                buttons.Update();
            if (buttons.HasUsed)
            {
                // Walking or aiming would break off the planting at once.
                move.Interrupt();
                fire.Interrupt();
            }
            move.Update();
            fire.Update();
            skills.Update();
        });
        Host.Attach(FramePhase.Animators, cursor.Show);
    }

    /// <summary>The client's own controller devices can't fire. Their axes and buttons exist, but only the showcase binds them.</summary>
    private static void LeaveClientDevicesUnbound()
    {
        foreach (var axis in MFIJoystick.Axes.Concat(PXNJoystick.Axes))
            Input.Define(new(axis, AxisSource.Keys));
        foreach (var button in MFIJoystick.Buttons)
            Input.DefineButton(button);
    }
}

/*
 * After each frame, compares the command, the kind of device and the input layout with what was
 * last shown, and touches the label and the sprite only when one of them differs.
 */
using Vyr.Controls;

namespace Vyr.Ui;

/// <summary>Shows the key or the controller button of a command, and grows with its text.</summary>
public sealed class KeyCap : Component
{
    private const int Padding = 10;

    public enum Device
    {
        LastUsed,
        Desk,
        Controller,
    }

    public BattleCommand command;
    public Device device;
    public Label label = null!;

    private (BattleCommand, bool, string)? shownFor;

    protected override void AfterFrame()
    {
        var isController = device == Device.LastUsed ? UiCamera.Scheme == ControlScheme.Controller : device == Device.Controller;
        if (shownFor == (command, isController, Input.Layout))
            return;
        shownFor = (command, isController, Input.Layout);
        var text = label.Text = isController ? KeyBindings.Of(command).ButtonCap : KeyBindings.Of(command).KeyCap;
        var cap = Get<Sprite>()!;
        // At least as wide as high, so a short text gives a square cap; a longer one gets its own
        // width plus 10.
        cap.Width = Math.Max(cap.Height, label.Width + Padding);
        cap.Enabled = text != "";
    }
}

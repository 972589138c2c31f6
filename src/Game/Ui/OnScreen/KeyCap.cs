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

    private string? shown;

    protected override void AfterFrame()
    {
        var isController = device == Device.LastUsed ? UiCamera.Scheme == ControlScheme.Controller : device == Device.Controller;
        var text = isController ? KeyBindings.Of(command).ButtonCap : KeyBindings.Of(command).KeyCap;
        if (text == shown)
            return;
        label.Text = shown = text;
        var cap = Get<Sprite>()!;
        cap.Width = Math.Max(cap.Height, label.Width + Padding);
        cap.Enabled = text != "";
    }
}

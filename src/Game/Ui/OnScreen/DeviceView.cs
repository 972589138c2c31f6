namespace Vyr.Ui;

/// <summary>Shows one of two objects, by the device that the player used last.</summary>
internal sealed class DeviceView : Component
{
    public SceneObject desk = null!;
    public SceneObject controller = null!;

    protected override void WhenEnabled() => Show();

    protected override void EachFrame() => Show();

    private void Show()
    {
        var isController = UiCamera.Scheme == ControlScheme.Controller;
        desk.SetActive(!isController);
        controller.SetActive(isController);
    }
}

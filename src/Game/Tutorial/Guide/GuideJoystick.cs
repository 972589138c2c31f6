using Vyr.Ui;

namespace Vyr.Tutorial;

/// <summary>Pulsing circles that show a new player where the two sticks are. Each hides while its stick is held.</summary>
public sealed class GuideJoystick : UpdateScript
{
    private const float PulseScale = 1.5f;

    public SceneObject leftJoystickCircle = null!;
    public SceneObject rightJoystickCircle = null!;
    public PlayTween leftPlayTween = null!;
    public PlayTween rightPlayTween = null!;

    public void ShowGuideJoystick()
    {
        if (CUIJoyStickPanel.instance is not { } page)
            return;
        Show(leftJoystickCircle, leftPlayTween, page.leftJoystick.thumbCircle);
        Show(rightJoystickCircle, rightPlayTween, page.rightJoystick.circle);
    }

    protected override void EachFrame()
    {
        if (CUIJoyStickPanel.instance is not { } page)
            return;
        // Keys press the inner one of the two movement sticks.
        leftJoystickCircle.SetActive(!page.leftJoystick.isPressed && !page.leftSpecialJoystick.isPressed);
        rightJoystickCircle.SetActive(!page.rightJoystick.isPressed);
    }

    private static void Show(SceneObject circle, PlayTween player, SceneObject stick)
    {
        circle.Position = stick.Position with { Z = circle.Position.Z };
        player.Play();
        var pulse = circle.Get<TweenScale>()!;
        pulse.From = Vector3.One;
        pulse.To = new(PulseScale);
        pulse.PlayForward();
    }
}

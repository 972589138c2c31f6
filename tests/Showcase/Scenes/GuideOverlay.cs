namespace Showcase.Scenes;

/// <summary>The pieces of the guide overlay that no lesson uses, over the battle's controls.</summary>
public sealed class GuideOverlay() : HudScene(801011)
{
    public override string About => "the guide's button dialog, stick circles and glow; its button leads to a typed text";

    private protected override void Stage(HudStage stage)
    {
        var controls = HudStage.Show<CUIJoyStickPanel>();
        GuideUI.ShowFrame();
        var overlay = GuideUI.instance!;
        overlay.ShowDialog("The circles show the two sticks, and the glow marks a button.", "Continue", callback: null);
        overlay.maskCircle.FadeIn(0.3f);
        GuideM.ShowEffect("click", controls.m_MainSkillCtrl.Object);

        // The sticks have their places once the page's anchors have settled.
        overlay.CallLater(0.1f, overlay.ShowGuideJoystick);
        UiEvents.Of(overlay.mDialog2Btn).Click.Add(_ =>
        {
            overlay.DisableMask();
            overlay.ShowDialog("", Vector3.Zero);
            overlay.SetContent("This text is typed within a second.", showTime: 0);
        });
    }
}

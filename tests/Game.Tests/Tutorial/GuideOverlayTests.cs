namespace Vyr.Tests;

/// <summary>What the overlay offers to guide scripts, tried over a running battle.</summary>
public sealed class GuideOverlayTests : IDisposable
{
    private readonly WholeGame game = WholeGame.InBattle(801011, amend: WholeGame.WithoutBots);
    private readonly GuideUI overlay;

    public GuideOverlayTests()
    {
        GuideUI.ShowFrame();
        overlay = GuideUI.instance!;
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void ADragStepLetsTheFingerThroughToItsControlAndEndsThere()
    {
        var stick = CUIJoyStickPanel.instance!.leftSpecialJoystick.Object;
        overlay.EnableMask();
        overlay.ShowGuideJoystick();
        var circles = overlay.guideJoystick.Get<GuideJoystick>()!;
        var drags = 0;
        var step = GuideM.DispatchService(GuideM.Drag(() => GuideM.GetDragUIPos(stick) + new Vector2(0, 30), () => drags++))!;
        game.Play("wait 0.5\nhold MouseLeft 0.3");
        Assert.Equal(0, drags);
        Assert.True(Vector2.Distance(GuideM.GetDragUIPos(circles.leftJoystickCircle), GuideM.GetDragUIPos(stick)) < 1);

        game.Play("hold W");
        game.Until(() => drags == 1, seconds: 1);
        Assert.False(circles.leftJoystickCircle.ActiveSelf);
        Assert.True(circles.rightJoystickCircle.ActiveSelf);
        game.Until(step.IsDone, seconds: 1);
        Assert.Equal(1, drags);
    }

    [Fact]
    public void DialogsTakeTheKeyWithoutARollAndTheFirstTapOnlyCompletesTheText()
    {
        var start = WholeGame.Hero.agent!.Position;
        overlay.ShowDialog("A text that takes a second or more to appear, letter by letter, one after the other.", Vector3.Zero);
        game.Play("wait 0.2\npress Space\nwait 0.2");
        Assert.False(overlay.isPanelClick);
        Assert.Equal(-1, overlay.mText.ShownCharacters);
        game.Play("press Space\nwait 0.5");
        Assert.True(overlay.isPanelClick);

        // The button's callback may open the next dialog.
        var scripts = LuaClient.GetMainState()!;
        scripts.Run("""
            GuideUI.instance:ShowDialog("First", "On", function()
              GuideUI.instance:ShowDialog("Second", "On", function() GuideUI.EndFrame() end)
            end)
            """, "dialogs");
        game.Play("wait 0.6\npress Space\nwait \"Second\"\nwait 0.6\npress Space\nwait 0.5");
        Assert.Null(GuideUI.instance);
        Assert.True(Vector3.Distance(start, WholeGame.Hero.agent.Position) < 0.1f);
    }

    [Fact]
    public void AScriptCanDimTheScreenUntilTheNextClick()
    {
        var wait = GuideM.DispatchService(overlay.WaitClick())!;
        game.Frame();
        Assert.True(overlay.maskCircle.FadeIn(0.2f));
        game.Run(0.5);
        Assert.False(overlay.maskCircle.FadeIn(0.2f));
        Assert.False(wait.IsDone());

        game.Play("click ui_Guide/Mask/Input");
        game.Until(wait.IsDone, seconds: 0.2);
        Assert.True(overlay.maskCircle.FadeOut(0.2f));
        game.Run(0.5);
        Assert.False(overlay.maskCircle.FadeOut(0.2f));

        var glow = GuideM.ShowEffect("click", overlay.Object);
        Assert.Same(glow, GuideM.ShowEffect("click", null));
        GuideM.HideEffect("click");
        game.Frame();
        Assert.True(glow!.IsDestroyed);
    }

    [Fact]
    public void TextIsTypedWithinASecondAndFadesOut()
    {
        overlay.ShowDialog("", Vector3.Zero);
        overlay.SetContent("Four", 0);
        game.Run(0.8);
        Assert.Equal("Fo", overlay.mText.Text);
        game.Run(0.6);
        Assert.Equal("Four", overlay.mText.Text);
        overlay.ShowAnimation(hide: true, "");
        game.Run(0.4);
        Assert.Equal(0, overlay.mText.Alpha);
    }
}

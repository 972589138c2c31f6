namespace Vyr.Tests;

/// <summary>Skills from their keys: aiming, cancelling, and what the buttons show.</summary>
public sealed class SkillKeyTests
{
    private static CUIJoyStickPanel Page => CUIJoyStickPanel.instance!;

    [Fact]
    public void AGrenadesRingLiesUnderTheCursor()
    {
        using var desk = new Desk();
        var range = Desk.Hero.owner!.CurrentBombInfo!.CurrentSkill!.TargetRange;
        (float, float, float)[] throws = [(1, 30, 0), (0.5f, 200, 1), (4, 110, 1), (range, 0, 0.5f), (range + 2, 180, 0)];
        foreach (var (metres, degrees, buttonSize) in throws)
        {
            SystemSettings.instance.ButtonSizeVolume = buttonSize;
            Desk.PointAt(Desk.Position + Desk.Direction(degrees) * metres);
            desk.Play("hold G\nwait 0.1");

            var ring = Utils.NewY(Scene.First<IndicatorBomb>()!.explosionRange.Object.Position - Desk.Position, 0);
            Assert.InRange(Vector3.Distance(ring, Desk.Direction(degrees) * Math.Min(metres, range)), 0, 0.3f);
            desk.Play("press MouseRight\nrelease G\nwait 0.1");
        }
    }

    [Theory]
    [InlineData(Desk.RailRifle, "Q+W")]
    [InlineData(Desk.RailRifle, "G")]
    [InlineData(Desk.Sniper, "MouseLeft+W")]
    public void CancellingTypingAndLosingTheFocusSpendNothing(int skin, string keys)
    {
        (string Begin, string End)[] interruptions =
        [
            ("press MouseRight", ""),
            ("focus off", "focus on"),
            ("press Enter\nwait 0.2\npress Q+G+Space+R", "press Escape"),
            ("press M", "press M"),
            ("press Escape\nwait Settings/Leave", "press Escape"),
        ];
        using var desk = new Desk(skin);
        foreach (var (begin, end) in interruptions)
        {
            desk.Play($"hold {keys}\nwait 0.3");
            Assert.NotEmpty(UiCamera.AllTouches);

            desk.Play($"{begin}\nrelease {keys}\nwait 0.3");
            Assert.Empty(UiCamera.AllTouches);
            desk.Play($"{end}\nwait 0.3\ntimeout 1\nwait fight");

            Assert.True(desk.Shots + desk.Casts == 0 && !Desk.Hero.IsAiming && !Desk.Hero.IsMoving, begin);
            Assert.True(Input.PointerLocked, begin);
        }
    }

    [Fact]
    public void ASkillCoolsDownUnderItsCover()
    {
        using var desk = new Desk();
        var button = Page.m_MainSkillCtrl;
        List<string> tips = [];
        Model.instance().BattleHeroTipsUpdate.Add((_, _, text, _) => tips.Add(text));

        desk.Play("press Q\nwait 2\npress Q\nwait 0.2");
        Assert.Equal(1, desk.Casts);
        Assert.Equal([Language.GetValue("FlyTextTips_SkillLoading")], tips);
        Assert.Equal(1 - 2000f / button.Data!.CdTime, button.skillLoadingMaskSlider.Value, 0.03f);

        desk.Game.Until(() => !button.SkillLoadingMask.ActiveSelf);
        Assert.True(button.LoadFinish.ActiveSelf);
        desk.Play("press Q\nwait 1.1");
        Assert.Equal(2, desk.Casts);
        Assert.True(button.CdStatus && !button.LoadFinish.ActiveSelf, "the room took the cast that the button allowed");
    }

    [Fact]
    public void AStunCoversReadySkillsUntilItEnds()
    {
        using var desk = new Desk();

        desk.Stun();
        desk.Play("wait 0.3");
        Assert.True(Page.m_MainSkillCtrl.SkillLoadingMask.ActiveSelf);

        desk.Game.Until(() => !Page.m_MainSkillCtrl.ForbiddenStatus);
        Assert.False(Page.m_MainSkillCtrl.SkillLoadingMask.ActiveSelf);
    }

    [Fact]
    public void ChargesAreSpentAndRefill()
    {
        using var desk = new Desk();
        var button = Page.m_SubSkillTwoCtrl;

        desk.Play("press Space\nwait 0.6");
        desk.Stun();
        desk.Play("wait 1.2");
        Assert.Equal(("1", false), (button.ChargeTimesTxt.Text, button.SkillLoadingMask.ActiveSelf));

        desk.Play("repeat 2\npress Space\nwait 0.6\nend");
        Assert.Equal(2, desk.Casts);
        Assert.Equal("0", button.ChargeTimesTxt.Text);
        Assert.True(button.SkillLoadingMask.ActiveSelf);

        desk.Game.Until(() => button.ChargeTimesTxt.Text == "1");
        Assert.False(button.SkillLoadingMask.ActiveSelf);
    }

    [Fact]
    public void AComboTakesItsNextStepFromTheSameKey()
    {
        using var desk = new Desk(Desk.Shade);
        var button = Page.m_SubSkillCtrl;

        desk.Play("press E\nwait 0.9");
        Assert.Same(button.Data!.ComboSkills[0], button.SkillInUse);
        Assert.InRange(button.skillLoadingSlider.Value, 0.05f, 0.95f);

        desk.Play("press E\nwait 0.9");
        Assert.Equal(2, desk.Casts);
        Assert.True(button.CdStatus);
    }

    /// <summary>The second press aims the first step, which then gives way to the second.</summary>
    [Theory]
    [InlineData(8)]
    [InlineData(11)]
    [InlineData(15)]
    public void ACombosKeyPressedTwiceLeavesNoIndicatorBehind(int framesBetween)
    {
        using var desk = new Desk(Desk.Shade);

        desk.Play("press E");
        for (var frame = 1; frame < framesBetween; frame++)
            desk.Game.Frame();
        desk.Play("hold E 0.1\nwait 0.3");

        Assert.Empty(Scene.All<SkillIndicator>());
    }

    [Fact]
    public void TheGrenadeButtonIsCoveredWhenNoneIsLeft()
    {
        using var desk = new Desk();
        var carried = Desk.Hero.owner!.bombs.Sum(grenade => grenade.remained);

        desk.Play($"repeat {carried + 1}\nhold G 0.1\nwait 2\nend");

        Assert.Equal(carried, desk.Casts);
        Assert.True(Page.m_ItemSkillCtrl.SkillLoadingMask.ActiveSelf);
    }

    [Fact]
    public void AFingerHeldStillOpensTheTipsAndCastsNothing()
    {
        using var desk = new Desk();

        desk.Play("hold LeftControl\nmouse MainSkillItem/Joystick\nhold MouseLeft\nwait 4.1");
        Assert.Equal(Desk.Hero.CurrentSkill!.ConfigData!.Name, Page.m_MainSkillCtrl.skillTipsItemRender!.skillName.Text);
        desk.Play("release MouseLeft\nwait 0.3");
        Assert.Equal(0, desk.Casts);

        desk.Play("press MouseLeft\nwait 0.3");
        Assert.Equal((1, 0), (desk.Casts, desk.Shots));

        desk.Play("release LeftControl\nwait 1\nhold PadLT\nwait 4.5");
        Assert.True(Page.m_ItemSkillCtrl.skillTipsItemRender!.skillTipsObj.ActiveSelf, "a controller's button keeps them open");
        desk.Play("release PadLT\nwait 0.3");
        Assert.Equal(1, desk.Casts);
    }
}

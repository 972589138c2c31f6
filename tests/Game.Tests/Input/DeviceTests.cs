namespace Vyr.Tests;

/// <summary>The client's own hardware devices, which the desktop program leaves unbound.</summary>
public sealed class DeviceTests : FighterStage
{
    public DeviceTests()
    {
        string[] axes = [MFIJoystick.MoveRightAxis, MFIJoystick.MoveBackAxis, MFIJoystick.AimRightAxis, MFIJoystick.AimBackAxis];
        foreach (var (index, axis) in axes.Index())
            Input.Define(new(axis, AxisSource.Pad) { PadAxis = index });
        foreach (var (index, button) in MFIJoystick.Buttons.Index())
            Input.DefineButton(button, Key.Button0 + index);
    }

    private static PlayerInputAdapter Adapter => PlayerInputAdapter.GetInstance();

    [Fact]
    public void AControllerCountsFromWhenItIsNoticed()
    {
        InputFeed.PadAxis(Pad.LeftStick + 1, -1);
        InputFeed.PadAxis(Pad.RightStick, 1);
        Run(1.1);
        Assert.False(Local.IsMoving);

        InputFeed.Pads(["pad"]);
        Run(1.1);
        Assert.InRange(Mathx.Angle(Local.MoveDir, Desk.OnScreen(0, 1)), 0, 0.1f);
        Assert.InRange(Mathx.Angle(Local.DestAimDir, Desk.OnScreen(1, 0)), 0, 0.1f);

        var stops = 0;
        Adapter.stopMoving.Add(_ => stops++);
        InputFeed.PadAxis(Pad.LeftStick + 1, 0);
        InputFeed.PadAxis(Pad.RightStick, 0);
        Run(0.1);
        Assert.Equal(1, stops);
        Assert.False(Local.IsMoving);
        Assert.False(Local.IsAiming);
    }

    [Fact]
    public void AControllerCastsAnAimedSkillAlongItsLastWalk()
    {
        InputFeed.Pads(["pad"]);
        InputFeed.PadAxis(Pad.LeftStick, -1);
        Run(1.1);
        InputFeed.PadAxis(Pad.LeftStick, 0);

        // There is no map page here: its button must do no harm.
        Tap(MFIJoystick.MapButton);
        Tap(MFIJoystick.SkillButton);

        Assert.Same(Local.CurrentSkill, Local.CurrentActionSkill);
        Assert.InRange(Mathx.Angle(Local.CurrentSkill!.StartDir, Desk.OnScreen(-1, 0)), 0, 0.1f);
    }

    [Fact]
    public void AKeyboardIsHeardOnlyOnceRegisteredAndThenOnlyOnce()
    {
        var reloads = 0;
        Adapter.reload.Add(() => reloads++);
        var keyboard = Adapter.GetKeyBoardInput();
        foreach (var key in (Key[])[Key.W, Key.S, Key.D])
            InputFeed.Press(key);
        Run(0.1);
        Assert.False(Local.IsMoving);

        Adapter.DisableInput(true);
        Adapter.Register(InputDevice.Keyboard, keyboard);
        Adapter.DisableInput(false);
        InputFeed.Press(Key.R);
        Run(0.1);
        Assert.InRange(Mathx.Angle(Local.MoveDir, Desk.OnScreen(1, 0)), 0, 0.1f);
        Assert.Equal(1, reloads);

        InputFeed.Press(Key.A);
        Run(0.1);
        Assert.False(Local.IsMoving);
    }

    [Fact]
    public void KeysAreNamedByWhatStandsOnThem()
    {
        var sentence = new SceneObject("Sentence", UiRoot.Create().Object).Add<Label>();
        KeyText.Set(sentence, "{Move}, {MainSkill}, {Roll}");
        // A French keyboard.
        InputFeed.Layout(string.Concat(Input.Layout.Select(static key => key switch { 'Q' => 'A', 'A' => 'Q', 'W' => 'Z', 'Z' => 'W', _ => key })));
        Run(0.1);
        Assert.Equal("[FFB826]Z Q S D[-], [FFB826]A[-], [FFB826]Space[-]", sentence.Text);
        Assert.Equal(("ZQSD", "A"), (KeyBindings.Of(BattleCommand.Move).KeyCap, KeyBindings.Of(BattleCommand.MainSkill).KeyCap));
    }

    [Fact]
    public void APadMovesTheAimSticksKnobAndReleasesIt()
    {
        Input.Define(new(PXNJoystick.RightXAxis, AxisSource.Pad) { PadAxis = 6, DeadZone = 0 });
        Input.Define(new(PXNJoystick.RightZAxis, AxisSource.Pad) { PadAxis = 7, DeadZone = 0 });
        Input.Define(new(PXNJoystick.LeftXAxis, AxisSource.Keys));
        Input.Define(new(PXNJoystick.LeftZAxis, AxisSource.Keys));
        var stick = Asset.Instantiate("UIs/Controls/AimStick", UiRoot.Create().Object)!.Get<RightJoystick>()!;
        var pad = Asset.Instantiate("Battle/PXNController", null)!.Get<PXNJoystick>()!;
        pad.rightJoystick = stick;
        var cancels = 0;
        stick.onCancel.Add(_ => cancels++);

        InputFeed.PadAxis(6, 0.05f);
        InputFeed.PadAxis(7, 0.5f);
        InputFeed.Press(Pad.Left);
        Run(0.04);
        Assert.Equal(0, Vector2.Distance(new(0, stick.circleRadius / 2), stick.circling.LocalPosition.AsVector2()), 0.01f);
        Assert.Equal((true, -Vector3.UnitX), (pad.moving, pad.getDir()));

        InputFeed.PadAxis(7, 0.25f);
        InputFeed.Press(Pad.Right);
        Run(0.1);
        Assert.Equal(1, cancels);
        Assert.Equal(Vector3.Zero, stick.circling.LocalPosition);
        Assert.False(pad.moving);
    }

    private static void Tap(string button)
    {
        var key = Key.Button0 + Array.IndexOf(MFIJoystick.Buttons, button);
        InputFeed.Press(key);
        InputFeed.Release(key);
        Run(0.1);
    }
}

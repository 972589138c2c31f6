namespace Showcase.Scenes;

/// <summary>
/// The client's own hardware devices, bound to a real fighter and the on-screen controls. The game leaves them unbound because none of
/// them can fire. Until a key is pressed, a scripted controller stands in for a missing one.
/// </summary>
public sealed class InputDevices : IShowcaseScene
{
    private const int Grenade = 250001, FlashBomb = 250002;

    private const string Legend = """
        Keyboard: W A S D walk, Space rolls, R reloads
        Controller: the sticks walk and aim, A rolls, X reloads, RB casts
        Pad: the right stick moves the aim stick's knob
        """;

    public string About => "the client's own keyboard, controller and pad; the aim gesture; choosing a grenade";

    public void Open()
    {
        BindController();
        var hero = DrillYard.Open();
        foreach (var x in (float[])[-6, 9])
            DrillYard.Solid("Crate", new(x, 0, -3), new(1.6f, 1, 1.6f), "B07C46");
        hero.owner!.SetBombInfo(FlashBomb, carried: 1, remained: 1);
        hero.owner.SetBombInfo(Grenade, carried: 2, remained: 2);
        var adapter = PlayerInputAdapter.GetInstance();
        adapter.DisableInput(true);
        adapter.Register(InputDevice.Keyboard, adapter.GetKeyBoardInput());
        adapter.DisableInput(false);

        Asset.Instantiate("Battle/PXNController", null);
        var page = ShowControls();
        ShowGrenades(hero.owner, page.gameObject!);
        var monitor = new SceneObject("Monitor", page.gameObject) { LocalPosition = new(-640, 350, 0) }.Add<DeviceMonitor>();
        monitor.Knob = page.rightJoystick.circling;
    }

    private static void BindController()
    {
        BindStick(Pad.LeftStick, MFIJoystick.MoveRightAxis, MFIJoystick.MoveBackAxis, isUpPositive: false);
        BindStick(Pad.RightStick, MFIJoystick.AimRightAxis, MFIJoystick.AimBackAxis, isUpPositive: false);
        BindStick(Pad.LeftStick, PXNJoystick.LeftXAxis, PXNJoystick.LeftZAxis, isUpPositive: true);
        BindStick(Pad.RightStick, PXNJoystick.RightXAxis, PXNJoystick.RightZAxis, isUpPositive: true);
        Input.DefineButton(MFIJoystick.RollButton, Pad.A);
        Input.DefineButton(MFIJoystick.ReloadButton, Pad.X);
        Input.DefineButton(MFIJoystick.ChangeWeaponButton, Pad.Y);
        Input.DefineButton(MFIJoystick.SkillButton, Pad.RB);
        // There is neither a map nor a scoreboard here.
        Input.DefineButton(MFIJoystick.MapButton);
        Input.DefineButton(MFIJoystick.StatsButton);
    }

    private static void BindStick(int stick, string horizontal, string vertical, bool isUpPositive)
    {
        Input.Define(new(horizontal, AxisSource.Pad) { PadAxis = stick });
        Input.Define(new(vertical, AxisSource.Pad) { PadAxis = stick + 1, Inverted = isUpPositive });
    }

    private static CUIJoyStickPanel ShowControls()
    {
        var battle = BattleDataMgr.instance!;
        foreach (var effect in battle.resBattleUIEffectConst.battleUIEffect.Values)
            battle.cache!.addNewPoolItem(BaseBattleSceneCache.PrefabEnum.UIEffect, Path.GetFileName(effect), false);
        TemplatePools.Instance.CreateAllPools();
        CUIRoot.InitRoot();
        CUIRoot.instance!.SetTouchEnable(true);
        // After this many aims without a shot, the page shows the gesture.
        Preferences.Set("GuideAimCount", 5);
        return HudStage.Show<CUIJoyStickPanel>();
    }

    private static void ShowGrenades(OtherPlayer player, SceneObject page)
    {
        List<SwitchGrenadeRender> items = [];
        foreach (var grenade in player.bombs)
        {
            var item = Asset.Instantiate("UIs/Controls/GrenadeItem", page)!.Get<SwitchGrenadeRender>()!;
            item.Object.SetLayer(page.Layer);
            item.Object.LocalPosition = new(items.Count * 76 - 38, -320, 0);
            item.data = grenade;
            item.onSelectSignal.Add(chosen =>
            {
                player.CurrentBombEffectId = chosen.BombConfigId;
                foreach (var other in items)
                    other.CommitData();
            });
            items.Add(item);
        }
    }

    /// <summary>Shows the state machine's layers and what the pad reads, and plays the scripted controller.</summary>
    private sealed class DeviceMonitor : Component
    {
        private const float ScriptStartSeconds = 2, RoundSeconds = 6;

        public SceneObject Knob = null!;

        private Label label = null!;
        private bool isScripted;

        protected override void WhenStarted()
        {
            label = Object.Add<Label>();
            label.Pivot = Pivot.TopLeft;
            label.Size = new(700, 200);
            label.FontSize = 18;
            label.Color = UiTheme.DarkText;
            isScripted = Input.PadNames.Count == 0;
            if (isScripted)
                InputFeed.Pads(["Scripted controller"]);
        }

        protected override void EachFrame()
        {
            if (isScripted)
                PlayScript();
            var pad = PXNJoystick.instance!;
            // The pad never presses the stick, which would otherwise keep its knob hidden.
            if (pad.facing)
                Knob.SetActive(true);
            var logic = BattleDataMgr.GetBattleHero()!.agent!.Get<PlayerInputLogic>()!;
            var movement = logic.getCurrentStateIdByType(E_StateType.Movement);
            var weapon = logic.getCurrentStateIdByType(E_StateType.WeaponRelated);
            var action = logic.getCurrentStateIdByType(E_StateType.ActionRelated);
            label.Text = $"{Legend}\n\n{movement} + {weapon} + {action}\nPad: left {pad.getDir():0.0}, right {pad.getRightCtrlDir():0.0}";
        }

        /// <summary>Walks in a circle, and aims outwards during the second half of each round.</summary>
        private void PlayScript()
        {
            isScripted = !Input.AnyWentDown;
            var turn = (Clock.GameTime - ScriptStartSeconds) / RoundSeconds;
            var walk = isScripted && turn > 0 ? new Vector2(MathF.Cos(turn * MathF.Tau), MathF.Sin(turn * MathF.Tau)) : default;
            Tilt(Pad.LeftStick, walk);
            Tilt(Pad.RightStick, turn % 1 > 0.5f ? new(walk.Y, -walk.X) : default);
        }

        private static void Tilt(int stick, Vector2 tilt)
        {
            InputFeed.PadAxis(stick, tilt.X);
            InputFeed.PadAxis(stick + 1, -tilt.Y);
        }
    }
}

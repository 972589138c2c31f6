using Vyr.App;
using Vyr.Battle.Map;
using Vyr.Controls;
using Vyr.Ui;

namespace Vyr.Desktop;

/// <summary>Taps the battle's plain buttons for their keys. Where a button is hidden or covered, its key does nothing.</summary>
internal sealed class ButtonFingers(Commands commands, Situation situation)
{
    private static readonly BattleCommand[] Tapped =
    [
        BattleCommand.Use, BattleCommand.Drop, BattleCommand.Reload, BattleCommand.Talent1, BattleCommand.Talent2, BattleCommand.Map,
        BattleCommand.WatchPrevious, BattleCommand.WatchNext,
    ];

    // Two take turns, so that keys in successive frames are all served.
    private readonly VirtualFinger[] taps = [new(), new()];
    private readonly VirtualFinger scores = new();
    private readonly ChatFinger chat = new(commands, situation);

    /// <summary>Planting, defusing or riding was tapped in this frame.</summary>
    public bool HasUsed { get; private set; }

    private static CUIRoomBombOperatePanel? Bomb => Situation.PageOf<CUIRoomBombOperatePanel>();

    public void Update()
    {
        foreach (var finger in taps)
            finger.Lift();
        HasUsed = false;
        HoldScores();
        if (chat.Update())
            return;
        if (commands.WentDown(BattleCommand.Settings))
            OpenOrCloseWindow();
        else if (commands.WentDown(BattleCommand.Cancel) && Commands.UsesController && situation.IsWindowOpen)
            OpenOrCloseWindow();
        else
            TapButtons();
    }

    private void HoldScores()
    {
        if (!situation.KeysCount || !commands.IsHeld(BattleCommand.Scores))
            scores.Lift();
        else if (!scores.IsDown && !scores.TryPress(Situation.Find<CUIBattleInfo>("Score")))
            scores.TryPress(Situation.Find<CUIBattleInfo>("ResourceScore"));
    }

    private void TapButtons()
    {
        foreach (var command in Tapped)
        {
            if (!commands.WentDown(command) || !Tap(command))
                continue;
            HasUsed = command == BattleCommand.Use;
            return;
        }
    }

    private bool Tap(BattleCommand command) => command switch
    {
        BattleCommand.Use => Tap(Bomb?.explosiveUseBtn) || Tap(Bomb?.pincersUseBtn)
            || Tap(CUIJoyStickPanel.instance?.m_RideMechaBtn.Object),
        BattleCommand.Drop => Tap(Bomb?.explosiveDiscardBtn) || Tap(CUIMechaJoyStickPanel.instance?.m_DiscardMechaBtn.Object),
        BattleCommand.Reload => Tap(Situation.PageOf<CUIWeapon>()?.switchWeaponRender?.Object),
        BattleCommand.Talent1 => Tap(Situation.Find<CUIPlayerInfoPanel>("Talents/Grid/Talent1")),
        BattleCommand.Talent2 => Tap(Situation.Find<CUIPlayerInfoPanel>("Talents/Grid/Talent2")),
        BattleCommand.Map => CloseMap() || Tap(MiniMapCtr.instance?.openWorldmapBtn.Object),
        BattleCommand.WatchPrevious => Tap(Situation.Find<CUIBattleInfo>("Witness/Left")),
        BattleCommand.WatchNext => Tap(Situation.Find<CUIBattleInfo>("Witness/Right")),
        _ => false,
    };

    private bool Tap(SceneObject? button) => taps[Clock.FrameNumber % taps.Length].TryPress(button);

    private bool CloseMap() => Tap(MiniMapCtr.instance?.closeWorldmapBtn.Object);

    /// <summary>Dialogs and the settings close by the phone's back button, which Escape already is.</summary>
    private void OpenOrCloseWindow()
    {
        if (situation.IsWindowOpen ? CloseMap() || chat.Close() : OpenSettings())
        {
            Input.Use(Key.Escape);
        }
        else if (situation.IsWindowOpen && Commands.UsesController)
        {
            GameRoot.Instance?.OnSystemEscapeClick();
        }
    }

    /// <summary>The training camp has a settings button of its own; its exit button leaves at once.</summary>
    private bool OpenSettings() => Situation.PageOf<CUITrainingCampInfo>() != null
        ? Tap(Situation.Find<CUITrainingCampInfo>("Setting/SettingBtn"))
        : Tap(Situation.Find<CUIOperatePanel>("ExitBattle/ExitBattleBtn"));
}

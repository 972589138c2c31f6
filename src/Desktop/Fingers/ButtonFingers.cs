using Vyr.App;
using Vyr.Battle.Map;
using Vyr.Controls;
using Vyr.Ui;

namespace Vyr.Desktop;

/// <summary>Taps the battle's plain buttons for their keys. Where a button is hidden or covered, its key does nothing.</summary>
internal sealed class ButtonFingers(Commands commands, Situation situation)
{
    private const string ChatList = "TeamInfoTips/TeamInfoSelectListPanel";
    private const string ChatInput = ChatList + "/ChatBtnPanel/Keyboard/InputPanel/Input";

    private static readonly BattleCommand[] Tapped =
    [
        BattleCommand.Use, BattleCommand.Drop, BattleCommand.Reload, BattleCommand.Talent1, BattleCommand.Talent2, BattleCommand.Map,
        BattleCommand.WatchPrevious, BattleCommand.WatchNext,
    ];

    // Two take turns, so that keys in successive frames are all served.
    private readonly VirtualFinger[] taps = [new(), new()];
    private readonly VirtualFinger scores = new();

    /// <summary>The chat takes several taps, each in a frame after the one before has had its effect.</summary>
    private ChatStep chatStep;

    private enum ChatStep
    {
        None,
        Opening,
        Closing,
    }

    /// <summary>Planting, defusing or riding was tapped in this frame.</summary>
    public bool HasUsed { get; private set; }

    private VirtualFinger Free => taps[Clock.FrameNumber % taps.Length];

    public void Update()
    {
        var wasTapping = taps[0].IsDown || taps[1].IsDown;
        foreach (var finger in taps)
            finger.Lift();
        HasUsed = false;
        HoldScores();
        if (situation.Hero == null)
            chatStep = ChatStep.None;
        else if (chatStep != ChatStep.None && !wasTapping)
            ContinueChat();
        else if (!situation.KeysCount)
            WatchTyping();
        else if (commands.WentDown(BattleCommand.Settings))
            OpenOrCloseWindow();
        else if (commands.WentDown(BattleCommand.Cancel) && Commands.UsesController && situation.IsWindowOpen)
            OpenOrCloseWindow();
        else if (commands.WentDown(BattleCommand.Chat) && !wasTapping)
            OpenChat();
        else
            TapButtons();
    }

    private void HoldScores()
    {
        if (!situation.KeysCount || !commands.IsHeld(BattleCommand.Scores))
            scores.Lift();
        else if (commands.WentDown(BattleCommand.Scores) && !scores.TryPress(Situation.Find<CUIBattleInfo>("Score")))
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

    private static CUIRoomBombOperatePanel? Bomb => Situation.PageOf<CUIRoomBombOperatePanel>();

    private bool Tap(SceneObject? button) => Free.TryPress(button);

    private bool CloseMap() => Tap(MiniMapCtr.instance?.closeWorldmapBtn.Object);
    private bool CloseChat() => Tap(Situation.Find<CUIOperatePanel>(ChatList));

    /// <summary>Dialogs and the settings close by the phone's back button, which Escape already is.</summary>
    private void OpenOrCloseWindow()
    {
        if (situation.IsWindowOpen ? CloseMap() || CloseChat() : OpenSettings())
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

    private void OpenChat()
    {
        if (Tap(Situation.Find<CUIOperatePanel>(ChatInput)))
            return;
        if (Tap(Situation.Find<CUIOperatePanel>("TeamInfoTips/TeamInfoBtn")))
            chatStep = ChatStep.Opening;
    }

    /// <summary>The input field takes the key first: Enter sends the line, Escape drops it.</summary>
    private void WatchTyping()
    {
        if (InputField.Selected == null || InputField.Selected.Object != Situation.Find<CUIOperatePanel>(ChatInput))
            return;
        if (Input.WentDown(Key.Enter) || Input.WentDown(Key.KeypadEnter) || Input.WentDown(Key.Escape))
            chatStep = ChatStep.Closing;
    }

    private void ContinueChat()
    {
        if (chatStep == ChatStep.Opening)
            Tap(Situation.Find<CUIOperatePanel>(ChatInput));
        else
            CloseChat();
        chatStep = ChatStep.None;
    }
}

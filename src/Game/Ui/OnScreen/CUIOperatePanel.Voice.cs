/*
 * Switches voice chat during a battle and keeps the two buttons, the SDK and the saved settings in
 * step. SetUpVoice finds the room of the player's camp and applies the saved choices; after that,
 * clicks and the settings page go through SpeakerState. Switching on takes several steps:
 * handleSpeakerState asks the platform for the recording permission, handlePermissionResult hands
 * a grant to the SDK together with the room, and setSpeakerState, as the SDK's callback, finally
 * changes the state. Switching off calls setSpeakerState directly. Answers that arrive after Hide
 * are dropped through isListening.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Battle;
using Vyr.Battle.Flow;
using Vyr.Lobby;
using Vyr.Sdk;
using Vyr.Tables;

namespace Vyr.Ui;

// The switches of the voice chat. The speaker comes on only after the permission and the voice room; the microphone follows it.
public sealed partial class CUIOperatePanel
{
    private const string voiceOpenImg = "Main_bg_operates_1", voiceCloseImg = "Main_bg_operates_2";
    private const int RecordAudioRequest = 1005;
    /// <summary>
    /// Result codes in the platform's answer. Another number, such as 2, counts as a refusal after
    /// which the player may be asked again.
    /// </summary>
    private const int Granted = 1, DeniedForGood = 3;

    /// <summary>In the top bar, left of the delay; in a battle of three teams, down the screen's right edge below the ranking.</summary>
    private static readonly Vector3 SwitchRowPosition = new(-172, 0, 0), SwitchColumnPosition = new(80, -276, 0);

    private SceneObject micBtn = null!;
    private SceneObject speakerBtn = null!;
    private bool b_IsOpenMic;
    private bool b_IsOpenSpeaker;

    /// <summary>That of the local player's camp; 0 for none.</summary>
    private int m_VoiceRoomId;

    /// <summary>
    /// The setter redraws the button and saves the value even without a change, because a saved
    /// false must be drawn at set-up too. The SDK is called only on a real change.
    /// </summary>
    public bool MicState
    {
        get => b_IsOpenMic;
        set
        {
            ShowSwitch(micBtn, value);
            if (value != b_IsOpenMic)
                SDKManager.SwitchMic(b_IsOpenMic = value);
            GameSettingManager.openMicState = value;
        }
    }

    /// <summary>
    /// Setting true only starts the request; the getter keeps returning false until setSpeakerState
    /// has run.
    /// </summary>
    public bool SpeakerState
    {
        get => b_IsOpenSpeaker;
        set
        {
            if (value != b_IsOpenSpeaker)
                handleSpeakerState(value);
        }
    }

    private static void ShowSwitch(SceneObject button, bool isOn)
    {
        button.Find("Bg")!.Get<Sprite>()!.SpriteName = isOn ? voiceOpenImg : voiceCloseImg;
        if (isOn)
            Gray.StopGray(button.Find("Icon")!);
        else
            Gray.StartGray(button.Find("Icon")!);
    }

    private static void ArrangeSwitches(Grid grid, bool isColumn)
    {
        grid.Object.LocalPosition = isColumn ? SwitchColumnPosition : SwitchRowPosition;
        grid.PerLine = isColumn ? 1 : 0;
        grid.Reposition();
    }

    /// <param name="room">Null for a battle without team mates.</param>
    private void SetUpVoice(SceneObject go, BattleRoomData? room)
    {
        // Camps count from 1 and the list from 0, so camp 2 reads index 1. A missing list or an
        // index outside it gives 0, which hides the switches.
        m_VoiceRoomId = room?.VoiceRooms?.ElementAtOrDefault((int)room.HeroCamp - 1) ?? 0;
        var canTalk = m_VoiceRoomId > 0 && OutsideKits.Voice != null;
        var group = go.Find("Operate")!;
        group.SetActive(canTalk);
        if (!canTalk)
            return;

        micBtn = group.Find("Grid/Mic")!;
        speakerBtn = group.Find("Grid/Audio")!;
        micBtn.Find("Forbid")!.SetActive(false);
        speakerBtn.Find("Forbid")!.SetActive(false);
        UiEvents.Of(micBtn).Click.Add(onSwitchMic);
        UiEvents.Of(speakerBtn).Click.Add(onSwitchSpeaker);
        SystemSettings.instance.ChangeVoiceState.Add(onsSystemSettingChangeVoiceState);
        ArrangeSwitches(group.Find("Grid")!.Get<Grid>()!, isColumn: room!.MapMode == BattleMode.TeamIOMode);
        MicState = GameSettingManager.openMicState;
        SpeakerState = GameSettingManager.openSpeakerState;
        // A saved true may still be waiting for its answer, so the speaker is drawn as off for
        // now. A saved false changed nothing in the setter and needs this call to be drawn at all.
        if (!b_IsOpenSpeaker)
            setSpeakerState(false);
        SystemSettings.instance.ChangeVoiceVolume.Add(SDKManager.SetSpeakerVolume);
    }

    private void TearDownVoice()
    {
        SystemSettings.instance.ChangeVoiceState.Remove(onsSystemSettingChangeVoiceState);
        SystemSettings.instance.ChangeVoiceVolume.Remove(SDKManager.SetSpeakerVolume);
    }

    private void onSwitchSpeaker(SceneObject go) => SpeakerState = !SpeakerState;

    private void onSwitchMic(SceneObject go)
    {
        // Keeps a click from opening the microphone before the voice room is joined.
        if (b_IsOpenSpeaker)
            MicState = !MicState;
    }

    private void onsSystemSettingChangeVoiceState(bool isOpen) => SpeakerState = isOpen;

    private void handleSpeakerState(bool enable)
    {
        if (!enable)
        {
            setSpeakerState(false);
            return;
        }
        var request = new JObject
        {
            ["reqID"] = RecordAudioRequest,
            ["permissionCode"] = RecordAudioRequest,
            ["strPermission"] = "android.permission.RECORD_AUDIO",
        };
        SDKManager.CallJavaOrOCBridge("ReqPermissionDlg", request.ToString(Formatting.None), handlePermissionResult);
    }

    private void setSpeakerState(bool enable)
    {
        if (!isListening)
            return;
        b_IsOpenSpeaker = enable;
        ShowSwitch(speakerBtn, enable);
        if (b_IsOpenMic != enable)
            MicState = enable;
        GameSettingManager.openSpeakerState = enable;
        // Only switching off needs the SDK here; for true, this method is the callback of the SDK
        // call that opened the room.
        if (!enable)
            SDKManager.SwitchSpeaker(false, 0, null);
    }

    private void handlePermissionResult(string jsonData)
    {
        if (!isListening)
            return;
        int? result;
        try
        {
            var answer = LobbyJson.Parse(jsonData);
            // An answer to another request gives null and changes nothing, while one that cannot
            // be read switches the speaker off.
            result = (int?)answer["permissionCode"] == RecordAudioRequest ? (int?)answer["result"] : null;
        }
        catch (Exception error) when (error is JsonException or FormatException or ArgumentException)
        {
            setSpeakerState(false);
            return;
        }

        if (result == null)
            return;
        if (result == Granted)
            SDKManager.SwitchSpeaker(true, m_VoiceRoomId, setSpeakerState);
        else if (result == DeniedForGood)
            Explain("AndroidPermission_Audio_ForbiddenError", UAndroid.StartAppSettings);
        else
            Explain("AndroidPermission_Audio_NormalError", AskAgain);

        // The platform's own answer goes back as the argument, and the next answer lands in the
        // same handler, so the question can come up repeatedly.
        void AskAgain() => SDKManager.CallJavaOrOCBridge("PopupReqPermission", jsonData, handlePermissionResult);
    }

    private void Explain(string key, Action onOk)
    {
        // Off before the dialog opens, so declining it needs no handler.
        setSpeakerState(false);
        PopupM.ShowBoolDialog(Language.GetValue("AndroidPermission_ExplanationTitle"), Language.GetValue(key), onOk, null);
    }
}

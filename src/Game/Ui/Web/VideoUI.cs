using System.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Tables;

namespace Vyr.Ui;

public enum VideoState { Start = 1, None }
public enum LiveState { Start = 1, Suspend, None }

/// <summary>
/// A small button over every screen that says whether the phone records or broadcasts the game. It follows what the phone reports;
/// its own menu starts nothing.
/// </summary>
public sealed class VideoUI : Component
{
    private const string Idle = "UI_Main_Video_1", Paused = "UI_Main_Video_2", Running = "UI_Main_Video_3";

    public SceneObject bgBox = null!, suspensionBtn = null!, videoPanel = null!, mainPanel = null!, statePanel = null!, timeObj = null!;
    public Sprite btnState = null!;
    public Button liveBtn = null!, videoBtn = null!, functionBtn = null!, stopBtn = null!;
    public Label timeLabel = null!, liveBtnLabel = null!, liveLabel = null!, videoBtnLabel = null!, videoLabel = null!, stateLabel = null!,
        functionBtnLabel = null!, stopBtnLabel = null!;

    private float btnLocalPosX, btnLocalPosY;
    private Routine? counting;

    public static VideoUI? instance { get; private set; }

    public VideoState presentVideoState { get; private set; } = VideoState.None;
    public LiveState presentLiveState { get; private set; } = LiveState.None;

    protected override void WhenCreated()
    {
        if (!instance.IsAlive())
            instance = this;
        OnInit();
    }

    public void OnInit()
    {
        OpenVideoPanel(GameSettingManager.openVideoPanel);
        UiEvents.Of(suspensionBtn).Click.Add(OnVideoClick);
        UiEvents.Of(suspensionBtn).Drag.Set(OnDrag);
        UiEvents.Of(bgBox).Click.Add(OnVideoClick);
        UiEvents.Of(liveBtn.Object).Click.Add(OnLiveStart);
        UiEvents.Of(videoBtn.Object).Click.Add(OnVideoStart);
        UiEvents.Of(functionBtn.Object).Click.Add(OnFunctionClick);
        UiEvents.Of(stopBtn.Object).Click.Add(OnStopClick);
        btnLocalPosX = suspensionBtn.LocalPosition.X;
        btnLocalPosY = suspensionBtn.LocalPosition.Y;
        liveBtnLabel.Text = Language.GetValue("VideoUI_03");
        liveLabel.Text = Language.GetValue("VideoUI_02");
        videoBtnLabel.Text = Language.GetValue("VideoUI_01");
        videoLabel.Text = Language.GetValue("VideoUI_04");
        functionBtnLabel.Text = Language.GetValue("VideoUI_08");
        stopBtnLabel.Text = Language.GetValue("VideoUI_10");
    }

    public void OpenVideoPanel(bool bIsOpen) => suspensionBtn.SetActive(bIsOpen);

    public void ExternalOpenVideoPanel(string cmd, string strBool)
    {
        if (bool.TryParse(strBool, out var isOpen))
            OpenVideoPanel(isOpen);
    }

    public void OnVideoClick(SceneObject ob)
    {
        var opens = !videoPanel.ActiveSelf;
        bgBox.SetActive(opens);
        videoPanel.SetActive(opens);
        if (!opens)
            return;
        var isIdle = presentVideoState == VideoState.None && presentLiveState == LiveState.None;
        mainPanel.SetActive(isIdle);
        statePanel.SetActive(!isIdle);
        if (!isIdle)
            return;
        Gray.SetGray(videoBtn, !GameSettingManager.openVideoFunction);
        Gray.SetGray(liveBtn, !GameSettingManager.openLiveFunction);
    }

    /// <summary>The button is clamped to the screen, or the player could not drag it back.</summary>
    public void OnDrag(SceneObject ob, Vector2 delta)
    {
        delta *= UiRoot.PixelSizeAt(Object);
        var edge = (Object.GetInParents<UiRoot>()?.ScreenSize ?? new(1334, 750)) / 2 - new Vector2(32);
        btnLocalPosX = Math.Clamp(btnLocalPosX + delta.X, -edge.X, edge.X);
        btnLocalPosY = Math.Clamp(btnLocalPosY + delta.Y, -edge.Y, edge.Y);
        suspensionBtn.Position = Object.ToWorld(new(btnLocalPosX, btnLocalPosY, 0));
    }

    public void OnLiveStart(SceneObject ob) => EngineLog.Info("开始直播");
    public void OnVideoStart(SceneObject ob) => EngineLog.Info("开始录屏");
    public void OnStopClick(SceneObject ob) => EngineLog.Info(presentLiveState == LiveState.None ? "停止录屏" : "停止直播");

    public void OnFunctionClick(SceneObject ob)
    {
        if (presentLiveState == LiveState.None)
            return;
        EngineLog.Info(presentLiveState == LiveState.Suspend ? "继续直播" : "暂停直播");
    }

    /// <summary>Handles the phone's report on recording and broadcasting.</summary>
    public void ChangeVideoState(string cmd, string? data)
    {
        if (Read(data) is not { } report || (string?)report["key"] != "ScreenBroadcast")
            return;
        string picture;
        if (report["recordState"] is { } record)
            picture = Record(record.ToString());
        else if (report["broadcastState"] is { } broadcast)
            picture = Broadcast(broadcast.ToString());
        else
            return;
        statePanel.SetActive(false);
        mainPanel.SetActive(true);
        videoPanel.SetActive(false);
        bgBox.SetActive(false);
        btnState.SpriteName = picture;
        btnState.MakePixelPerfect();
    }

    private static JObject? Read(string? data)
    {
        if (string.IsNullOrEmpty(data))
            return null;
        try
        {
            return JToken.Parse(data) as JObject;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private string Record(string state)
    {
        if (state is not ("1" or "2"))
            return Idle;
        var isRunning = state == "1";
        presentVideoState = isRunning ? VideoState.Start : VideoState.None;
        timeObj.SetActive(isRunning);
        functionBtn.Object.SetActive(!isRunning);
        counting?.Stop();
        if (!isRunning)
            return Idle;
        EngineLog.Info("录制视频");
        timeLabel.Text = "00 : 00";
        stateLabel.Text = Language.GetValue("VideoUI_05");
        counting = StartRoutine(VideoTime());
        return Running;
    }

    private string Broadcast(string state)
    {
        var (now, log, function, text, picture) = state switch
        {
            "1" => (LiveState.Start, "直播开始", "VideoUI_08", "VideoUI_06", Running),
            "2" => (LiveState.Suspend, "直播暂停", "VideoUI_09", "VideoUI_07", Paused),
            "3" => (LiveState.None, "直播结束", "", "", Idle),
            _ => (presentLiveState, "", "", "", Idle),
        };
        presentLiveState = now;
        if (log != "")
            EngineLog.Info(log);
        if (text != "")
        {
            functionBtnLabel.Text = Language.GetValue(function);
            stateLabel.Text = Language.GetValue(text);
        }
        return picture;
    }

    public IEnumerator VideoTime()
    {
        for (var seconds = 1; presentVideoState == VideoState.Start; seconds++)
        {
            yield return new WaitSeconds(1);
            timeLabel.Text = $"{seconds / 60 % 60:D2} : {seconds % 60:D2}";
        }
    }

    public static void Destroy() => SceneObject.DestroyNow(instance.OrNull());

    protected override void WhenDestroyed()
    {
        if (instance == this)
            instance = null;
    }
}

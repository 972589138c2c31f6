// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Vyr.App;
using Vyr.Content;
using Vyr.Ui;

namespace Vyr.Sdk;

/// <summary>
/// Screen recording and broadcasting. Android has only the button; the operations at the end exist for scripts and are empty here.
/// </summary>
public static class ReplayKitLiveManager
{
    private const string Screen = "UIs/VideoUI/ui_Video";

    public static bool bIsEnableBroadcast { get; private set; }
    public static bool bIsEnableScreenRecord { get; private set; }

    public static void LoadVideoUI(string _cmd, string _data)
    {
        if (VideoUI.instance.IsAlive())
            return;
        EngineLog.Info("加载录屏界面");
        Asset.Instantiate(Screen, LoadPanel.instance?.Object, dontDestroy: true);
    }

    public static void ClearVideoUI(string _cmd, string _data)
    {
        EngineLog.Info("清除录屏界面");
        SceneObject.Destroy(VideoUI.instance.OrNull()?.Object);
    }

    public static void Init() { }
    public static void Clear() { }
    public static void GetIOSSyetemType(string cmd, string str) { }
    public static void EnableBroadcast(string cmd, string switchNotice) { }
    public static void EnableScreenRecord(string cmd, string switchNotice) { }
    public static void StartBroadcast(string cmd, string switchNotice) { }
    public static void ResumeBroadcast(string cmd, string switchNotice) { }
    public static void PauseBroadcast(string cmd, string switchNotice) { }
    public static void FinishBroadcast(string cmd, string switchNotice) { }
    public static void StartScreenRecord(string cmd, string switchNotice) { }
    public static void StopScreenRecord(string cmd, string switchNotice) { }
    public static void DisplayRecordingContent(string cmd, string switchNotice) { }
}

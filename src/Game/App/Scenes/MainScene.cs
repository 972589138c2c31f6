using System.Collections;
using Vyr.Lobby;
using Vyr.Rendering;

namespace Vyr.App;

public class MainSceneLoader : NScene
{
    public MainSceneCache? cache { get; private set; }

    public override void ShowLoadUI() => LoadPanel.instance?.SetOwner(this);
    public override void CloseLoadUI() => LoadPanel.instance?.EndProgress();

    public override IEnumerator OnLoadCoroutine()
    {
        for (var load = Scene.LoadInBackground("Main"); load.MoveNext();)
            yield return null;
        cache = new();
        for (var steps = cache.Cache(); steps.MoveNext();)
            yield return null;
    }
}

/// <summary>The lobby: music, the scripts that run its pages, and the ping of the battle servers.</summary>
public sealed class MainScene : MainSceneLoader
{
    private const int Music = 10002;

    public override void ShowLoadUI()
    {
        GameRoot.Instance?.popupManager.Clear();
        base.ShowLoadUI();
    }

    public override void OnSceneEnter()
    {
        base.OnSceneEnter();
        UIAudioManager.Instance?.SetUIAudioListenerEnabled(true);
        UIAudioManager.Instance?.PlayBgm(Music, 1, true);
        GameUtil.CallMethod("MainScene.OnSceneEnter");
    }

    public override void OnSceneReady()
    {
        LuaScriptsInitManager.instance?.StartLua();
        GameUtil.CallMethod("MainScene.OnSceneReady");
    }

    public override void CloseLoadUI()
    {
        base.CloseLoadUI();
        GameUtil.CallMethod("MainScene.CloseLoadUI");
        NetController.Instance?.SendMinPingFightServer();
    }

    public override void OnSceneExit(NScene? nextScene)
    {
        base.OnSceneExit(nextScene);
        NetController.Instance?.StopMinPingFightServer();
        GameUtil.CallMethod("MainScene.OnSceneExit");
        cache?.Dispose();
        GameSettings.SetUIGraphicsQuality(false);
        if (UIAudioManager.Instance is not { } sounds)
            return;
        sounds.StopBgm();
        sounds.StopSound();
        if (nextScene is not StartScene)
            sounds.SetUIAudioListenerEnabled(false);
    }

    public void GetModel(string modelPath) { }
}

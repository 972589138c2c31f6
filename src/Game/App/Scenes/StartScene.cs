using System.Collections;
using Vyr.Rendering;

namespace Vyr.App;

public class StartSceneLoader : NScene
{
    public override void ShowLoadUI() => LoadPanel.instance?.SetOwner(this);

    /// <summary>The start-up sequence runs alongside this scene change and keeps using the same bar.</summary>
    public override void CloseLoadUI()
    {
        if (GameRoot.Instance is { isStarting: false })
            LoadPanel.instance?.EndProgress();
    }

    public override IEnumerator OnLoadCoroutine() => Scene.LoadInBackground("Start");
}

/// <summary>The login.</summary>
public sealed class StartScene : StartSceneLoader
{
    public override void OnSceneReady() => UIAudioManager.Instance?.SetUIAudioListenerEnabled(true);

    public override void OnSceneExit(NScene? nextScene)
    {
        LuaScriptsInitManager.instance?.LoadLuaScripts();
        if (UIAudioManager.Instance is not { } sounds)
            return;
        sounds.StopBgm();
        sounds.StopSound();
        if (nextScene is not MainScene)
            sounds.SetUIAudioListenerEnabled(false);
    }
}

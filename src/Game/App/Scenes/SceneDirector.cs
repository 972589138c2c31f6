using System.Collections;
using System.Globalization;
using Vyr.Battle.Actors;
using Vyr.Content;
using Vyr.Tables;
using Vyr.Ui;

namespace Vyr.App;

/// <summary>
/// Runs every scene change in the same order: exit the old scene, pass through an empty engine scene where all content is unloaded, enter
/// the new scene, wait until it is loaded and ready, and only then close the loading screen.
/// </summary>
public sealed class SceneDirector : Component
{
    private const float Entered = 20, Loaded = 90, Ready = 100;

    private Routine? sequence;
    private NScene? changingTo;
    private Action? waiting;

    /// <summary>Percent a second that the bar gains while a scene loads.</summary>
    public float m_SliderProcessSpeed = 25;

    public static SceneDirector? Instance => GameRoot.Instance?.sceneDirector;

    public NScene? curScene { get; private set; }

    /// <summary>True during a scene change; further requests are ignored meanwhile.</summary>
    public bool isHanding { get; set; }

    /// <summary>The next scene during a change, else the current one.</summary>
    public NScene? Destination => isHanding && changingTo.IsAlive() ? changingTo : curScene;

    public Type? curSceneType { get; private set; }
    public Type? lastSceneType { get; private set; }

    public OnVoidHandler<NScene> OnSceneExitHandler { get; } = new();
    public OnVoidHandler<NScene> OnSceneEnterHandler { get; } = new();
    public OnVoidHandler<NScene> OnSceneReadyHandler { get; } = new();

    public void Init() { }

    /// <summary>The new scene; the current one if it is of that class; null during another change.</summary>
    public T? Load<T>() where T : NScene, new() => !isHanding && IsLoaded<T>() ? curScene as T : LoadAnew<T>();

    /// <summary>A new scene even if the current one is of that class; null during another change.</summary>
    public T? LoadAnew<T>() where T : NScene, new()
    {
        if (isHanding)
            return null;
        var scene = Object.Add<T>();
        Begin(scene, LoadHandler(scene, typeof(T)));
        return scene;
    }

    /// <summary>Runs the request now, or after the running scene change. Of several waiting requests only the last runs.</summary>
    public void WhenIdle(Action request)
    {
        waiting = isHanding ? request : null;
        if (!isHanding)
            request();
    }

    /// <summary>Runs a full scene change to the current scene, which stays the same object.</summary>
    public void Reload()
    {
        if (!isHanding && curScene.IsAlive())
            Begin(curScene, LoadHandler(curScene, curSceneType));
    }

    /// <summary>Exits and re-enters the current scene without loading anything or raising events.</summary>
    public void FastReload()
    {
        if (!isHanding && curScene.IsAlive())
            Begin(curScene, FastReloadHandler(curScene, curSceneType));
    }

    public bool IsLoaded<T>() where T : NScene => curScene.IsAlive() && curSceneType == typeof(T);

    public bool IsChangingTo<T>() where T : NScene => isHanding && changingTo is T;

    /// <summary>Adopts the engine scene that the program started in, without loading it.</summary>
    public void ManualSetScene<T>() where T : NScene, new()
    {
        if (curScene.IsAlive() || curSceneType == typeof(T))
            return;
        curScene = Object.Add<T>();
        curScene.isReady = true;
        curScene.isLoaded = true;
        curScene.isLoading = false;
    }

    private void Begin(NScene scene, IEnumerator steps)
    {
        isHanding = true;
        changingTo = scene;
        sequence = StartRoutine(steps);
    }

    private IEnumerator LoadHandler(NScene scene, Type? type)
    {
        ShowLoading(scene);
        if (curScene.OrNull() is { } old)
        {
            OnSceneExitHandler.Raise(old);
            Leave(old, scene);
            lastSceneType = curSceneType;
            if (old != scene)
            {
                SceneObject.DestroyNow(old);
                curScene = null;
            }
        }
        scene.Progress = 5;
        yield return WaitEndOfFrame.Instance;
        yield return WaitEndOfFrame.Instance;

        Scene.Load("Common");
        RaycastHits.WipeShared();
        Asset.UnloadAllAssetBundles();
        Util.ClearMemory();
        yield return null;

        Enter(scene, type);
        OnSceneEnterHandler.Raise(scene);
        Note("============开始加载场景============");
        scene.Progress = Entered;
        Camera.IsWorldHidden = true;
        try
        {
            for (var load = scene.OnLoadCoroutine(); load.MoveNext();)
            {
                if (scene.Progress < Loaded)
                    scene.Progress = Math.Min(scene.Progress + Clock.SmoothFrameTime * m_SliderProcessSpeed, Loaded);
                yield return load.Current;
            }
        }
        finally
        {
            // The loading screen still stands, so the slow first frames of the new world are not seen either.
            Camera.IsWorldHidden = false;
        }
        scene.Progress = Loaded;
        Util.ClearMemory();
        scene.isLoaded = true;
        scene.OnSceneLoaded();
        Note("============结束加载场景============");
        Note("============开始等待网络创建对象============");

        yield return GetReady(scene, 2);
        OnSceneReadyHandler.Raise(scene);
        Note("============网络创建对象结束============");
        scene.Progress = Ready;
        for (var i = 0; i < 3; i++)
            yield return WaitEndOfFrame.Instance;
        scene.CloseLoadUI();
        isHanding = false;
        PopupM.UpdatePopUp();
    }

    private IEnumerator FastReloadHandler(NScene scene, Type? type)
    {
        ShowLoading(scene);
        EngineLog.Info("set ready == " + scene.isReady);
        Leave(scene, scene);
        scene.Progress = 5;
        Util.ClearMemory();
        Enter(scene, type);
        yield return GetReady(scene, 10);
        scene.Progress = Ready;
        yield return new WaitSeconds(0.1f);
        EngineLog.Info("==============Director CloseLoadUI=================");
        scene.CloseLoadUI();
        isHanding = false;
        PopupM.UpdatePopUp();
    }

    private static void ShowLoading(NScene scene)
    {
        scene.Progress = 1;
        scene.isLoaded = false;
        Note($"SCENE  === {scene}");
        scene.ShowLoadUI();
    }

    private static void Leave(NScene old, NScene next)
    {
        // An exception on exit must not trap the player in a scene that is gone anyway.
        try
        {
            old.OnSceneExit(next);
        }
        catch (Exception error)
        {
            EngineLog.Exception(error, $"Leaving {old}");
        }
        old.isLoaded = old.isReady = false;
    }

    private void Enter(NScene scene, Type? type)
    {
        curScene = scene;
        curSceneType = type;
        scene.isReady = false;
        scene.OnSceneEnter();
    }

    /// <summary>The bar creeps on every tenth of a second, however long the scene waits for other players.</summary>
    private static IEnumerator GetReady(NScene scene, float points)
    {
        var last = Clock.RealTime;
        for (var ready = scene.OnSceneReadyCoroutine(); ready.MoveNext();)
        {
            if (Clock.RealTime - last > 0.1f && scene.Progress < Ready)
            {
                scene.Progress = Math.Min(scene.Progress + points, Ready);
                last = Clock.RealTime;
            }
            yield return null;
        }
        scene.OnSceneReady();
        scene.isReady = true;
    }

    protected override void EachFrame()
    {
        if (sequence is not { IsDone: true } ended)
            return;
        sequence = null;
        if (ended.Error != null)
            GiveUp();
        if (waiting != null)
            WhenIdle(waiting);
    }

    /// <summary>The player learns that a scene can't be loaded, and leaves its loading screen for the login or the lobby.</summary>
    private void GiveUp()
    {
        isHanding = false;
        if (PopupM.Instance is not { } popups)
            return;
        popups.Clear();
        var broken = changingTo.OrNull();
        PopupM.ShowOneButtonPopup(Language.GetValue("LoadingError_03"), PopupLevel.Error, () => Abandon(broken));
        if (!popups.HasPopupByLevel(PopupLevel.Error))
            Abandon(broken);
    }

    private void Abandon(NScene? broken)
    {
        try
        {
            broken?.CloseLoadUI();
        }
        catch (Exception error)
        {
            EngineLog.Exception(error, $"Closing {broken}");
        }
        if (broken == null)
            Places.ReturnToLogin();
        else
            broken.OnLoadFailed();
        if (broken != curScene)
            SceneObject.DestroyNow(broken);
    }

    private static void Note(string text) => EngineLog.Info(text + Clock.RealTime.ToString(CultureInfo.InvariantCulture));
}

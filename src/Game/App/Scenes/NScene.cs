using System.Collections;
using Vyr.Lobby;

namespace Vyr.App;

/// <summary>The steps of a scene change, in the order in which the scene director takes them.</summary>
public interface ISceneLoader
{
    /// <summary>0 to 100, for the loading bar.</summary>
    float Progress { get; set; }

    void OnSceneEnter();
    IEnumerator OnLoadCoroutine();
    void OnSceneExit(NScene? nextScene);
    void OnSceneLoaded();
    void OnSceneReady();
    IEnumerator OnSceneReadyCoroutine();
}

/// <summary>
/// A logical scene: the login, the lobby or a kind of battle. The client is always in exactly one. It is a component of the root object
/// from the moment it is chosen until another scene replaces it.
/// </summary>
public abstract class NScene : Component, ISceneLoader
{
    public bool isLoaded { get; set; }
    public bool isLoading { get; set; }
    public bool isReady { get; set; }

    /// <summary>For scenes built from a description: its name, and the root of its objects.</summary>
    public string sceneName { get; set; } = "";

    public virtual float Progress { get; set; }

    public virtual void FastReload() => SceneDirector.Instance?.FastReload();
    public virtual void Reload() => SceneDirector.Instance?.Reload();
    public virtual void ShowLoadUI() { }
    public virtual void CloseLoadUI() { }
    public virtual void OnSceneEnter() { }
    public virtual void OnSceneExit(NScene? nextScene) { }

    public virtual IEnumerator OnLoadCoroutine()
    {
        yield return null;
    }

    public virtual void OnSceneLoaded() { }
    public virtual void OnSceneReady() { }

    public virtual IEnumerator OnSceneReadyCoroutine()
    {
        yield return null;
    }

    /// <summary>Called when the change to this scene threw and the director has abandoned it.</summary>
    public virtual void OnLoadFailed() => NetController.Instance?.ReturnToLoginScene();

    public static void LoadAnew<T>() where T : NScene, new() => SceneDirector.Instance?.LoadAnew<T>();
    public static void WhenIdle(Action request) => SceneDirector.Instance?.WhenIdle(request);
    public static void Load<T>() where T : NScene, new() => SceneDirector.Instance?.Load<T>();
    public static bool IsLoaded<T>() where T : NScene => SceneDirector.Instance?.IsLoaded<T>() == true;
    public static NScene? GetCurrentScene() => SceneDirector.Instance?.curScene;
    public static bool IsHanding() => SceneDirector.Instance?.isHanding == true;

    public static void LoadOneSceneObject(SceneGoInfo info, string scene) => LevelLoader.LoadOneSceneObject(info, scene);
    public static MeshRenderer? GetMeshRendererByName(string objectName, string rendererName) =>
        LevelLoader.GetMeshRendererByName(objectName, rendererName);
}

/*
 * Creates interface objects for scripts and separately keeps a register of their panels. The
 * creating methods find a parent, take an object from the lobby's pool or instantiate it, and hand
 * it to a callback; they register nothing, so AddPanel has to be called for the name-based methods
 * to find a panel. The register's order decides which panel counts as the last one.
 */
using System.Collections;
using Vyr.App;
using Vyr.Content;

namespace Vyr.Ui;

/// <summary>
/// The scripts' panels by name, in the order of their opening. A panel may be destroyed with its scene; its entry is then ignored,
/// and removed at the next lookup.
/// </summary>
public sealed class PanelManager : Component
{
    /// <summary>
    /// Static, so the register is shared by all instances and outlives them, until InitPanel or one
    /// of the destroying methods empties it.
    /// </summary>
    private static readonly OrderedDictionary<string, QuorBehaviour> panels = [];

    private SceneObject? parentObj;

    /// <summary>The off-screen position of preloaded panels.</summary>
    public static Vector3 HidPanelPos { get; set; } = new(2000, 0, 2000);

    /// <summary>
    /// Null unless the current scene is a MainScene; elsewhere each lookup misses, objects are
    /// instantiated instead, and CacheFrame stores nothing.
    /// </summary>
    private static MainSceneCache? Pool => (NScene.GetCurrentScene() as MainScene)?.cache;

    // Making panels

    public void InitParentObj()
    {
        // Looks again once the cached root has died with its scene. The battle's root is only
        // tried when there is no "UI Root".
        if (!parentObj.IsAlive())
            parentObj = Scene.Find("UI Root") ?? Scene.Find("BattleUI Root");
    }

    public void CreatePanel(string path, ScriptFunction? callback) => CreatePanel(path, null, callback, null);

    public void CreatePanel(string path, SceneObject? _parent, ScriptFunction? callback, ScriptFunction? reStartCallback)
    {
        // Without a parent or an instance neither callback runs, so a script gets no word of the
        // failure.
        if (FindParent(path, _parent) is { } parent && Asset.Instantiate(path, parent) is { } panel)
            RunCallbacks(panel, callback, reStartCallback);
    }

    /// <summary>Takes a preloaded panel from the lobby's pool if there is one.</summary>
    public void LoadPanel(string path, SceneObject? _parent, ScriptFunction? callback, ScriptFunction? reStartCallback)
    {
        if (FindParent(path, _parent) is not { } parent)
            return;
        if (Pool?.GetInstanceByPath(path) is not { } panel)
        {
            CreatePanel(path, parent, callback, reStartCallback);
            return;
        }
        panel.SetParent(parent, keepWorld: false);
        // A pooled panel may still carry the layer, transform and inactive state it was stored
        // with, so these are set before the callbacks see it.
        panel.SetLayer(parent.Layer);
        Utils.ResetTransformation(panel);
        panel.SetActive(true);
        RunCallbacks(panel, callback, reStartCallback);
    }

    public void CacheFrame(string _path, SceneObject _obj) => Pool?.CacheObjectByPath(_path, _obj);

    public void CreateModel(string path, SceneObject? parent, ScriptFunction? callback, bool bLocal)
    {
        if (Pool?.GetInstanceByPath(path) is not { } model)
        {
            CreatePanel(path, parent, callback, null);
            return;
        }
        // A pooled model goes under the given parent as it is, and its layer, transform and active
        // state are left alone. Only the fallback above searches for a root when the parent is
        // null.
        model.SetParent(parent, keepWorld: false);
        callback?.Call(model);
    }

    public void GetModelByPath(string path, ScriptFunction? callback)
    {
        if ((Pool?.GetInstanceByPath(path) ?? Asset.Instantiate(path, null)) is { } model)
            callback?.Call(model);
    }

    /// <summary>Forgets the cached root; nothing is destroyed.</summary>
    public void Destroy() => parentObj = null;

    private SceneObject? FindParent(string path, SceneObject? given)
    {
        if (given.IsAlive())
            return given;
        InitParentObj();
        if (parentObj == null)
            EngineLog.Warn(path + "找不到UI根节点");
        return parentObj;
    }

    private static void RunCallbacks(SceneObject panel, ScriptFunction? callback, ScriptFunction? reStartCallback)
    {
        callback?.Call(panel);
        reStartCallback?.Call();
    }

    // The panels by name

    public void AddPanel(string _panelName, QuorBehaviour _QuorBehaviour) => panels.TryAdd(_panelName, _QuorBehaviour);
    public void RemovePanel(string _panelName) => panels.Remove(_panelName);
    public void InitPanel() => panels.Clear();

    public void OpenPanel(string _panelName) => Find(_panelName, logsMissing: true)?.OpenPanel();
    public void ClosePanel(string _panelName) => Find(_panelName, logsMissing: true)?.ClosePanel();

    /// <summary>Destroys the panel's script component; its object stays.</summary>
    public void DestroyPanel(string _panelName)
    {
        if (Find(_panelName, logsMissing: false) is not { } panel)
            return;
        EngineExtends.Destroy(panel);
        panels.Remove(_panelName);
    }

    /// <summary>Opens a panel and moves it to the end of the order.</summary>
    public void ShowExistPanel(string _panelName)
    {
        if (!panels.TryGetValue(_panelName, out var panel) || !panel.IsAlive())
            return;
        // Removed and added again, because assigning to an existing key would keep its place:
        // showing A in A, B, C gives B, C, A.
        panels.Remove(_panelName);
        panels.Add(_panelName, panel);
        panel.OpenPanel();
    }

    public void ShowLastPanel()
    {
        // If the last panel is dead, its entry is removed and nothing opens; the one before it is
        // only reached by another call.
        if (GetLastPanelName() is { } name)
            Find(name, logsMissing: false)?.OpenPanel();
    }

    public string? GetLastPanelName() => panels.Count == 0 ? null : panels.GetAt(panels.Count - 1).Key;
    public bool CheckLastFrameName(string _panelName) => GetLastPanelName() == _panelName;
    /// <summary>
    /// Looks at the name alone, so it can be true for a panel that has been destroyed but not
    /// looked up since.
    /// </summary>
    public bool CheckPanel(string _panelName) => panels.ContainsKey(_panelName);

    /// <summary>True when there is no panel, despite the name: scripts rely on that.</summary>
    public bool CheckHasPanel() => panels.Count == 0;

    public void CloseAllPanel()
    {
        // The entries stay, so closed panels can be opened again by name.
        foreach (var panel in Living())
            panel.ClosePanel();
    }

    public void DestroyAllPanel()
    {
        // Destroys the whole object, unlike DestroyPanel, which removes only the script component.
        foreach (var panel in Living())
            panel.Destroy(panel.Object);
        panels.Clear();
    }

    public void DestroyImmediateAllPanel()
    {
        // Goes through the copy as well, so a panel that removes its own entry while it is
        // destroyed does not disturb the loop.
        foreach (var panel in Living())
            panel.DestroyImmediate(panel.Object);
        panels.Clear();
    }

    // A copy: closing one may open another.
    private static QuorBehaviour[] Living() => [.. panels.Values.Where(panel => panel.IsAlive())];

    private static QuorBehaviour? Find(string name, bool logsMissing)
    {
        if (!panels.TryGetValue(name, out var panel))
        {
            if (logsMissing)
                EngineLog.Info($"没有找到 {name} 该窗口!");
            return null;
        }
        if (panel.IsAlive())
            return panel;
        // A dead panel's entry goes without a message, even when logsMissing is true.
        panels.Remove(name);
        return null;
    }

    /// <summary>Creates a hidden panel from a loaded bundle.</summary>
    public IEnumerator StartCreatePanel(string _path, Bundle _bundle, Action<SceneObject>? _func)
    {
        var template = _bundle.Get<Template>(_path);
        // The template is fetched before the wait and checked after it, so the error and the
        // callback both come at the end of the frame at the earliest.
        yield return WaitEndOfFrame.Instance;
        if (template == null)
        {
            EngineLog.Error(_path + "载入失败！请检查路径是否正确");
            yield break;
        }
        var panel = template.Instantiate(Scene.Find("UI Root"));
        panel.SetLocalPose(HidPanelPos, Quaternion.Identity, Vector3.One);
        panel.Name = panel.Name.Replace("(Clone)", "");
        // Hidden before the callback, which therefore gets an inactive panel, off screen and
        // without "(Clone)" in its name, and has to activate it itself.
        panel.SetActive(false);
        _func?.Invoke(panel);
    }
}

namespace Vyr.App;

/// <summary>
/// Binds an object to the script table of its name, whose "GunsPage.Awake", "GunsPage.OnClick" and so on are its callbacks. A panel whose
/// callback fails is closed, so that no half-built page stays on screen.
/// </summary>
public partial class QuorBehaviour : Component
{
    private static readonly string[] Events =
        ["Awake", "Start", "OnEnable", "OnDisable", "Update", "OnClick", "OnDestroy", "OnLocalize", "OnShow", "OnEnd", "OnFail"];

    private readonly Dictionary<string, string> funcTable = [];
    private bool isFailing;

    /// <summary>Loaded with the panel and unloaded with it.</summary>
    [NotAuthored] public Bundle? bundle;

    public string luaScriptName = "";

    /// <summary>Handed to the script's start function.</summary>
    public List<SceneObject> objects = [];

    public int id { get; private set; }

    public string updateScriptFunName { get; private set; } = "";

    /// <summary>The script's own data for this object, passed to all its functions.</summary>
    public ScriptTable? extItem { get; private set; }

    public bool initialize => GameRoot.luaScriptMgr != null;

    public ScriptTable? GetItem() => extItem;
    public void SetItem(ScriptTable? _item) => extItem = _item;

    public void OnInit(Bundle? _bundle) => bundle = _bundle;

    /// <summary>Event handlers were looked up when the object was created, and don't change with the name.</summary>
    public void SetLuaScriptName(string _strLuaName)
    {
        EngineLog.Info($"{Object.Name}对象调用LUA脚本更改为：{_strLuaName}");
        luaScriptName = _strLuaName;
    }

    public void OpenPanel() => Object.SetActive(true);
    public void ClosePanel() => Object.SetActive(false);

    public Template? GetBundleObject(string name) => bundle.OrNull()?.Get<Template>(name);

    // Events

    public void CallMethod(string func)
    {
        if (FindFunction(func) is not var (host, name))
            return;
        try
        {
            host.CallLuaFunction(name);
        }
        catch (ScriptException error)
        {
            Fail(error);
        }
    }

    public void CallMethod(string func, object? arg1)
    {
        if (FindFunction(func) is not var (host, name))
            return;
        try
        {
            host.CallLuaFunction(name, arg1);
        }
        catch (ScriptException error)
        {
            Fail(error);
        }
    }

    public void CallMethod(string func, object? arg1, object? arg2)
    {
        if (FindFunction(func) is not var (host, name))
            return;
        try
        {
            host.CallLuaFunction(name, arg1, arg2);
        }
        catch (ScriptException error)
        {
            Fail(error);
        }
    }

    public void CallMethod(string func, object? arg1, object? arg2, object? arg3)
    {
        if (FindFunction(func) is not var (host, name))
            return;
        try
        {
            host.CallLuaFunction(name, arg1, arg2, arg3);
        }
        catch (ScriptException error)
        {
            Fail(error);
        }
    }

    private (LuaClient, string)? FindFunction(string func) =>
        GameRoot.luaScriptMgr is { } host && funcTable.TryGetValue(func, out var name) ? (host, name) : null;

    protected void Fail(ScriptException error)
    {
        EngineLog.Exception(error, $"{luaScriptName} on '{Object.Path}'");
        ClosePanel();
        if (isFailing)
            return;
        isFailing = true;
        CallMethod("OnFail");
        isFailing = false;
    }

    protected override void WhenCreated()
    {
        ClearClick();
        id = Object.Id;
        foreach (var name in Events)
            funcTable[name] = $"{luaScriptName}.{name}";
        CallMethod("Awake", Object, extItem);
        updateScriptFunName = luaScriptName + ".Update";
    }

    protected override void WhenStarted() => CallMethod("Start", Object, extItem, objects);
    protected override void WhenEnabled() => CallMethod("OnEnable", Object, extItem);
    protected override void WhenDisabled() => CallMethod("OnDisable", Object, extItem);

    protected override void WhenDestroyed()
    {
        CallMethod("OnDestroy", Object, extItem);
        LetGo();
    }

    protected void LetGo()
    {
        bundle.OrNull()?.Unload(destroyLoaded: true);
        bundle = null;
        RemoveButtons();
    }

    internal void OnClick() => CallMethod("OnClick", Object, extItem);
    internal void OnLocalize() => CallMethod("OnLocalize", Object, extItem);
}

using System.Collections;

namespace Vyr.App;

/// <summary>Holds the four global script functions that receive the lifecycle events of every <see cref="LuaUnit"/>.</summary>
public sealed class LuaScriptMgr : Component
{
    public static LuaScriptMgr? Instance { get; private set; }

    public static ScriptState? lua => LuaClient.GetMainState();

    public ScriptFunction? start { get; private set; }
    public ScriptFunction? onEnable { get; private set; }
    public ScriptFunction? onDisable { get; private set; }
    public ScriptFunction? onDestroy { get; private set; }

    protected override void WhenCreated()
    {
        Instance = this;
        start = Find("Start");
        onEnable = Find("OnEnable");
        onDisable = Find("OnDisable");
        onDestroy = Find("OnDestroy");
        if (start == null || onEnable == null || onDisable == null || onDestroy == null)
            StartRoutine(Search());
    }

    /// <summary>A script that is loaded later may still define them.</summary>
    private IEnumerator Search()
    {
        for (; start == null; start = Find("Start"))
            yield return null;
        for (; onEnable == null; onEnable = Find("OnEnable"))
            yield return null;
        for (; onDisable == null; onDisable = Find("OnDisable"))
            yield return null;
        for (; onDestroy == null; onDestroy = Find("OnDestroy"))
            yield return null;
    }

    private static ScriptFunction? Find(string name) => lua?.FindFunction(name);

    protected override void WhenDestroyed()
    {
        if (Instance == this)
            Instance = null;
    }
}

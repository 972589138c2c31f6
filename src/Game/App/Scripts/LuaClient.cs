using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.App;

/// <summary>
/// The script host. On creation it makes the Lua state, binds the program's classes and runs the start scripts. On destruction it closes
/// the state, which invalidates every function and table reference still held.
/// </summary>
public sealed class LuaClient : Component
{
    /// <summary>The engine scenes, by the build index that scripts use.</summary>
    private static readonly string[] BuiltScenes = ["Start", "Common", "Main"];

    private readonly Action<string> sceneLoaded;
    private ScriptFunction? levelLoaded;

    public LuaClient() => sceneLoaded = OnSceneLoaded;

    /// <summary>The last created host.</summary>
    public static LuaClient? Instance { get; private set; }

    public ScriptState? luaState { get; private set; }
    public ScriptLooper? loop { get; private set; }

    /// <summary>The one Lua state, or null while there is none.</summary>
    public static ScriptState? GetMainState() => Instance.OrNull()?.luaState is { IsClosed: false } state ? state : null;

    protected override void WhenCreated()
    {
        Instance = this;
        var loader = new ScriptLoader { Read = ReadScript };
        ScriptTables.State = luaState = new(loader);
        loader.Patterns.Add(Util.LuaDir() + "?.lua");
        LuaBinder.Bind(luaState);
        try
        {
            RunStartScripts(luaState);
        }
        catch
        {
            // Half-loaded scripts are worse than none: close the state and let the caller handle the error.
            luaState.Dispose();
            throw;
        }
        Scene.Loaded.Add(sceneLoaded);
        Object.Add<LuaScriptMgr>();
    }

    private void RunStartScripts(ScriptState scripts)
    {
        scripts.RunFile("misc/functions.lua");
        scripts.RunFile("misc/engine.lua");
        loop = Object.Add<ScriptLooper>();
        loop.State = scripts;
        scripts.RunFile("System/Global");
        scripts.RunFile("Main.lua");
        levelLoaded = scripts.FindFunction("OnLevelWasLoaded");
        scripts.Call("Main");
    }

    /// <summary>Null makes the loader try its next folder; a file that exists but doesn't decrypt is an error.</summary>
    private static byte[]? ReadScript(string path)
    {
        if (!File.Exists(path))
            return null;
        XXTEA.DecryptFile(path, AppConst.ENCRYPTKEY, out var source, useBuffer: false);
        return source ?? throw new ScriptException($"{path}: the file is damaged or not encrypted with this client's key");
    }

    private void OnSceneLoaded(string scene) => levelLoaded?.Call(Array.IndexOf(BuiltScenes, scene));

    protected override void WhenDestroyed()
    {
        Scene.Loaded.Remove(sceneLoaded);
        levelLoaded?.Dispose();
        SceneObject.DestroyNow(loop);
        luaState?.Dispose();
        if (ScriptTables.State == luaState)
            ScriptTables.State = null;
        if (Instance == this)
            Instance = null;
    }

    // Calls by name, such as "MsgM.CSDispatch". A missing function is silently skipped.

    public void CallLuaFunction(string funName) => luaState?.Call(funName);
    public void CallLuaFunction<T>(string funName, T param) => luaState?.Call(funName, param);
    public void CallLuaFunction<T1, T2>(string funName, T1 param1, T2 param2) => luaState?.Call(funName, param1, param2);
    public void CallLuaFunction<T1, T2, T3>(string funName, T1 param1, T2 param2, T3 param3) =>
        luaState?.Call(funName, param1, param2, param3);
    public void CallLuaFunction<T1, T2, T3, T4>(string funName, T1 param1, T2 param2, T3 param3, T4 param4) =>
        luaState?.Call(funName, param1, param2, param3, param4);

    /// <summary>Everything that the function returns, or null when there is none. Allocates, so not for every frame.</summary>
    public object?[]? CallLuaFunctionWithGC(string funName, params object?[]? param)
    {
        using var function = luaState?.FindFunction(funName);
        return function?.CallForAll(param ?? []);
    }
}

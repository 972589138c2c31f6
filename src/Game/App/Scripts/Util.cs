using Vyr.Lobby;

namespace Vyr.App;

/// <summary>Script services: search paths, load lists, and the full garbage collection between scenes.</summary>
public static class Util
{
    private static readonly List<string> luaPaths = [];

    public static bool isApplePlatform => Device.System is DeviceSystem.IOS or DeviceSystem.MacOS;

    /// <summary>The folder of the downloaded scripts; there is no other.</summary>
    public static string LuaDir() => AppConst.QuorPath + "Lua/";

    /// <summary>The file of a module: "UI.Page" and "UI/Page.lua" are the same.</summary>
    public static string LuaPath(string name)
    {
        if (name.EndsWith(".lua", StringComparison.OrdinalIgnoreCase))
            name = name[..name.LastIndexOf('.')];
        if (luaPaths.Count == 0)
            AddLuaPath(LuaDir());
        return SearchLuaPath(name.Replace('.', '/') + ".lua");
    }

    /// <summary>In the first folder that has it; the last one tried when none does.</summary>
    public static string SearchLuaPath(string fileName)
    {
        var path = fileName;
        foreach (var folder in luaPaths)
        {
            path = folder + fileName;
            if (File.Exists(path))
                break;
        }
        return path;
    }

    public static void AddLuaPath(string path)
    {
        if (!path.EndsWith('/'))
            path += "/";
        if (!luaPaths.Contains(path))
            luaPaths.Add(path);
    }

    public static void RemoveLuaPath(string path) => luaPaths.Remove(path);

    /// <summary>
    /// Loads what a script table lists: modules, and folders whose scripts are all loaded. Without one of the modules nothing works, so
    /// this ends there; a script of a folder that fails costs only its own page.
    /// </summary>
    public static void LoadLuaFiles(string luaTableName)
    {
        if (!LuaClient.Instance.IsAlive())
            return;
        var scripts = LuaClient.GetMainState() ?? throw new ScriptException("The start scripts have failed");
        using var list = scripts.FindTable(luaTableName) ?? throw new ScriptException($"The scripts define no table '{luaTableName}'");
        for (var i = 1; i <= list.Length; i++)
        {
            using var entry = list.Get<ScriptTable>(i);
            if (entry?.Get<string>(1) is not { Length: > 0 } name)
                continue;
            if (!entry.Get<bool>(2))
            {
                scripts.Require(name);
                continue;
            }
            // A folder without scripts isn't installed. Sorted, so that the scripts come in the same order on every disk.
            var folder = LuaDir() + name;
            foreach (var file in (Directory.Exists(folder) ? Directory.GetFiles(folder) : []).Order(StringComparer.Ordinal))
                if (Path.GetExtension(file) == ".lua")
                    TryRequire(scripts, name + Path.GetFileNameWithoutExtension(file));
        }
    }

    private static void TryRequire(ScriptState scripts, string name)
    {
        try
        {
            scripts.Require(name);
        }
        catch (ScriptException error)
        {
            EngineLog.Exception(error, name);
        }
    }

    public static void LogNormal(object str) => Log.Write(LogLevel.DEBUG, str);
    public static void LogWarning(object str) => Log.Write(LogLevel.WARN, str);
    public static void LogError(object str) => Log.Write(LogLevel.ERROR, str);

    /// <summary>Slow: meant for scene changes, after the old scene's bundles were unloaded.</summary>
    public static void ClearMemory()
    {
        LuaClient.GetMainState()?.CollectGarbage();
        // In the background: the music plays on.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    /// <summary>The bindings are generated at run time, so they can't be out of date.</summary>
    public static int CheckRuntimeFile() => 0;

    public static bool CheckEnvironment() => true;
}

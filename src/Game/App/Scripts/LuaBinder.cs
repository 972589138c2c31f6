using System.Diagnostics;
using System.Globalization;
using Vyr.Tables;

namespace Vyr.App;

/// <summary>Binds the types that <see cref="ScriptTypes"/> lists, and no others, into a new Lua state.</summary>
public static class LuaBinder
{
    static LuaBinder()
    {
        ScriptState.AddExtensions(typeof(JsonTokenAccess));
        ScriptState.AddExtensions(typeof(ClientTables));
    }

    public static void Bind(ScriptState L)
    {
        var watch = Stopwatch.StartNew();
        foreach (var (module, name, type, isLazy) in ScriptTypes.List())
            L.Register(module, type, name, isLazy);
        EngineLog.Info(string.Format(CultureInfo.InvariantCulture, "Register lua type cost time: {0}", watch.Elapsed.TotalSeconds));
    }
}

namespace Vyr;

/// <summary>The host of the scripts. There are none yet, and calls by name find nothing.</summary>
public sealed class LuaClient : Component
{
    public static ScriptState? GetMainState() => null;

    public void CallLuaFunction(string funName) { }
}

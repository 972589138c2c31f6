namespace Vyr;

/// <summary>Calls of script functions by name, for everybody who doesn't care whether they exist.</summary>
public static class GameUtil
{
    public static void CallMethod(string func) => GameRoot.luaScriptMgr?.CallLuaFunction(func);
}

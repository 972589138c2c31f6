using Vyr.Lobby;

namespace Vyr.App;

/// <summary>Loads the lobby's scripts when the login is left, and starts them when the lobby is ready.</summary>
public sealed partial class LuaScriptsInitManager : Component
{
    /// <summary>The login is gone when the scripts load, so a failure ends the change to the lobby that follows.</summary>
    private ScriptException? failure;

    public static LuaScriptsInitManager? instance => GameRoot.Instance?.luaScriptInitMgr;

    public void LoadLuaScripts()
    {
        failure = null;
        try
        {
            Util.LoadLuaFiles("LOAD_LUA_NAMES_AND_DIRECTORYS");
        }
        catch (ScriptException error)
        {
            failure = error;
            return;
        }
        EngineLog.Info("________________OnResourceInited_________________________");
        MsgM.AddMsg("EnterGame", null, null, null);
    }

    public void StartLua()
    {
        if (failure != null)
            throw failure;
        GameUtil.CallMethod("GameManager.OnInitOK");
    }
}

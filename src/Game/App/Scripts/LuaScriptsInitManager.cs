using Vyr.Lobby;

namespace Vyr.App;

/// <summary>Loads the lobby's scripts when the login is left, and starts them when the lobby is ready.</summary>
public sealed partial class LuaScriptsInitManager : Component
{
    public static LuaScriptsInitManager? instance => GameRoot.Instance?.luaScriptInitMgr;

    public void LoadLuaScripts()
    {
        Util.LoadLuaFiles("LOAD_LUA_NAMES_AND_DIRECTORYS");
        EngineLog.Info("________________OnResourceInited_________________________");
        MsgM.AddMsg("EnterGame", null, null, null);
    }

    public void StartLua() => GameUtil.CallMethod("GameManager.OnInitOK");
}

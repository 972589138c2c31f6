namespace Showcase.Scenes;

/// <summary>The game's scripts as they run in the lobby, without a login: for pages that are built by eye.</summary>
internal static class GameScripts
{
    public static void Start()
    {
        for (var load = ConfigDataManager.instance.Init(); load.MoveNext();)
        {
        }
        for (var load = Language.Initialize(); load.MoveNext();)
        {
        }
        new SceneObject("Lua Related").Add<LuaClient>();
        Util.LoadLuaFiles("PRE_LOAD_LUA_NAMES_AND_DIRECTORYS");
        Util.LoadLuaFiles("LOAD_LUA_NAMES_AND_DIRECTORYS");
    }

    public static void Run(string source) => LuaClient.GetMainState()?.Run(source, "showcase");
}

using Newtonsoft.Json.Linq;

namespace Vyr.App;

/// <summary>The three ways into a battle: the lobby starts one, a lesson starts one, or one goes on that the player had left.</summary>
public sealed partial class LuaScriptsInitManager
{
    public static void battleStart(string cmd, JObject? para) => EngineLog.Warn("There are no battles yet.");

    public static void newbieBattleStart(string cmd, JObject? para) => EngineLog.Warn("There are no battles yet.");

    public static void JoinAlreadyBeginBattle(uint roomId, string address, int port, uint fightType, string token, int[] voices)
    {
        EngineLog.Warn("There are no battles yet.");
        NScene.Load<MainScene>();
    }
}

using System.Globalization;
using Vyr.Battle.Net;
using Vyr.Content;
using Vyr.Lobby;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.DevTools;

/// <summary>The game's commands in the developer console.</summary>
public sealed class ConsoleCommandRouter : Component
{
    private const int Fortune = 100_000;
    private const int DefaultTriggerOffset = 2;

    private static readonly string TriggerScript = string.Join(
        "\r\n" + new string(' ', 20),
        "local triggerBase = base_data.triggers:queryByKeyOne({0}trigger_id = {1}{2});",
        "local loc = player:GetLocation();",
        "loc.x = loc.x + {3};",
        "loc.y = loc.y + {4};",
        "local st = player:getRoom():AddDynamicTrigger(loc, triggerBase);",
        "local msg = st:GetTriggerInfo();",
        "player:SyncRoom(msg);");

    protected override void WhenStarted()
    {
        if (!DeveloperTools.AreOn)
            return;
        DeveloperConsole.Register("css", createMarkCube);
        DeveloperConsole.Register("showmethemoney", addMoney);
        DeveloperConsole.Register("send", sendServerPackage);
        DeveloperConsole.Register("clear", clearLog);
        DeveloperConsole.Register("closeserver", closeServer);
        DeveloperConsole.Register("gm", sendBattleGmCommand);
        DeveloperConsole.Register("gm_t", sendBattleGMAddTrigger);
        DeveloperConsole.Register("c_mecha", sendChangeHero);
        DeveloperConsole.Register("closeraknet", closeRaknet);
    }

    private static string createMarkCube(string[] words)
    {
        const float Radius = 0.5f;
        if (words.Length < 3)
            return "You Need to input X, Y and Z coordinate!";
        var place = new Vector3(Float(words[0]), Float(words[1]), Float(words[2]));
        var mark = new SceneObject("Sphere") { Position = place, LocalScale = new(0.5f) };
        var collider = mark.Add<SphereCollider>();
        collider.Radius = Radius;
        collider.IsTrigger = true;
        var renderer = mark.Add<MeshRenderer>();
        renderer.Mesh = new(Shapes.Sphere(Radius));
        renderer.SharedMaterial = new(Asset.Load<Material>("Materials/Solid") ?? Material.Missing) { Color = Color.Red };
        return string.Create(CultureInfo.InvariantCulture, $"Create Mark Cube on ({place.X:F1}, {place.Y:F1}, {place.Z:F1})");
    }

    private static string addMoney(string[] words)
    {
        SendToLobby(GmCommand.AddStone, Fortune);
        SendToLobby(GmCommand.AddGold, Fortune);
        return "Now you are rich!";
    }

    private static string sendServerPackage(string[] words)
    {
        if (words.Length == 0)
            throw new ArgumentException("'send' needs the name of a lobby command");
        SendToLobby(words[0], [.. words[1..]]);
        return "Add Money !";
    }

    private static string clearLog(string[] words)
    {
        DeveloperConsole.LogText = "";
        return "clear log";
    }

    private static string closeServer(string[] words)
    {
        NetController.Instance?.CloseConnectWithServer();
        return "Close Room Server";
    }

    private static string sendBattleGmCommand(string[] words) =>
        words.Length == 0 ? "You Need to input scripts!" : SendToRoom(string.Join(' ', words));

    private static string sendBattleGMAddTrigger(string[] words)
    {
        if (words.Length == 0)
            return "You Need to input trigger id!";
        var id = Int(words[0]);
        if (id < 1 || !TriggersCfgMgr.instance.Has(id))
            return "The trigger id you input is invalid!";
        var dx = words.Length is 2 or 3 ? Int(words[1]) : DefaultTriggerOffset;
        var dy = words.Length is 3 ? Int(words[2]) : DefaultTriggerOffset;
        return SendToRoom(string.Format(CultureInfo.InvariantCulture, TriggerScript, "{", id, "}", dx, dy));
    }

    private static string sendChangeHero(string[] words) => "change hero!";

    private static string closeRaknet(string[] words)
    {
        RakNetManager.ForceCloseConnect();
        return "Close Raknet Server";
    }

    // The replies read the same whether or not anything went out, so the log tells when nothing did.

    private static void SendToLobby(string command, params object?[] values)
    {
        if (NetController.Instance is not { isConnected: true })
            EngineLog.Warn($"{command} was not sent: the lobby is not connected");
        NetController.SendPackage(command, values);
    }

    private static string SendToRoom(string script)
    {
        if (!RakNetManager.instance.connectedStatus)
            EngineLog.Warn("The script was not sent: no room is connected");
        RakNetManager.instance.SendServerPackage(new InGMRunScript { script = script });
        return $"send battle gm command succeed:{script}!";
    }

    private static int Int(string word) => int.Parse(word, CultureInfo.InvariantCulture);

    private static float Float(string word) => float.Parse(word, CultureInfo.InvariantCulture);
}

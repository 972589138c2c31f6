using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Lobby;

namespace Vyr.Sdk;

/// <summary>Initialises the install-attribution SDK; placed in the start scene.</summary>
public sealed class AttributionStart : Component
{
    private const string Answers = "AttributionAnswers";

    protected override void WhenStarted()
    {
        AttributionInterface.Clear();
        AttributionInterface.Init();
        // The scene comes back with every return to the login.
        if (OutsideKits.Attribution is { } kit && Scene.Find(Answers) == null)
            kit.Start(Platform.GetKitSettings().attributionKey, isDebugging: true, new(Answers) { SurvivesSceneLoads = true });
    }
}

/// <summary>Analytics events for the attribution SDK. This build reports none, so the event methods are empty.</summary>
public static class AttributionInterface
{
    public static void Init() => MsgM.RegisterDoneHook(Opcode.Login, nameof(AttributionInterface), Login);
    public static void Clear() => MsgM.RemoveDoneHook(Opcode.Login, Login);

    public static void Login(string cmd, JObject? _data) { }
    public static void LevelAchieved(string cmd, string level) { }
    public static void CompleteRegister(string cmd, string registrationMethod) { }
    public static void Test(string revenue, string quantity) => EngineLog.Info("测试");
    public static void GetConversionData() => OutsideKits.Attribution?.LoadConversionData();
}

namespace Vyr.Tests;

/// <summary>The client keeps its services in statics, as a game does. This is the one place that puts them back after a test.</summary>
internal static class StaticState
{
    private static readonly string DataPath = Device.PersistentDataPath;
    private static readonly string PackagedPath = Device.StreamingAssetsPath;
    private static readonly DeviceHardware Hardware = Device.Hardware;
    private static readonly Func<string, byte[]?> LoadPackagedFile = XXTEA.LoadPackagedFile;
    private static readonly string? AuthUrl = Config.authUrl;

    // An explicit constructor makes the fields above read their values now, before any test has changed them.
    static StaticState() { }

    [System.Runtime.CompilerServices.ModuleInitializer]
    internal static void Capture() { }

    /// <summary>Also stops the engine's world.</summary>
    public static void Reset()
    {
        MyCoroutine.StopAllCoroutines();
        Asset.Destroy();
        Host.Stop();

        // After the world: its objects unsubscribe from the account when they go, which would make a new one.
        Model.Destory();
        GuideM.Clear();
        GuideM.ForgetUnsaved();
        BattleRoomDataCtrl.Destroy();
        MsgM.RemoveAllHook();

        Asset.Source = null;
        Assets.LoadMissing = null;
        Language.Forget();
        ConfigDataManager.instance.Clear();
        DeveloperTools.AreOn = false;
        Log.TraceLevel = E_TraceLevel.Error;
        Preferences.Open(null);
        SystemSettings.instance.SettingData = new();
        GameSettings.GraphicsQuality = E_GraphicsQuality.Fantastic;
        GameSettings.FXQuality = E_FXQuality.High;
        GameSettings.ShadowQuality = E_ShadowQuality.Amazing;
        ResetDevice();
        ResetBattle();
    }

    private static void ResetDevice()
    {
        Device.System = DeviceSystem.Android;
        NativeBridge.Bind = _ => null;
        UAndroid.Init();
        Device.PersistentDataPath = DataPath;
        Device.StreamingAssetsPath = PackagedPath;
        Device.Hardware = Hardware;
        Device.Reachability = Reachability.Local;
        XXTEA.LoadPackagedFile = LoadPackagedFile;
        Config.authUrl = AuthUrl;
        OutsideKits.Voice = null;
        Platform.Clear();
    }

    private static void ResetBattle()
    {
        RakNetManager.RoomTime = null;
        RakNetManager.CreateTransport = null;
        Campaign.FixedSeed = null;
        AgentActionFactory.Clear();
        BattleDataMgr.instance?.UnRegMsg();
        BattleDataMgr.instance = null;
        BattleDataMgr.battleRoomData = null;
        BattleDataMgr.mapStatsCharacters.Clear();
        CUIPage.ClearPages();
        CUIPage.ClearNodes();
        ResultUIMgr.ClearData();
    }
}

namespace Vyr.App;

/// <summary>The switches of the settings page. Persistent ones are saved as soon as they change.</summary>
public static class GameSettingManager
{
    public static bool openMusic => Read("music");
    public static bool open3D => Read("3d");
    public static bool openCutscene => Read("cut_scene");

    public static bool openMessagePush
    {
        get => Read("message_push", false);
        set => Write("message_push", value, openMessagePush);
    }

    public static bool openVideoPanel
    {
        get => Read("videoPanelOpen");
        set => Write("videoPanelOpen", value, openVideoPanel);
    }

    public static bool openVideoFunction
    {
        get => Read("videoFunctionOpen");
        set => Write("videoFunctionOpen", value, openVideoFunction);
    }

    public static bool openLiveFunction
    {
        get => Read("LiveFunctionOpen");
        set => Write("LiveFunctionOpen", value, openLiveFunction);
    }

    public static bool openMicState { get; set; }
    public static bool openSpeakerState { get; set; }

    public static int graphicsQuality
    {
        get => (int)GameSettings.GraphicsQuality;
        set => GameSettings.GraphicsQuality = (E_GraphicsQuality)value;
    }

    public static int frameRate
    {
        get => GameSettings.FrameRate;
        set => GameSettings.FrameRate = value;
    }

    public static int specialEffects
    {
        get => (int)GameSettings.FXQuality;
        set => GameSettings.FXQuality = (E_FXQuality)value;
    }

    public static int shadowQuality
    {
        get => (int)GameSettings.ShadowQuality;
        set => GameSettings.ShadowQuality = (E_ShadowQuality)value;
    }

    private static bool Read(string key, bool otherwise = true) => Preferences.GetInt(key, otherwise ? 1 : 0) == 1;

    /// <summary>A default is not stored until the player changes it.</summary>
    private static void Write(string key, bool value, bool old)
    {
        if (value != old)
            Preferences.Set(key, value ? 1 : 0);
    }
}

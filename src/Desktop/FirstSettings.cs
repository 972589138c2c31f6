namespace Vyr.Desktop;

/// <summary>
/// The client begins every new phone at its lowest settings. This one comes with settings that suit the machine; the player's own
/// choice is never touched.
/// </summary>
internal static class FirstSettings
{
    public static void Apply()
    {
        if (Preferences.Has("GraphicsQuality")) return;
        var (graphics, effects, shadows) = GameSettings.Suitable;
        Preferences.Set("FrameRate", 60);
        Preferences.Set("GraphicsQuality", (int)graphics);
        Preferences.Set("FXQuality", (int)effects);
        Preferences.Set("ShadowQuality", (int)shadows);
    }
}

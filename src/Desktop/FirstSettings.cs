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
        var (effects, shadows) = GameWindow.HasGraphicsCard ? (E_FXQuality.High, E_ShadowQuality.Amazing) : (E_FXQuality.Medium, E_ShadowQuality.Middle);
        Preferences.Set("FrameRate", 60);
        Preferences.Set("GraphicsQuality", (int)QualityProfile.Suitable);
        Preferences.Set("FXQuality", (int)effects);
        Preferences.Set("ShadowQuality", (int)shadows);
    }
}

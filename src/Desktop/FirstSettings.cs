using Vyr.App;

namespace Vyr.Desktop;

/// <summary>
/// The client starts a new installation at its lowest quality. This presets what suits the machine; the player's own
/// choice is never touched.
/// </summary>
internal static class FirstSettings
{
    public static void Apply()
    {
        if (Preferences.Has("GraphicsQuality")) return;
        GameSettings.FrameRate = 60;
        GameSettings.ChooseSuitable();
    }
}

using Vyr.App;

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
        GameSettings.FrameRate = 60;
        GameSettings.ChooseSuitable();
    }
}

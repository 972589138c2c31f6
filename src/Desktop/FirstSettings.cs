using Vyr.App;
using Vyr.Servers;
using Vyr.Ui;

namespace Vyr.Desktop;

/// <summary>Presets for a new installation. What is already stored is never touched.</summary>
internal static class FirstSettings
{
    /// <summary>The client starts at its lowest quality; this picks what suits the machine.</summary>
    public static void Apply()
    {
        if (Preferences.Has("GraphicsQuality"))
            return;
        GameSettings.FrameRate = 60;
        GameSettings.ChooseSuitable();
    }

    /// <summary>The login screen prefers the server that was used last. Once the program no longer offers it, nobody could sign in.</summary>
    public static void ForgetOldServer()
    {
        const string choice = "serverSelectUrl";
        if (Platform.GetURL() is { } urls && !urls.serverList.Contains(Preferences.GetText(choice)))
            Preferences.Delete(choice);
    }

    /// <summary>A guest login names no device, so without a record of its own a second player would take over the first one's.</summary>
    public static void ProvideOwnGuest()
    {
        const string method = nameof(LoginUI.LoginMethod.Guest);
        if (LoginRecordStore.Read(method) != null)
            return;
        // No password: one that can't be read back, as from a slow keyring, would lock the player out.
        LoginRecordStore.Write(method, LocalServers.GuestPrefix + Machine.InstallationId, "");
    }
}

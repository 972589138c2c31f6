using Vyr.App;
using Vyr.Servers;
using Vyr.Tables;
using Vyr.Ui;

namespace Vyr.Desktop;

/// <summary>Presets for a new installation. What is already stored is never touched.</summary>
internal static class FirstSettings
{
    /// <summary>The client starts in English and at its lowest quality; this picks what suits the player and the machine.</summary>
    /// <param name="isScripted">Scripts find their way by English labels.</param>
    public static void Apply(bool isScripted)
    {
        if (Preferences.Has("GraphicsQuality"))
            return;
        if (!isScripted)
            SystemSettings.instance.SystemLanguage = (int)FindLanguage(Environment.GetEnvironmentVariable);
        GameSettings.FrameRate = 0;
        GameSettings.ChooseSuitable();
    }

    /// <summary>The system's language: the first of the player's list that the game speaks, or else his locale's.</summary>
    public static Language.E_LanguageId FindLanguage(Func<string, string?> variable)
    {
        string[] codes = ["zh", "en", "th", "vi", "id"];
        string[] locales = ["LC_ALL", "LC_MESSAGES", "LANG"];
        var locale = locales.Select(variable).FirstOrDefault(static value => !string.IsNullOrEmpty(value));
        var known = $"{variable("LANGUAGE")}:{locale}".Split(':')
            .Select(name => Array.IndexOf(codes, name.Split('_', '.', '@')[0]))
            .Where(static id => id >= 0);
        return (Language.E_LanguageId)known.FirstOrDefault(Language.DefaultLanguageId);
    }

    /// <summary>
    /// A guest login names no device. The first player's guest has no name; a second player needs one, or he would take over the first one's.
    /// The same folder may serve both, as when somebody looks into a backup and then restores it.
    /// </summary>
    public static void ChooseGuest(bool isSecondPlayer)
    {
        const string method = nameof(LoginUI.LoginMethod.Guest);
        var known = LoginRecordStore.Read(method)?.Account ?? "";
        var isNamed = known.StartsWith(LocalServers.GuestPrefix, StringComparison.Ordinal);
        // The settings may have been lost meanwhile. If this record is lost next, they must lead to the same guest.
        if (isNamed)
            Machine.InstallationId = known[LocalServers.GuestPrefix.Length..];
        // No password: one that can't be read back, as from a slow keyring, would lock the player out.
        var own = isSecondPlayer ? LocalServers.GuestPrefix + Machine.InstallationId : "";
        if (known != own && (isNamed || known == ""))
            LoginRecordStore.Write(method, own, "");
    }
}

using Vyr.App;

namespace Vyr.Tables;

/// <summary>
/// Every text that the player reads, by key, in the current language. A look-up never fails: it gives a text that says
/// what is wrong. English is part of the program, so texts exist before any content is loaded.
/// </summary>
public static partial class Language
{
    public const int DefaultLanguageId = (int)E_LanguageId.English;

    private static Dictionary<int, Dictionary<string, string>>? m_LanguageConfig;

    public enum E_LanguageId
    {
        Chinese,
        English,
        Thai,
        Vietnamese,
        Indonesian,
        MAX_COUNT,
    }

    /// <summary>Set once all languages went through loading; look-ups work earlier.</summary>
    public static bool IsInitialized { get; set; }

    /// <summary>Where the player's choice comes from; read at every look-up, so a switch shows at once.</summary>
    public static Func<int> CurrentLanguageId { get; set; } = () => SystemSettings.instance.SystemLanguage;

    public static string GetValue(string? key)
    {
        if (m_LanguageConfig == null)
            return "Language Not Initialized!";
        var id = CurrentLanguageId();
        if (id < 0)
        {
            Log.Write(LogLevel.ERROR, "Current Language id setting error, value: {0}!", id);
            return "Language Id Error";
        }
        if (string.IsNullOrEmpty(key))
            return "Language Key empty";
        if (!m_LanguageConfig.TryGetValue(id, out var texts))
        {
            Log.Write(LogLevel.ERROR, "Language id setting error, value: {0}!", id);
            m_LanguageConfig.TryGetValue(DefaultLanguageId, out texts);
        }
        return texts != null && texts.TryGetValue(key, out var text) ? text : $"Language Id {id} does not contain key {key}!";
    }

    /// <summary>As at the beginning of the program.</summary>
    internal static void Forget()
    {
        m_LanguageConfig = null;
        IsInitialized = false;
    }

    /// <summary>Fills one language's texts anew.</summary>
    internal static void AddTexts(int id, IEnumerable<(string? Key, string? Text)> rows)
    {
        m_LanguageConfig ??= [];
        if (m_LanguageConfig.TryGetValue(id, out var texts))
            texts.Clear();
        else
            m_LanguageConfig[id] = texts = [];
        foreach (var (key, text) in rows)
        {
            if (key == null)
                Log.Write(LogLevel.ERROR, "language id {0} package has a row without a key!", id);
            else if (!texts.TryAdd(key, text ?? ""))
                Log.Write(LogLevel.ERROR, "language id {0} package exist duplicate language key {1}!", id, key);
        }
    }
}

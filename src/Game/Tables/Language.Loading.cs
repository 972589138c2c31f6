using System.Collections;
using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Content;

namespace Vyr.Tables;

/// <summary>Where the texts come from: those of the start out of the program itself, then all out of the content.</summary>
public static partial class Language
{
    /// <summary>The content's update already has to speak to the player.</summary>
    public static void LoadLanguageBeforeAB()
    {
        for (var id = 0; id < (int)E_LanguageId.MAX_COUNT; id++)
        {
            if (Assets.TryFind<TextAsset>("language_" + id) is { Text.Length: > 0 } texts)
                addLanguageText(texts, id);
            else if (id == DefaultLanguageId)
                Log.Write(LogLevel.ERROR, "Cant load language id {0} package under Resources path!", id);
        }
    }

    /// <summary>One language a frame. A second run reads them all again.</summary>
    public static IEnumerator Initialize()
    {
        if (IsInitialized)
            yield return null;
        m_LanguageConfig ??= [];
        var document = ConfigDataManager.instance.JsonRawData;
        if (Config.isUseNetConfig && document == null)
            yield break;
        for (var id = 0; id < (int)E_LanguageId.MAX_COUNT; id++)
        {
            if (!Load(id, Config.isUseNetConfig ? document : null))
                Log.Write(LogLevel.ERROR, "Cant load language id {0} package!", id);
            else
                yield return WaitEndOfFrame.Instance;
        }
        IsInitialized = true;
    }

    private static bool Load(int id, JObject? document)
    {
        if (document != null)
        {
            if (document["language_" + id] is not { } rows)
                return false;
            addLanguageJson(rows, id);
            return true;
        }
        if (Asset.Load<TextAsset>("language/language_" + id) is not { Text.Length: > 0 } texts)
            return false;
        addLanguageText(texts, id);
        return true;
    }

    internal static void addLanguageText(TextAsset texts, int id)
    {
        var table = new TabFile(texts.Name, texts.Text);
        AddTexts(id, Rows());

        IEnumerable<(string?, string?)> Rows()
        {
            while (table.Next())
                yield return (table.Get<string>("id"), table.Get<string>("lang"));
        }
    }

    internal static void addLanguageJson(JToken rows, int id) =>
        AddTexts(id, rows.ParseList.Select(row => (row["id"]?.AsString, row["lang"]?.AsString)));

    /// <summary>The short code of the current language, or else of English.</summary>
    public static string GetLangShortName()
    {
        var languages = LanguageConfigCfgMgr.instance.ItemTable.Values;
        var id = CurrentLanguageId();
        var row = languages.FirstOrDefault(one => one.Value == id) ?? languages.FirstOrDefault(one => one.Value == DefaultLanguageId);
        return row?.Shortname ?? "en";
    }
}

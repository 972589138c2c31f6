using System.Globalization;
using System.Text.Json;

namespace Engine;

/// <summary>Persistent key-value settings, kept in one JSON file that is replaced atomically.</summary>
public static class Preferences
{
    private static SortedDictionary<string, string> values = new(StringComparer.Ordinal);
    private static string? file;
    private static bool changed;

    /// <summary>The file is there, but can't be read at the moment. It isn't replaced before it was.</summary>
    private static bool isUnread;

    /// <summary>Loads a file and makes it the target of <see cref="Save"/>. With null, settings stay in memory.</summary>
    [NotForScripts]
    public static void Open(string? file)
    {
        Preferences.file = file;
        values = new(StringComparer.Ordinal);
        changed = false;
        isUnread = file != null && File.Exists(file);
        if (isUnread)
            Read();
    }

    /// <summary>What the file holds counts, whatever was set before it could be read.</summary>
    private static void Read()
    {
        try
        {
            foreach (var (key, value) in JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(file!)) ?? [])
                values[key] = value;
            isUnread = false;
        }
        catch (JsonException error)
        {
            EngineLog.Error($"The settings in '{file}' are damaged and are reset: {error.Message}");
            isUnread = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.Error($"The settings in '{file}' can't be read at the moment: {error.Message}");
        }
    }

    public static bool Has(string key) => values.ContainsKey(key);

    public static string GetText(string key, string otherwise = "") => values.GetValueOrDefault(key, otherwise);

    public static int GetInt(string key, int otherwise = 0) =>
        values.TryGetValue(key, out var text) && int.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public static float GetFloat(string key, float otherwise = 0) =>
        values.TryGetValue(key, out var text) && float.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public static void Set(string key, string value)
    {
        if (values.TryGetValue(key, out var old) && old == value)
            return;
        values[key] = value;
        changed = true;
    }

    public static void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));
    public static void Set(string key, float value) => Set(key, value.ToString("R", CultureInfo.InvariantCulture));

    public static void Delete(string key) => changed |= values.Remove(key);

    public static void DeleteAll()
    {
        changed |= values.Count > 0;
        values.Clear();
    }

    /// <summary>
    /// The host saves on exit; call this after a change that must survive a crash. False when the file can't be written: the changes wait
    /// for the next call.
    /// </summary>
    public static bool Save()
    {
        if (file == null || !changed)
            return true;
        if (isUnread)
            Read();
        if (isUnread)
            return false;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
            File.WriteAllBytes(file + ".new", JsonSerializer.SerializeToUtf8Bytes(values));
            File.Move(file + ".new", file, overwrite: true);
            changed = false;
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.Error($"The settings can't be written to '{file}': {error.Message}");
            return false;
        }
    }
}

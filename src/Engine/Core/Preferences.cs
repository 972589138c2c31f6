using System.Globalization;
using System.Text.Json;

namespace Engine;

/// <summary>Small settings that outlive the program, in one file that is replaced as a whole.</summary>
public static class Preferences
{
    private static SortedDictionary<string, string> _values = new(StringComparer.Ordinal);
    private static string? _file;
    private static bool _changed;

    /// <summary>Reads a file; from then on <see cref="Save"/> writes to it. Without one, settings last as long as the program.</summary>
    [NotForScripts]
    public static void Open(string? file)
    {
        _file = file;
        _values = new(StringComparer.Ordinal);
        _changed = false;
        if (file == null || !File.Exists(file))
            return;
        try
        {
            _values = new(JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(file)) ?? [], StringComparer.Ordinal);
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            EngineLog.Error($"The settings in '{file}' can't be read and start anew: {error.Message}");
        }
    }

    public static bool Has(string key) => _values.ContainsKey(key);

    public static string GetText(string key, string otherwise = "") => _values.GetValueOrDefault(key, otherwise);

    public static int GetInt(string key, int otherwise = 0) =>
        _values.TryGetValue(key, out var text) && int.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public static float GetFloat(string key, float otherwise = 0) =>
        _values.TryGetValue(key, out var text) && float.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public static void Set(string key, string value)
    {
        if (_values.TryGetValue(key, out var old) && old == value)
            return;
        _values[key] = value;
        _changed = true;
    }

    public static void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));
    public static void Set(string key, float value) => Set(key, value.ToString("R", CultureInfo.InvariantCulture));

    public static void Delete(string key) => _changed |= _values.Remove(key);

    public static void DeleteAll()
    {
        _changed |= _values.Count > 0;
        _values.Clear();
    }

    /// <summary>The host saves when the program ends; call it after something that must not be lost.</summary>
    public static void Save()
    {
        if (_file == null || !_changed)
            return;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(_file))!);
            File.WriteAllBytes(_file + ".new", JsonSerializer.SerializeToUtf8Bytes(_values));
            File.Move(_file + ".new", _file, overwrite: true);
            _changed = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.Error($"The settings can't be written to '{_file}': {error.Message}");
        }
    }
}

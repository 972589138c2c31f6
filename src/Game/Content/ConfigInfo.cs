// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Text;

namespace Vyr.Content;

/// <summary>Settings as lines of key=value. Lines that start with # or hold a second = are ignored.</summary>
public sealed class ConfigInfo
{
    private readonly OrderedDictionary<string, object?> mConfigs = [];

    public ConfigInfo() { }

    public ConfigInfo(string content)
    {
        foreach (var line in content.Split('\r', '\n'))
        {
            if (line.AsSpan().Trim() is "" or ['#', ..])
                continue;
            if (line.Split('=', StringSplitOptions.TrimEntries) is [{ Length: > 0 } key, var value])
                Add(key, value);
        }
    }

    public string? version => Get<string>("version");

    public IDictionary<string, object?> configs => mConfigs;

    public void Add(string k, object? v) => mConfigs[k] = v;

    /// <summary>Values parsed from a file are always strings.</summary>
    public T? Get<T>(string k) => mConfigs.TryGetValue(k, out var value) ? (T?)value : default;

    public void Serialize(Stream stream) => stream.Write(Encoding.UTF8.GetBytes(GetSerializeString()));

    public void Serialize(TextWriter writer) => writer.Write(GetSerializeString());

    public string GetSerializeString() => string.Concat(mConfigs.Select(entry => $"{entry.Key}={Log.ObjectToString(entry.Value)}\r\n"));

    public static string[] Explode(string path, string seperator) => path.Split(seperator.ToCharArray());
}

// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Content;

/// <summary>The key-value settings that the whole client shares.</summary>
public static class GlobalConfig
{
    private static ConfigInfo mConfig = new();

    public static string? version => mConfig.version;

    public static void Create(string content) => mConfig = new ConfigInfo(content);
    public static void Add(string k, object? v) => mConfig.Add(k, v);
    public static T? Get<T>(string k) => mConfig.Get<T>(k);
    public static void Serialize(Stream stream) => mConfig.Serialize(stream);
    public static void Serialize(TextWriter writer) => mConfig.Serialize(writer);
    public static string GetSerializeString() => mConfig.GetSerializeString();
}

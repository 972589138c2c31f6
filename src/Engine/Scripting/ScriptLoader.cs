namespace Engine;

/// <summary>Finds a script's file by name through search patterns, and reads it through the host, which may have to decrypt it.</summary>
public sealed class ScriptLoader
{
    /// <summary>Tried in order; "?" stands for the name. A new state puts the script library's own patterns in front.</summary>
    public List<string> Patterns { get; } = [];

    /// <summary>Gives the source text in a file, or null when there is no such file.</summary>
    public Func<string, byte[]?> Read { get; set; } = static path => File.Exists(path) ? File.ReadAllBytes(path) : null;

    /// <summary>A rooted name is used as it is; any other goes through the patterns.</summary>
    internal byte[]? Find(string name, out string shortName)
    {
        if (Path.IsPathRooted(name))
        {
            shortName = name.EndsWith(".lua", StringComparison.Ordinal) ? name : name + ".lua";
            return Read(shortName);
        }
        if (name.EndsWith(".lua", StringComparison.Ordinal))
            name = name[..^4];
        shortName = name + ".lua";
        foreach (var pattern in Patterns)
        {
            if (Read(pattern.Replace("?", name)) is { } source)
                return source;
        }
        return null;
    }
}

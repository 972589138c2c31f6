namespace Engine;

/// <summary>Resolves a module name through search patterns, and reads the file through a delegate that may decrypt it.</summary>
public sealed class ScriptLoader
{
    /// <summary>Tried in order; "?" stands for the name. A new state prepends Lua's own package.path.</summary>
    public List<string> Patterns { get; } = [];

    /// <summary>Returns a file's source, or null if there is no such file.</summary>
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

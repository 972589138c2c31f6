using System.Reflection;

namespace Engine;

/// <summary>
/// Shaders and materials embedded in the engine and in the game that uses it, so that both can draw before any bundle is loaded. Bundles may
/// override them, and development builds hot-reload them.
/// </summary>
public static class BuiltInShaders
{
    private static readonly List<Assembly> Homes = [typeof(BuiltInShaders).Assembly];
    private static readonly List<FileSystemWatcher> Watchers = [];

    internal static IEnumerable<string> Names =>
        Homes.SelectMany(home => home.GetManifestResourceNames()).Where(name => name.EndsWith(".glsl")).Select(name => name[..^5]);

    /// <summary>Adds the shaders and materials that are embedded in a game's assembly.</summary>
    public static void Add(Assembly home) => Homes.Add(home);

    internal static EngineObject? Find(Type type, string path)
    {
        var ending = type == typeof(Shader) ? ".glsl" : type == typeof(Material) ? ".mat" : null;
        var home = Homes.Find(home => home.GetManifestResourceInfo(path + ending) != null);
        if (ending == null || home?.GetManifestResourceStream(path + ending) is not { } stream)
            return null;
        using var reader = new StreamReader(stream);
        var text = reader.ReadToEnd();
        return type == typeof(Shader) ? new Shader(path, text) : Material.Read(path, text);
    }

    /// <summary>Hot-reloads what lies in a folder's "Shaders", with every shader that includes a changed file.</summary>
    public static void Watch(string folder)
    {
        FileSystemWatcher watcher = new(Path.Combine(folder, "Shaders"), "*.glsl")
        {
            IncludeSubdirectories = true,
            NotifyFilter = NotifyFilters.LastWrite | NotifyFilters.FileName,
        };
        watcher.Changed += (_, change) => Changed(folder, change.FullPath);
        watcher.Created += (_, change) => Changed(folder, change.FullPath);
        watcher.Renamed += (_, change) => Changed(folder, change.FullPath);
        watcher.EnableRaisingEvents = true;
        Watchers.Add(watcher);
    }

    private static void Changed(string folder, string file) => MainThread.Post(() =>
    {
        var path = Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/');
        if (Assets.TryFind<Shader>(path) is not { } shader)
            return;
        try
        {
            shader.Reload(File.ReadAllText(file));
            Shader.RecompileUsersOf(path["Shaders/".Length..]);
            EngineLog.Info($"Took over {path}");
        }
        catch (IOException)
        {
            // The editor is still writing; its last write raises another change.
        }
    });
}

using System.Reflection;

namespace Engine;

/// <summary>
/// Shaders and materials embedded in the engine's assembly, so that it can draw before any bundle is loaded. Bundles may override them, and
/// development builds hot-reload them.
/// </summary>
public static class BuiltInShaders
{
    private static readonly Assembly Home = typeof(BuiltInShaders).Assembly;
    private static FileSystemWatcher? watcher;

    internal static IEnumerable<string> Names =>
        Home.GetManifestResourceNames().Where(name => name.EndsWith(".glsl")).Select(name => name[..^5]);

    internal static EngineObject? Find(Type type, string path)
    {
        var ending = type == typeof(Shader) ? ".glsl" : type == typeof(Material) ? ".mat" : null;
        if (ending == null || Home.GetManifestResourceStream(path + ending) is not { } stream)
            return null;
        using var reader = new StreamReader(stream);
        var text = reader.ReadToEnd();
        return type == typeof(Shader) ? new Shader(path, text) : Material.Read(path, text);
    }

    /// <summary>Hot-reloads the shaders of a content folder, with every shader that includes a changed file.</summary>
    public static void Watch(string contentFolder)
    {
        watcher?.Dispose();
        watcher = new(Path.Combine(contentFolder, "Shaders"), "*.glsl")
        {
            IncludeSubdirectories = true,
            NotifyFilter = NotifyFilters.LastWrite | NotifyFilters.FileName,
        };
        watcher.Changed += (_, change) => Changed(contentFolder, change.FullPath);
        watcher.Created += (_, change) => Changed(contentFolder, change.FullPath);
        watcher.Renamed += (_, change) => Changed(contentFolder, change.FullPath);
        watcher.EnableRaisingEvents = true;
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

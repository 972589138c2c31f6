[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Engine.Tests;

/// <summary>An empty world for each test, and the log lines that it wrote. The engine's world is one per process.</summary>
public abstract class World : IDisposable
{
    private readonly (int Width, int Height) screen = (Screen.Width, Screen.Height);

    static World() => BuiltInShaders.Add(typeof(World).Assembly);

    protected World()
    {
        EngineLog.Written += Listen;
        Host.Start();
        ComponentNames.Add(typeof(World).Assembly);
    }

    protected List<string> Log { get; } = [];
    protected IEnumerable<string> Errors => Log.Where(line => line.StartsWith("Error"));

    /// <summary>Runs frames of 20 ms, each with one physics step.</summary>
    protected static void Frames(int count = 1, double seconds = 0.02)
    {
        for (var i = 0; i < count; i++)
            Host.Frame(seconds);
    }

    public void Dispose()
    {
        Host.Stop();
        (Screen.Width, Screen.Height) = screen;
        EngineLog.Written -= Listen;
        GC.SuppressFinalize(this);
    }

    private void Listen(LogKind kind, string text) => Log.Add($"{kind}: {text}");
}

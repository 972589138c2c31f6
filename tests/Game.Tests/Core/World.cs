namespace Vyr.Tests;

/// <summary>An empty world for one test, with a clock of its own.</summary>
public sealed class World : IDisposable
{
    public World() => Host.Start();

    public void Dispose() => StaticState.Reset();

    /// <summary>The root object's services can't start without the built-in settings.</summary>
    public static void AddUrls()
    {
        Platform.Clear();
        Assets.Add("Urls", new TextAsset("Urls", File.ReadAllText(SourceTree.Content + "/Builtin/Urls.json")));
    }

    public static void Run(int frames, double seconds = 0.1)
    {
        for (var i = 0; i < frames; i++)
            Host.Frame(seconds);
    }
}

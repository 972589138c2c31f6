using System.Diagnostics;

namespace Showcase.Benchmarks;

/// <summary>The game itself, from its start to the login screen: once as a new installation, once as players start it every day.</summary>
public sealed class StartUp : IBenchmark
{
    private const string Program = "src/Desktop/bin/Release/net10.0/Vyr.Desktop.dll";
    private const string LastStep = "[init]@显示登录界面耗时";
    private static readonly TimeSpan Longest = TimeSpan.FromMinutes(2);

    public IEnumerable<string> Run()
    {
        if (!File.Exists(Program))
            return ["The game isn't built yet: ./play does it."];
        var data = Directory.CreateTempSubdirectory("vyr-start-").FullName;
        try
        {
            return [.. Start("First start", data), .. Start("Every other start", data)];
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    private static IEnumerable<string> Start(string title, string data)
    {
        var watch = Stopwatch.StartNew();
        using var game = Process.Start(
            new ProcessStartInfo(Environment.ProcessPath!, [Program, "--own-servers", "--data", data]) { RedirectStandardOutput = true })!;
        using var patience = new Timer(_ => game.Kill(), null, Longest, Timeout.InfiniteTimeSpan);
        var steps = new List<string>();
        TimeSpan? opened = null, ready = null;
        while (ready == null && game.StandardOutput.ReadLine() is { } line)
        {
            if (line.StartsWith("Window open", StringComparison.Ordinal))
                opened = watch.Elapsed;
            else if (line.StartsWith("[init]", StringComparison.Ordinal))
                steps.Add("  " + line);
            if (line.StartsWith(LastStep, StringComparison.Ordinal))
                ready = watch.Elapsed;
        }
        game.Kill();
        game.WaitForExit();
        var result = ready == null
            ? "never came to the login screen"
            : $"login screen {(ready - opened)?.TotalSeconds:0.0} s after the window, {ready?.TotalSeconds:0.0} s after the start";
        return [$"{title}: {result}", .. steps];
    }
}

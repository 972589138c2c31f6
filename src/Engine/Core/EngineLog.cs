namespace Engine;

public enum LogKind { Info, Warning, Error }

/// <summary>
/// The engine's own log: unfiltered, one line per event, on the console and for whoever listens.
/// Games put their own levels on top.
/// </summary>
public static class EngineLog
{
    private static readonly Lock Gate = new();

    /// <summary>Raised on the thread that writes.</summary>
    public static event Action<LogKind, string>? Written;

    /// <summary>Off in tests that expect errors and in the benchmark.</summary>
    public static bool ToConsole { get; set; } = true;

    public static void Info(string text) => Write(LogKind.Info, text);
    public static void Warn(string text) => Write(LogKind.Warning, text);
    public static void Error(string text) => Write(LogKind.Error, text);

    /// <summary>An exception that ended a callback: who owned it, and where it came from.</summary>
    public static void Exception(Exception error, string owner) => Write(LogKind.Error, $"{owner}: {error}");

    private static void Write(LogKind kind, string text)
    {
        if (ToConsole)
        {
            lock (Gate)
            {
                var output = kind == LogKind.Error ? Console.Error : Console.Out;
                output.WriteLine(kind == LogKind.Info ? text : $"[{kind}] {text}");
            }
        }
        Written?.Invoke(kind, text);
    }
}

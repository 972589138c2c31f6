namespace Engine;

public enum LogKind { Info, Warning, Error }

/// <summary>The engine's log: unfiltered, one line per event, to the console and to listeners. Games add their own levels on top.</summary>
public static class EngineLog
{
    private static readonly Lock Gate = new();

    /// <summary>Raised on the thread that writes.</summary>
    public static event Action<LogKind, string>? Written;

    /// <summary>Turned off by tests and benchmarks.</summary>
    public static bool ToConsole { get; set; } = true;

    /// <summary>Lines of a lower kind reach only the listeners.</summary>
    public static LogKind ConsoleLevel { get; set; } = LogKind.Info;

    public static void Info(string text) => Write(LogKind.Info, text);
    public static void Warn(string text) => Write(LogKind.Warning, text);
    public static void Error(string text) => Write(LogKind.Error, text);

    /// <summary>Logs an exception from a callback, with the name of its owner.</summary>
    public static void Exception(Exception error, string owner) => Write(LogKind.Error, $"{owner}: {error}");

    private static void Write(LogKind kind, string text)
    {
        if (ToConsole && kind >= ConsoleLevel)
            Print(kind == LogKind.Error ? Console.Error : Console.Out, kind == LogKind.Info ? text : $"[{kind}] {text}");
        try
        {
            Written?.Invoke(kind, text);
        }
        catch (Exception error)
        {
            // Whoever logs can't help it, and another line would reach the same listener.
            Print(Console.Error, $"[Error] A listener of the log failed: {error.Message}");
        }
    }

    private static void Print(TextWriter output, string line)
    {
        lock (Gate)
        {
            try
            {
                output.WriteLine(line);
            }
            catch (IOException) { } // it goes to a file, and the disk is full
        }
    }
}

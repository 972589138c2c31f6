using System.Globalization;

namespace Vyr;

/// <summary>
/// The game's levelled log. Release builds let only errors through, so other code may log freely. It also keeps the last network lines,
/// which several threads add to, and a few temporary notes.
/// </summary>
public static class Log
{
    public const int MAX_NET_LOGS = 20480;
    public const int MAX_TEMP_LOG = 10;

    /// <summary>In characters; the rest of a longer message is not kept.</summary>
    private const int LongestNetLine = 1000;

    private static readonly Queue<string> NetLogs = new();
    private static readonly List<string> TempLog = [];
    private static readonly Lock TraceLock = new();

    public static E_TraceLevel TraceLevel { get; set; } = E_TraceLevel.Error;

    public static string strLogFilePath { get; private set; } = "";

    /// <summary>The in-game console; it receives every message that passes the trace level.</summary>
    public static event Action<string>? ConsoleLog;

    /// <summary>Sets the log file's path and deletes the last run's file.</summary>
    public static void Init(string folder)
    {
        strLogFilePath = folder + "/log.txt";
        File.Delete(strLogFilePath);
    }

    /// <summary>Without arguments the text is not formatted: foreign texts may hold braces.</summary>
    public static void Write(LogLevel level, string format, params object?[] args)
    {
        if (Passes(level))
            DoLog(level, Format(format, args));
    }

    public static void Write(string format, params object?[] args) => Write(LogLevel.DEBUG, format, args);

    public static void Write(LogLevel level, object message) => DoLog(level, message);

    public static void Write(object message) => DoLog(LogLevel.DEBUG, message);

    public static void DoLog(LogLevel level, object message)
    {
        if (!Passes(level))
            return;
        var text = ObjectToString(message);
        switch (level)
        {
            case LogLevel.ERROR: EngineLog.Error(text); break;
            case LogLevel.WARN: EngineLog.Warn(text); break;
            case LogLevel.INFO or LogLevel.DEBUG: EngineLog.Info(text); break;
        }
        ConsoleLog?.Invoke(text);
    }

    public static void AddNetLog(string text)
    {
        var line = text.Length > LongestNetLine ? $"{LongTime()} {text.AsSpan(0, LongestNetLine)}…" : $"{LongTime()} {text}";
        if (TraceLevel == E_TraceLevel.All)
            EngineLog.Info(line);
        lock (NetLogs)
        {
            NetLogs.Enqueue(line);
            if (NetLogs.Count > MAX_NET_LOGS)
                NetLogs.Dequeue();
        }
    }

    public static string GetNetLog()
    {
        string[] lines;
        lock (NetLogs)
            lines = [.. NetLogs];
        return string.Join("\r\n", lines);
    }

    public static void AddTempLog(params object?[] args)
    {
        TempLog.Add(string.Join(",", args.Select(ObjectToString)));
        if (TempLog.Count > MAX_TEMP_LOG)
            TempLog.RemoveAt(0);
    }

    public static List<string> GetTempLog() => TempLog;

    public static void RemoveTempLog(string text) => TempLog.Remove(text);

    public static void ClearTempLog() => TempLog.Clear();

    public static string ObjectToString(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    /// <summary>Straight to standard output, whatever the trace level.</summary>
    public static void LogMsg(string text, int _ = 0)
    {
        lock (TraceLock)
            Console.WriteLine($"{LongTime()}: LOGMSG[{Environment.CurrentManagedThreadId}]: {text}");
    }

    public static bool Passes(LogLevel level) => ((int)level & (int)TraceLevel) >= 1;

    private static string Format(string format, object?[] args) =>
        args.Length == 0 ? format : string.Format(CultureInfo.InvariantCulture, format, args);

    private static string LongTime() => DateTime.Now.ToString("HH:mm:ss", CultureInfo.InvariantCulture);
}

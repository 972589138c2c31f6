namespace Vyr.Desktop;

/// <summary>Writes the run's log to a file that a player can send in.</summary>
internal sealed class LogFile : IDisposable
{
    private readonly Lock gate = new();
    private readonly StreamWriter? file;

    public LogFile()
    {
        Log.Init();
        try
        {
            file = new(Log.strLogFilePath) { AutoFlush = true };
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warn($"There will be no log file: {error.Message}");
            return;
        }
        EngineLog.Written += Write;
        AppDomain.CurrentDomain.UnhandledException += WriteLast;
    }

    private void WriteLast(object sender, UnhandledExceptionEventArgs end) =>
        Write(LogKind.Error, $"The program ends here: {end.ExceptionObject}");

    private void Write(LogKind kind, string text)
    {
        lock (gate) file!.WriteLine($"{DateTime.Now:HH:mm:ss.fff} {(kind == LogKind.Info ? "" : $"[{kind}] ")}{text}");
    }

    public void Dispose()
    {
        EngineLog.Written -= Write;
        AppDomain.CurrentDomain.UnhandledException -= WriteLast;
        lock (gate) file?.Dispose();
    }
}

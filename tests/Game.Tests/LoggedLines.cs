namespace Vyr.Tests;

/// <summary>Collects what the game logs at error level, and keeps it off the console.</summary>
public sealed class LoggedLines : List<string>, IDisposable
{
    private readonly bool _toConsole = EngineLog.ToConsole;

    public LoggedLines()
    {
        EngineLog.ToConsole = false;
        Log.ConsoleLog += Add;
    }

    public void Dispose()
    {
        Log.ConsoleLog -= Add;
        EngineLog.ToConsole = _toConsole;
    }
}

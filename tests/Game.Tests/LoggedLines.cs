namespace Vyr.Tests;

/// <summary>Collects what the game logs at error level, and keeps it off the console.</summary>
public sealed class LoggedLines : List<string>, IDisposable
{
    public LoggedLines()
    {
        Log.ConsoleLog += Add;
    }

    public void Dispose()
    {
        Log.ConsoleLog -= Add;
    }
}

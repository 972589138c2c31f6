namespace Vyr.Tests;

public class LogTests
{
    [Theory]
    [InlineData(E_TraceLevel.Error, LogLevel.WARN, false, null)]
    [InlineData(E_TraceLevel.Error, LogLevel.ERROR, true, LogKind.Error)]
    [InlineData(E_TraceLevel.Warn, LogLevel.WARN, true, LogKind.Warning)]
    [InlineData(E_TraceLevel.Warn, LogLevel.ERROR | LogLevel.WARN, true, null)]
    [InlineData(E_TraceLevel.All, LogLevel.DEBUG, true, LogKind.Info)]
    [Logs("no package 3")]
    public void TheTraceLevelDecidesWhereAMessageGoes(E_TraceLevel trace, LogLevel level, bool console, LogKind? engine)
    {
        var (seen, kinds) = (new List<string>(), new List<LogKind>());
        void OnConsole(string text) => seen.Add(text);
        void OnEngine(LogKind kind, string text) => kinds.Add(kind);
        Log.ConsoleLog += OnConsole;
        EngineLog.Written += OnEngine;
        Log.TraceLevel = trace;
        try
        {
            Log.Write(level, "no package {0}!", 3);
        }
        finally
        {
            Log.TraceLevel = E_TraceLevel.Error;
            Log.ConsoleLog -= OnConsole;
            EngineLog.Written -= OnEngine;
        }
        Assert.Equal(console ? ["no package 3!"] : [], seen);
        Assert.Equal(engine, kinds.Count == 0 ? null : kinds.Single());
    }

    [Fact]
    [Logs("no spliter %}")]
    public void ACompleteTextMayHoldBraces() => Log.Write(LogLevel.ERROR, "no spliter %}!");

    [Fact]
    public void JournalsKeepTheirLastEntries()
    {
        for (var i = 0; i <= Log.MAX_NET_LOGS; i++)
            Log.AddNetLog($"line {i}");
        var lines = Log.GetNetLog().Split("\r\n");
        Assert.Equal(Log.MAX_NET_LOGS, lines.Length);
        Assert.EndsWith(" line 1", lines[0]);

        Log.ClearTempLog();
        for (var i = 0; i <= Log.MAX_TEMP_LOG; i++)
            Log.AddTempLog("x", i);
        Assert.Equal(("x,1", "x,10"), (Log.GetTempLog()[0], Log.GetTempLog()[^1]));
    }
}

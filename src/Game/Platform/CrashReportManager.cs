namespace Vyr.Sdk;

/// <summary>Starts the reporter of crashes.</summary>
public static class CrashReportManager
{
    private const string ApplicationId = "5f7c1e3a6b";

    public static void Init()
    {
        if (OutsideKits.Crashes is not { } reporter) return;
        reporter.Start(ApplicationId, "Android", "1.0", "XXX", 1);
        EngineLog.Info(nameof(CrashReportManager) + " 初始化完成");
    }
}

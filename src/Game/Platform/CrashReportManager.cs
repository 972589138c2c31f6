using Vyr.App;

namespace Vyr.Sdk;

/// <summary>Starts the crash reporter.</summary>
public static class CrashReportManager
{
    public static void Init()
    {
        if (OutsideKits.Crashes is not { } reporter)
            return;
        reporter.Start(Platform.GetKitSettings().crashAppId, "Android", "1.0", "XXX", 1);
        EngineLog.Info(nameof(CrashReportManager) + " 初始化完成");
    }
}

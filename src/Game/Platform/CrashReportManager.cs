namespace Vyr;

/// <summary>Reports of crashes. Nobody collects them for this build.</summary>
public static class CrashReportManager
{
    public static void Init() { }
}

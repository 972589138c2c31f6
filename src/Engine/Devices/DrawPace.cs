using Raylib_cs;

namespace Engine;

/// <summary>Decides which frames of a running game are drawn. All others run in full, the network included.</summary>
internal struct DrawPace
{
    public const int UnseenFramesPerSecond = 60;

    private const double IdleSeconds = 0.1, MonitorSeconds = 2;
    private const int UsualRate = 60;

    private double nextIdle, nextMonitor;
    private int monitorRate;

    public bool IsDue(double now, bool isMinimised, bool isIdle)
    {
        if (isMinimised || isIdle && now < nextIdle)
            return false;
        nextIdle = now + IdleSeconds;
        return true;
    }

    /// <summary>Frames per second that the loop may reach now.</summary>
    public double Limit(double now, bool isDrawing)
    {
        // The window may have been moved to another monitor. Asking takes too long for every frame.
        if (now >= nextMonitor)
        {
            nextMonitor = now + MonitorSeconds;
            monitorRate = Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor());
        }
        var limit = Limit(GameWindow.MostFramesPerSecond, monitorRate > 0 ? monitorRate : UsualRate);
        return isDrawing ? limit : Math.Min(limit, UnseenFramesPerSecond);
    }

    /// <summary>
    /// The monitor itself sets its pace, or every other frame would last longer. The limit a little above is for drivers that don't wait for it.
    /// </summary>
    internal static double Limit(int most, int monitorRate) => most > 0 && most < monitorRate ? most : 1.1 * monitorRate;
}

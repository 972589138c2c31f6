using static SDL.SDL3;

namespace Engine;

/// <summary>Decides which frames of a running game are drawn. All others run in full, the network included.</summary>
internal unsafe struct DrawPace
{
    public const int UnseenFramesPerSecond = 60;

    private const double IdleSeconds = 0.1;
    private const int UsualRate = 60;

    private double nextIdle;

    public bool IsDue(double now, bool isMinimised, bool isIdle)
    {
        if (isMinimised || isIdle && now < nextIdle)
            return false;
        nextIdle = now + IdleSeconds;
        return true;
    }

    /// <summary>Frames per second that the loop may reach now.</summary>
    public static double Limit(bool isDrawing)
    {
        // The window may have been moved to another monitor.
        var monitor = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(DesktopWindow.Handle));
        var limit = Limit(GameWindow.MostFramesPerSecond, monitor != null && monitor->refresh_rate > 0 ? monitor->refresh_rate : UsualRate);
        return isDrawing ? limit : Math.Min(limit, UnseenFramesPerSecond);
    }

    /// <summary>
    /// The monitor itself sets its pace, or every other frame would last longer. The limit a little above is for drivers that don't wait for it.
    /// </summary>
    internal static double Limit(int most, double monitorRate) => most > 0 && most < monitorRate ? most : 1.1 * monitorRate;
}

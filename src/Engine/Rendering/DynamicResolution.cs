namespace Engine;

/// <summary>
/// Where the processor draws, the world's picture gets as many points as there is time for: all of them in a quiet lobby, fewer in a
/// crowded fight.
/// </summary>
internal static class DynamicResolution
{
    private const float Step = 0.125f;
    private const double Aim = 1 / 30.0, Spare = 0.65;
    private const int Window = 20, LongestWait = 2400;

    private static float less;
    private static double sum;
    private static int frames, wait = Window, untilMore;

    /// <summary>Points of the picture for each point of the screen, along one side.</summary>
    public static float Resolution => Math.Clamp(Quality.Resolution - less, Math.Min(Quality.LeastResolution, Quality.Resolution), 1);

    /// <summary>After each frame that a player sees.</summary>
    public static void Settle(double seconds)
    {
        if (!Gpu.IsSoftware)
            return;
        untilMore--;
        sum += seconds;
        if (++frames < Window)
            return;
        var mean = sum / frames;
        sum = 0;
        frames = 0;
        if (mean > Aim && Resolution > Quality.LeastResolution)
        {
            less += Step;
            // Who has to come back at once should not try again soon: the change shows.
            wait = untilMore > -2 * Window ? Math.Min(wait * 2, LongestWait) : Window * 3;
            untilMore = wait;
        }
        else if (mean < Aim * Spare && less > 0 && untilMore <= 0)
        {
            less -= Step;
            untilMore = 0;
        }
    }
}

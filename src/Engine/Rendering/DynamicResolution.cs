namespace Engine;

/// <summary>
/// Where the processor draws, the world's picture gets as many points as there is time for: all of them in a quiet lobby, fewer in a crowded fight.
/// </summary>
internal static class DynamicResolution
{
    private const float Step = 0.125f;
    private const double Aim = 1 / 30.0, Spare = 0.65;
    private const int Window = 20, LongestWait = 2400;

    private static float _less;
    private static double _sum;
    private static int _frames, _wait = Window, _untilMore;

    /// <summary>Points of the picture for each point of the screen, along one side.</summary>
    public static float Resolution => Math.Clamp(Quality.Resolution - _less, Math.Min(Quality.LeastResolution, Quality.Resolution), 1);

    /// <summary>After each frame that a player sees.</summary>
    public static void Settle(double seconds)
    {
        if (!Gpu.IsSoftware)
            return;
        _untilMore--;
        _sum += seconds;
        if (++_frames < Window)
            return;
        var mean = _sum / _frames;
        (_sum, _frames) = (0, 0);
        if (mean > Aim && Resolution > Quality.LeastResolution)
        {
            _less += Step;
            // Who has to come back at once should not try again soon: the change shows.
            _wait = _untilMore > -2 * Window ? Math.Min(_wait * 2, LongestWait) : Window * 3;
            _untilMore = _wait;
        }
        else if (mean < Aim * Spare && _less > 0 && _untilMore <= 0)
        {
            _less -= Step;
            _untilMore = 0;
        }
    }
}

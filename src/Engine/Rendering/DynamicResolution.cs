namespace Engine;

/// <summary>
/// Where the processor draws, the world's picture gets as many points as there is time for: all of them in a quiet lobby, fewer in a
/// crowded fight.
/// </summary>
internal static class DynamicResolution
{
    private const float Step = 0.125f;
    private const double BudgetSeconds = 1 / 30.0, HeadroomRatio = 0.65;
    private const int WindowFrames = 20, MaxBackoffFrames = 2400;

    private static float reduction;
    private static double sum;
    private static int frames, backoff = WindowFrames, framesUntilRaise;

    /// <summary>Points of the picture for each point of the screen, along one side.</summary>
    public static float RenderScale => Math.Clamp(Quality.RenderScale - reduction, Math.Min(Quality.MinRenderScale, Quality.RenderScale), 1);

    /// <summary>After each frame that a player sees.</summary>
    public static void RecordFrame(double seconds)
    {
        if (!Gpu.IsSoftware)
            return;
        framesUntilRaise--;
        sum += seconds;
        if (++frames < WindowFrames)
            return;
        var mean = sum / frames;
        sum = 0;
        frames = 0;
        if (mean > BudgetSeconds && RenderScale > Quality.MinRenderScale)
        {
            reduction += Step;
            // Who has to come back at once should not try again soon: the change shows.
            backoff = framesUntilRaise > -2 * WindowFrames ? Math.Min(backoff * 2, MaxBackoffFrames) : WindowFrames * 3;
            framesUntilRaise = backoff;
        }
        else if (mean < BudgetSeconds * HeadroomRatio && reduction > 0 && framesUntilRaise <= 0)
        {
            reduction -= Step;
            framesUntilRaise = 0;
        }
    }
}

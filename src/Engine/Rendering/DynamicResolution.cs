namespace Engine;

/// <summary>On a software renderer, lowers the 3D resolution until the frame fits its budget.</summary>
internal static class DynamicResolution
{
    private const float Step = 0.125f;
    private const double BudgetSeconds = 1 / 30.0, HeadroomRatio = 0.65;
    private const int WindowFrames = 20, MaxBackoffFrames = 2400;

    private static float reduction;
    private static double sum;
    private static int frames, backoff = WindowFrames, framesUntilRaise;

    /// <summary>The 3D resolution as a fraction of the screen's, per axis.</summary>
    public static float RenderScale =>
        Math.Clamp(Quality.RenderScale - reduction, Math.Min(Quality.MinRenderScale, Quality.RenderScale), 1);

    /// <summary>Called with the duration of each presented frame.</summary>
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
            // Back off exponentially if the last increase failed at once: every change of scale is visible.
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

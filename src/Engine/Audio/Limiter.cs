namespace Engine;

/// <summary>
/// A look-ahead limiter: it delays the mix by one block, so that the gain has ramped down before a peak arrives and nothing clips.
/// </summary>
internal sealed class Limiter
{
    private const float Ceiling = 0.97f;

    // The share of the gain reduction that is released in each block.
    private const float Release = 0.01f;

    private readonly Vector2[] delayed = new Vector2[Mixer.BlockLength];
    private float gain = 1, limit = 1;

    /// <summary>Takes a block and outputs the one before it. Returns the output's peak.</summary>
    public float Run(ReadOnlySpan<Vector2> next, Span<Vector2> result)
    {
        var nextLimit = Math.Min(Ceiling / Math.Max(Peak(next), 1e-6f), 1);
        var gain = Math.Min(Math.Min(limit, nextLimit), this.gain + (1 - this.gain) * Release);
        var change = (gain - this.gain) / result.Length;
        for (var i = 0; i < result.Length; i++)
            result[i] = delayed[i] * (this.gain + change * i);
        next.CopyTo(delayed);
        this.gain = gain;
        limit = nextLimit;
        return Peak(result);
    }

    private static float Peak(ReadOnlySpan<Vector2> block)
    {
        var peak = Vector2.Zero;
        foreach (var frame in block)
            peak = Vector2.Max(peak, Vector2.Abs(frame));
        return Math.Max(peak.X, peak.Y);
    }
}

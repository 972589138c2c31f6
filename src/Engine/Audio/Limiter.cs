namespace Engine;

/// <summary>
/// Turns the sum down where it would be too loud. It looks one block ahead, so that the gain is down before the peak comes:
/// a gentle move in place of a cut-off wave.
/// </summary>
internal sealed class Limiter
{
    private const float Ceiling = 0.97f, Recovery = 0.01f;

    private readonly Vector2[] waiting = new Vector2[Mixer.BlockLength];
    private float gain = 1, fits = 1;

    /// <summary>Takes a block and gives the one before it. Returns the loudest sample given.</summary>
    public float Run(ReadOnlySpan<Vector2> next, Span<Vector2> result)
    {
        var nextFits = Math.Min(Ceiling / Math.Max(Peak(next), 1e-6f), 1);
        var gain = Math.Min(Math.Min(fits, nextFits), this.gain + (1 - this.gain) * Recovery);
        var change = (gain - this.gain) / result.Length;
        for (var i = 0; i < result.Length; i++)
            result[i] = waiting[i] * (this.gain + change * i);
        next.CopyTo(waiting);
        this.gain = gain;
        fits = nextFits;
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

namespace Engine;

/// <summary>
/// Baked ambient light at sample points, as L2 spherical harmonics: 9 coefficients each for red, green and blue. Objects without a lightmap
/// interpolate the nearby probes.
/// </summary>
public static class LightProbes
{
    private static readonly Vector4[] None = new Vector4[9];
    private static Vector3[] positions = [];
    private static Vector4[] light = [];
    private static readonly Vector4[] Blended = new Vector4[9];

    public static int Count => positions.Length;

    public static void Set(IReadOnlyList<Vector3> positions, IReadOnlyList<float[]> coefficients)
    {
        if (positions.Count != coefficients.Count || coefficients.Any(c => c.Length != 27))
            throw new ArgumentException("each probe has a place and 27 coefficients");
        LightProbes.positions = [.. positions];
        light = new Vector4[positions.Count * 9];
        for (var i = 0; i < light.Length; i++)
        {
            var own = coefficients[i / 9];
            light[i] = new(own[i % 9], own[9 + i % 9], own[18 + i % 9], 1);
        }
    }

    public static void Clear() => Set([], []);

    /// <summary>The nine interpolated coefficients, or zeros without probes. Valid until the next call.</summary>
    internal static ReadOnlySpan<Vector4> For(Renderer? renderer)
    {
        if (positions.Length == 0 || renderer == null)
            return None;
        var at = renderer.LightAnchor.OrNull()?.Position ?? renderer.WorldBounds.Center;
        Array.Clear(Blended);
        var sum = 0f;
        for (var i = 0; i < positions.Length; i++)
        {
            // Inverse distance weighting to the fourth power, so that the nearest probes dominate.
            var squared = Vector3.DistanceSquared(at, positions[i]) + 0.01f;
            var weight = 1 / (squared * squared);
            sum += weight;
            for (var j = 0; j < 9; j++)
                Blended[j] += light[i * 9 + j] * weight;
        }
        for (var j = 0; j < 9; j++)
            Blended[j] /= sum;
        return Blended;
    }
}

namespace Engine;

/// <summary>
/// Ambient light measured at points of a scene: 27 numbers each, 9 for red, 9 for green, 9 for blue.
/// Objects without a lightmap take it from the points around them.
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

    /// <summary>Nine colours, or zeros when there are no probes. Valid until the next call.</summary>
    internal static ReadOnlySpan<Vector4> For(Renderer? renderer)
    {
        if (positions.Length == 0 || renderer == null)
            return None;
        var at = renderer.LightAnchor.OrNull()?.Position ?? renderer.WorldBounds.Center;
        Array.Clear(Blended);
        var sum = 0f;
        for (var i = 0; i < positions.Length; i++)
        {
            // Falls off so steeply that only the nearest few count.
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

namespace Engine;

/// <summary>Clip weights of a 1D or 2D blend tree.</summary>
internal static class Blend
{
    /// <summary>
    /// Gradient band interpolation: a clip's weight falls from 1 at its own point to 0 at every other point. With all points on a line this
    /// is linear interpolation between neighbours.
    /// </summary>
    public static void ComputeWeights(List<(Vector2 Point, int Clip)> motions, Vector2 at, Span<float> weights)
    {
        var sum = 0f;
        for (var i = 0; i < motions.Count; i++)
        {
            var weight = 1f;
            for (var j = 0; j < motions.Count && weight > 0; j++)
            {
                var edge = motions[j].Point - motions[i].Point;
                if (j != i && edge != Vector2.Zero)
                    weight = Math.Min(weight, 1 - Vector2.Dot(at - motions[i].Point, edge) / edge.LengthSquared());
            }
            weights[i] = Math.Max(weight, 0);
            sum += weights[i];
        }
        for (var i = 0; i < motions.Count; i++)
            weights[i] = sum > 0 ? weights[i] / sum : i == 0 ? 1 : 0;
    }
}

namespace Engine;

/// <summary>How much of each clip a blend shows, by where its parameters stand between the clips' points.</summary>
internal static class Blend
{
    /// <summary>
    /// Each clip loses weight on the way from its own point to every other one, and has none left when it arrives there.
    /// On a line of points that is plain interpolation between neighbours.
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

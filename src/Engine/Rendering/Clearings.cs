namespace Engine;

/// <summary>Bodies that smoke and fire turn translucent in front of, so that no effect hides who stands in it.</summary>
public static class Clearings
{
    /// <summary>Where a puff begins to thin out, as a part of the distance at which it no longer covers the body.</summary>
    private const float Core = 0.45f;

    private static readonly List<(Vector3 Middle, float Radius, float Opacity)> Bodies = [];
    private static int frame = -1;

    /// <summary>Holds for this frame.</summary>
    /// <param name="opacity">What is left of a puff that lies right in front of the middle.</param>
    public static void Add(Vector3 middle, float radius, float opacity)
    {
        if (frame != Clock.FrameNumber)
            Bodies.Clear();
        frame = Clock.FrameNumber;
        Bodies.Add((middle, radius, opacity));
    }

    internal static void Reset() => frame = -1;

    /// <summary>How much of a puff stays, from 0 to 1.</summary>
    /// <param name="radius">Of the puff.</param>
    public static float OpacityOf(Vector3 puff, float radius, Vector3 eye)
    {
        var least = 1f;
        if (frame != Clock.FrameNumber)
            return least;
        var toPuff = puff - eye;
        foreach (var body in Bodies)
        {
            // Where the puff appears beside the body, in the body's distance from the eye.
            var toBody = body.Middle - eye;
            var nearness = Vector3.Dot(toPuff, toBody) / toBody.LengthSquared();
            if (nearness <= 0 || (nearness - 1) * toBody.Length() > body.Radius)
                continue;
            var beside = Vector3.Distance(toPuff / nearness, toBody) / (body.Radius + radius);
            if (beside < 1)
                least = Math.Min(least, Mathx.Lerp(body.Opacity, 1, Math.Max(beside - Core, 0) / (1 - Core)));
        }
        return least;
    }
}

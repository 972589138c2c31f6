namespace Engine;

/// <summary>
/// The seeded gameplay random numbers. Effects that a graphics setting can disable must use <see cref="Cosmetic"/> instead, or the same
/// seed would play differently.
/// </summary>
public static class Rand
{
    private static RandomSource source = new(new Random());

    /// <summary>A separate stream for particles and other purely visual effects.</summary>
    public static RandomSource Cosmetic { get; private set; } = new(new Random());

    public static void Seed(int seed)
    {
        source = new(new Random(seed));
        Cosmetic = new(new Random(~seed));
    }

    /// <inheritdoc cref="RandomSource.Value"/>
    public static float Value => source.Value;

    /// <inheritdoc cref="RandomSource.Range(float, float)"/>
    public static float Range(float from, float to) => source.Range(from, to);

    /// <inheritdoc cref="RandomSource.Range(int, int)"/>
    public static int Range(int from, int to) => source.Range(from, to);

    public static Vector3 InsideUnitSphere => source.InsideUnitSphere;
}

/// <summary>One stream of random numbers.</summary>
public sealed class RandomSource(Random random)
{
    /// <summary>0 to 1.</summary>
    public float Value => random.NextSingle();

    /// <summary>Both ends are inclusive.</summary>
    public float Range(float from, float to) => from + (to - from) * random.NextSingle();

    /// <summary>The upper end is exclusive.</summary>
    public int Range(int from, int to) => from >= to ? from : random.Next(from, to);

    public Vector3 InsideUnitSphere
    {
        get
        {
            while (true)
            {
                var p = new Vector3(Range(-1f, 1f), Range(-1f, 1f), Range(-1f, 1f));
                if (p.LengthSquared() <= 1)
                    return p;
            }
        }
    }

    public Vector3 OnUnitSphere
    {
        get
        {
            while (true)
            {
                var p = Mathx.Normalize(InsideUnitSphere);
                if (p != Vector3.Zero)
                    return p;
            }
        }
    }
}

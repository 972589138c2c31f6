namespace Engine;

/// <summary>The one source of chance. The same seed gives the same game.</summary>
public static class Rand
{
    private static Random _source = new();

    public static void Seed(int seed) => _source = new(seed);

    /// <summary>0 to 1.</summary>
    public static float Value => _source.NextSingle();

    /// <summary>Both ends can come up.</summary>
    public static float Range(float from, float to) => from + (to - from) * _source.NextSingle();

    /// <summary>The upper end never comes up.</summary>
    public static int Range(int from, int to) => from >= to ? from : _source.Next(from, to);

    public static Vector3 InsideUnitSphere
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

    public static Vector3 OnUnitSphere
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

// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr;

/// <summary>Weighted random choice of an index.</summary>
public class exProbability
{
    private readonly List<float> cdf = [];

    public void Init(IReadOnlyList<float> weights)
    {
        cdf.Clear();
        var total = weights.Sum();
        var sum = 0f;
        foreach (var weight in weights)
            cdf.Add(sum += weight / total);
        if (cdf.Count > 0)
            cdf[^1] = 1;
    }

    /// <summary>−1 without weights.</summary>
    public int Index()
    {
        var draw = Rand.Value;
        return cdf.FindIndex(share => share > draw);
    }
}

/// <summary>Flags for objects that editor tools create for themselves.</summary>
public static class exReleaseFlags
{
    public const int hideAndDontSave = 61;
    public const int notEditable = 8;
}

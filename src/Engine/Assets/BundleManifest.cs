using System.Text.Json;

namespace Engine;

/// <summary>Which bundles there are, and which others each of them needs, directly or not.</summary>
public sealed class BundleManifest : EngineObject
{
    private readonly Dictionary<string, string[]> needs;
    private readonly Dictionary<string, string[]> allNeeds = [];

    /// <param name="needs">Direct needs by bundle name.</param>
    public BundleManifest(Dictionary<string, string[]> needs) => this.needs = needs;

    public IEnumerable<string> Bundles => needs.Keys;

    /// <summary>Names of the form "base.variant".</summary>
    public IEnumerable<string> BundlesWithVariants => needs.Keys.Where(name => name.Contains('.'));

    /// <summary>Everything a bundle needs, what others need first; without the bundle itself.</summary>
    public IReadOnlyList<string> AllDependencies(string bundle)
    {
        if (allNeeds.TryGetValue(bundle, out var known))
            return known;
        List<string> found = [];
        HashSet<string> seen = [bundle];
        Collect(bundle);
        return allNeeds[bundle] = [.. found];

        void Collect(string name)
        {
            foreach (var need in needs.GetValueOrDefault(name, []))
            {
                if (!seen.Add(need))
                    continue;
                Collect(need);
                found.Add(need);
            }
        }
    }

    public byte[] ToBytes() => JsonSerializer.SerializeToUtf8Bytes(new SortedDictionary<string, string[]>(needs, StringComparer.Ordinal));

    internal static BundleManifest Read(string name, byte[] bytes) =>
        new(JsonSerializer.Deserialize<Dictionary<string, string[]>>(bytes) ?? []) { Name = name };
}

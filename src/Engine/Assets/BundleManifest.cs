/*
 * Keeps each bundle's direct dependencies and derives from them the order in which everything that
 * a bundle needs can be loaded. Results are cached per bundle, so the dictionary must not change
 * after the first query. ToBytes and Read convert only the direct dependencies.
 */
using System.Text.Json;

namespace Engine;

/// <summary>The list of all bundles and their dependencies.</summary>
public sealed class BundleManifest : EngineObject
{
    private readonly Dictionary<string, string[]> dependencies;
    private readonly Dictionary<string, string[]> transitiveDependencies = [];

    /// <param name="dependencies">Direct dependencies by bundle name.</param>
    public BundleManifest(Dictionary<string, string[]> dependencies) => this.dependencies = dependencies;

    /// <summary>Names of the form "base.variant".</summary>
    public IEnumerable<string> BundlesWithVariants => dependencies.Keys.Where(name => name.Contains('.'));

    /// <summary>A bundle's transitive dependencies in load order, without the bundle itself.</summary>
    public IReadOnlyList<string> AllDependencies(string bundle)
    {
        if (transitiveDependencies.TryGetValue(bundle, out var known))
            return known;
        List<string> found = [];
        HashSet<string> seen = [bundle];
        Collect(bundle);
        return transitiveDependencies[bundle] = [.. found];

        void Collect(string name)
        {
            foreach (var dependency in dependencies.GetValueOrDefault(name, []))
            {
                // The bundle itself is in the set from the start, so a cycle ends here, and a
                // shared dependency is listed once.
                if (!seen.Add(dependency))
                    continue;
                Collect(dependency);
                // Added after its own dependencies: if A needs B and B needs C, A's list is C, B.
                found.Add(dependency);
            }
        }
    }

    /// <summary>
    /// Sorting the names makes the output independent of the dictionary's order.
    /// </summary>
    public byte[] ToBytes() =>
        JsonSerializer.SerializeToUtf8Bytes(new SortedDictionary<string, string[]>(dependencies, StringComparer.Ordinal));

    internal static BundleManifest Read(string name, byte[] bytes) =>
        new(JsonSerializer.Deserialize<Dictionary<string, string[]>>(bytes) ?? []) { Name = name };
}

/*
 * Keeps a bundle's dependencies loaded for as long as it needs them. Loading a bundle records its
 * dependency names in m_Dependencies and adds a reference to each; unloading removes that record
 * and gives the references back. Pins override the counts: names in Pinned, and whatever they
 * depend on, get dontDestroy set and are skipped by normal unloading. All of it works on the
 * static dictionaries that the loading half of the class fills, so names must have the same
 * lower-case form in both.
 */
namespace Vyr.Content;

/// <summary>Bundle dependencies, reference counts and unloading.</summary>
public sealed partial class AssetManager
{
    /// <summary>The rank of a variant that is not active.</summary>
    private const int Inactive = int.MaxValue - 1;

    /// <summary>The bundles that were pinned by name, as opposed to pinned as a dependency.</summary>
    private static readonly HashSet<string> Pinned = [];

    public static void LoadDependencies(string bundleName)
    {
        // Without a manifest the dependencies are unknown, so nothing is loaded or recorded.
        if (!HasManifest())
            return;
        var name = bundleName.ToLowerInvariant();
        try
        {
            // Copied to an array because the names are replaced in place by their variants below.
            var needs = m_AssetBundleManifest!.AllDependencies(name).ToArray();
            if (needs.Length == 0)
                return;
            for (var i = 0; i < needs.Length; i++)
            {
                if (needs[i] != "")
                    needs[i] = RemapVariantName(needs[i]);
                else
                    Log.Write(LogLevel.WARN, "Assets bundle {0} dependency is empty!", bundleName);
            }
            // Recorded after remapping, so that unloading releases exactly the names that were
            // loaded, even if ActiveVariants changes in between.
            m_Dependencies[name] = needs;
            foreach (var need in needs)
            {
                if (need == "")
                    continue;
                // The manifest's list is already complete, so this only loads or counts each
                // bundle and does not look up dependencies of its own.
                LoadAssetBundleInternal(need, false);
                // Atlases and fonts are loaded up front, not piecemeal while a page is drawn.
                if (need.Contains("assets/art/atlas/") || need.Contains("assets/art/fontsprefab/"))
                    GetLoadedAssetBundle(need.ToLowerInvariant())?.m_AssetBundle.GetAll<EngineObject>();
            }
        }
        catch (Exception error)
        {
            Log.Write(LogLevel.ERROR, error);
            foreach (var need in m_Dependencies.GetValueOrDefault(name, []))
                Log.Write(LogLevel.ERROR, need);
        }
    }

    /// <summary>
    /// Picks the variant whose suffix comes first in ActiveVariants. With "hd", "sd" active, a
    /// request for "ui/main.sd" compares the part before the dot and returns "ui/main.hd", rank 0
    /// against 1. A bundle without variants comes back unchanged, and a missing manifest gives "".
    /// </summary>
    public static string RemapVariantName(string bundleName)
    {
        if (m_AssetBundleManifest.OrNull() is not { } manifest)
            return "";
        var wanted = bundleName.Split('.')[0];
        var (best, bestRank) = (bundleName, int.MaxValue);
        foreach (var variant in manifest.BundlesWithVariants)
        {
            if (variant.Split('.') is not [var name, var kind, ..] || name != wanted)
                continue;
            var rank = Array.IndexOf(ActiveVariants, kind);
            if (rank < 0)
                rank = Inactive;
            // Strictly less, so the first of several equal variants wins. An inactive variant, at
            // MaxValue - 1, still beats the initial MaxValue and is used when nothing better
            // exists.
            if (rank < bestRank)
            {
                best = variant;
                bestRank = rank;
            }
        }
        if (bestRank == Inactive)
            Log.Write(LogLevel.INFO, "Ambigious asset bundle variant chosen because there was no matching active variant: " + best);
        return best;
    }

    /// <summary>Releases one reference. A pinned bundle keeps all its dependencies.</summary>
    public static void UnloadAssetBundle(string bundleName)
    {
        var name = RemapVariantName(bundleName.ToLowerInvariant());
        // An empty name means that there is no manifest to resolve it with.
        if (name == "" || GetLoadedAssetBundle(name) is { dontDestroy: true })
            return;
        UnloadAssetBundleInternal(name);
        UnloadDependencies(name);
    }

    public static void UnloadAssetBundleInternal(string bundleName)
    {
        // Pinned or unknown bundles return before the decrement, so their count doesn't change;
        // otherwise the bundle goes when its count reaches zero.
        if (GetLoadedAssetBundle(bundleName) is not { dontDestroy: false } loaded || --loaded.m_ReferencedCount > 0)
            return;
        loaded.OnUnload(false);
        m_LoadedAssetBundles.Remove(bundleName);
    }

    /// <summary>
    /// A bundle's first unload releases its dependencies; reloading it while it is still in memory doesn't reacquire them.
    /// </summary>
    public static void UnloadDependencies(string bundleName)
    {
        if (!m_Dependencies.Remove(bundleName, out var needs))
            return;
        foreach (var need in needs)
            UnloadAssetBundleInternal(need);
    }

    public static void UnloadAllAssetBundles(bool skipDontDestroy)
    {
        // Iterates over a copy of the keys because entries are removed inside the loop.
        foreach (var name in m_LoadedAssetBundles.Keys.ToArray())
        {
            if (!m_LoadedAssetBundles.TryGetValue(name, out var loaded) || skipDontDestroy && loaded.dontDestroy)
                continue;
            // Ignores reference counts, and passes true where the counted unload passes false.
            loaded.OnUnload(true);
            m_LoadedAssetBundles.Remove(name);
            Pinned.Remove(name);
        }
    }

    /// <summary>Pins or unpins a bundle with its dependencies. Those that another pinned bundle needs stay pinned.</summary>
    public static void DontDestroyAssetbundle(string bundleName, bool dontDestroy, bool isManifest)
    {
        var name = Known(bundleName, isManifest);
        if (!dontDestroy)
            Pinned.Remove(name);
        else if (m_LoadedAssetBundles.ContainsKey(name))
            Pinned.Add(name);
        RefreshPin(name);
        // Pinned has to be updated before this, because each refresh recomputes the flag from that
        // set.
        foreach (var need in m_Dependencies.GetValueOrDefault(name, []))
            RefreshPin(need);
    }

    private static void RefreshPin(string name)
    {
        if (GetLoadedAssetBundle(name) is not { } loaded)
            return;
        // Recomputed from scratch, not just switched: if A and B are both pinned and need C,
        // unpinning A leaves C pinned through B.
        loaded.dontDestroy = Pinned.Contains(name);
        foreach (var holder in Pinned)
            loaded.dontDestroy |= m_Dependencies.GetValueOrDefault(holder, []).Contains(name);
    }
}

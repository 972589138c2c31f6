// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Collections;
using Vyr.Content;

namespace Vyr.DevTools;

/// <summary>Runs one download through the asset layer, to watch it in a debugger.</summary>
public sealed class AssetBundleUnitTest : Component
{
    public void TEST()
    {
        Asset.Initialize();
        StartRoutine(Download());
    }

    private static IEnumerator Download()
    {
        using var request = Asset.StartDownload("scene/level_810000");
        while (request is { isDone: false })
            yield return null;
    }
}

namespace Vyr.Content;

/// <summary>A loaded bundle and its reference count.</summary>
public sealed class LoadedAssetBundle(Bundle bundle)
{
    public Bundle m_AssetBundle = bundle;
    public int m_ReferencedCount = 1;

    /// <summary>Pinned: neither an unload by name nor a scene change releases it.</summary>
    public bool dontDestroy;

    public event Action? unload;

    public void OnUnload(bool allUnload)
    {
        m_AssetBundle.Unload(allUnload);
        unload?.Invoke();
    }

    public T? GetAsset<T>(string assetName) where T : EngineObject => (T?)m_AssetBundle.OrNull()?.Get(typeof(T), assetName);
}
